#pragma once

#include "Binder/ViewPool.h"
#include "Data/LiveOps/Generic.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
}

/// Market, tool shop and missions of the day as they were before: plain lists. Those of the shops show the player's
/// cash, and sell and buy as today's do, for the same money.
namespace nightlatch {

class HighlightButton;
class ISavegameManager;
class Item;
class ShopItemViewPool;
class XButton;
struct SoldItemSignal;

class RuzuvOda final : public ArchitectureBehaviour
{
public:
    void OnEnterShop() { FillItems(); }
    /// What was sold stays away.
    void FillItems();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void OnSold(const SoldItemSignal& signal);

    Inject<ISavegameManager> _savegameManager;
    Ref<ShopItemViewPool> container;
    Ref<Text> playerCash;
    std::vector<ModelPtr<Item>> _sold;
};

/// Made anew with each change of the player's money.
class Tools4Roviks final : public ArchitectureBehaviour
{
public:
    void FillItems();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Ref<ShopItemViewPool> container;
    Ref<Text> playerCash;
};

/// Beside the ShopItemView of a row in either list: its button can draw attention to itself.
class EarlierSiteRow : public Component
{
public:
    void Highlight(bool isOn);
    void describe(Description& d);

private:
    Ref<HighlightButton> button;
};
class RuzuvOdaItem final : public EarlierSiteRow
{
};
class Tools4RoviksItem final : public EarlierSiteRow
{
};

/// A mission of the day.
class GenericView final : public View<Generic>
{
public:
    std::function<void()> OnButtonPressed;
    void Select();
    Property<CounterState> CurrentState() const { return Model() ? Model()->State : Property<CounterState>(); }
    void describe(Description& d);
};

class GenericViewPool final : public ViewPool<GenericView, Generic>
{
};

/// All of them, with the progress of the one that was chosen.
class GenericsListView final : public View<Generic>
{
public:
    void Refresh();
    void ClaimRewards();
    std::string ProgressText() const;
    void describe(Description& d);

protected:
    void onStarted() override;
    void OnEnableStarted() override { Refresh(); }

private:
    Ref<GenericViewPool> genericViewPool;
    Ref<XButton> claimRewardsButton;
};

} // namespace nightlatch
