#pragma once

#include "Utils/Engine.h"
#include "engine/core/enums.h"
#include "engine/core/owner.h"
#include "engine/core/values.h"

#include <string>

namespace engine {
class Object;
}

namespace nightlatch {

enum class BlipIcon { Car, Hideout, Item, IntelItem, Camera, PolicePatrol, Trap, None = 999 };
enum class BlipConeType { Dot, Camera };
enum class BlipConeColor { White, Blue, Yellow, Red };
enum class BlipAreaType { Solid, Dashed, RadialSteps };

/// A marker on the minimap, which owns it. Whoever asked for one holds it by a Ref, and sets these as things change.
class IBlip
{
public:
    virtual ~IBlip() = default;

    bool enabled = true;

    /// It follows this object, and turns with it; without one it stays where it is put.
    Ref<Object> attachedTo;
    Vec3 worldPosition, worldDirection = Vec3::forward;

    bool keepWorldScale = false;    // is as large as in the world, whatever the zoom
    bool ignoreGlobalScale = false; // of all markers
    bool edgeClamped = false;       // stays at the edge when it is too far away
    bool keepFaced = false;         // does not turn with the map

    Color tint{1, 1, 1, 1}; // a text begins with the colour of its template
    float opacity = 1, scale = 1;
};

class ITextBlip : public IBlip
{
public:
    std::string text;
};

/// A direction of sight.
class IConeBlip : public IBlip
{
public:
    BlipConeColor color = BlipConeColor::White;
    BlipConeType type = BlipConeType::Dot;
    bool isBlind = false; // shows no cone
};

class IIconBlip : public IBlip
{
public:
    BlipIcon icon = BlipIcon::None;
};

class IAreaBlip : public IBlip
{
public:
    BlipAreaType type = BlipAreaType::Solid;
    float radius = 0;
};

} // namespace nightlatch

template <>
inline constexpr int engine::highestMember<nightlatch::BlipIcon> = 999;
