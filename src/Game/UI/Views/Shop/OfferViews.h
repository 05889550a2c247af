#pragma once

#include "Binder/ViewPool.h"
#include "Data/Shops/ShopOffer.h"
#include "Game/Interfaces/Monetisation/IOfferPopups.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "XGUI/Core/XAction.h"

namespace engine {
class GridLayout;
}

namespace nightlatch {

struct RefreshShopOfferSignal;
struct ShopOfferBought;
class ItemDisplayView;
class ResourceView;
class RewardsViewPool;
class ScrollRectEnsureVisible;
class SignalBus;

/// An offer in a list. A tap buys it, or shows it large first.
class ShopOfferView final : public TemplateView<ShopOfferTemplate>
{
public:
    void OnClick();
    void OnShopRefreshSignal(const RefreshShopOfferSignal& signal);
    void describe(Description& d);

    Property<bool> IsBadgeEnabled;
    Property<std::string> BadgeText, StickerText;

protected:
    void ModelBound(const ModelPtr<ShopOfferTemplate>& offer) override;

private:
    /// Swings the strip between its ends, for as long as the offer is shown.
    void AnimateScroll();
    void AnimateScrollAfter(float seconds);

    Inject<SignalBus> _signalBus;
    Ref<ItemDisplayView> displayView;
    Ref<RewardsViewPool> rewardsPool;
    Ref<ScrollRectEnsureVisible> animatedRect;
    bool _toLast = true;
};

class ShopOfferViewPool final : public ViewPool<ShopOfferView, ShopOfferTemplate>
{
};

/// A part of a category: the offers of one kind. It is there as long as it has any.
class FilteredShopOfferViewPool final : public ViewPool<ShopOfferView, ShopOfferTemplate>
{
public:
    void Fill(std::vector<ModelPtr<ShopOfferTemplate>> offers);
    void describe(Description& d);

    ModelReference<ShopOffer> baseOfferFilter;

private:
    Ref<engine::GridLayout> gridLayout; // two lines of offers, as soon as there are enough
};

class DescriptionTextItem final : public ArchitectureBehaviour, public IView
{
public:
    void Bind(const std::string& text) { Text.set(text); }
    ModelPtr<Model> BoundModel() const override { return nullptr; }
    void describe(Description& d);

    Property<std::string> Text;
};

class DescriptionTextPool final : public XElementPool<DescriptionTextItem>
{
};

/// One offer with all that is in it.
class PopupOfferView final : public TemplateView<ShopOfferTemplate>, public IBigOfferPopup
{
public:
    void SetSource(OpenSource source) override { Source.set(source); }
    void ShowOffer(const ModelPtr<ShopOfferTemplate>& offer) override { Bind(offer); }
    void OnClick();
    void OnShopOfferBought(const ShopOfferBought& signal);
    void describe(Description& d);

    Property<bool> HasDescription;
    Property<OpenSource> Source;

protected:
    void ModelBound(const ModelPtr<ShopOfferTemplate>& offer) override;

private:
    Inject<SignalBus> _signalBus;
    Ref<RewardsViewPool> rewardsView;
    Ref<DescriptionTextPool> descriptionTextPool;
    Ref<ResourceView> priceView;
    std::vector<Ref<Object>> separators; // each stands between two rewards
    XAction OnBought;
};

/// A few offers side by side, for any window.
class MultipleOfferHandler final : public ArchitectureBehaviour
{
public:
    void Fill(const std::vector<ModelPtr<ShopOfferTemplate>>& offers);
    void describe(Description& d);

private:
    Ref<ShopOfferViewPool> titledViewPool; // of the special ones
    Ref<ShopOfferViewPool> offerViewPool;
};

/// What would help now that something has run out. The world waits for the answer.
class MultipleOfferPopupView final : public XPopupBehaviour, public IMultipleOfferPopup
{
public:
    void RefreshBackground() override;
    void Fill(const std::vector<ModelPtr<ShopOfferTemplate>>& offers) override { offerHandler->Fill(offers); }
    Event<>& OnClose() override { return _onClose; }
    void OnShopOfferBought();
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    Ref<MultipleOfferHandler> offerHandler;
    Ref<Object> blurBridge;
    Event<> _onClose;
};

} // namespace nightlatch
