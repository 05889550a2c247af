#include "Backend/Store/StorePrice.h"

namespace nightlatch {

std::string StorePrice(const IAPKey&)
{
    return "999 $"; // there is no store yet
}

} // namespace nightlatch
