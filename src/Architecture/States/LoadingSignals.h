#pragma once

#include "Architecture/Signal/ISignal.h"
#include "engine/core/describe.h"

#include <functional>
#include <string>

/// The loading screen is up while at least one key is shown, whoever shows it.
namespace nightlatch {

/// On a signal: graphs can wait for it, but are not told of each one.
struct NoGraphInclude
{
};

struct ShowLoadingSignal : ISignal
{
    explicit ShowLoadingSignal(std::string key = {}, std::function<void()> onLoadingReady = {})
        : Key(std::move(key)), OnLoadingReady(std::move(onLoadingReady))
    {
    }
    void describe(Description& d)
    {
        d.mark(NoGraphInclude());
        d.authored(NAMED(Key));
    }
    std::string Key;
    std::function<void()> OnLoadingReady; // called once the screen covers the game
};

struct HideLoadingSignal : ISignal
{
    explicit HideLoadingSignal(std::string key = {}) : Key(std::move(key)) {}
    void describe(Description& d)
    {
        d.mark(NoGraphInclude());
        d.authored(NAMED(Key));
    }
    std::string Key;
};

} // namespace nightlatch
