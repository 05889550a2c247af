/*
 * Builds the smallest game in which a manager can run: a scope, a signal bus and fakes for
 * configuration, savegame, interactions, spawning and toasts. A test offers what its manager
 * depends on, starts the manager, then fires signals or sets properties and lets time pass with
 * wait(). The order matters, because start() injects and initialises at once and so works with
 * what the scope holds by then. Services belong to the fixture and live until its destructor,
 * which ends the scenes first.
 */
#pragma once

#include "Architecture/RegisterTypes.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/ILifetime.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/AudioConfiguration.h"
#include "Configurations/RegisterTypes.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/DB.h"
#include "Database/RemoteDatabaseInitializer.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Managers/Services/AudioManager.h"
#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/XCanvas.h"
#include "engine/core/frame.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/ui/canvas.h"
#include "tests/src/Data/TestData.h"
#include "tests/src/Game/TestToasts.h"

/// A town with the rules under test; the rest of the game is stood in for by whatever little they need of it.
namespace nightlatch {

struct FakeConfig final : Owner, IConfigProvider
{
    // Overrides for single keys. The transparent comparison lets a string_view be looked up
    // without making a string of it.
    std::map<std::string, Value, std::less<>> values;
    std::vector<std::string> GetKeysByPrefix(std::string_view) const override { return {}; }
    // A value set by the test wins over the default. The result is a reference into one of the two
    // tables, so it doesn't outlive the entry it came from.
    const Value& GetValue(std::string_view key) const override
    {
        const auto found = values.find(key);
        return found != values.end() ? found->second : ConfigKeys::Defaults().at(key).value;
    }
    void describe(Description&) {}
};

struct FakeSave final : Owner, ISavegameManager
{
    // One player for the whole test: what is put into his inventory here is what the managers see.
    ModelPtr<nightlatch::Player> player = Model::Create<nightlatch::Player>();
    ModelPtr<nightlatch::Player> Player() const override { return player; }
    // Really saves, through the database's offline savegame, whereas ForceInitializeNew() just
    // reports that it is done.
    Task<bool> SaveGame() override { return DB::Save(IRemoteDatabaseInitializer::OfflineSaveGame, true); }
    Task<> ForceInitializeNew() override { return doneTask(); }
    void ClearCarTrunk() override {}
    void describe(Description&) {}
};

/// Something that the player can use.
struct FakeThing : Component, IInteractable
{
    Object& object() const override { return Component::object(); }
    bool IsEnabled() const override { return isEnabled(); }
    const StringName& Id() const override { return id; }
    InteractionType GetInteractionType() const override { return kind; }
    ModelPtr<Model> GetDataModel() const override { return model; }
    ISelectionProvider* SelectionProvider() const override { return nullptr; }
    InteractionInfo GetInteractionInfo() override { return info; }
    void OnInteract() override {}
    bool IsSensorable() const override { return false; }
    void MakeSensorable() override {}
    void ClearSensorable() override {}
    Vec3 GetRaycastCenter() const override { return object().position(); }
    void describe(Description& d) { Component::describe(d); }

    StringName id;
    InteractionType kind = InteractionType::None;
    InteractionInfo info;
    ModelPtr<Model> model;
};

struct FakeInteractions final : Owner, IInteractionManager
{
    // Not owned. An entry has to be unregistered before its thing is destroyed if anybody will
    // still search the list.
    std::vector<IInteractable*> things;
    PropertyList<Ref<IInteractable>> aimedAt;
    Property<InteractionInfo> info;

    const PropertyList<Ref<IInteractable>>& Interactables() const override { return aimedAt; }
    void Add(IInteractable&) override {}
    void Remove(IInteractable&) override {}
    void Clear() override {}
    const ReadOnlyProperty<InteractionInfo>& CurrentInfo() const override { return info; }
    void UpdateInteractionInfo() override {}
    void Interact() override {}
    // Doesn't look for duplicates: a thing registered twice is found twice, and Unregister() then
    // removes both entries.
    void Register(IInteractable& thing) override { things.push_back(&thing); }
    void Unregister(IInteractable& thing) override { std::erase(things, &thing); }
    // Searching by id or by type alone finds nothing here; the two lookups by model below do work.
    std::vector<IInteractable*> GetControllers(const StringName&) const override { return {}; }
    std::vector<IInteractable*> GetControllers(InteractionType) const override { return {}; }
    // Matches the address of the data model and keeps the order of registration. Several things
    // may share one model.
    std::vector<IInteractable*> GetControllers(const Model& model) const override
    {
        std::vector<IInteractable*> found;
        for (IInteractable* const thing : things)
            if (thing->GetDataModel() == &model)
                found.push_back(thing);
        return found;
    }
    // Narrows the things of this model down to the first one of the wanted type. With a door's
    // model registered as two types, the type decides; with two of the same type, the earlier one
    // wins.
    IInteractable* GetController(const Model& model, InteractionType type) const override
    {
        for (IInteractable* const thing : GetControllers(model))
            if (thing->GetInteractionType() == type)
                return thing;
        return nullptr;
    }
    void describe(Description&) {}
};

/// Makes objects of components that the test names for each template.
struct FakeSpawner final : Owner, IPrefabSpawner
{
    using IPrefabSpawner::Spawn;
    Object& SpawnInstant(const Object&, Object*) override { throw std::logic_error("by name, please"); }
    // The object is created inactive, so its components are filled in and injected before it is
    // switched on. A name without a template isn't an error: it gives an object to which no
    // components were added.
    Object& SpawnInstant(const std::string& prefab, Object* parent) override
    {
        Object& object = Object::create(prefab, parent, false);
        if (const auto make = templates.find(prefab); make != templates.end())
            make->second(object);
        // The components are held by their base, so the real type is passed along to tell the
        // scope what to inject.
        for (const auto& part : object.components())
            scope->inject({part.get(), part->type()});
        object.setActive(true);
        return object;
    }
    void Spawn(const Owner&, const Object&, OnSpawn, Object*, OnCancel) override {}
    void Spawn(const Owner& owner, std::string prefab, OnSpawn onSpawn, Object* parent, OnCancel) override
    {
        // Puts the work off through the frame, so onSpawn isn't called before Spawn() returns. The
        // lambda copies the name and the callback, which would otherwise be gone by then. The
        // owner is passed along with it, and the cancel callback is ignored.
        the<Frame>().after(0, owner, [=, this] { onSpawn(SpawnInstant(prefab, parent)); });
    }
    // Unlike SpawnInstant(), this doesn't inject the new component.
    Component& AddComponent(Object& object, const Class& type, const Scope*) override { return object.add(type); }
    void describe(Description&) {}

