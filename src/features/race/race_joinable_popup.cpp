/*
 * Invites the player to a race and starts it when they join. On_UIOpen shows the button for the
 * configured entry type. The free and the advertisement entry call StartRace, while gold goes
 * through TryStartRaceWithGold and, if that fails, the store. Joining ends in CloseAndShowRace;
 * closing the popup turns the offer down.
 */
#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/diff_reason.h"
#include "app/item_types.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/skip_it_widget.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/race/race_look.h"
#include "features/race/race_manager.h"
#include "features/race/race_signals.h"
#include "level/core/gameplay_signals.h"
#include "sdk/core/save_manager.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/ui_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

using Config = Game::RaceRemoteConfig;
using Game::RaceManager;
using Save = Game::RaceSaveData;

/// Invites the player to a race: free of charge, for an advertisement or for gold.
class RaceJoinablePopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    Listen(joinButton->Clicked, [this] {
      // Off at once, so that a second tap can't join again while the popup closes; On_UIOpen turns
      // it back on.
      joinButton->SetInteractable(false);
      // The race and the lives that come with it belong in one save.
      SDK::SaveManager::SaveTogether([this] {
        Manager().StartRace();
        if (GivesLives()) GiveLives();
      });
      CloseAndShowRace();
    });
    joinWithSkipIt->SetData(
        {std::string(Engine::NameOf(ScreenId::RaceJoinablePopup)), Why(), Game::RewardedAdOrigin::race_join, {}});
    Listen(joinWithSkipIt->OnResult, [this](bool success, bool) {
      // Without success the popup stays open and the offer stands.
      if (!success) return;
      Manager().StartRace();
      CloseAndShowRace();
    });
    Listen(joinWithGoldButton->Clicked, &RaceJoinablePopup::JoinWithGold);
  }

  void OnCloseClicked() override {
    // From here the next offer waits for the configured number of story levels. Joining leaves
    // through UI_Close and so skips this.
    Manager().RejectRaceOffer();
    UI_Close();
  }

  void On_UIOpen() override {
    // An entry type other than 0, 1 or 2 shows none of the three buttons.
    joinButton->Self().SetActive(Config::LevelRaceEntryType == Free);
    joinButton->SetInteractable(true);
    joinWithSkipIt->Self().SetActive(Config::LevelRaceEntryType == ForAdvertisement);
    joinWithGoldButton->Self().SetActive(Config::LevelRaceEntryType == ForGold);
    joinWithGoldButton->SetText(std::to_string(Config::LevelRaceEntryCost));
    infoText->SetTerm(GivesLives() ? "Race/InvitationWithLives" : "Race/Invitation",
                      {{"RACE_TARGET", std::to_string(Config::LevelRaceTargetProgress)}});
    // Index 0 is place 1. Only the length of prizes is checked, so prizeIcons needs at least as
    // many entries.
    for (std::size_t i = 0; i < prizes.size(); ++i)
      ShowRacePrize(static_cast<int>(i) + 1, *prizeIcons[i], *prizes[i]);
    // The exchange sets the flag and returns its old value, so the save and the sound come only
    // while it was unset.
    if (std::exchange(Save::isJoinablePopupShowed, true)) return;
    Save::Save();
    Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  }

 private:
  enum EntryType { Free = 0, ForAdvertisement = 1, ForGold = 2 };

  static RaceManager& Manager() { return *Game::AppManager::GetManager<RaceManager>(); }
  static Game::DiffInfo Why() { return {Game::DiffReason::race, Game::DiffReasonAction::race_join}; }
  static bool GivesLives() {
    // The default of 0 minutes gives no lives, and the plain invitation text is shown.
    return Config::LevelRaceEntryType == Free && Config::LevelRaceJoinInfiniteHealthMinutes > 0 &&
           Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled;
  }

  void JoinWithGold() {
    // The store's callback comes back here later, when the popup may no longer be on screen.
    if (!IsShown()) return;
    if (Manager().TryStartRaceWithGold()) return CloseAndShowRace();
    // Holds a Ref instead of a bare this, since the popup may be gone when the purchase arrives.
    // The gold is checked again because one purchase may not be enough, and JoinWithGold would
    // then open the store anew.
    const auto again = [self = Engine::Ref<RaceJoinablePopup>(*this)] {
      if (self && RaceManager::CanStartRaceWithGold()) self->JoinWithGold();
    };
    Engine::Dispatch<RequestOpenStorePopup>({.canClose = [] { return RaceManager::CanStartRaceWithGold(); },
                                             .caller = std::string(Engine::NameOf(ScreenId::RaceJoinablePopup)),
                                             .onPurchase = again,
                                             .withoutRewardAnimation = true});
  }

  static void GiveLives() {
    // With CountType::Infinite the amount is a number of minutes, not of lives.
    const Game::RewardData lives = Game::ConsumableRewardData(
        Game::ConsumableItemType::Health, Config::LevelRaceJoinInfiniteHealthMinutes, Game::CountType::Infinite);
    Engine::Dispatch<Common::RewardGiven>("Race/SeatRaceStarted", Game::GiveRewards({lives}, Why(), false), Why());
  }

  void CloseAndShowRace() {
    Engine::Dispatch<Game::ShowRacePopup>();
    UI_Close();
  }

  Engine::Ref<CustomButtonWithText> joinButton, joinWithGoldButton;
  Engine::Ref<SkipItWidget> joinWithSkipIt;
  Engine::Ref<Engine::Text> infoText;
  std::vector<Engine::Ref<Engine::Image>> prizeIcons;
  std::vector<Engine::Ref<Engine::Text>> prizes;
  BOOST_DESCRIBE_CLASS(RaceJoinablePopup, (PopupScreen), (), (),
                       (joinButton, joinWithGoldButton, joinWithSkipIt, infoText, prizeIcons, prizes))
};

COMPONENT(RaceJoinablePopup)

}  // namespace UI
