#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/World/IConstantNoiseEmitter.h"
#include "engine/core/inject.h"

#include <map>
#include <string>

namespace nightlatch {

class IAreaBlip;
class IMinimapManager;
class INoiseManager;
class NoiseConfiguration;
class NoiseFactory;

/// A place from which a noise comes for as long as it goes on. The minimap shows how far it is heard.
class ConstantNoiseEmitter final : public ArchitectureBehaviour, public IConstantNoiseEmitter
{
public:
    Object& object() const override { return Component::object(); }
    ModelPtr<Noise> CurrentNoise() const override { return _currentNoise; }
    void SetNoise(const ModelPtr<NoiseTemplate>& noise) override;
    bool IsSuspicious() const override;
    bool InRange(Vec3 position) const override;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onEnabled() override;
    void onUpdate() override;
    void onDisabled() override;
    void onDestroyed() override;

private:
    float Radius() const;

    Inject<NoiseFactory> _noiseFactory;
    Inject<NoiseConfiguration> _configuration;
    Inject<INoiseManager> _noiseManager;
    InjectOptional<IMinimapManager> _minimapManager;

    ModelPtr<Noise> _currentNoise;
    ModelPtr<NoiseTemplate> _currentTemplate;
    std::map<std::string, ModelPtr<Noise>> _noiseModelCache; // by the id of the template
    Ref<IAreaBlip> _blip;
};

} // namespace nightlatch
