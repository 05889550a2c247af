#pragma once

#include "Database/Model.h"

namespace nightlatch {

class Intel;
class ItemTemplate;

/// One of the things that may stand at a spawn point.
class ItemChance : public Model
{
public:
    TemplateReference<ItemTemplate> itemTemplate;
    Property<float> chance; // its weight among the others
    Property<bool> affectedByChanceSkill;

    void describe(Description& d);
};

/// A place in a house where an item stands, and which ones it may be.
class ItemSpawnInfo : public Model
{
public:
    ListModelReference<ItemChance> possibilities;
    Property<float> mainChance; // no rule reads it: the chances of the possibilities decide
    ModelReference<Intel> intel;
    Property<bool> requireIntel;     // used only while that intel is active
    Property<bool> outlineIntel;     // outlined while it is
    Property<bool> missionActivable; // used only when the active mission names it

    // What a mission wants done with its item.
    Property<bool> forceDestroy, forcePickUp, setMissing, needReplace;

    void describe(Description& d);

    void CheckContent() const override;
    /// In the order of the possibilities; one that is missing in the content reads as none. Found once: later changes
    /// of the possibilities do not show.
    const std::vector<TemplateReference<ItemTemplate>>& GetPossibleItems();

private:
    PropertyList<TemplateReference<ItemTemplate>> _possibleItemsCache =
        PropertyList<TemplateReference<ItemTemplate>>::none();
};

} // namespace nightlatch
