#pragma once

#include "Data/Player/PlayerEnums.h"

#include <string>

namespace nightlatch {

/// Short messages that rise over the screen, one after the other. Texts are in the player's language already.
class IToastsManager
{
public:
    virtual ~IToastsManager() = default;

    virtual void Custom(const std::string& message, ToastType type) = 0;

    void Info(const std::string& message) { Custom(message, ToastType::Info); }
    void Warning(const std::string& message) { Custom(message, ToastType::Warning); }
    void Success(const std::string& message) { Custom(message, ToastType::Success); }
    void SpecialError(const std::string& message) { Custom(message, ToastType::SpecialError); }
    void Error(const std::string& message) { Custom(message, ToastType::Error); }
    void Reward(const std::string& message) { Custom(message, ToastType::Reward); }
};

} // namespace nightlatch
