#pragma once

#include "engine/audio/audio_source.h"
#include "engine/scene/authored_event.h"
#include "engine/scene/object.h"

/// Things to use in the engine's own rooms.
namespace engine {

/// Something that does one thing when somebody uses it.
class Usable
{
public:
    virtual ~Usable() = default;
    virtual void use() = 0;
};

/// A door whose leaf turns around its own place. It opens away from its front.
class SwingDoor : public Component, public Usable
{
public:
    Ref<Object> leaf;
    float angle = 100; // degrees
    float seconds = 0.7f;
    AssetRef<AudioClip> openSound{"sounds/door_open"}, closeSound{"sounds/door_close"};

    bool isOpen() const { return open; }
    void use() override;
    void describe(Description& d);

private:
    bool open = false;
};

/// Whatever a designer wants to happen.
class Handle : public Component, public Usable
{
public:
    AuthoredEvent onUse;

    void use() override { onUse.invoke(); }
    void describe(Description& d);
};

/// Plays its sound over and over while it is switched on.
class Radio : public Component, public Usable
{
public:
    AssetRef<AudioClip> programme;

    bool isOn() const;
    void use() override;
    void describe(Description& d);
};

} // namespace engine
