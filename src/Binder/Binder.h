#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Binder/Conversion.h"
#include "engine/core/types.h"

namespace nightlatch {

/// Shows something of the game in the interface: it copies a member of a view, or of the model that the view shows,
/// into a member of its own object, again at each change if that is a Property. It is all that a designer needs to fill
/// a card:
///
///     "Text": {},  "Binder": { "sourceMember": "price", "targetMember": "text", "formatterString": "{0} $" }
///     "Image": {}, "Binder": { "sourceMember": "isSeen", "targetMember": "active", "oppositeBoolValue": true }
///
/// A second one on the same object is written as "Binder 2". The target is a field, or an operation with one argument
/// or none; one without is called whenever the source becomes true. Where there is an operation that sets the field, it
/// is used: "isOn" of a toggle calls SetIsOn. Of several components that have it the first is meant, or the one that is
/// named: "Image.enabled".
class Binder final : public ArchitectureBehaviour
{
public:
    /// Reads the source anew. Views do it for all their binders with each new model: see RefreshBinders().
    void Refresh();

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;

private:
    friend class BinderSourceContainer;
    struct Target
    {
        Ref<Owner> owner; // a component, or the binder's object
        void* at = nullptr;
        const Type* type = nullptr; // none for an operation without argument
        const Operation* operation = nullptr;
    };
    void Read(Callback<const Type&, const void*> look);
    void OnChange();
    void Copy(const Type& type, const void* source);
    void Write(const Type& given, const void* from);
    bool FindTarget();
    void Fail(const std::string& what) const;

    Component* Source();

    Ref<Component> sourceObject; // the nearest view above if none is named
    std::string globalView;      // or a service, by the name of its class
    std::string sourceMember, targetMember;
    Conversion _conversion;
    bool _wasRead = false;

    const Field* _field = nullptr; // of the source
    const Class* _fieldOf = nullptr;
    Target _target;
    Subscriptions _disposable{*this};
    Subscriptions _untilNext{*this}; // what the present value waits for: its picture, another language
};

/// The binders that read from a component of this object, also those that were never active: a binder may be what
/// activates its object.
class BinderSourceContainer final : public ArchitectureBehaviour
{
public:
    /// Added if there is none, with all binders below it.
    static BinderSourceContainer& Of(Object& source);
    void Add(Binder& binder);
    void Remove(const Binder& binder) { std::erase(_binders, &binder); }
    void Refresh();
    void describe(Description& d) { Component::describe(d); }

protected:
    void onStarted() override;

private:
    std::vector<Ref<Binder>> _binders;
};

/// Of all that read from a component of the same object. False if there are none.
bool RefreshBinders(const Component& source);

} // namespace nightlatch
