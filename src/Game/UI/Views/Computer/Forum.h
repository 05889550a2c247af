#pragma once

#include "Binder/ViewPool.h"
#include "Data/Intel/Intel.h"
#include "Data/World/City.h"
#include "Data/World/House.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ICityManager;
class IIntelManager;
class IMissionNewManager;
class IToastsManager;
class ITrade;
class ItemsConfiguration;
class XFrameContainer;
class XNotifier;
class XToggle;
class XToggleGroup;
class XTooltipable;

/// The site "Net Curtains": what people say about the houses, and sell. In the city it shows only what the player has
/// bought and switched on.

class IntelDistrictButtonView final : public View<City>
{
public:
    Property<std::string> DistrictName;
    void Select();
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<City>& city) override;

private:
    Ref<XToggle> toggle;
};

class IntelDistrictButtonViewPool final : public ViewPool<IntelDistrictButtonView, City>
{
public:
    /// The first district is chosen.
    void AddDistrict(const ModelPtr<City>& city);
    Property<ModelPtr<City>> SelectedDistrict;
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Ref<XToggleGroup> toggleGroup;
};

enum class UnlockedStateEnum { Zero, Something, UpgradesAvailable, All };

class IntelHouseView final : public View<House>
{
public:
    void ClickOpen();
    void describe(Description& d);

    Property<std::string> HouseNumberString, UnlockedString;
    Property<UnlockedStateEnum> UnlockedState;
    Property<bool> IsCityMode;

protected:
    void ModelBound(const ModelPtr<House>& house) override;

private:
    Ref<XNotifier> notifier;
};

class IntelHouseViewPool final : public ViewPool<IntelHouseView, House>
{
};

class ForumDistrictsView final : public XFrameBehaviour
{
public:
    void Refresh();
    void describe(Description& d);

    Property<bool> IsCityMode;
    Property<int> HouseCount = -1;

protected:
    void onStarted() override;
    void onEnabled() override;

private:
    ModelPtr<City> GetSelectedCity() const;

    InjectOptional<ICityManager> cityManager;
    Ref<IntelHouseViewPool> houseViewPool;
    Ref<IntelDistrictButtonViewPool> districtButtonsViewPool;
    bool _isStarted = false;
};

/// A tip about a house, to buy, and to switch on and off.
class IntelEntryView final : public View<Intel>
{
public:
    void OnClickBuy();
    void ToggleOn() { Model()->isToggled.set(true); }
    void ToggleOff() { Model()->isToggled.set(false); }
    void describe(Description& d);

    Property<std::string> TipThreadName, UserName, Description, PriceText;
    Property<bool> CanUpgrade, IsCityMode;
    bool CanBuy() const { return IsOfUse() && !PriceText.get().empty(); }
    bool CanSwitch() const { return IsOfUse() && Model()->purchased.get(); }
    SpriteRef Avatar() const;

protected:
    void onStarted() override;
    void ModelBound(const ModelPtr<Intel>& intel) override;

private:
    /// What a job was about helps nobody once it is over. In the city one only reads.
    bool IsOfUse() const { return !IsCityMode.get() && Model() && Model()->state.get() == IntelState::Normal; }
    std::string DescriptionOf(Intel& intel, const ModelPtr<Intel>& upgrade) const;
    void SetTooltip(const Intel& intel);

    Inject<ItemsConfiguration> itemsConfiguration;
    Inject<IIntelManager> intelManager;
    Inject<IToastsManager> toastsManager;
    Inject<ITrade> trade;
    InjectOptional<IMissionNewManager> missionManager;
    Color colorIntelCurrent, colorIntelNext;
    Ref<XTooltipable> titleTipAnchor;
    SpriteRef defaultAvatar;
};

class IntelEntryViewPool final : public ViewPool<IntelEntryView, Intel>
{
};

/// All tips about one house.
class ForumHouseFrame final : public XFrameBehaviour
{
public:
    /// Shows the page with this house.
    static Task<> Open(XFrameContainer& frames, ModelPtr<nightlatch::House> house);
    void LoadHouse(const ModelPtr<nightlatch::House>& house);
    void Refresh();
    void describe(Description& d);

    Property<ModelPtr<nightlatch::House>> House;
    Property<std::string> HouseNumberString;
    Property<bool> IsCityMode;
    Property<int> TipCount = -1;

protected:
    void onStarted() override;

private:
    Ref<IntelEntryViewPool> entryViewPool;
};

/// The way to the forum from the city, where one can only read again what one has bought: not there for whoever has
/// bought nothing.
class KnownTips final : public ArchitectureBehaviour
{
protected:
    void onStarted() override;
};

/// Asks whether to buy one tip.
class TipBuyPopup final : public View<Intel>
{
public:
    void Bind(const ModelPtr<Intel>& intel, bool isUpgrade);
    void OnClickBuy();
    void describe(Description& d);

    Property<bool> UpgradeMode;
    Property<std::string> Title, UserName, HouseNumber, CostText, Description;

protected:
    void ModelBound(const ModelPtr<Intel>& intel) override;

private:
    Inject<IIntelManager> intelManager;
    Inject<IToastsManager> toastsManager;
    Inject<ITrade> trade;
    Inject<ItemsConfiguration> itemsConfiguration;
};

} // namespace nightlatch
