#pragma once

#include "Utils/Engine.h"
#include "engine/core/owner.h"

#include <functional>
#include <vector>

namespace nightlatch {

/// The back button of a phone, or Escape. Whatever is open and can be left that way listens; the one with the highest
/// priority is asked first, of equal ones the last that came, until one says that it has done something.
class BackButtonBridge final : public Owner
{
public:
    static BackButtonBridge& Instance();

    enum Priority : int { NORMAL = 0, HIGH = 100, LOW = -100, FRAME = 0, POPUP = 9999 };

    /// The handler returns whether the press was meant for it.
    void AddListener(const Owner& owner, std::function<bool()> handler, int priority = NORMAL);
    /// All that the owner has added. Those of an owner that ends go by themselves.
    void RemoveListener(const Owner& owner);

    /// As if the button had been pressed.
    void Execute();

    /// Nothing comes of a press while there were more calls of Disable() than of Enable().
    void Disable() { ++_disabled; }
    void Enable();
    void EnableByForce() { _disabled = 0; }

    BackButtonBridge();

private:
    struct Listener
    {
        int priority;
        Life owner;
        std::function<bool()> handler;
    };
    std::vector<Listener> _listeners; // in the order in which they are asked
    int _disabled = 0;
};

} // namespace nightlatch
