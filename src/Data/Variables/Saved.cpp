/*
 * Ties the flags in SavedFlags to the named variables of the save, in both directions. A shared
 * Link owns the flags: a changed flag is written to the saved variables, and a loaded database is
 * read back into the flags. Both ways walk the described fields and use their CustomName as the
 * key.
 */
#include "Data/Variables/Saved.h"

#include "Database/DB.h"
#include "Database/SavedVariables.h"
#include "Utils/Marks.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

std::string NameOf(const Field& field)
{
    // Each field of SavedFlags needs a CustomName mark, as the result is used without a test.
    return field.mark<CustomName>()->value;
}

/// Keeps the flags and the variables of the save equal.
class Link : public Owner
{
public:
    Link()
    {
        SavedVariables::Map initial;
        for (const Field& field : classOf<SavedFlags>().fields)
            initial[NameOf(field)] = false;
        the<SavedVariables>().Declare(initial);
        // Comes before the handlers are connected, so this first reading writes nothing back.
        Refresh();
        for (const Field& field : classOf<SavedFlags>().fields) {
            const auto& flag = FlagOf(field);
            // The handler keeps a reference to the field, not a copy, so the class's field list
            // must outlast the Link.
            flag.onChange(*this, [&field](bool value) { the<SavedVariables>().Set(NameOf(field), value); });
        }
        DB::OnDatabaseLoaded().connect(*this, [this] { Refresh(); });
    }

    SavedFlags flags;

private:
    const Property<bool>& FlagOf(const Field& field)
    {
        // Finds the flag by its offset in the object. The cast holds only while each described
        // field is a Property<bool>.
        return *static_cast<const Property<bool>*>(Described(&flags).at(field.offset));
    }

    void Refresh()
    {
        for (const Field& field : classOf<SavedFlags>().fields) {
            const Value* const saved = the<SavedVariables>().Get(NameOf(field));
            const bool* const value = saved ? saved->as<bool>() : nullptr;
            if (saved && !value)
                logError("the save says " + toJson(*saved) + " for \"" + NameOf(field) + "\", which is true or false");
            // A variable that is missing or not a bool makes the flag false; only the wrong type
            // is logged.
            FlagOf(field).set(value && *value);
        }
    }
};

} // namespace

SavedFlags& Saved()
{
    return the<Link>().flags;
}

void SavedFlags::ResetToDefault()
{
    // On the linked flags each change also reaches the saved variables, through the handlers of
    // the Link.
    for (const Field& field : classOf<SavedFlags>().fields)
        static_cast<const Property<bool>*>(Described(this).at(field.offset))->set(false);
}

// The names stand in the players' saves.
void SavedFlags::describe(Description& d)
{
    // With another string here, Refresh would no longer find the old entry, and the flag would
    // read false.
    d.saved(NAMED(HasFinishedTutorial)).mark(CustomName{"Has Finished Tutorial"});
    d.saved(NAMED(HasFinishedTutorial2Part)).mark(CustomName{"Has Finished Tutorial 2 Part"});
    d.saved(NAMED(HasFinishedTutorial3Part)).mark(CustomName{"Has Finished Tutorial 3 Part"});
    d.saved(NAMED(HasFinishedTutorial4Part1Part)).mark(CustomName{"Has Finished Tutorial 4 Part 1 Part"});
    d.saved(NAMED(HasFinishedTutorial4Part2Part)).mark(CustomName{"Has Finished Tutorial 4 Part 2 Part"});
    d.saved(NAMED(HasFinishedTutorial5Part)).mark(CustomName{"Has Finished Tutorial 5 Part"});
    d.saved(NAMED(HasFinishedTutorialPawnShop)).mark(CustomName{"Has Finished Tutorial Pawn Shop"});
    d.saved(NAMED(HasFinishedTutorialPawnShop2Part)).mark(CustomName{"Has Finished Tutorial Pawn Shop 2 Part"});
    d.saved(NAMED(HasFinishedMission1)).mark(CustomName{"Has Finished Mission1"});
    d.saved(NAMED(HasFinishedTutorialLockpickPremium1)).mark(CustomName{"Has Finished Tutorial Lockpick Premium 1"});
    d.saved(NAMED(HasFinishedTutorialLockpickPremium2)).mark(CustomName{"Has Finished Tutorial Lockpick Premium 2"});
    d.operation<&SavedFlags::ResetToDefault>();
}

} // namespace nightlatch
