#pragma once

#include "engine/render/eye.h"
#include "engine/render/tableau.h"

namespace engine {

/// Things of one shape under the same lamps, drawn with one call.
struct Batch
{
    enum Kind : std::uint8_t { InHands, Dry, Wet } kind;
    int shape;
    std::uint32_t first, count; // in the row of instances
    std::uint64_t lamps = 0;    // eight numbers of a byte
    int lampCount = 0;          // 2, 4 or 8; 0: far away, each thing brings its own
    float farthest = 0;
    Color here{0, 0, 0, 1}; // see LightCells
};

/// Chooses what is seen and brings it into the order in which it is drawn fastest: the near and small first, floors and
/// walls last.
class Batches
{
public:
    /// `shadowLamp` is left out of the lists, since it has the first number of its own.
    void collect(Tableau& tableau, const Eye& eye, Tableau::Id shadowLamp);
    /// What throws a shadow into the region that `matrix` covers: either all that has moved, or all else. Things take
    /// their simpler shapes as if they were `coarseness` times as far away.
    void collectCasters(Tableau& tableau, const Mat4& matrix, Vec3 eye, float smallest, float coarseness,
                        bool haveMoved);

    std::vector<Batch> batches;
    std::vector<Instance> instances;

    /// The lamps that these things need, by the numbers that batches and instances use. The first is the shadow lamp's
    /// place, the second never shines.
    std::vector<Tableau::Id> lamps;

private:
    struct Chosen
    {
        std::uint64_t order;
        Tableau::Id thing;
        bool operator<(const Chosen& other) const { return order < other.order; }
    };
    struct List
    {
        std::uint64_t lamps;
        int count;
        Color here{0, 0, 0, 1};
    };
    struct CellList
    {
        std::int16_t list = -1; // of the lists below; the first is for what is far away
        bool isKnown = false;
        std::uint8_t farCount = 0;
        std::uint8_t farLamps[4] = {};
    };
    const CellList& lampsOf(Tableau& tableau, std::uint16_t cell, Tableau::Id shadowLamp);
    std::uint8_t numberOf(Tableau::Id lamp);
    static int shapeAt(const Tableau& tableau, int shape, float distance);

    std::vector<Chosen> chosen;
    std::vector<List> lists;
    std::vector<CellList> cellLists;
    std::vector<std::uint8_t> lampNumbers;
};

} // namespace engine
