#pragma once

#include "engine/render/catalogue.h"
#include "engine/render/light_cells.h"

#include <array>

/// Everything there is to draw, as plain data. Components put their things here and keep the numbers; the renderer only
/// reads.
namespace engine {

/// A thing as the graphics processor takes it.
struct Instance
{
    Vec4 rows[3];  // its place in the world
    Color32 color; // alpha: how many of its own lamps count
    std::uint8_t glow = 0, pattern = 0, strength = 0, edge = 0;
    std::uint8_t lamps[8] = {};
};
static_assert(sizeof(Instance) == 64);

struct Sphere
{
    Vec3 center;
    float radius = 0;
};

/// Soft light and soft shade that only looks like it: the glow around a lamp, the darkness below a table.
struct SoftSprite
{
    enum class Form : std::uint8_t { Glow, Square, Cone, Window, Disc };
    /// Fixed lies in its own x and y axes. Camera turns to whoever looks. Axis only turns around `up`, and fades when
    /// seen along it. Puddle is a lamp's mirror image on wet ground: `center` stands there, and `up` reaches to the
    /// lamp.
    enum class Facing : std::uint8_t { Fixed, Camera, Axis, Puddle };

    Form form = Form::Glow;
    Facing facing = Facing::Camera;
    bool darkens = false;
    Vec3 center, right{0.5f, 0, 0}, up{0, 0.5f, 0}; // half its width and height
    float forward = 0.15f;                          // moved towards the camera, past the lamp's own body
    Color color{1, 1, 1, 1};                        // alpha: how dark shade is
    bool onlyAtNight = false;
};

/// A picture that stands in the world, drawn with its alpha. `texture` is the graphics library's number.
struct Billboard
{
    unsigned texture = 0;
    Vec3 center, right, up;
    bool facesCamera = true;
    Color color{1, 1, 1, 1};
};

/// A line around chosen things.
struct OutlinedThings
{
    std::vector<std::uint32_t> things;
    Color line{1, 0.97f, 0.86f, 1}, fill{1, 0.97f, 0.86f, 0.12f};
    bool throughWalls = true; // also where something stands before them
};

class Tableau
{
public:
    using Id = std::uint32_t;
    static constexpr Id none = ~Id(0);

    Catalogue catalogue;

    // -------------------------------------------------------------------------------------------------- things
    Id addThing(int shape, const Material& material, const Mat4& place, int layer = 0);
    void moveThing(Id thing, const Mat4& place);
    void setMaterial(Id thing, const Material& material);
    void setLayer(Id thing, int layer) { things[thing].layer = std::uint8_t(layer); }
    void removeThing(Id thing);
    /// In the world.
    Bounds boundsOf(Id thing) const;

    // -------------------------------------------------------------------------------------------------- lamps
    Id addLamp(const Lamp& lamp);
    void setLamp(Id lamp, const Lamp& changed);
    void removeLamp(Id lamp);

    /// It keeps its light to itself. See LightCells.
    int addRoom(const Mat4& place, bool isDoorway, Color here);
    void removeRoom(int room);

    // ------------------------------------------------------------------------------------- sprites and pictures
    Id addSprite(const SoftSprite& sprite) { return sprites.add(sprite); }
    void setSprite(Id sprite, const SoftSprite& changed) { sprites.all[sprite] = changed; }
    void removeSprite(Id sprite);

    Id addBillboard(const Billboard& billboard) { return billboards.add(billboard); }
    void setBillboard(Id billboard, const Billboard& changed) { billboards.all[billboard] = changed; }
    void removeBillboard(Id billboard) { billboards.remove(billboard, {}); }

    Id addOutline(OutlinedThings outline) { return outlines.add(std::move(outline)); }
    void removeOutline(Id outline) { outlines.remove(outline, {}); }

    // ------------------------------------------------------------------------------------------- for the renderer
    struct Thing
    {
        std::uint16_t shape = 0;
        std::uint16_t cell = 0;
        std::uint8_t layer = 0;
        bool isWet = false, castsShadow = false;
        bool hasMoved = false; // since it came, so it may again: see ShadowMap
    };
    template <class T>
    struct Slots
    {
        std::vector<T> all;
        std::vector<Id> free;
        Id add(const T& value)
        {
            if (free.empty())
                return all.push_back(value), Id(all.size() - 1);
            const Id id = free.back();
            free.pop_back();
            all[id] = value;
            return id;
        }
        void remove(Id id, const T& empty) { all[id] = empty, free.push_back(id); }
    };

    // Side by side, so that a look at all places reads little memory. A removed thing has a radius below 0.
    std::vector<Sphere> spheres;
    std::vector<Thing> things;
    std::vector<Instance> instances;
    std::vector<Id> freeThings;
    Slots<Lamp> lamps;
    Slots<SoftSprite> sprites;
    Slots<Billboard> billboards;
    Slots<OutlinedThings> outlines;
    LightCells cells;
    struct ChangedCaster
    {
        Sphere where;
        bool hasMoved = false; // as its thing had by then
    };
    /// Where things that cast a shadow have moved, come or gone since the last picture.
    std::vector<ChangedCaster> changedCasters;
    std::vector<bool> patternsInUse = std::vector<bool>(128);

private:
    void place(Id thing, const Mat4& place);
    void findCells();
    void casterChanged(Id thing);
};

} // namespace engine
