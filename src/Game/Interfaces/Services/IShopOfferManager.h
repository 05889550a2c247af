#pragma once

#include <functional>
#include <string>

namespace engine {
class Owner;
}

namespace nightlatch {

/// Special offers, shown where the player runs out of something.
class IShopOfferManager
{
public:
    virtual ~IShopOfferManager() = default;

    /// Opens the popup with the offers of an authored category. False, and nothing opens, when there is none of that
    /// name.
    virtual bool ShowOffers(const std::string& categoryName, bool regenerateBlur = false) = 0;
    /// Calls back once the player has closed it.
    virtual bool ShowOffers(const std::string& categoryName, const engine::Owner& owner, std::function<void()> onClose,
                            bool regenerateBlur = false) = 0;
};

} // namespace nightlatch
