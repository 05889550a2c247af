#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Shops/Reward.h"
#include "engine/core/inject.h"

namespace engine {
class Slider;
class Text;
} // namespace engine

namespace nightlatch {

class IAuthorizationService;
class IQualityManager;
class IRewardsManager;
class ISavegameManager;
class Player;
class RewardFactory;
class SignalBus;
class XDropdown;
class XToggle;
class XToggleGroup;

/// The window "Settings". What the player changes counts at once. The save has it a moment later, and the device the
/// language.
class SettingsView final : public ArchitectureBehaviour
{
public:
    void LocaleSelected(int index);
    void CameraSensitivity(float value);
    void CameraFOV(float value);
    void CameraDistance(float value);
    void MusicVolume(float value);
    void AudioMuted(bool isMuted);
    void QualitySettingsSelected(int level);
    void QualitySettingsChanged(); // to the toggle that is on
    void CommunityChatButtonClicked();
    void SocialPageButtonClicked();
    void PrivacyPolicyClicked();
    // Once on each device.
    void TimedCommunityChatReward() { Reward(CommunityChat()); }
    void TimedSocialPageReward() { Reward(SocialPage()); }

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    /// A page that rewards the first visit.
    struct Page
    {
        const char *key, *description, *identifier, *source;
        const std::string& address;
        const std::vector<TemplateReference<RewardTemplate>>& rewards;
    };
    Page CommunityChat() const;
    Page SocialPage() const;

    template <class T>
    void Change(Property<T> Player::*setting, T value);
    void FillLanguages();
    void Follow(Slider& slider, const Property<float>& value, void (SettingsView::*change)(float));
    void Open(const std::string& address) const;
    bool CanPay(const Page& page) const;
    void Visit(const Page& page, void (SettingsView::*reward)());
    void Reward(const Page& page);

    Inject<IAuthorizationService> _authorizationService;
    Inject<ISavegameManager> _saveGameManager;
    Inject<SignalBus> _signalBus;
    InjectOptional<IRewardsManager> _rewardsManager; // only while he plays
    InjectOptional<RewardFactory> _rewardFactory;
    InjectOptional<IQualityManager> mobileTargetFramerate;
    Subscriptions _saving{*this}; // what he has just changed

    Ref<XDropdown> LanguagesDropdown;
    Ref<Slider> cameraSensitivitySlider, cameraFovSlider, visibilityDistanceSlider, musicVolumeSlider;
    std::vector<Ref<XToggle>> QualityButtons, MusicButtons; // low, medium, high; muted, heard
    Ref<XToggleGroup> qualityGroup;
    Ref<Text> versionInfoText;
    std::string communityChatAddress, socialPageAddress, privacyPolicyAddress;
    std::vector<TemplateReference<RewardTemplate>> rewardCommunityChatReference, rewardSocialPageReference;
};

} // namespace nightlatch
