#pragma once

#include "Data/Player/PlayerEnums.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

enum class PlatformType { Android, iOS };

struct QualityPlatformSettings
{
    float resolution = 0; // height of the picture in pixels; the screen shows it larger
    int fps = 0;          // frames a second

    void describe(Description& d) { d.authored(NAMED(resolution, fps)); }
};

/// How much the device has to do for each quality that the player may choose.
class QualityPlatformSettingsConfiguration : public AbstractGameConfiguration
{
public:
    std::map<QualityPlatformType, std::map<PlatformType, QualityPlatformSettings>> QualityLevelSettings;

    const QualityPlatformSettings& Get(QualityPlatformType quality) const;
    /// The medium ones. Throws std::out_of_range when the content has none.
    const QualityPlatformSettings& Default() const;

    void describe(Description& d) { d.authored(NAMED(QualityLevelSettings)); }
};

} // namespace nightlatch
