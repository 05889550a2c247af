#pragma once

#include "engine/render/assembly.h"
#include "engine/render/drawn.h"

namespace engine {

/// A lamp at its object's place; a cone of light shines along the object's forward axis.
class Light : public Drawn
{
public:
    Color color{1, 1, 1, 1};
    float intensity = 1;
    float range = 5;            // metres
    float inner = 0, outer = 0; // degrees from the axis to where the cone begins to fade and ends; 0: to all sides
    float falloff = 0.25f;      // higher is brighter near by against far away
    bool castsShadow = false;   // when the camera is near: one shadow at a time
    bool onlyAtNight = false;
    bool isCarried = false; // from room to room: see LightRoom

    void describe(Description& d);
    void setIntensity(float value);

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;
    void follow(Tableau& tableau) override;

private:
    Lamp lamp() const;
    Tableau::Id shown = Tableau::none;
};

/// A room of a house, a box at its object's place: its lamps do not shine through its walls, nor do those that burn
/// outside at night. Lamps that somebody carries shine everywhere.
class LightRoom : public Drawn
{
public:
    Vec3 center, size{1, 1, 1};
    bool isDoorway = false; // lit from both sides; it has to come before the rooms
    bool hasWindow = false; // that sun, moon and the lamps of the street shine through
    Color soft{0, 0, 0, 0}; // light from all sides, so that walls and faces can be seen

    void setSoft(Color value);
    bool contains(Vec3 place) const;

    void describe(Description& d);

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;

private:
    Color here() const { return {soft.r, soft.g, soft.b, hasWindow ? 1.f : 0.f}; }
    int room = 0;
};

/// The light that a lamp draws into the air, along the object's forward axis.
class LightBeam : public Drawn
{
public:
    Color color{1, 0.87f, 0.57f, 1};
    float intensity = 0.3f;
    float length = 1.3f, width = 0.6f; // metres; the width is that of the far end

    void describe(Description& d);
    void setIntensity(float value);

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;
    void follow(Tableau& tableau) override;

private:
    SoftSprite sprite() const;
    Tableau::Id shown = Tableau::none;
};

/// Soft lights and shades around an object that only look like it: a lamp's glow, the darkness below a table.
class SoftSpots : public Drawn
{
public:
    std::vector<SoftSpot> spots;

    void describe(Description& d);

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;

private:
    std::vector<Tableau::Id> shown;
};

} // namespace engine
