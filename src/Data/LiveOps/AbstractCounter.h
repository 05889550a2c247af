#pragma once

#include "Data/LiveOps/LiveOpsEnums.h"
#include "Database/Attributes.h"
#include "Database/DB.h"

namespace nightlatch {

/// Counts something that the player does, up to what is asked: a goal of an event, a daily mission.
class AbstractCounter : public Model
{
public:
    std::string Identifier; // this and the requirement are its template's
    Property<std::int64_t> CountRequirement;
    Property<CounterState> State = CounterState::Planned;
    Property<std::int64_t> Count;

    void describe(Description& d);

    /// What it counts, mostly a CounterType.
    virtual int IntType() const = 0;

    /// Counts up to the requirement, which completes it. Nothing happens unless it is in progress.
    void Increment(std::int64_t count);
};

/// What a counter of class T is made from.
template <class T>
class AbstractCounterTemplate : public Template<T>
{
public:
    std::string Identifier;
    std::int64_t CountRequirement = 0;

    void describe(Description& d)
    {
        Template<T>::describe(d);
        d.authored(NAMED(Identifier, CountRequirement)).mark(Transfer{});
    }
    void CheckContent() const override
    {
        for (const ModelPtr<Model>& other : DB::Templates().GetModels(this->GetClass()))
            if (other != this && static_cast<const AbstractCounterTemplate&>(*other).Identifier == Identifier)
                throw std::invalid_argument("its Identifier is also that of \"" + other->name.get() + '"');
    }
};

} // namespace nightlatch
