#pragma once

#include "Data/Player/PlayerEnums.h"

namespace nightlatch {

/// How much the device has to do.
class IQualityManager
{
public:
    virtual ~IQualityManager() = default;
    virtual QualityPlatformType CurrentQualityLevel() const = 0;
    virtual void Apply(QualityPlatformType quality) = 0;
};

} // namespace nightlatch
