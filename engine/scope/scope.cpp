/*
 * Finds objects by type through a chain of scopes. add() files an object under the views that `as`
 * selects, each with the address for that view and the life of its owner. The find() functions go
 * outward from this scope, try the newest offer first and skip those whose life has ended;
 * inject() uses the same table to fill the members that a class needs.
 */
#include "engine/scope/scope.h"

#include <stdexcept>

namespace engine {

void Scope::add(Described object, As as, const Owner& owner)
{
    add(object, as, owner, object.type.id);
}

void Scope::add(Described object, As as, const Owner& owner, TypeId self)
{
    for (const SeenAs& view : object.type.views) {
        const bool isSelf = view.type == self;
        // With the views Door and Openable and Door as `self`, Self files Door, Interfaces files
        // Openable, and InterfacesAndSelf both.
        if (as == As::InterfacesAndSelf || isSelf == (as == As::Self))
            offers[view.type].push_back({{object.at(view.offset), owner.life()}, object.at(0), &object.type});
    }
}

Scope::Injected Scope::find(TypeId type) const
{
    // The unsigned index counts down without passing zero: three offers are tried as 2, 1, 0. If
    // none of them lives, the search goes on in the outer scope.
    for (const Scope* scope = this; scope; scope = scope->outer.get())
        if (const auto found = scope->offers.find(type); found != scope->offers.end())
            for (std::size_t i = found->second.size(); i-- > 0;)
                if (found->second[i].life)
                    return found->second[i];
    return {};
}

Scope::Injected Scope::get(TypeId type) const
{
    const Injected found = find(type);
    if (!found.object)
        throw std::runtime_error(name + " has no " + type->text);
    return found;
}

Value Scope::find(const Class& wanted) const
{
    // What is offered under a base may be of another class, so its own type must have a view of
    // the wanted one. Offers from addAs() have no type and are passed over.
    for (const Scope* scope = this; scope; scope = scope->outer.get())
        for (const SeenAs& view : wanted.views)
            if (const auto found = scope->offers.find(view.type); found != scope->offers.end())
                for (std::size_t i = found->second.size(); i-- > 0;)
                    if (const Offer& offer = found->second[i]; offer.life && offer.type && offer.type->view(wanted.id))
                        return Value::Reference{offer.whole, offer.type->id, offer.life};
    return {};
}

void Scope::inject(Described object) const
{
    for (const Need& need : object.type.needs) {
        if (need.count == Need::All) {
            auto& all = static_cast<detail::InjectedAll*>(object.at(need.offset))->objects;
            all.clear();
            for (const Scope* scope = this; scope; scope = scope->outer.get())
                if (const auto found = scope->offers.find(need.type); found != scope->offers.end())
                    for (const Injected& offer : found->second)
                        if (std::none_of(all.begin(), all.end(),
                                         [&](auto& each) { return each.object == offer.object; }))
                            all.push_back(offer); // scopes within each other may offer the same object
            continue;
        }
        // Only Need::One throws; otherwise an empty result replaces what the member held.
        const Injected found = find(need.type);
        if (!found.object && need.count == Need::One)
            throw std::runtime_error(object.type.name + " needs " + need.type->text + ", which " + name + " lacks");
        auto& one = *static_cast<detail::InjectedOne*>(object.at(need.offset));
        one.injected = found;
        one.asker = object.type.name.c_str();
    }
}

} // namespace engine
