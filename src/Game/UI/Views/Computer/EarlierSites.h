#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelPtr.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
}

/// Market and tool shop as they were before: plain lists with the player's cash. Their rows sell and buy as those of
/// today do, for the same money.
namespace nightlatch {

class HighlightButton;
class ISavegameManager;
class Item;
class ShopItemViewPool;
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

} // namespace nightlatch
