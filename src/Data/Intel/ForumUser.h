#pragma once

#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

/// Who posts intel and offers missions.
class ForumUser : public Model
{
public:
    LocalizedThing displayName;
    SpriteRef avatar;

    void describe(Description& d);
};

} // namespace nightlatch
