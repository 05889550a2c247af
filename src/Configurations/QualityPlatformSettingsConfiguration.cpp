/*
 * Looks up resolution and frame rate for a quality. Get reads the Android entries alone and falls
 * back to the medium ones when the quality or its Android entry is missing.
 */
#include "Configurations/QualityPlatformSettingsConfiguration.h"

namespace nightlatch {

const QualityPlatformSettings& QualityPlatformSettingsConfiguration::Get(QualityPlatformType quality) const
{
    const auto platforms = QualityLevelSettings.find(quality);
    if (platforms != QualityLevelSettings.end() && platforms->second.contains(PlatformType::Android))
        return platforms->second.at(PlatformType::Android);
    return Default();
}

const QualityPlatformSettings& QualityPlatformSettingsConfiguration::Default() const
{
    // Both at() calls can throw: for a missing medium quality and for one without Android.
    return QualityLevelSettings.at(QualityPlatformType::Medium).at(PlatformType::Android);
}

} // namespace nightlatch
