#pragma once

#include "Binder/View.h"
#include "Data/Shops/RewardEnums.h"
#include "Data/Shops/ShopOffer.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace engine {
class RectTransform;
class ScrollView;
} // namespace engine

namespace nightlatch {

class FilteredShopOfferViewPool;
class ISavegameManager;
class ITimeProvider;
class ScrollRectEnsureVisible;
class ShopOfferViewPool;
class SignalBus;
class XToggle;
class XToggleGroup;

enum class ShopCategoryNotification { None, AvailableOffersCount, Gift };

/// The offers of a category, on the shelf. A tab has one too, which only names its category.
class ShopOfferCategoryView final : public View<ShopOfferCategory>
{
public:
    void Fill(const std::vector<ModelPtr<ShopOfferTemplate>>& offers);
    void WaitForInitialization(const Owner& owner, std::function<void()> callback);
    void describe(Description& d);

    Property<bool> HasOffers;
    Property<ShopCategoryNotification> Notification;
    Property<std::string> NotificationText;

private:
    Ref<ShopOfferViewPool> viewPool;
    std::vector<Ref<FilteredShopOfferViewPool>> viewPools; // in its place: one for each kind of offer
};

/// The long shelf and its tabs, which follow each other.
class ShopOfferCategoryViewPool final : public ArchitectureBehaviour
{
public:
    void MoveTo(const ShopOfferCategory& category, bool center);
    void FinishZoomInstant();
    /// Those that the shelf has; also hidden ones.
    std::vector<ShopOfferCategoryView*> Sections() const;
    std::vector<ShopOfferCategoryView*> Tabs() const;
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void OnScroll(float position);
    void OnTabSelected();
    void UpdateStyle();

    Ref<XToggleGroup> toggleGroup;
    Ref<ScrollRectEnsureVisible> scrollRect;
    int onHeight = 30, offHeight = 24; // of the tab that is chosen, and of the others
    bool _internalToggle = false;      // while the shelf chooses the tab
    float _restsAt = -1;               // where a tab has moved the shelf; it stays chosen until the player moves on
};

/// Which resource one finds in the category beside it.
class ShopCategoryZoomHelper final : public Component
{
public:
    ResourceType resourceType = ResourceType::None;
    void describe(Description& d);
};

/// The shop: one long shelf of offers. It shows what is on sale at the place from where it was opened.
class ShopView final : public XFrameBehaviour
{
public:
    void Open(ShopOfferSource openedFrom);
    void OpenAndZoom(ShopOfferSource openedFrom, ResourceType lacking);
    void OpenAndZoom(ShopOfferSource openedFrom, const ModelPtr<ShopOfferCategory>& category);
    void RefreshShop();
    void FinishZoomInstant() { categoryViewPool->FinishZoomInstant(); }
    /// On the tabs: what he can have for nothing.
    void ShowGifts();
    void describe(Description& d);

protected:
    void OnEnableStarted() override { RefreshShop(); }
    void onDisabled() override { _isShopOpened = false; }

private:
    bool IsOnSale(const ShopOfferTemplate& offer, DateTime now) const;

    Inject<ISavegameManager> _savegameManager;
    Inject<ITimeProvider> _timeProvider;
    Ref<ShopOfferCategoryViewPool> categoryViewPool;
    ShopOfferSource source = ShopOfferSource::All;
    bool _isShopOpened = false;
};

/// On a button: opens the shop where one finds what is lacking.
class ShopContextOpener final : public ArchitectureBehaviour
{
public:
    void OnClick() { Open().detach(); }
    void describe(Description& d);

private:
    Task<> Open();

    Inject<SignalBus> _signalBus;
    ShopOfferSource offerSource = ShopOfferSource::All;
    bool isResourceContext = false;
    ResourceType resourceType = ResourceType::SoftCurrency;
    ModelReference<ShopOfferCategory> category;
};

} // namespace nightlatch
