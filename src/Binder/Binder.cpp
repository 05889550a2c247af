/*
 * Carries a value from a member of a view, its model or a service to a member of the binder's own
 * object. Refresh() subscribes to the source and reads it; later changes come through OnChange().
 * Both go through Read() to find the member, Copy() to unpack observables and Write() to convert
 * and store. The container on the source object lists its binders, so that one call refreshes them
 * all and those that could not start by themselves are still read.
 */
#include "Binder/Binder.h"

#include "Architecture/States/GameStateManager.h"
#include "Binder/BinderChecks.h"
#include "Binder/IView.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/named.h"
#include "engine/text/texts.h"
#include "engine/ui/sprite.h"

namespace nightlatch {

void Binder::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(sourceObject, globalView, sourceMember, targetMember));
    Conversion& c = _conversion;
    // The names in the string and the references in the braces belong together by position, so
    // both must change in the same order.
    d.authored("formatterString, formatterText, autoFormatNumber",
               {c.formatterString, c.formatterText, c.autoFormatNumber});
    d.authored("enumBools, comparisonOperator, comparisonValue, oppositeBoolValue",
               {c.enumBools, c.comparisonOperator, c.comparisonValue, c.oppositeBoolValue});
}

/// Of several views of one object the first that has the member itself, or else the first.
Component* Binder::Source()
{
    // What the search below finds is kept in sourceObject, so later calls end here. With a
    // globalView the result may be null, and Read() looks for the service instead.
    if (sourceObject || !globalView.empty())
        return sourceObject.get();
    const auto* const nearest = dynamic_cast<Component*>(object().findAbove<IView>());
    if (!nearest)
        return nullptr;
    // The first view is taken provisionally and gives way to a later one only if it lacks the
    // member and the later one has it. After that no other replaces it.
    for (const auto& component : nearest->object().components())
        if (dynamic_cast<IView*>(component.get()) &&
            (!sourceObject || (!sourceObject->type().field(sourceMember) && component->type().field(sourceMember))))
            sourceObject = component.get();
    return sourceObject.get();
}

void Binder::onCreated()
{
    if (Component* const source = Source())
        BinderSourceContainer::Of(source->object()).Add(*this);
}

void Binder::onDestroyed()
{
    // Uses the source already found and does not search again while the object is going away.
    if (BinderSourceContainer* const container = sourceObject ? sourceObject->find<BinderSourceContainer>() : nullptr)
        container->Remove(*this);
}

void Binder::onStarted()
{
    Refresh();
}

void Binder::Refresh()
{
    // The old subscriptions must go before the new read, or a former source would still write here
    // and each refresh would add one more callback.
    _disposable.clear();
    _untilNext.clear();
    if (!isEnabled()) // its state is not there yet: it reads when it starts
        return;
    // Set even if no source is found; it tells the container that this binder has had its turn.
    _wasRead = true;
    Read([this](const Type& type, const void* source) {
        // This subscription lasts until the next Refresh(), while _untilNext is cleared at every
        // change.
        if (type.kind == Kind::Observable && type.observable(const_cast<void*>(source)))
            type.observable(const_cast<void*>(source)).onAnyChange(_disposable, [this] { OnChange(); });
        Copy(type, source);
    });
}

// -------------------------------------------------------------------------------------------------------------- source

