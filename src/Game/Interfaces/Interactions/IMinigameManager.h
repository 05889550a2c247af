#pragma once

#include "Data/Player/MinigameEnums.h"
#include "Utils/Engine.h"
#include "engine/core/owner.h"
#include "engine/core/property.h"
#include "engine/core/type.h"

#include <functional>

namespace nightlatch {

class Openable;

/// A lock, safe or terminal that the player works at.
class IOpenableMinigame
{
public:
    virtual ~IOpenableMinigame() = default;

    virtual void Bind(Openable& model) = 0;
    /// An easy game of no consequence.
    virtual void BindTraining() = 0;
};

/// What a safe tells the arrows around its dial.
class ISafeCrackingController
{
public:
    virtual ~ISafeCrackingController() = default;

    /// Changes with each number that was tried.
    virtual const ReadOnlyProperty<bool>& RotationSide() const = 0;
};

/// Shows a minigame over the scene, whose time stands still meanwhile.
class IMinigameManager
{
public:
    virtual ~IMinigameManager() = default;

    /// Calls back when it can be seen, to bind it.
    virtual void Launch(Minigame minigame, const Owner& owner, std::function<void(IOpenableMinigame&)> onReady) = 0;
    /// The minigame that this class controls. Throws std::bad_cast when another class has come.
    template <class Controller>
    void Launch(const Owner& owner, std::function<void(Controller&)> onReady)
    {
        Launch(FindMinigame(classOf<Controller>().name), owner,
               [onReady = std::move(onReady)](IOpenableMinigame& game) {
                   if (onReady)
                       onReady(dynamic_cast<Controller&>(game));
               });
    }
    virtual void Exit() = 0;

protected:
    virtual Minigame FindMinigame(const std::string& controller) const = 0; // or None
};

} // namespace nightlatch
