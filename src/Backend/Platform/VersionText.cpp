/*
 * Puts the version on the first line and, for a signed-in player, his id on a second. A null
 * authorization gives the version alone.
 */
#include "Backend/Platform/VersionText.h"

#include "Backend/Platform/IAuthorizationService.h"
#include "Utils/ApplicationVersion.h"

namespace nightlatch {

std::string VersionText(const IAuthorizationService* authorization)
{
    const std::string version = std::string("V ") + ApplicationVersion();
    const bool isKnown = authorization && authorization->IsAuthenticated().get();
    return isKnown ? version + "\nID: " + authorization->CurrentUser().Id : version;
}

} // namespace nightlatch
