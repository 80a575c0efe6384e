/*
 * Fills the popup that stands before a level or after a lost one, and leads out of it again.
 * On_UIOpen decides from the properties what is shown: a card brings its own texts and theme, and
 * without one the next level of the league or the story is looked up. Streak panels, boosters and
 * a short scaling movement follow, while the tutorials wait for the end of the opening animation.
 * Signals that come later change the popup only while it is shown. After a loss the way out is
 * Leave, which also returns to the menu.
 */
#include "level/before/pre_level_popup.h"

#include "app/ads/ad_remote_config.h"
#include "app/ads/ad_requests.h"
#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "app/signals.h"
#include "economy/multiplier_booster_manager.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "level/before/pre_level_booster_ui_controller.h"
#include "level/before/pre_level_extra_life_ui_controller.h"
#include "level/before/pre_level_play_buttons_ui_controller.h"
#include "level/before/pre_level_tutorials.h"
#include "level/before/pre_level_win_streak_gift_ui_controller.h"
#include "level/content/level_preview.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/league/seat_league_manager.h"
#include "level/level_flow.h"
#include "level/modes/story_based_level_manager.h"

namespace UI {

COMPONENT(PreLevelPopup)
RECORD(PreLevelVisualSettings)

using Game::GameBaseType;
using Game::LevelDifficulty;

void PreLevelPopup::OnCreate() {
  PopupScreen::OnCreate();
  Listen<Common::UpdateWinStreakCountForGift>([this] {
    if (IsShown()) ShowWinStreak();
  });
  // UI_Close alone doesn't return to the menu, so after a loss the popup stays open here.
  Listen(playButtons->OnOutdated, [this] {
    if (IsShown() && !Properties().isOnFail) UI_Close();
  });
  // A league that is over takes its rounds along. Its result waits on the menu.
  Listen<Game::SeatLeagueStatusChanged>([this] {
    if (IsShown() && Properties().gameBaseType == GameBaseType::SeatLeague) Leave();
  });
  // What was today's level is yesterday's now, and may cost something.
  Listen<Common::Midnight>([this] {
    if (IsShown() && Properties().isOnFail) playButtons->SetButtonVisibility(replayStr, playStr);
  });
  // No callback is passed, so only this bar is drawn anew and the gift's bar stays as it is.
  Listen<Game::ExtraLifeStreakReset>([this] {
    if (IsShown()) extraLife->SetFillBar();
  });
}

// An opening

void PreLevelPopup::On_UIOpen() {
  // Seen again, the popup keeps its texts, theme and panels. Only the boosters are refreshed and
  // the buttons turned on, since a click may have left them off. The tutorials are not made due
  // again.
  if (IsSeenAgain()) {
    preBoosters->Refresh();
    return playButtons->LetStart(true);
  }
  const PreLevelPopupProperties& opened = Properties();
  levelFailedContainer->Self().SetActive(opened.isOnFail);
  levelFailedContainer->SetTerm(opened.wasClose ? closeStr : missedStr);
  levelName->Self().SetActive(!opened.isOnFail);
  SetClosingBackPanelInteractable(!opened.isOnFail);
  playButtons->SetPreLevelPopupProperties(opened);
  playButtons->SetButtonVisibility(replayStr, playStr);
  // A card may opt out of counting wins. This must be settled before the gift's visibility and the
  // streaks are set, as both read it.
  isWinStreakEnabled =
      Game::MultiplierBoosterManager::IsGivenForWins() && (!opened.card || opened.card->countsWins);
  opened.card ? ShowCard(*opened.card) : ShowNextLevel();
  const bool isFull =
      Game::GlobalSaveData::Level.Amount() >= Game::PreLevelPopupRemoteConfigs::PreLevelPopupForeshadowLevel;
  // Below the foreshadow level both panels are hidden and the popup takes its simplified size.
  // With a limit of 10, level 9 is simplified and level 10 is full.
  extraLife->Self().SetActive(isFull);
  SetWinStreakGiftVisibility(isFull && isWinStreakEnabled);
  // Runs for hidden panels too, because the chain that starts here also sets the multiplier
  // booster's visibility.
  ShowStreaks();
  preBoosters->SetGameBaseType(opened.gameBaseType);
  preBoosters->SetPreBoosters();
  PlayOpenAnimation();
  areTutorialsDue = true;
}

void PreLevelPopup::On_UIOpenAnimationCompleted() {
  // The flag is taken and cleared in one step, so the tutorials are tried once for each full
  // opening, however often the animation completes.
  if (!std::exchange(areTutorialsDue, false)) return;
  // What is pointed at stands where it will stay.
  extraLife->FinishOpenAnimation();
  opening.Complete();
  // Must come before TryForceTutorial, which reads it when it decides whether the gift may be
  // explained.
  tutorials->SetWinStreakEnabled(isWinStreakEnabled);
  tutorials->TryForceTutorial();
}

// Only the vertical place and the height switch between the two configured pairs; x and width keep
// their present values.
void PreLevelPopup::SetWinStreakGiftVisibility(bool visible) {
  winStreakGift->Self().SetActive(visible);
  popupPanel->SetAnchoredPosition(
      {popupPanel->AnchoredPosition().x, visible ? popupPanelYPos : simplifiedPopupPanelYPos});
  popupPanel->SetSize({popupPanel->Size().x, visible ? popupPanelHeight : simplifiedPopupPanelHeight});
}

// The gift's bar is set from the callback of the first one. Without a reset to show, that happens
// at once; with one, it waits until the extra life bar has emptied.
void PreLevelPopup::ShowStreaks() {
  extraLife->SetVisibility(unlocksAtStr);
  winStreakGift->SetVisibility(unlocksAtStr);
  extraLife->SetFillBar([this] { ShowWinStreak(); });
}

void PreLevelPopup::ShowWinStreak() {
  multiplierBooster->SetActive(isWinStreakEnabled && Game::MultiplierBoosterManager::IsMultiplierBoosterActive());
  winStreakGift->SetFillBar();
}

// An earlier movement is killed first, or two sequences would scale the same object. The popup
// starts at 1.01, shrinks to 0.99 in 0.1 seconds and reaches 1 after another 0.1, so it rests
// after 0.2 seconds. The sequence is kept in opening so that it can be completed early for the
// tutorials.
void PreLevelPopup::PlayOpenAnimation() {
  opening.Kill();
  Self().SetLocalScale({1.01f, 1.01f, 1});
  Engine::Sequence sequence;
  sequence.Append(Engine::ScaleTo(Self(), 0.99f, 0.1f)).Append(Engine::ScaleTo(Self(), 1, 0.1f));
  opening = sequence;
  if (extraLife->Self().IsActive()) extraLife->PlayPopupOpenAnimation();
}

// What is to be played

void PreLevelPopup::ShowCard(const PreLevelCard& card) {
  title->SetTerm(card.title.term, card.title.parameters);
  levelName->SetTerm(card.name.term, card.name.parameters);
  ShowGuests(card.levelId);
  // An empty term means that the card has no tag, and the whole tag is hidden.
  difficultyTag->Self().SetActive(!card.tag.term.empty());
  difficultyTagText->SetTerm(card.tag.term, card.tag.parameters);
  // Every type other than SeriesBased that comes with a card takes the daily challenge look.
  SetThemeVisual(Properties().gameBaseType == GameBaseType::SeriesBased ? serieVisualSettings
                                                                        : dailyChallengeVisualSettings);
}

void PreLevelPopup::ShowNextLevel() {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  const bool isLeague = Properties().gameBaseType == GameBaseType::SeatLeague;
  // The league counts finished rounds, so one is added: after 4 rounds the title says 5. The
  // story's number is shown as the manager gives it.
  const int level = isLeague ? gameplay->GetSeatLeagueManager()->CompletedLevelCount() + 1
                             : gameplay->GetMultipleLevelManager()->GetStoryBasedCompletedLevelsCount();
  title->SetTerm(isLeague ? roundStr : levelStr, {{isLeague ? "RND" : "LVL", std::to_string(level)}});
  const std::string id = isLeague ? gameplay->GetSeatLeagueManager()->GetNextLevelId()
                                  : gameplay->GetStoryBasedLevelManager()->GetNextLevelId();
  const std::string name = "Level/" + gameplay->GetStoryBasedLevelManager()->GetNextLevelName();
  // The name is shown only for the story and only if a term exists for it. Otherwise the text is
  // emptied, so that no name from an earlier opening remains.
  levelName->SetTerm(!isLeague && Engine::HasTerm(name) ? name : "");
  ShowGuests(id);
  SetThemeByDifficulty();
}

void PreLevelPopup::ShowGuests(const std::string& levelId) {
  const Game::LevelPreview level(levelId);
  const std::vector<Engine::SpriteRef> guests = level.Guests();
  // Places without a guest are hidden, and guests beyond the last place are left out. With 5
  // places and 3 guests, places 0 to 2 get a sprite and 3 and 4 disappear.
  for (std::size_t i = 0; i < guestPlaces.size(); ++i) {
    guestPlaces[i]->Self().SetActive(i < guests.size());
    if (i < guests.size()) guestPlaces[i]->SetSprite(guests[i]);
  }
  constexpr double OpenSeconds = 0.4;  // the cores draw the popup first
  // The preview is copied into the call, because the local one is gone when the delay ends.
  Engine::CallLater(OpenSeconds, [level] { level.PreloadPictures(); }, {.owner = this});
}

void PreLevelPopup::SetThemeByDifficulty() {
  // Stays Normal when nobody answers the request or the list comes back empty, which hides the
  // tag.
  LevelDifficulty difficulty = LevelDifficulty::Normal;
  Engine::Dispatch<Game::RequestNextLevelDifficulties>(1, [&](const std::vector<LevelDifficulty>& next) {
    if (!next.empty()) difficulty = next[0];
  });
  const bool isTagged = difficulty != LevelDifficulty::Normal;
  difficultyTag->Self().SetActive(isTagged);
  if (isTagged)
    difficultyTagText->SetTerm(difficulty == LevelDifficulty::VeryHard ? veryHardDifficultyStr : hardDifficultyStr);
  // A difficulty without an entry in the map leaves the look as it was.
  if (const auto* theme = difficultyThemes.Find(difficulty)) SetThemeVisual(*theme);
}

void PreLevelPopup::SetThemeVisual(const PreLevelVisualSettings& theme) {
  header->SetSprite(theme.headerBgSprite);
  title->SetStyle(theme.headerTextStyle);
  difficultyTag->SetSprite(theme.difficultyTagBgSprite);
  difficultyTagText->SetStyle(theme.difficultyTagTextStyle);
  playButtons->SetThemeVisual(theme.playButtonSprite, theme.buttonTextStyle);
}

// The way out

void PreLevelPopup::OnCloseClicked() {
  // After a loss an ad may come before the way home, and the popup may be gone or closed by the
  // time it ends. The callback therefore holds a Ref and checks both, so that Leave isn't run for
  // a popup that is no longer shown.
  if (!Properties().isOnFail) return PopupScreen::OnCloseClicked();
  const Engine::Ref<PreLevelPopup> self = this;
  const auto leave = [self] {
    if (self && self->IsShown()) self->Leave();
  };
  if (!Game::AdRemoteConfig::ShowInterstitialAtResultMissed) return leave();
  Engine::Dispatch<Common::RequestPotentialInterstitialAd>(
      Game::InterstitialAdRequest{Game::InterstitialAdOrigin::finish_fail_to_home, GetScreenId(), leave});
}

// The properties are read after UI_Close, so they have to outlast the closing. A popup that was
// not opened after a loss merely closes.
void PreLevelPopup::Leave() {
  UI_Close();
  if (Properties().isOnFail) Game::LevelFlow::ReturnMenu(Game::ReturnToMenuState::Fail);
}

}  // namespace UI
