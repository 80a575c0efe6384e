/*
 * Runs the clues, waiting characters, boosters and title for one level at a time. `Initialize`
 * prepares the lists, `SetProperties` fills them from a level, `OnUIOpen` shows them and starts
 * the opening routine, and `OnUIClose` takes it all back. Whoever the booster will seat is chosen
 * while the lists are filled and flown to the seat during the start; `autoSeatedCharacterId` links
 * the two. The routine ends by announcing that the start animations are over.
 */
#include "level/gameplay/level_based_gameplay_window.h"

#include <functional>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/localization_helper.h"
#include "engine/canvas/canvas_group.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/level_character.h"
#include "level/core/level_seat.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "level/gameplay/booster_panel.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/ending_condition_ui_controller.h"
#include "level/gameplay/level_intro_animator.h"
#include "level/gameplay/lower_panel.h"
#include "level/gameplay/question_list_view.h"
#include "level/gameplay/ui_item_coloring_controller.h"
#include "level/gameplay/zoom_slide.h"
#include "level/modes/story_level_save_data.h"
#include "ui/frame/input_block.h"

namespace UI {

RECORD(LevelBasedGameplayWindow)

using Engine::Dispatch;

// Must come before `SetProperties`, which asks the coloring for the names' colour and fills the
// lists prepared here.
void LevelBasedGameplayWindow::Initialize(UIItemColoringController& coloring) {
  uiItemColoringController = coloring;
  characterListView->Prepare();
  questionListView->Prepare();
}

// A level

void LevelBasedGameplayWindow::SetProperties(Game::QuestionBasedLevel& to, bool fromSave) {
  // Set before the two calls below, which both read it.
  level = to;
  isFromSave = fromSave;
  SetEndingConditionUIControllers();
  FillLists();
}

void LevelBasedGameplayWindow::SetEndingConditionUIControllers() {
  // A condition without a widget, or with an empty one, is passed over.
  for (const auto& checker : level->EndConditionController()->Checkers())
    if (const auto* widget = endingConditionUIController.Find(checker->Data().conditionId); widget && *widget)
      (*widget)->SetProperties(*checker, Game::ExtraLifeEventManager::IsActivated(), DontShowStartProcess());
}

void LevelBasedGameplayWindow::FillLists() {
  const Game::QuestionBasedLevelData& data = level->Data();
  const auto& names = level->Properties().characterNames;
  std::vector<Game::CharacterExport> waiting = data.levelExport.characters;
  // Characters pinned by the level's design don't belong in the waiting row.
  std::erase_if(waiting, [](const auto& character) { return character.isPinnedLocation; });
  // In an interrupted level some sit already, and the others stand as they stood.
  const auto sits = [this](const Game::CharacterExport& character) {
    // Whoever isn't found on the board counts as still waiting.
    const Game::LevelCharacter* onBoard = level->GetCharacterFromId(character.characterId);
    return onBoard && onBoard->IsPinned();
  };
  std::vector<int> seated;
  // Noted before the seated are taken out of `waiting`, because the clues must hear of them once
  // they are built.
  for (const Game::CharacterExport& character : waiting)
    if (sits(character)) seated.push_back(level->GetCharacterFromId(character.characterId)->Number());
  if (!KeepsCharacterOrder()) {
    // The seed comes from the attempt and the level, so resuming the same attempt shuffles the
    // same way. That holds only while the seated are still in the list: if A, B, C, D become C, A,
    // D, B and A sits, C, D, B remain in their old order. Removing A first would shuffle three
    // instead of four and could reorder the row.
    const std::string attempt = level->Properties().levelSessionId + level->LevelId();
    Engine::Random(std::hash<std::string>()(attempt)).Shuffle(waiting);
  }
  std::erase_if(waiting, sits);
  // Runs after the seated are gone, so the booster chooses among those still waiting.
  ChooseAutoSeatingCharacter(waiting);

  std::vector<const Game::CharacterDataSO*> characters;
  // A character without an entry in the loaded data is left out of the row.
  for (const Game::CharacterExport& character : waiting)
    if (const auto* about = data.levelAddressableData.characters.Find(character.characterId))
      characters.push_back(*about);
  characterListView->Initialize(characters, names);
  questionListView->Initialize(level->LevelId(), data.questions, names,
                               level->Properties().GetGameBaseType() == Game::GameBaseType::StoryBasedTutorial,
                               NameColor());
  // Needs the clues built by `Initialize` above.
  for (const int id : seated) questionListView->FindQuestionRelatedId(id, false);
  questionListView->ContentUpdate();
}

void LevelBasedGameplayWindow::ChooseAutoSeatingCharacter(std::vector<Game::CharacterExport>& waiting) {
  // Cleared before the early return, so a choice from an earlier board can't be flown again.
  autoSeatBoosterCharacters.clear();
  autoSeatedCharacterId.clear();
  const auto& config = Game::AppManager::CurrentGameplayStartConfig();
  // It counts for the level's first board, and its flight belongs to the start.
  if (DontShowStartProcess() || !config || !config->IsGameStartedWithAutoSeatBooster()) return;
  autoSeatBoosterCharacters = level->SelectAutoSeatingCharacter(waiting);
  // Leaves candidates with both a character and a seat, so the one drawn can be used without a
  // test.
  std::erase_if(autoSeatBoosterCharacters, [](const auto& c) { return !c.character || !c.seat; });
  if (!autoSeatBoosterCharacters.empty()) {
    const int count = static_cast<int>(autoSeatBoosterCharacters.size());
    // The draw serves as an index: with 3 candidates it has to be 0, 1 or 2.
    const auto chosen = static_cast<std::size_t>(Engine::Random::Shared().Range(0, count));
    autoSeatedCharacterId = autoSeatBoosterCharacters[chosen].character->CharacterId();
  }
  // Also told when nobody was chosen; the id is empty then.
  level->SetAutoSeatedCharacterId(autoSeatedCharacterId);
}

Engine::Color LevelBasedGameplayWindow::NameColor() const {
  return uiItemColoringController->ColoringFor(Difficulty()).textColor;
}

// Open and closed

void LevelBasedGameplayWindow::ControlUI(bool show) {
  // Sight, touch and input change together, so a hidden window doesn't catch touches meant for
  // what lies beneath.
  canvasGroup->alpha = show ? 1.f : 0.f;
  canvasGroup->SetInteractable(show);
  canvasGroup->blocksTouches = show;
  isInputEnabled = show;
}

void LevelBasedGameplayWindow::OnUIOpen(bool isResume, bool fromSave) {
  // Without a level from `SetProperties` there is nothing to show, and the window stays as it is.
  if (!level) return;
  Self().SetActive(true);
  ControlUI(true);
  SubscribeSignals();
  questionListView->ShowList();
  characterListView->ShowList();
  SetLevelText();
  const Game::GameBaseType type = level->Properties().GetGameBaseType();
  // In the lesson a hand points at somebody from the first moment.
  if (!isResume && type != Game::GameBaseType::StoryBasedTutorial) characterListView->Arrive();
  boosterPanel->Show(type, type == Game::GameBaseType::StoryBasedTutorial);
  if (auto* panel = Self().GetInChildren<LowerPanel>()) panel->Fit();
  zoomSlide->EnableSlider(0);
  zoomSlide->Self().SetActive(Game::StoryBasedLevelSaveData::IsTutorialCompleted);
  // The hook runs before the start routine is launched, so what it sets up is there for the intro.
  OnOpened(isResume, fromSave);
  // Opening again may find an earlier start under way; left running, it would announce its end as
  // well.
  start.Stop();
  start = StartTask(PlayStart(isResume, fromSave));
}

void LevelBasedGameplayWindow::OnUIClose() {
  // Stopped before the lists are hidden, so the intro doesn't go on over a closing window. A start
  // broken off here doesn't send `LevelStartAnimationsFinished`.
  start.Stop();
  UnsubscribeSignals();
  ControlUI(false);
  characterListView->HideList();
  questionListView->HideList();
  zoomSlide->DisableSlider();
  OnClosed();
  Self().SetActive(false);
}

// Each signal listened to here needs its counterpart in `UnsubscribeSignals`, or a closed window
// would go on answering it.
void LevelBasedGameplayWindow::SubscribeSignals() {
  Listen<QuestionListItemLinkClicked>(&LevelBasedGameplayWindow::OnQuestionListItemLinkClicked);
  Listen<CharacterReleaseAnimCompleted>(&LevelBasedGameplayWindow::OnCharacterPlaced);
  Listen<Engine::LocalizationUpdated>(&LevelBasedGameplayWindow::SetLevelText);
}

void LevelBasedGameplayWindow::UnsubscribeSignals() {
  StopListening<QuestionListItemLinkClicked>(&LevelBasedGameplayWindow::OnQuestionListItemLinkClicked);
  StopListening<CharacterReleaseAnimCompleted>(&LevelBasedGameplayWindow::OnCharacterPlaced);
  StopListening<Engine::LocalizationUpdated>(&LevelBasedGameplayWindow::SetLevelText);
}

void LevelBasedGameplayWindow::GameplayFinished() {
  // Ends input but hides nothing; the lists stay in view until `OnUIClose`.
  isInputEnabled = false;
  characterListView->DisableInput();
  questionListView->DisableInput();
}

void LevelBasedGameplayWindow::ChangeLevelTextEnable(bool enable) {
  levelTitle->SetActive(enable);
  // Lessons have none.
  if (enable) SetLevelText();
}

void LevelBasedGameplayWindow::OnCharacterPlaced(const Game::InputReleaseStatus& status, const int& characterId) {
  characterListView->OnItemPlaced(characterId, status);
  questionListView->OnItemPlaced(characterId, status);
}

void LevelBasedGameplayWindow::OnQuestionListItemLinkClicked(const bool& isPinned, const std::string& characterId) {
  Dispatch<HighlightCharacter>(isPinned, characterId);
}

// The start of a level

Engine::Task<> LevelBasedGameplayWindow::PlayStart(bool isResume, bool fromSave) {
  // Harder levels, resumed ones and those without a start process begin without this sound.
  if (!isResume && !DontShowStartProcess() && Difficulty() == Game::LevelDifficulty::Normal)
    Game::PlaySound(startSound);
  co_await PlayIntro(isResume, fromSave);
  // Also sent when the intro had nothing to play, as in a level from a save, so those who wait for
  // it aren't left hanging.
  Dispatch<LevelStartAnimationsFinished>();
}

Engine::Task<> LevelBasedGameplayWindow::PlayIntro(bool isResume, bool fromSave) {
  if (fromSave) co_return;
  PrepareExtraLifeIntro();
  co_await PlayExtraLifeIntro();
  // A resumed level can still show the extra life intro, but nobody is seated for it again.
  if (!isResume) co_await PlayAutoSeat();
}

void LevelBasedGameplayWindow::PrepareExtraLifeIntro() {
  if (Game::ExtraLifeEventManager::IsStartedAlertOwed() && Game::ExtraLifeEventManager::IsActivated())
    extraLifeAnimator->Prepare();
}

Engine::Task<> LevelBasedGameplayWindow::PlayExtraLifeIntro() {
  if (!Game::ExtraLifeEventManager::IsStartedAlertOwed() || !Game::ExtraLifeEventManager::IsActivated()) co_return;
  // Marked before playing, so an intro that is broken off doesn't come back.
  // `PrepareExtraLifeIntro` has to run earlier, since it asks whether the alert is still owed.
  Game::ExtraLifeEventManager::SetStartedAlertShown();
  co_await extraLifeAnimator->Play();
}

Engine::Task<bool> LevelBasedGameplayWindow::BeginAutoSeat(const Game::LevelSeat& seat) const {
  // Nobody else keeps the completion: when there is no flight, or it is broken off, the start goes on.
  auto [flight, landed] = Engine::Pending<bool>();
  Dispatch<BeginAutoSeatAnim>({.characterId = autoSeatedCharacterId,
                               .seatPosition = seat.Position(),
                               .levelScaleRatio = 1 / 1.1f,
                               .onLanded = [landed = std::move(landed)] { landed(true); }});
  return flight;
}

Engine::Task<> LevelBasedGameplayWindow::PlayAutoSeat() {
  if (autoSeatedCharacterId.empty() || !level) co_return;
  const Engine::Ref<Game::LevelCharacter> character = level->GetCharacterFromId(autoSeatedCharacterId);
  const Engine::Ref<Game::LevelSeat> seat = level->GetSeatForCharacter(autoSeatedCharacterId);
  // With no character or no seat the flight is skipped and the start simply goes on.
  if (!character || !seat) co_return;
  {
    // From the beginning: whoever is lifted now may be the one who is seated.
    const InputBlock block("auto_seat_booster");
    co_await Engine::Seconds(0.35f);
    const Engine::Task<bool> flight = BeginAutoSeat(*seat);
    co_await flight;
  }
  // The flight's result isn't looked at: landed or broken off, the character is placed. It is
  // tested again because it may have gone during the wait. The input block has ended by now.
  if (character) Dispatch<PlaceCharacter>(std::string(Engine::NameOf(Game::BoosterType::AutoSeat)), character);
}

}  // namespace UI

namespace Engine {
// Defines this instance here, so other sources can link to it without seeing the template's body.
template const RecordType& RecordOf<UI::LevelBasedGameplayWindow>();
}  // namespace Engine