void Binder::Read(Callback<const Type&, const void*> look)
{
    const Owner* source = Source();
    if (!globalView.empty())
        source = GameStateManager::Instance() ? GameStateManager::Instance()->FindService(globalView) : nullptr;
    if (!source)
        return;
    const auto lookAt = [&](ConstDescribed holder) {
        // The field is looked up again only when the class of the holder changes, for instance
        // with a model of another class. A null result is kept too, so a missing member costs one
        // lookup.
        if (_fieldOf != &holder.type) {
            _field = holder.type.field(sourceMember);
            _fieldOf = &holder.type;
        }
        if (_field)
            _field->look(holder.start, [&](const void* value) { look(*_field->type, value); });
        return _field != nullptr;
    };
    // A member that the view itself lacks is one of its model.
    const ConstDescribed described(source);
    const IView* const view = dynamic_cast<const IView*>(source);
    // The view's own member comes before one of its model. With no model bound there is nothing to
    // copy; the class is then only checked for whether it could ever have the member, and only if
    // no lookup or check came before, which _fieldOf records.
    if (!view || described.type.field(sourceMember)) {
        if (!lookAt(described))
            Fail(described.type.name + " has no " + sourceMember);
    } else if (const ModelPtr<Model> model = view->BoundModel()) {
        if (!lookAt(model.get()))
            Fail("neither " + described.type.name + " nor " + model->GetClass().name + " has " + sourceMember);
    } else if (!std::exchange(_fieldOf, &described.type) && !MayShow(described.type, sourceMember))
        Fail("neither " + described.type.name + " nor what it shows has " + sourceMember);
}

void Binder::OnChange()
{
    // A picture still loading for the previous value must not arrive later and replace the new
    // one.
    _untilNext.clear();
    Read([this](const Type& type, const void* source) { Copy(type, source); });
}

void Binder::Copy(const Type& type, const void* source)
{
    // Elements are written one after the other, so a plain field ends with the last of them.
    if (type.kind == Kind::Observable)
        type.each(source, [&](const void*, const void* value) { Write(*type.element, value); });
    else
        Write(type, source);
}

// -------------------------------------------------------------------------------------------------------------- target

bool Binder::FindTarget()
{
    // The target is searched once and reused as long as its owner is there, since at points into
    // that owner.
    if (_target.owner)
        return true;
    _target = {};
    // "Image.enabled" is split at the last dot into the component "Image" and the member
    // "enabled". Without a dot the whole text is the member.
    const auto dot = targetMember.rfind('.');
    const std::string member = targetMember.substr(dot + 1); // npos is -1
    const Component* const wanted =
        dot == targetMember.npos ? nullptr : componentNamed(object(), targetMember.substr(0, dot));

    const auto look = [&](Owner& owner, Described described) {
        // A setter is preferred to an operation of that name, and both to the bare field, so that
        // the owner's own code runs on a change. Operations with two or more arguments are passed
        // over, and computed fields can't be written.
        const Operation* const setter = described.type.setter(member);
        const Operation* const operation = setter ? setter : described.type.operation(member);
        if (operation && operation->arguments.size() <= 1) {
            const Type* const argument = operation->arguments.empty() ? nullptr : operation->arguments[0];
            _target = {&owner, described.at(operation->offset), argument, operation};
            return true;
        }
        const Field* const field = described.type.field(member);
        if (!field || field->compute)
            return false;
        _target = {&owner, described.at(field->offset), field->type, nullptr};
        return true;
    };
    // Without a component name, binders are left out so that one does not find its own members or
    // those of another, and the object itself comes last. A name that matches no component ends in
    // Fail().
    for (const auto& component : object().components())
        if ((dot == targetMember.npos ? !dynamic_cast<Binder*>(component.get()) : component.get() == wanted) &&
            look(*component, component.get()))
            return true;
    if (dot == targetMember.npos && look(object(), &object()))
        return true;
    Fail("nothing here has " + targetMember);
    return false;
}

