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
