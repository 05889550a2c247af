#pragma once

#include "Architecture/States/GameState.h"
#include "Utils/Engine.h"
#include "engine/core/types.h"

/// How classes tell what they are in the game's scopes. Each of these marks counts for the class that gives it, not for
/// those derived from it:
///
///     void AudioManager::describe(Description& d)
///     {
///         d.mark(RegisterInState(this, GameState::Boot));
///         d.mark(Order{-2});
///     }
namespace nightlatch {

/// As what an object is offered to those who want it injected.
enum class AutoBindingMode : std::uint8_t { InterfacesOnly, InterfacesAndSelf, SelfOnly };

struct Binding
{
    template <class C>
    Binding(const C*, AutoBindingMode mode) : declaringClass(idOf<C>()), BindingMode(mode)
    {
    }
    TypeId declaringClass;
    AutoBindingMode BindingMode;
};

/// A service: the scope of each of these states makes one and lets go of it when the state ends. It derives from Owner,
/// and its collaborators are its Inject members. With several such marks there are several of it.
struct RegisterInState : Binding
{
    template <class C>
    RegisterInState(const C* self, GameState state, AutoBindingMode mode = AutoBindingMode::InterfacesOnly)
        : Binding(self, mode), State(state)
    {
    }
    GameState State;
};

/// A behaviour in a scene that services and other behaviours can have injected.
struct AutoSceneBind : Binding
{
    template <class C>
    AutoSceneBind(const C* self, AutoBindingMode mode = AutoBindingMode::InterfacesOnly) : Binding(self, mode)
    {
    }
};

/// The same within the LocalLifetimeScope above it: the parts of a door find each other, not those of the next door.
/// Here classes derived from the marked one count too.
struct AutoLocalSceneBind : Binding
{
    template <class C>
    AutoLocalSceneBind(const C* self, AutoBindingMode mode = AutoBindingMode::InterfacesOnly) : Binding(self, mode)
    {
    }
};

/// Whether components of the class belong to the game: they get services or hear signals, and wait until these are
/// there. The others, such as lights and colliders, just work.
bool IsBehaviour(const Class& type);

} // namespace nightlatch
