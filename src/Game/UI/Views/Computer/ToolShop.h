#pragma once

#include "Binder/ViewPool.h"
#include "Data/LiveOps/Generic.h"

namespace nightlatch {

class ShopItemView;
class ShopItemViewPool;
class XButton;

/// The site "Honest Tools". Each kind of goods begins a row of its own.
class Tools4RoviksView final : public ArchitectureBehaviour
{
public:
    void Refresh();
    std::vector<Ref<ShopItemView>> shopItems() const;
    void describe(Description& d);

protected:
    void OnEnableStarted() override { Refresh(); }

private:
    void FillRow(int used);

    Ref<ShopItemViewPool> viewPool;
    Ref<Object> container, itemsGrid; // for graphs, which show the player around
    int rowSize = 1;
};

/// A mission of the day, in the earlier list of them.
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

/// The earlier list, with the progress of the one that was chosen.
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
