/*
 * Presents a reward, at the top of the tower or at the step in the middle, and hands it over on a
 * tap. On_UIOpen fills in the texts and winners and starts the animation; the tap claims and
 * closes. Which reward it is isn't stored but asked from the manager each time, so everything
 * shown has to be worked out before ClaimReward is called.
 */
#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/profile_save_data.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/tween.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "features/win_streak/win_streak_signals.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/popup_base.h"
#include "ui/profile/profile_frame.h"
#include "ui/widgets/custom_button.h"

namespace UI {

using Config = Game::WinStreakEventRemoteConfigs;
using Manager = Game::WinStreakEventManager;
using Save = Game::WinStreakEventSaveData;

/// The top, or the step in the middle: who shares the coins, and how much that is for the player.
class WinStreakSuccessPopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    // The continue button is the way out, because it is the one that claims the coins.
    SetCloseButtonActivity(false);
    Listen(tapToContinueButton->Clicked, &WinStreakSuccessPopup::OnTapToContinueButtonClicked);
  }

  void On_UIOpen() override {
    HideBanner();
    if (IsSeenAgain()) return;
    // The last tap locked it, so a popup that opens again has to unlock it.
    tapToContinueButton->SetInteractable(true);
    const bool isMid = Manager::IsMidRewardDue();
    titleText->SetTerm(isMid ? "WinStreak/Title" : "WinStreak/Won");
    // The count includes the player. Taking the maximum with 0 keeps an empty count from giving
    // -1.
    const int others = std::max(0, Save::remainingTotalUserCount - 1);
    descText->SetTerm(others > 0 ? "WinStreak/Shared" : "WinStreak/Alone",
                      {{"WSE_PLAYERS", std::to_string(others)}});
    // The whole pool for the current phase; the player's share is counted up separately in the
    // animation.
    poolText->SetNumber(Manager::OfPhase(isMid ? Config::WinStreakEventMidRewardCoinsPerPhase
                                               : Config::WinStreakEventRewardCoinsPerPhase));
    ShowWinners(others);
    StartOpenAnimation();
  }

  void On_UIClose() override { Engine::KillTweens(*this); }

 private:
  void ShowWinners(int others) {
    playerProfile->UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
    playerProfile->UpdateFrame(Game::ProfileSaveData::playerFrameId);
    for (std::size_t i = 0; i < otherProfiles.size(); ++i) {
      // Two limits besides the number of frames: with 2 others and 4 frames two stay hidden, and
      // so does any frame without saved info. The second check also guards the index below.
      const bool isThere = static_cast<int>(i) < others && i < Save::otherPlayerInfos.size();
      // Set both ways, since a frame may still be visible or hidden from an earlier opening.
      otherProfiles[i]->Self().SetActive(isThere);
      if (!isThere) continue;
      otherProfiles[i]->UpdateAvatar(Save::otherPlayerInfos[i].ProfileFrameAvatarIndex);
      otherProfiles[i]->UpdateFrame(Save::otherPlayerInfos[i].ProfileFrameFrameIndex);
    }
  }

  void StartOpenAnimation() {
    // The count starts after half a second; until then an old amount would be seen.
    rewardText->SetNumber(0);
    for (std::size_t i = 0; i < items.size(); ++i)
      ScaleTo(*items[i], 1, 0.25f)
          .From(0)
          .SetEase(Engine::Ease::OutBack)
          .SetDelay(0.25f * static_cast<float>(i))
          .SetOwner(*this);
    const auto* manager = Game::AppManager::GetManager<Manager>();
    // Follows the same check as the pool, so the share and the pool belong to the same reward.
    const int share = Manager::IsMidRewardDue() ? manager->MidGoldEarnAmount() : manager->GoldEarnAmount();
    Animate(*rewardText, 0.0, share, 1, [this](double amount) { rewardText->SetNumber(static_cast<int>(amount)); })
        .SetEase(Engine::Ease::Linear)
        .SetDelay(0.5f)
        .SetOwner(*this)
        .OnComplete([] { Game::HapticHelper::Play(Game::HapticType::LightImpact); });
    // Falls within the count, which runs from 0.5 to 1.5 seconds.
    Engine::CallLater(0.75, [] { Game::PlaySound(Game::AudioEnum::WinStreakWin); }, {.owner = this});
  }

  void OnTapToContinueButtonClicked() {
    // Locked first, so a quick second tap can't claim again.
    tapToContinueButton->SetInteractable(false);
    // Looks at the state before the claim below. After the prize at the top, with several phases
    // active and the phase at 2 or lower, the invitation to the next climb is queued for the menu.
    // The reward in the middle doesn't lead there, as the climb isn't over.
    if (Save::state == Game::WinStreakEventState::FinishSuccess && !Manager::IsMidRewardDue() &&
        Config::WinStreakEventMultiPhaseActive && Save::CurrentPhase <= 2)
      Engine::Dispatch<Game::ShowWinStreakJoinOnPhaseComplete>();
    Game::AppManager::GetManager<Manager>()->ClaimReward(false);
    UI_Close();
  }

  Engine::Ref<CustomButtonWithText> tapToContinueButton;
  /// They come one after the other.
  std::vector<Engine::Ref<Engine::Object>> items;
  Engine::Ref<ProfileFrame> playerProfile;
  // Their number is the most other winners that can be shown, however many there are.
  std::vector<Engine::Ref<ProfileFrame>> otherProfiles;
  Engine::Ref<Engine::Text> titleText, rewardText, poolText, descText;
  BOOST_DESCRIBE_CLASS(WinStreakSuccessPopup, (PopupScreen), (), (),
                       (tapToContinueButton, items, playerProfile, otherProfiles, titleText, rewardText, poolText,
                        descText))
};

COMPONENT(WinStreakSuccessPopup)

}  // namespace UI
