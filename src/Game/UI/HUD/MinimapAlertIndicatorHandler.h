#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Configurations/MinimapConfiguration.h"
#include "Data/World/WorldEnums.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"

#include <optional>

namespace engine {
class Image;
class LocalText;
} // namespace engine

namespace nightlatch {

class IAlertManager;
class IPoliceManager;

/// The ring around the minimap: how alarmed the street is, and once the police come, what they do.
class MinimapAlertIndicatorHandler final : public ArchitectureBehaviour
{
public:
    Property<PoliceState> State;
    Property<bool> IsSpotted;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void ShowAlert();
    void ShowPolice();
    void ShowSign(const char* text, Color color);

    Inject<MinimapConfiguration> minimapConfiguration;
    InjectOptional<IAlertManager> alertManager;
    InjectOptional<IPoliceManager> policeManager;

    Ref<Image> minimapRingFill, spottedIndicator;
    Ref<LocalText> spottedIndicatorText;

    std::optional<MinimapConfiguration::PoliceColor> _highlight; // between its colours the ring changes
    double _highlightStart = 0;
};

} // namespace nightlatch