    // Must be set before anything with components is spawned, which Town's constructor does.
    const Scope* scope = nullptr;
    std::map<std::string, std::function<void(Object&)>> templates;
};

class Town : public Data
{
protected:
    Town()
    {
        RegisterArchitectureTypes(types);
        RegisterConfigurations(types);
        spawner.scope = &scope;
        scope.addAs<SignalBus>(bus);
        for (const Described service :
             {Described(&config), Described(&save), Described(&interactions), Described(&spawner), Described(&toasts)})
            scope.add(service);
    }
    ~Town() override
    {
        // Objects go first, while the services and fakes they may refer to still exist. Clearing
        // the services first would leave those references dangling during the teardown.
        the<Scenes>().end();
        services.clear();
    }

    /// Offers something to the services that come after it.
    template <class T>
    T& offer()
    {
        // The scope is given a plain pointer, so the shared pointer in services is what keeps the
        // object alive. Stored as void it still destroys a T, because it remembers its deleter.
        auto owned = std::make_shared<T>();
        scope.add(owned.get());
        services.push_back(owned);
        return *owned;
    }
    /// Starts a service as its state would.
    template <class T>
    T& start()
    {
        T& service = offer<T>();
        // Dependencies have to be in place before handlers are subscribed, as a signal may arrive
        // from then on, and before Initialize() makes use of them.
        scope.inject(&service);
        bus.SubscribeHandlers(service, scope);
        // Services without a lifetime skip this step. The task is detached, not awaited: if it
        // suspends, the rest of it runs later and the test has to let frames pass.
        if (auto* const lifetime = dynamic_cast<ILifetime*>(&service))
            lifetime->Initialize().detach();
        return service;
    }
    /// From now on popups can appear; all are plain messages.
    void openScreen()
    {
        Object::create("States").add<GameStateManager>();
        const auto popups = std::make_shared<EnginePrefabSpawner>();
        popups->Initialize().detach();
        // Kept alive here but not added to the scope, where the fake spawner stays in charge.
        services.push_back(popups);
        auto& database = the<XPopupInternalDatabase>();
        for (const XCanvasName& name : {database.targetCanvas, XCanvasName("SYSTEM CANVAS TOP")}) {
            // Inactive until the name is set, so that the canvas never wakes up under its default
            // name.
            Object& canvas = Object::create("Canvas", nullptr, false);
            canvas.add<Canvas>();
            canvas.add<XCanvas>().canvasName = name;
            canvas.setActive(true);
        }
        for (auto& [name, prefab] : database.Entries)
            prefab = "ui/windows/message";
    }
    // The configuration is filled in before the manager starts, because start() initialises it
    // straight away.
    AudioManager& startAudio()
    {
        auto& settings = offer<AudioConfiguration>();
        settings.MusicChannel = {AudioGroup::Music, "MusicVolume", {-80, -6}};
        settings.SFXChannel = {AudioGroup::SFX, "SFXVolume", {-80, 0}};
        settings.UIChannel = {AudioGroup::UI, "UIVolume", {-80, 0}};
        offer<WorldConfiguration>();
        return start<AudioManager>();
    }
    void wait(float seconds)
    {
        // Plays time in steps of at most 0.1 seconds, as a game would, instead of in one leap:
        // wait(0.25f) makes frames of 0.1, 0.1 and 0.05. The limit of 0.001 absorbs what float
        // subtraction leaves over, which would otherwise add a tiny extra frame. Zero advances
        // nothing.
        for (; seconds > 0.001f; seconds -= 0.1f)
            the<Frame>().advance(std::min(seconds, 0.1f));
    }
    /// What was fired from now on.
    template <class Signal>
    std::shared_ptr<std::vector<Signal>> hear()
    {
        // Shared between the test and the subscription, so the handler can still write to it after
        // the test has let go of its copy.
        const auto heard = std::make_shared<std::vector<Signal>>();
        bus.Subscribe<Signal>(owner, [heard](const Signal& signal) { heard->push_back(signal); });
        return heard;
    }
    FakeThing& makeThing(InteractionType kind, const ModelPtr<Model>& model, Vec3 position)
    {
        Object& object = Object::create("Thing");
        object.setPosition(position);
        auto& thing = object.add<FakeThing>();
        thing.kind = kind;
        thing.model = model;
        // Done by hand, since FakeThing doesn't register itself; without it GetControllers() would
        // not find the thing.
        interactions.Register(thing);
        return thing;
    }

    Scope scope{"City"};
    SignalBus bus;
    FakeConfig config;
    FakeSave save;
    FakeInteractions interactions;
    FakeSpawner spawner;
    TestToasts toasts;

private:
    std::vector<std::shared_ptr<void>> services;
};

} // namespace nightlatch
