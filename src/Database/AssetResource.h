#pragma once

#include "Database/AssetReferences.h"
#include "engine/assets/assets.h"

namespace nightlatch {

/// An asset that is there as soon as it is asked for, such as the graph of a mission.
class AssetResource : public AssetReference
{
public:
    using AssetReference::AssetReference;
    /// None if there is no such asset; the next call looks again. The main thread waits for the first one.
    template <class T>
    Asset<T> GetAs() const
    {
        return loadAssetNow<T>(guid);
    }
};

} // namespace nightlatch
