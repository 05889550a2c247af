/*
 * Fills the settings window from the saved player, the texts and the quality manager, then carries
 * changes back. Sliders and mute go through Change, which writes the player's property and asks
 * for a delayed save; language and quality go to their own services. Two outside pages pay for a
 * visit: Visit asks, opens the page and has Reward called after a delay, and Reward marks the
 * page's key in the save. Once a save is written, the subscription from onStarted copies that mark
 * to the device settings. CanPay looks at both marks.
 */
#include "Game/UI/Views/Player/SettingsView.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Platform/IAuthorizationService.h"
#include "Backend/Platform/VersionText.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Services/IQualityManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XDropdown.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/settings.h"
#include "engine/services/pages.h"
#include "engine/services/services.h"
#include "engine/text/texts.h"
#include "engine/ui/controls.h"
#include "engine/ui/text.h"

namespace nightlatch {

namespace {

constexpr float untilSaved = 0.3f; // seconds: a slider moves on and on

// An empty reference becomes an exception, which the fill steps of the start catch and log. A
// window without a music slider thus loses just that setting.
template <class T>
T& Need(const Ref<T>& control)
{
    return control ? *control : throw std::logic_error("a control is missing");
}

} // namespace

void SettingsView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(LanguagesDropdown, cameraSensitivitySlider, cameraFovSlider, visibilityDistanceSlider,
                     musicVolumeSlider, QualityButtons, MusicButtons, qualityGroup, versionInfoText));
    d.authored(NAMED(communityChatAddress, socialPageAddress, privacyPolicyAddress, rewardCommunityChatReference,
                     rewardSocialPageReference));
    d.operation<&SettingsView::LocaleSelected, &SettingsView::CameraSensitivity, &SettingsView::CameraFOV,
                &SettingsView::CameraDistance, &SettingsView::MusicVolume>();
    d.operation<&SettingsView::AudioMuted>();
    d.operation<&SettingsView::QualitySettingsSelected>();
    d.operation<&SettingsView::QualitySettingsChanged>();
    d.operation<&SettingsView::CommunityChatButtonClicked>();
    d.operation<&SettingsView::SocialPageButtonClicked>();
    d.operation<&SettingsView::PrivacyPolicyClicked>();
    d.operation<&SettingsView::TimedCommunityChatReward, &SettingsView::TimedSocialPageReward>();
}

void SettingsView::onStarted()
{
    // Hiding the window asks for a save at once, without the delay of Change.
    if (XPopup* const popup = object().find<XPopup>())
        popup->onHide.engineEvent.connect(*this, [this] { _signalBus->Fire(SaveGameSignal()); });
    // This hears each save that ends, not just those asked for here. The device is marked only if
    // the save was written and holds the key, so a failed save leaves it unmarked and a later one
    // can still do it.
    _signalBus->Subscribe<SaveEndedSignal>(*this, [this](const SaveEndedSignal& save) {
        for (const Page& page : {CommunityChat(), SocialPage()})
            if (save.isWritten && _saveGameManager->Player()->deliveredPurchases.contains(page.key))
                the<Settings>().set(page.key, Value(std::int64_t(1)));
    });
    const auto fill = [](const auto& control) { // one that fails leaves the others as they are
        try {
            control();
        } catch (const std::exception& error) {
            logError(std::string("[Settings] ") + error.what());
        }
    };
    fill([this] {
        _authorizationService->IsAuthenticated().observe(
            *this, [this](bool) { Need(versionInfoText).text = VersionText(_authorizationService.get()); });
    });
    fill([this] { FillLanguages(); });
    const ModelPtr<Player> player = _saveGameManager->Player();
    fill([&] { Follow(Need(cameraSensitivitySlider), player->cameraSensitivity, &SettingsView::CameraSensitivity); });
    fill([&] { Follow(Need(cameraFovSlider), player->cameraFoV, &SettingsView::CameraFOV); });
    fill([&] {
        Follow(Need(visibilityDistanceSlider), player->cameraVisibilityDistance, &SettingsView::CameraDistance);
    });
    fill([&] { Follow(Need(musicVolumeSlider), player->musicVolume, &SettingsView::MusicVolume); });
    // The muted toggle stands first: sfxMuted true picks index 0, false picks 1. If the list is
    // too short, at throws and fill catches that too.
    fill([&] { Need(MusicButtons.at(player->sfxMuted.get() ? 0 : 1)).ToggleOn(true); });
    fill([this] {
        // The quality level serves as the index, so the toggles must stand in the order of
        // QualityPlatformType. QualitySettingsChanged turns the position back into a level.
        if (mobileTargetFramerate)
            Need(QualityButtons.at(std::size_t(mobileTargetFramerate->CurrentQualityLevel()))).ToggleOn(true);
    });
}

void SettingsView::FillLanguages()
{
    const Texts& texts = the<Texts>();
    std::vector<std::string> names;
    int chosen = -1;
    for (const Texts::Language& language : texts.languages()) {
        // The current language is known by its address; if none matches, chosen stays -1. The
        // names keep the order of languages(), because LocaleSelected looks up the code by the
        // dropdown's index.
        if (&language == &texts.language())
            chosen = int(names.size());
        names.push_back(language.name);
    }
    XDropdown& dropdown = Need(LanguagesDropdown);
    dropdown.SetOptions(names);
    // Set without notice and before the handler is connected, so that filling the list doesn't
    // choose a language.
    dropdown.SetSelectedDontNotify(chosen);
    dropdown.onValueChanged.engineEvent.connect(*this, [this](int index) { LocaleSelected(index); });
}

