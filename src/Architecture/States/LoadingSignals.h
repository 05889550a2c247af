#pragma once

#include "Architecture/Signal/ISignal.h"

#include <functional>
#include <string>

/// The loading screen is up while at least one key is shown, whoever shows it.
namespace nightlatch {

struct ShowLoadingSignal : ISignal
{
    explicit ShowLoadingSignal(std::string key, std::function<void()> onLoadingReady = {})
        : Key(std::move(key)), OnLoadingReady(std::move(onLoadingReady))
    {
    }
    std::string Key;
    std::function<void()> OnLoadingReady; // called once the screen covers the game
};

struct HideLoadingSignal : ISignal
{
    explicit HideLoadingSignal(std::string key) : Key(std::move(key)) {}
    std::string Key;
};

} // namespace nightlatch
