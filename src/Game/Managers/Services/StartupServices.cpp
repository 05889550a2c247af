/*
 * Sets up quality, checks the shipped content and reads macro graphs when the game boots.
 * MobileTargetFramerate turns a quality into a frame rate and a render scale, then refits the
 * scale from a Layout callback when the window height changes. AssetCatalogInitializer leaves its
 * outcome in a flag, and the failures it catches are logged without stopping the start.
 */
#include "Game/Managers/Services/StartupServices.h"

#include "Architecture/States/Binding.h"
#include "Configurations/QualityPlatformSettingsConfiguration.h"
#include "GraphUtils/Macro/Macros.h"
#include "Utils/Logger.h"
#include "engine/app/device.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/render/scenery.h"
#include "engine/text/texts.h"
#include "engine/window/window.h"

#include <filesystem>
#include <limits>

namespace nightlatch {

namespace {

constexpr int first = std::numeric_limits<int>::min();
constexpr int memoryForMedium = 3072; // megabytes
constexpr float usualScale = 0.9f;

} // namespace

// ------------------------------------------------------------------------------------------------------------ quality

Task<> MobileTargetFramerate::Initialize()
{
    // Must be read before Apply, which overwrites the scale; Dispose puts this value back.
    _previousRenderScale = the<Scenery>().renderer.scale;
    // 3072 megabytes already gives Medium; 3071 gives Low.
    Apply(deviceMemory() >= memoryForMedium ? QualityPlatformType::Medium : QualityPlatformType::Low);
    the<Frame>().on(Phase::Layout, *this, [this] { FitRenderScale(); });
    return doneTask();
}

void MobileTargetFramerate::Apply(QualityPlatformType quality)
{
    QualityType = quality;
    the<Frame>().targetRate = configuration->Get(quality).fps;
    // Forgets the fitted height, or FitRenderScale would return early and keep the old quality's
    // scale in an unchanged window.
    _fittedHeight = 0;
    FitRenderScale();
}

void MobileTargetFramerate::FitRenderScale()
{
    const int height = the<Window>().size().y;
    if (height == _fittedHeight) // the player may change the size of the window
        return;
    _fittedHeight = height;
    const float wanted = configuration->Get(QualityType).resolution;
    // With a wanted height of 720, a window 1440 high renders at 0.5, while one 600 high gets
    // usualScale, 0.9.
    the<Scenery>().renderer.scale = float(height) > wanted ? wanted / float(height) : usualScale;
}

void MobileTargetFramerate::Dispose()
{
    the<Scenery>().renderer.scale = _previousRenderScale;
}

void MobileTargetFramerate::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    d.mark(Order{first});
}

// ------------------------------------------------------------------------------------------------------------ content

Task<> AssetCatalogInitializer::Initialize()
{
    // Without the folder the texts aren't tried and isInitialized stays false.
    if (!std::filesystem::is_directory(the<Folders>().shipped)) {
        Logger::Log(Channel::Architecture, "[Bundles] Unable to properly initialize bundles.");
        return doneTask();
    }
    try {
        // Asking for the service is the whole test: if that throws a std::exception, isInitialized
        // stays false and the start goes on.
        the<Texts>();
        isInitialized = true;
    } catch (const std::exception&) {
        Logger::Log(Channel::Architecture, "[Bundles] Unable to properly initialize localization bundles.");
    }
    return doneTask();
}

void AssetCatalogInitializer::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    d.mark(Order{first + 3});
}

Task<> SimpleMacrosPreloader::Initialize()
{
    for (const char* const macro : {SignalMacro::_EnterCarInHideout, SignalMacro::_StolenItems, SignalMacro::_SoldItem,
                                    SignalMacro::_LearnedSkill, SignalMacro::_CollectItemInteraction})
        AssetResource(macro).GetAs<Graph>(); // not all are written
    return doneTask();
}

void SimpleMacrosPreloader::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{std::numeric_limits<int>::max()});
}

} // namespace nightlatch