void SettingsView::Follow(Slider& slider, const Property<float>& value, void (SettingsView::*change)(float))
{
    // Set before connecting, so that showing the saved value isn't taken for a change by the
    // player.
    slider.setValue(value.get());
    slider.onChange.connect(*this, [this, change](float now) { (this->*change)(now); });
}

void SettingsView::LocaleSelected(int index)
{
    const auto& languages = the<Texts>().languages();
    if (index >= 0 && index < int(languages.size()))
        the<Texts>().choose(languages[std::size_t(index)].code);
}

template <class T>
void SettingsView::Change(Property<T> Player::*setting, T value)
{
    const Property<T> current = (*_saveGameManager->Player()).*setting;
    // A control that reports the value already set causes no save.
    if (current.get() == value)
        return;
    current.set(value);
    // Each change drops the waiting timer and starts a new one. Changes at 0, 0.1 and 0.2 seconds
    // lead to one save at about 0.5.
    _saving.clear();
    the<Frame>().after(
        untilSaved, _saving, [this] { _signalBus->Fire(SaveGameSignal()); }, Pace::Real);
}

void SettingsView::CameraSensitivity(float value)
{
    Change(&Player::cameraSensitivity, value);
}

void SettingsView::CameraFOV(float value)
{
    Change(&Player::cameraFoV, value);
}

void SettingsView::CameraDistance(float value)
{
    Change(&Player::cameraVisibilityDistance, value);
}

void SettingsView::MusicVolume(float value)
{
    Change(&Player::musicVolume, value);
}

void SettingsView::AudioMuted(bool isMuted)
{
    Change(&Player::sfxMuted, isMuted);
}

void SettingsView::QualitySettingsSelected(int level)
{
    if (mobileTargetFramerate)
        mobileTargetFramerate->Apply(QualityPlatformType(level));
}

void SettingsView::QualitySettingsChanged()
{
    XToggle* const selected = qualityGroup->selectedToggle();
    if (!selected)
        return;
    // The position in the list is the level, so the second toggle gives 1. A selected toggle that
    // isn't in the list gives Medium.
    const auto found = std::ranges::find_if(QualityButtons, [&](const auto& each) { return each.get() == selected; });
    QualitySettingsSelected(found == QualityButtons.end() ? int(QualityPlatformType::Medium)
                                                          : int(found - QualityButtons.begin()));
}

// --------------------------------------------------------------------------------------------------------------- pages

SettingsView::Page SettingsView::CommunityChat() const
{
    // Page refers to the address and rewards held by this view, so neither a Page nor its copy in
    // a callback may outlive the view.
    return {"CommunityChatReward", "UI.reward_desc_community_chat", "Settings/CommunityChat", "RewardCommunityChat",
            communityChatAddress,  rewardCommunityChatReference};
}

SettingsView::Page SettingsView::SocialPage() const
{
    return {"SocialPageReward", "UI.reward_desc_social_page", "Settings/SocialPage", "RewardSocialPage",
            socialPageAddress,  rewardSocialPageReference};
}

void SettingsView::CommunityChatButtonClicked()
{
    Visit(CommunityChat(), &SettingsView::TimedCommunityChatReward);
}

void SettingsView::SocialPageButtonClicked()
{
    Visit(SocialPage(), &SettingsView::TimedSocialPageReward);
}

void SettingsView::PrivacyPolicyClicked()
{
    Open(privacyPolicyAddress);
}

void SettingsView::Open(const std::string& address) const
{
    if (const auto& pages = the<Services>().pages)
        pages->open(address);
}

// Both marks are needed: the device's also covers other saves on it, and the save's covers the
// time until the device is marked. Without a rewards manager nothing is paid, and Visit just opens
// the page.
bool SettingsView::CanPay(const Page& page) const
{
    return _rewardsManager && !the<Settings>().get(page.key, 0) &&
           !_saveGameManager->Player()->deliveredPurchases.contains(page.key);
}

void SettingsView::Visit(const Page& page, void (SettingsView::*reward)())
{
    if (!CanPay(page))
        return Open(page.address);
    XPopup::Create(*this, XPopupNames::GenericDismissYes)
        .SetLabelsTexts({LocalizedThing("UI.social_title"), LocalizedThing(page.description), LocalizedThing("UI.yes"),
                         LocalizedThing("UI.no")})
        .SetButtonsCallbacks({[this, page, reward] {
                                  Open(page.address);
                                  // Only the method is kept for the wait. It builds its Page anew,
                                  // and Reward asks CanPay once more.
                                  the<engine::Frame>().after(
                                      2.f, *this, [this, reward] { (this->*reward)(); }, Pace::Real);
                              },
                              [this, page] { _signalBus->Fire(ShowUINotification(page.identifier)); }})
        .AddToSeparateQueue();
}

/// One save holds both what it pays and that it has paid. Only then does the device remember it for other games.
void SettingsView::Reward(const Page& page)
{
    if (!CanPay(page)) // he may have gone there twice
        return;
    std::vector<ModelPtr<nightlatch::Reward>> rewards;
    // A reference without a model is skipped. The others become rewards that are set to Available
    // before they are handed over.
    for (const TemplateReference<RewardTemplate>& each : page.rewards)
        if (const ModelPtr<RewardTemplate> authored = each.Model()) {
            rewards.push_back(_rewardFactory->Temporal(*authored));
            rewards.back()->state.set(RewardState::Available);
        }
    _rewardsManager->GiveRewards(rewards, "Game", page.source);
    // From here on CanPay refuses this page, even before the save is written.
    _saveGameManager->Player()->deliveredPurchases.add(page.key);
    _signalBus->Fire(SaveGameSignal());
}

} // namespace nightlatch
