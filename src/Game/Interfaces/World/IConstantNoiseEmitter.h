#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class Noise;
class NoiseTemplate;

/// Something that makes a noise for as long as it goes on, such as steps or an engine.
class IConstantNoiseEmitter
{
public:
    virtual ~IConstantNoiseEmitter() = default;

    virtual Object& object() const = 0;
    virtual ModelPtr<Noise> CurrentNoise() const = 0; // none when silent
    /// None makes it silent.
    virtual void SetNoise(const ModelPtr<NoiseTemplate>& noise) = 0;
    virtual bool IsSuspicious() const = 0;
    /// Whether it is heard there.
    virtual bool InRange(Vec3 position) const = 0;
};

class IPlayerNoiseEmitter
{
public:
    virtual ~IPlayerNoiseEmitter() = default;
    /// The player's own; none where there is no player.
    virtual IConstantNoiseEmitter* Emitter() const = 0;
};

} // namespace nightlatch
