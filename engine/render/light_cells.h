#pragma once

#include "engine/core/values.h"

#include <unordered_map>
#include <vector>

namespace engine {

/// A lamp: light from a point, to all sides or as a cone.
struct Lamp
{
    Vec3 position;
    float range = 5;         // metres; there is no light beyond
    Color color{1, 1, 1, 1}; // with its brightness
    Vec3 direction{0, -1, 0};
    float inner = 0, outer = 0; // degrees from the axis to where the cone begins to fade and ends; 0: to all sides
    float falloff = 0.25f;      // higher is brighter near by against far away
    bool castsShadow = false;   // one lamp at a time does: the brightest around the camera, instead of the sun
    bool onlyAtNight = false;   // shines as far as the look says
    bool isCarried = false;     // from room to room: shines through doors

    float brightnessAt(float distance) const;
};

/// The world in squares of 10 m. All that stands in one shares its up to 8 strongest lamps. A square's list is made
/// anew only when a lamp that reaches it has changed.
///
/// A room is a square of its own: its lamps light nothing else, and what burns outside at night does not shine into it.
/// A lamp that somebody carries shines everywhere. Sun and moon come in where there is a window.
class LightCells
{
public:
    static constexpr float size = 10;
    static constexpr int mostLamps = 8;

    struct Cell
    {
        int x = 0, z = 0;
        int room = 0; // its number, from 1
        bool isDoorway = false;
        Color here{0, 0, 0, 1}; // soft light from all sides; alpha: how much of the sun comes in
        bool isKnown = false;
        int count = 0;
        std::uint32_t lamps[mostLamps]; // the strongest first
    };

    /// The number of the square around a place.
    std::uint16_t at(Vec3 place);
    const Cell& cell(std::uint16_t number) const { return cells[number]; }
    const Cell& lit(std::uint16_t number, const std::vector<Lamp>& lamps);
    std::size_t count() const { return cells.size(); }

    /// A box from -0.5 to 0.5, as large and where `place` says. Things in it have to be placed anew.
    /// A doorway is lit from both sides, by whatever shines there; where boxes overlap, the first counts.
    int addRoom(const Mat4& place, bool isDoorway, Color here);
    void removeRoom(int room);
    void setHere(int room, Color here) { cells[rooms[std::size_t(room - 1)].cell].here = here; }

    /// Call it for where a lamp was and for where it is now.
    void lampChanged(const Lamp& lamp);

private:
    struct Room
    {
        Mat4 fromWorld;
        Vec3 center;
        float radius = -1; // below 0: there is none now
        std::uint16_t cell = 0;
    };
    int roomAt(Vec3 place) const;
    float distanceTo(const Cell& cell, Vec3 place) const;
    std::vector<Room> rooms;
    std::vector<Cell> cells;
    std::unordered_map<std::uint64_t, std::uint16_t> numbers;
};

} // namespace engine
