#pragma once

#include "engine/render/tableau.h"
#include "engine/scene/object.h"

namespace engine {

/// A component that puts something on the tableau while it is enabled. What stands still costs one look a frame.
class Drawn : public Component
{
public:
    /// Call it after changing fields.
    void refresh();

    /// Without it, a lamp gives no light and things don't glow: there is no power, or nobody has switched it on.
    void setLit(bool value);

protected:
    void onEnabled() override;
    void onDisabled() override;
    void onParentChanged() override;

    virtual void enter(Tableau& tableau) = 0;
    virtual void leave(Tableau& tableau) = 0;
    /// Its object stands elsewhere, or on another layer.
    virtual void follow(Tableau& tableau) { leave(tableau), enter(tableau); }

    bool isLit = true;

private:
    friend class DrawnList;
    std::size_t place = 0; // in the list
};

/// All of them, in one row.
class DrawnList
{
public:
    void add(Drawn& drawn);
    void remove(Drawn& drawn);
    /// Tells those whose object has moved.
    void follow(Tableau& tableau);

private:
    struct Entry
    {
        Drawn* drawn;
        const Object* object;
        std::uint32_t version;
        int layer;
    };
    std::vector<Entry> entries;
};

} // namespace engine
