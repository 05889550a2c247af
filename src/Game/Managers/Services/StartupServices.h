#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Services/IQualityManager.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

/// What the game does once, when the program starts.
namespace nightlatch {

class QualityPlatformSettingsConfiguration;

/// How much the device has to do. The first choice follows its memory; the player may choose otherwise until the next
/// start.
class MobileTargetFramerate final : public Owner, public IQualityManager, public ILifetime
{
public:
    QualityPlatformType CurrentQualityLevel() const override { return QualityType; }
    void Apply(QualityPlatformType quality) override;

    Task<> Initialize() override;
    void Dispose() override;
    void describe(Description& d);

private:
    void FitRenderScale();

    Inject<QualityPlatformSettingsConfiguration> configuration;
    QualityPlatformType QualityType = QualityPlatformType::Medium;
    float _previousRenderScale = 1;
    int _fittedHeight = 0; // of the window, in pixels; 0 to fit anew
};

/// Looks for what was shipped with the game, and reads its texts.
class AssetCatalogInitializer final : public Owner, public ILifetime
{
public:
    /// Both are there.
    bool IsInitialized() const { return isInitialized; }

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    bool isInitialized = false;
};

/// Reads the graphs that answer to frequent signals, so that the first signal is as quick as the next.
class SimpleMacrosPreloader final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