void Binder::Write(const Type& given, const void* from)
{
    if (!FindTarget())
        return;
    const bool isSame = _target.type == &given;
    // A target that takes the reference itself gets it unchanged. Otherwise the sprite is written
    // by a second call of Write(), at once if the address is empty, or else when it has loaded,
    // unless a newer value has cleared _untilNext.
    if (&given == &typeOf<RemoteSpriteRef> && !isSame) {
        // In the place of a picture that can't be had is nothing: an image without a sprite is a plain block.
        const auto show = [this](const Sprite& sprite) {
            const Sprite shown = sprite ? sprite : Sprite(Picture(1, 1));
            Write(typeOf<Sprite>, &shown);
        };
        const auto& picture = *static_cast<const RemoteSpriteRef*>(from);
        return picture.Url().empty() ? show(picture.Get()) : picture.Load(_untilNext, show);
    }
    if (&given == &typeOf<SpriteRef> && !isSame) {
        const Sprite sprite = static_cast<const SpriteRef*>(from)->Get();
        return Write(typeOf<Sprite>, &sprite);
    }

    // Such text depends on the language, so a change of it reads the source again. OnChange()
    // clears this connection before Write() makes it anew.
    if (&given == &typeOf<LocalizedThing> || !_conversion.formatterText.IsEmpty())
        the<Texts>().changed.connect(_untilNext, [this] { OnChange(); });

    const auto convert = [&](const Type& wanted, void* to) {
        const bool isDone = _conversion.Convert(wanted, to, given, from);
        if (!isDone)
            Fail("Unable to cast " + sourceMember + " to " + targetMember);
        return isDone;
    };
    // A field is converted straight into its place, and an operation with one argument has the
    // value converted into that argument.
    if (!_target.operation) {
        convert(*_target.type, _target.at);
    } else if (_target.type) {
        _target.operation->call(
            _target.at, [&](std::size_t, void* argument) { convert(*_target.type, argument); }, [](const void*) {});
    } else {
        // The call is made at each write whose value converts to true, also when it was true
        // before. A source of 3 with Greater and a comparisonValue of 2 counts as true.
        bool isTrue = false;
        if (!_conversion.Convert(typeOf<bool>, &isTrue, given, from))
            Fail("Parameterless methods are only supported with bool source value.");
        else if (isTrue)
            _target.operation->call(
                _target.at, [](std::size_t, void*) {}, [](const void*) {});
    }
}

void Binder::Fail(const std::string& what) const
{
    logError(what, object().name);
}

// ----------------------------------------------------------------------------------------------------------- container

BinderSourceContainer& BinderSourceContainer::Of(Object& source)
{
    if (BinderSourceContainer* const container = source.find<BinderSourceContainer>())
        return *container;
    BinderSourceContainer& container = source.add<BinderSourceContainer>();
    // Binders below may not have registered yet, so they are collected here. Calling Source() also
    // settles where each of them reads from.
    for (Binder* const binder : source.allBelow<Binder>())
        if (const Component* const from = binder->Source(); from && &from->object() == &source)
            container.Add(*binder);
    return container;
}

void BinderSourceContainer::onStarted()
{
    const auto readRest = [this] {
        bool isAll = true;
        // An index and a copied reference are used because Refresh() can run code that adds
        // binders, and a growing vector would invalidate iterators. A disabled binder stays unread
        // and makes the result false.
        for (std::size_t i = 0; i < _binders.size(); ++i)
            if (const Ref<Binder> binder = _binders[i]; binder && !binder->_wasRead) {
                binder->Refresh();
                isAll &= binder->_wasRead;
            }
        return isAll;
    };
    // A scene's own are held back until its state runs, and those that are inactive then have no start of their own.
    GameStateManager* const states = GameStateManager::Instance();
    // If some are left, a second round follows after the state has been initialized, put off by a
    // timer without delay. Binders already read are skipped in it.
    if (!readRest() && states)
        states->OnStateInitialized.connect(*this, [this, readRest] {
            the<Frame>().after(
                0, *this, [readRest] { readRest(); }, Pace::Real);
        });
}

void BinderSourceContainer::Add(Binder& binder)
{
    // onCreated() adds a binder that Of() may have just collected, so duplicates are expected
    // here.
    if (std::find(_binders.begin(), _binders.end(), &binder) == _binders.end())
        _binders.emplace_back(&binder);
}

void BinderSourceContainer::Refresh()
{
    // Disabled binders return from their Refresh() without reading and do so when they start.
    for (std::size_t i = 0; i < _binders.size(); ++i)
        if (const Ref<Binder> binder = _binders[i])
            binder->Refresh();
}

bool RefreshBinders(const Component& source)
{
    BinderSourceContainer* const container = source.find<BinderSourceContainer>();
    if (container)
        container->Refresh();
    return container;
}

} // namespace nightlatch
