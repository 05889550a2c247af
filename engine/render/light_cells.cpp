/*
 * Sorts places into cells, which are squares or rooms, and keeps for each cell a list of the lamps
 * that are strongest there. at finds a place's cell and makes the square if it is new; lit fills
 * the list when it is asked for. Changes to lamps and rooms only clear isKnown, so the work waits
 * for the next lit. Cells are not removed, so their numbers stay valid, but a reference to one may
 * end when at or addRoom lets the vector grow.
 */
#include "engine/render/light_cells.h"

#include <stdexcept>

namespace engine {

float Lamp::brightnessAt(float distance) const
{
    // The share falls to 0 at the range, so the light ends without a rim. White light with range 5
    // and falloff 0.25 gives at 3 m: share 0.64, then 3 * 0.4096 / 3.25 = 0.38.
    const float share = 1 - distance * distance / (range * range);
    return share <= 0 ? 0 : (color.r + color.g + color.b) * share * share / (1 + distance * distance * falloff);
}

int LightCells::addRoom(const Mat4& place, bool isDoorway, Color here)
{
    // A removed room's slot is taken again together with its cell, so neither list grows when
    // rooms come and go.
    std::size_t i = 0;
    while (i < rooms.size() && rooms[i].radius >= 0)
        ++i;
    if (i == rooms.size()) {
        rooms.emplace_back().cell = std::uint16_t(cells.size());
        cells.emplace_back().room = int(i) + 1;
    }
    Room& room = rooms[i];
    cells[room.cell].isDoorway = isDoorway;
    cells[room.cell].here = here;
    room.fromWorld = inverse(place);
    room.center = place.column(3);
    // The columns are as long as the box is wide and deep, so this is the mean of both halves: 6 m
    // by 4 m gives 2.5 m.
    room.radius = (length(place.column(0)) + length(place.column(2))) / 4;
    // A lamp may now count to another room than before, which can change the list of any cell.
    for (Cell& cell : cells)
        cell.isKnown = false;
    return int(i) + 1;
}

void LightCells::removeRoom(int room)
{
    // The slot stays, because erasing it would shift the numbers that the other rooms are known
    // by.
    rooms[std::size_t(room - 1)].radius = -1;
    for (Cell& cell : cells)
        cell.isKnown = false;
}

int LightCells::roomAt(Vec3 place) const
{
    for (std::size_t i = 0; i < rooms.size(); ++i)
        if (rooms[i].radius >= 0) {
            const Vec3 p = transformPoint(rooms[i].fromWorld, place);
            if (std::max({std::abs(p.x), std::abs(p.y), std::abs(p.z)}) < 0.5f)
                return int(i) + 1;
        }
    return 0;
}

std::uint16_t LightCells::at(Vec3 place)
{
    if (const int room = roomAt(place))
        return rooms[std::size_t(room - 1)].cell;
    // Rounding down keeps the squares on both sides of 0 apart: x = -3 belongs to square -1, not
    // 0.
    const int x = int(std::floor(place.x / size)), z = int(std::floor(place.z / size));
    // Without the step through 32 bits a negative z would fill the upper half of the key, where x
    // is.
    const std::uint64_t key = std::uint64_t(std::uint32_t(x)) << 32 | std::uint32_t(z);
    const auto [found, isNew] = numbers.insert({key, std::uint16_t(cells.size())});
    if (isNew) {
        if (cells.size() == 65535)
            throw std::length_error("things are spread over more than 65535 squares of 10 m");
        cells.emplace_back().x = x, cells.back().z = z;
    }
    return found->second;
}

// Most things stand inside their square, not at its rim.
float LightCells::distanceTo(const Cell& cell, Vec3 place) const
{
    if (cell.room) {
        const Room& room = rooms[std::size_t(cell.room - 1)];
        return std::max(distance(room.center, place) - room.radius, 0.f);
    }
    // A lamp 6 m from the middle of a square along x counts as 2.5 m away, not 1 m.
    const float half = size * 0.35f;
    const float x = std::abs(place.x - (float(cell.x) + 0.5f) * size) - half;
    const float z = std::abs(place.z - (float(cell.z) + 0.5f) * size) - half;
    return std::hypot(std::max(x, 0.f), std::max(z, 0.f));
}

void LightCells::lampChanged(const Lamp& lamp)
{
    for (Cell& cell : cells)
        if (cell.isKnown && distanceTo(cell, lamp.position) < lamp.range)
            cell.isKnown = false;
}

const LightCells::Cell& LightCells::lit(std::uint16_t number, const std::vector<Lamp>& lamps)
{
    Cell& cell = cells[number];
    if (cell.isKnown)
        return cell;
    float brightness[mostLamps];
    cell.count = 0;
    for (std::uint32_t i = 0; i < lamps.size(); ++i) {
        const int room = roomAt(lamps[i].position);
        // Lamps of a room and outdoor ones with alpha above 0 come into a doorway. Other cells
        // take from elsewhere only lamps that stand in no room and do not wait for night.
        const bool comesIn = cell.isDoorway ? room || cell.here.a > 0 : !room && !lamps[i].onlyAtNight;
        if (room != cell.room && !lamps[i].isCarried && !comesIn)
            continue;
        const float own = lamps[i].brightnessAt(distanceTo(cell, lamps[i].position));
        if (own < 0.03f || (cell.count == mostLamps && own <= brightness[mostLamps - 1]))
            continue;
        // A full list loses its weakest lamp. If 0.9, 0.5 and 0.2 are listed, a lamp of 0.6 moves
        // the last two down and takes place 1.
        int place = cell.count < mostLamps ? cell.count++ : mostLamps - 1;
        for (; place > 0 && brightness[place - 1] < own; --place) {
            brightness[place] = brightness[place - 1];
            cell.lamps[place] = cell.lamps[place - 1];
        }
        brightness[place] = own;
        cell.lamps[place] = i;
    }
    cell.isKnown = true;
    return cell;
}

} // namespace engine
