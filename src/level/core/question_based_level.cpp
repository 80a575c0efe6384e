/*
 * Runs a level in which characters are dragged, or placed by signals, onto the seats where they
 * belong. OnLevelPrepared builds the board, names the characters and links them to seats. From
 * then on drags, boosters and answered questions lead to Seat or RefuseSeat, which update the end
 * conditions and the save; the handlers then call FinishIfOver, which turns met conditions into
 * the end of the level. A failed level hides its characters, and OnLevelResumed shows them again.
 * OnDisable gives the pooled items back.
 */
#include "level/core/question_based_level.h"

#include <algorithm>

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/audio_data.h"
#include "app/audio_manager.h"
#include "app/character_names.h"
#include "app/global_save_data.h"
#include "app/haptic_helper.h"
#include "app/particle_manager.h"
#include "app/remote_config.h"
#include "economy/booster_config.h"
#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/post_processing.h"
#include "engine/motion/delayed_call.h"
#include "level/core/booster_signals.h"
#include "level/core/camera_zoom_controller.h"
#include "level/core/drag_controller.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/gameplay_start_config.h"
#include "level/core/level_character.h"
#include "level/core/level_environment.h"
#include "level/core/level_seat.h"
#include "level/core/level_vfx.h"
#include "level/core/play_on_offer.h"
#include "level/core/post_process_data.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "level/level_signals.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"
#include "ui/frame/ui_signals.h"

namespace Game {

namespace {
/// Pictures have the size in which they were drawn on a board of this width.
constexpr float DrawnWidth = 10.8f;
}  // namespace

using Engine::Dispatch;
using Engine::Random;
using Engine::Ref;
using Condition = LevelEndingCondition;

void QuestionBasedLevel::OnCreate() {
  Listen<DragFinished>(&QuestionBasedLevel::OnDragFinished);
  Listen<DragSnapChanged>(&QuestionBasedLevel::OnDragSnapChanged);
  Listen<FillTheSeat>(&QuestionBasedLevel::OnFillTheSeat);
  Listen<PlaceCharacter>(&QuestionBasedLevel::OnPlaceCharacter);
  Listen<QuestionAnswered>(&QuestionBasedLevel::OnQuestionAnswered);
  Listen<IdlePlayDetected>(&QuestionBasedLevel::OnIdlePlayDetected);
  Listen<LevelQuit>([this] { HaltLevel("in_game_settings_quit"); });
  Listen<RequestLevelCamera>([this](const std::function<void(Ref<Engine::Camera>)>& answer) {
    if (answer) answer(levelCamera);
  });
  Listen<UI::PurchaseCompletedFromBannerOffer>([this] { SetWaitingForPlayOnGiven(); });
  Listen<UI::GameplayWindowReady>([this] { OnGameplayWindowReady(); });
  Listen<BoardRoomChanged>(&QuestionBasedLevel::CenterLight);
  Listen<HighlightCharacter>(&QuestionBasedLevel::OnHighlightCharacter);
  Listen<RequestCharacterIsPinnedInfo>(&QuestionBasedLevel::OnRequestPinnedInfo);
}

void QuestionBasedLevel::OnDisable() {
  // The items belong to the pools, which outlive the level: they must be out of it before it is destroyed.
  if (vfxController) vfxController->DisposeItems();
  if (characterController) characterController->DisposeItems();
  if (seatController) seatController->DisposeItems();
  if (propController) propController->DisposeItems();
  if (propsOnSeatsController) propsOnSeatsController->DisposeItems();
  EndParticles();
  StopStartSounds();
}

// Building the board

int QuestionBasedLevel::GetLevelStartAdditionalLifeCount() {
  // Gives 0, 1 or 2. The continue offers add it as well, through PlayOnConfigProviderBase::Hearts.
  return (ExtraLifeEventManager::IsActivated() ? 1 : 0) + (IsStartWithBonusLife() ? 1 : 0);
}

bool QuestionBasedLevel::IsStartWithBonusLife() {
  const auto config = AppManager::CurrentGameplayStartConfig();
  return config && config->isGameStartedWithBonusLifeBooster;
}

void QuestionBasedLevel::PrepareEndConditions() {
  endConditions = std::make_unique<LevelEndConditionCheckerController>(Data().EndingConditions());
  owedBooster = BoosterType::None;
}

void QuestionBasedLevel::OnLevelPrepared() {
  // A faulty level stops here, before anything is built. After that the order matters: linking
  // looks up the characters and hands out the names that the two calls before it made ready.
  if (const auto fault = Data().FindFault()) throw std::runtime_error("level " + LevelId() + ": " + *fault);
  BuildBoard();
  GenerateLevelCharacterNames();
  LinkCharactersAndSeats();
  IsResumed() ? RestoreSeatings() : BuildEffects();
  const auto config = AppManager::CurrentGameplayStartConfig();
  // Seat counts this up with each placement, so a game that is not taken from a save has to begin
  // at 0. A missing config counts as such a game.
  if (!config || !config->IsGameStartedFromSave()) GlobalSaveData::Set(GlobalSaveData::LastPlacedCharacterCount, 0);
}

bool QuestionBasedLevel::IsUsingPostProcessing() const {
  return Data().usePostProcessing && RemoteConfig::EnablePostProcessEffects;
}

void QuestionBasedLevel::AdjustPostProcessing() {
  if (!mobilePostProcessing || !levelCamera || !ignorePPSCamera) return;
  const PostProcessDataSO* data = IsUsingPostProcessing() ? Data().postProcessDataSO : nullptr;
  if (IsUsingPostProcessing() && !data)
    Engine::Log::Warning("Post process data is null, disabling post-processing");
  // The look is copied, so CenterLight can shift the vignette without touching the asset. Without
  // a look the plain defaults go in and the effects are switched off.
  mobilePostProcessing->settings = data ? *data : PostProcessDataSO();
  mobilePostProcessing->SetEnabled(data != nullptr);
  ignorePPSCamera->Self().SetActive(data != nullptr);
  // The mask has one bit set, for the layer: layer 5 would give 32. With effects on, the main
  // camera leaves that layer out while the second camera is active; with effects off the second
  // camera sleeps, so the main one must take the layer back.
  const std::uint32_t spared = 1u << IgnorePostProcessingLayer;
  levelCamera->layers = data ? levelCamera->layers & ~spared : levelCamera->layers | spared;
}

// Looks are made for boards above the clues. Beside them the bright middle would lie between both.
void QuestionBasedLevel::CenterLight(const Engine::Rect& room) {
  const PostProcessDataSO* look = properties && IsUsingPostProcessing() ? Data().postProcessDataSO : nullptr;
  if (!look || !mobilePostProcessing) return;
  const Engine::Vec2 above{look->VignetteHorizontalShift, look->VignetteVerticalShift};
  // A room narrower than the full width has the clues beside it. A center at 0.3 and 0.5 shifts
  // the light by -0.2 and 0; at full width the shifts of the look itself apply again.
  const Engine::Vec2 middle = room.width < 1 ? room.Center() - Engine::Vec2{0.5f, 0.5f} : above;
  mobilePostProcessing->settings.VignetteHorizontalShift = middle.x;
  mobilePostProcessing->settings.VignetteVerticalShift = middle.y;
}

void QuestionBasedLevel::BuildBoard() {
  AdjustPostProcessing();
  const LevelExport& board = Data().levelExport;
  const LevelAddressableData& data = Data().levelAddressableData;
  LevelItemPoolManager& pools = *properties->itemPoolManager;
  // The frame must be complete before the first Initialize, since the controllers below receive
  // it. With a levelWidth of 10.8 and a ratio of 0.5, the width is 5.4 and the scale 0.5; a board
  // of 1000 by 1500 then gets a height of 8.1.
  const float ratio = Data().LevelScaleRatio();
  frame.y = levelPosY;
  // Characters that must stay free of the effects go to the layer that AdjustPostProcessing took
  // from the main camera.
  frame.characterLayer =
      IsUsingPostProcessing() && !IsUsingPostProcessingForCharacters() ? IgnorePostProcessingLayer : DefaultLayer;
  frame.width = levelWidth * ratio;
  frame.scale = ratio * levelWidth / DrawnWidth;
  frame.height = frame.width / static_cast<float>(board.width) * static_cast<float>(board.height);
  environmentController->Initialize(frame, board.environments, data);
  // The first prop is the scene itself.
  if (!board.props.empty()) environmentController->ContinueSides(frame, board.props.front(), data);
  propController->Initialize(frame, board.props, data, pools);
  seatController->Initialize(frame, board.seats, data, pools);
  propsOnSeatsController->Initialize(frame, board.propsOnSeat, data, pools);
  characterController->Initialize(frame, board.characters, data, pools);
}

void QuestionBasedLevel::Rejoice() {
  for (const auto& character : characterController->Characters())
    if (character->IsPinned()) character->SetSpecialBehaviour(SpecialBehaviour::Happy);
}

void QuestionBasedLevel::BuildEffects() {
  if (vfxController)
    vfxController->Initialize(frame, Data().levelExport.vfxes, Data().levelAddressableData, *characterController,
                              *properties->itemPoolManager, GetSeatedCharacterIdFromSave());
}

void QuestionBasedLevel::LinkCharactersAndSeats() {
  for (const auto& seat : seatController->Seats()) {
    if (seat->RelatedCharacterId().empty()) continue;
    if (LevelCharacter* character = GetCharacterFromId(seat->RelatedCharacterId()))
      character->SetRelatedSeatId(seat->SeatId());
    else
      Engine::Log::Error("Seat " + seat->SeatId() + " has wrong CharacterId");
  }
  // Starting at 1 caps what the zoom gets: scales of 0.8 and 1.2 give 0.8, and 1.2 alone gives 1.
  float smallest = 1;
  for (const auto& character : characterController->Characters()) {
    smallest = std::min(smallest, character->InitialScale().x);
    character->SetCharacterName(CharacterName(character->Number()));
    // Whoever is pinned at this point holds a seat already, so it must not count as free. This
    // relies on the related seats set by the loop above.
    if (character->IsPinned() && !character->RelatedSeatId().empty())
      seatController->SetInitialFillStatusForSeat(character->RelatedSeatId(), true);
  }
  if (dragController && levelCamera)
    dragController->Initialize(*characterController, *seatController, *levelCamera);
  if (zoomController) zoomController->Initialize(smallest, environmentController->GameArea());
  for (const auto& [id, sound] : Data().characterPlaceToStopSFX) startSounds.Set(id, PlaySound(sound));
}

const std::string& QuestionBasedLevel::CharacterName(int number) const {
  static const std::string none;
  const std::string* name = properties->characterNames.Find(number);
  return name ? *name : none;
}

void QuestionBasedLevel::GenerateLevelCharacterNames() {
  const auto& all = Data().levelAddressableData.characters;
  std::vector<std::string> drawn[2];
  for (const Gender gender : {Gender::Woman, Gender::Man}) {
    const auto count = static_cast<std::size_t>(std::count_if(
        all.begin(), all.end(), [&](const auto& c) { return c.second && c.second->gender == gender; }));
    const std::vector<std::string>& names = CharacterNames(gender == Gender::Woman);
    // One from each part of the list, so that none comes twice; with too few names some must.
    const std::size_t step = count ? std::max<std::size_t>(names.size() / count, 1) : 0;
    // For 100 names and 4 women the step is 25, and the draws fall into 0-24, 25-49, 50-74 and
    // 75-99. With 3 names for 5 women the step is 1 and the remainder wraps back to the start, so
    // names repeat.
    for (std::size_t i = 0; i < count && !names.empty(); ++i)
      drawn[static_cast<int>(gender)].push_back(
          names[(i * step + static_cast<std::size_t>(Random::Shared().Range(0, static_cast<int>(step)))) %
                names.size()]);
  }
  const auto* saved = CheckUseSavedNames() ? GetCharacterNamesFromLevelSaveData() : nullptr;
  // Finds a name that is settled already: a custom one goes before a saved one, and null means
  // that a name is to be drawn.
  const auto given = [&](const CharacterDataSO& character) -> const std::string* {
    if (Data().useCustomNames && !character.customName.empty()) return &character.customName;
    return saved ? saved->Find(character.characterID) : nullptr;
  };
  // Nobody new is called as somebody who has a name already.
  for (const auto& [id, character] : all)
    if (const std::string* name = character ? given(*character) : nullptr)
      std::erase(drawn[static_cast<int>(character->gender)], *name);
  properties->characterNames.Clear();
  for (const auto& [id, character] : all) {
    if (!character) continue;
    const std::string* known = given(*character);
    std::string name = known ? *known : "";
    std::vector<std::string>& names = drawn[static_cast<int>(character->gender)];
    if (!known && !names.empty()) {
      const auto place = Random::Shared().Range(0, static_cast<int>(names.size()));
      name = names[static_cast<std::size_t>(place)];
      // Taken out of the pool so that the next character cannot draw the same entry. Just the
      // drawn names are passed on for saving; when the pool has run out, the name stays empty and
      // unsaved.
      names.erase(names.begin() + place);
      SaveCharacterNameIfNeeded(character->characterID, name);
    }
    properties->characterNames.Set(character->characterID, name);
  }
}

// Judging

void QuestionBasedLevel::OnDragFinished(const DragFinished& drag) {
  const Ref<LevelCharacter>& character = drag.character;
  const Ref<LevelSeat>& seat = drag.seat;
  // A character that this level does not hold under that id, as the very same object, is ignored.
  if (!character || GetCharacterFromId(character->CharacterId()) != character.Get()) return;
  // A booster seated them while they were carried.
  if (character->IsPinned()) return character->Sit();
  // Stays Empty for a release over no seat or after the end of the level: nothing is judged and no
  // heart is lost.
  auto status = InputReleaseStatus::Empty;
  // The last heart may have gone while this one was in the air.
  if (seat && !IsFinished()) {
    const bool right = !character->RelatedSeatId().empty() && character->RelatedSeatId() == seat->SeatId();
    status = right ? InputReleaseStatus::Correct : InputReleaseStatus::Wrong;
    right ? Seat(*character, *seat, "drop") : RefuseSeat(*character, *seat);
  }
  // The release is reported and its animation started before FinishIfOver, so the end of the level
  // comes after the move that caused it.
  Dispatch<CharacterReleased>(status, character->Number());
  characterController->PlayPlacementAnimation(status, drag);
  if (status != InputReleaseStatus::Empty) FinishIfOver();
}

void QuestionBasedLevel::OnDragSnapChanged(bool snapped, const Ref<LevelCharacter>& character,
                                           const Ref<LevelSeat>& seat) {
  // Right and wrong seats feel and sound the same here, so hovering gives nothing away. Without a
  // seat the snapping is still updated, just silently.
  if (seat) {
    HapticHelper::Play(0.4f, 0.2f);
    PlaySound(AudioData{"hover_seat"});
  }
  characterController->UpdateSnapping(snapped, character.Get(), seat.Get());
}

// Shared by drops and boosters. It does not test whether the character is seated already;
// OnDragFinished and OnFillTheSeat do, as a second call would count the same character twice
// towards the end.
void QuestionBasedLevel::Seat(LevelCharacter& character, LevelSeat& seat, const std::string& reason) {
  seat.SetFillStatus(true);
  characterController->HandleCorrectPlacement(character);
  const bool hasFeeling = character.BehaviourId() != SpecialBehaviour::Idle;
  const auto pleased = Random::Shared().Range(0, 2) == 0 ? SpecialBehaviour::Lovely : SpecialBehaviour::Happy;
  character.SetSpecialBehaviour(hasFeeling ? character.BehaviourId() : pleased);
  StopStartSound(character.CharacterId());
  if (const AudioData* sound = Data().characterPlaceSFX.Find(character.CharacterId()))
    PlaySound(*sound);
  else
    PlaySound(AudioEnum::CorrectPlacement);

  const SeatingInfo info{character.CharacterId(), reason, GetLevelTime()};
  seatingInfos.push_back(info);
  GlobalSaveData::Set(GlobalSaveData::LastPlacedCharacterCount, GlobalSaveData::LastPlacedCharacterCount + 1);
  SDK::SaveManager::SaveTogether([&] {
    SaveSeatingInfoIfNeeded(info);
    SaveSeatedCharacterLevelDataIfNeeded(character.CharacterId());
  });
  // This just updates the count. Whether it ends the level is for the caller to ask, once the
  // animation has been started.
  endConditions->UpdateChecker(Condition::SeatedCharacter, {}, 1);
  HapticHelper::Play(HapticType::Success);
}

void QuestionBasedLevel::RefuseSeat(LevelCharacter& character, LevelSeat& seat) {
  characterController->HandleWrongPlacement(character, seat);
  PlayParticle(ParticleEnums::PlacementWrong, character.Self(), {0, 0.75f, 0},
               zoomController ? zoomController->CurrentZoomAmount() : 1);
  character.SetSpecialBehaviour(SpecialBehaviour::Angry);
  PlaySound(AudioEnum::WrongPlacement);
  // Sent before the heart is taken, so the event reports the hearts that the player had at the
  // moment of the mistake.
  SendWrongSeatEvent(character, seat);
  endConditions->UpdateChecker(Condition::Life, {}, 1);
  // Has to follow the update above, as the remaining health is read back from the end conditions.
  // Losing the last heart also saves the fail right here, before the caller gets to FinishIfOver.
  SDK::SaveManager::SaveTogether([this] {
    SaveRemainingHealthIfNeeded(GetRemainingHealth(), GetStartingHealth());
    const auto end = endConditions->IsCheckersFinishesGame();
    if (end && end->failing == Condition::Life) SaveFailCountIfNeeded();
  });
  HapticHelper::Play(HapticType::RigidImpact);
}

void QuestionBasedLevel::FinishIfOver(bool immediate) {
  const auto end = endConditions->IsCheckersFinishesGame();
  // The second test keeps a later call from finishing the same level again, for instance when
  // several seats are filled in a row.
  if (!end || IsFinished()) return;
  FinishLevel(end->success, end->failing, immediate);
}

void QuestionBasedLevel::OnFillTheSeat(const std::string& reason, const Ref<LevelSeat>& seat) {
  if (!seat || IsFinished()) return;
  LevelCharacter* character = GetCharacterFromId(seat->RelatedCharacterId());
  if (!character) {
    // The hint was spent on a seat where nobody belongs.
    if (reason == "Hint") SaveEmptySeatIfNeeded(seat->SeatId());
    return;
  }
  if (character->IsPinned()) return;
  Seat(*character, *seat, SDK::Utils::ToSnakeCase(reason));
  Dispatch<CharacterReleased>(InputReleaseStatus::Correct, character->Number());
  // Nobody carried this character, so the drag data is made up from the character and its present
  // layer, with the rest left at its defaults.
  characterController->PlayPlacementAnimation(InputReleaseStatus::Correct,
                                              {.character = *character, .layer = character->Self().Layer()});
  FinishIfOver();
}

void QuestionBasedLevel::OnQuestionAnswered(const std::string& reason,
                                            const std::vector<int>& correctCharacterIds) {
  if (correctCharacterIds.empty()) return Engine::Log::Error("Correct character ids are empty");
  // The seats are gathered before the first is filled, since filling sends signals and can end the
  // level. Once it has ended, OnFillTheSeat turns the remaining ones down.
  std::vector<Ref<LevelSeat>> seats;
  for (const int id : correctCharacterIds)
    if (LevelSeat* seat = seatController->FindSeatForCharacter(id)) seats.push_back(seat);
  for (const auto& seat : seats) OnFillTheSeat(reason, seat);
}

void QuestionBasedLevel::OnPlaceCharacter(const std::string& reason, const Ref<LevelCharacter>& character) {
  LevelSeat* seat = character ? GetSeatForCharacter(character->CharacterId()) : nullptr;
  if (!seat) return;
  // Goes through the seat, so that a booster naming a character gets the same checks, count and
  // save as one naming a seat.
  OnFillTheSeat(reason, seat);
  PlayParticle(ParticleEnums::PlacementAutoSeat, seat->Self());
}

std::vector<QuestionBasedLevel::AutoSeatCandidate> QuestionBasedLevel::SelectAutoSeatingCharacter(
    std::vector<CharacterExport>& unpinned) const {
  // Whom the first clue gives away is left to the player.
  const std::vector<int>& first = Data().questions.front().correctCharacterIds;
  // It takes a first clue with a single answer to ban someone.
  const std::string banned = first.size() == 1 ? std::to_string(first[0]) : "";
  std::vector<AutoSeatCandidate> candidates;
  const auto add = [&](const CharacterExport& item) {
    candidates.push_back({GetCharacterFromId(item.characterId), GetSeatForCharacter(item.characterId)});
  };
  // With five or more waiting, places 1 to 3 are offered and the one at 0 is passed over. The
  // banned character drops out: if it stands at 2, those at 1 and 3 remain.
  if (unpinned.size() > 4) {
    for (int i = 1; i <= 3; ++i)
      if (unpinned[i].characterId != banned) add(unpinned[i]);
    if (!candidates.empty()) return candidates;
  }
  if (unpinned.empty()) return candidates;
  std::size_t place = 0;
  const auto chosen = std::find_if(unpinned.begin(), unpinned.end(),
                                   [&](const CharacterExport& c) { return c.characterId != banned; });
  if (chosen != unpinned.end()) {
    // The choice is moved within the caller's list, not merely read. With A, B, C, D and A banned,
    // B is taken out and put back at place 2, giving A, C, B, D; with three or fewer it goes to
    // the front. If the banned one is the last left, it is offered after all.
    const CharacterExport moved = *chosen;
    unpinned.erase(chosen);
    place = unpinned.size() > 2 ? 2 : 0;
    unpinned.insert(unpinned.begin() + static_cast<std::ptrdiff_t>(place), moved);
  }
  add(unpinned[place]);
  return candidates;
}

// End and continue

void QuestionBasedLevel::OnLevelResumed(const Context& context) {
  SetResumeEndCondition(context);
  characterController->ShowAllCharacters();
  if (!context) return;
  // The provider made at the next fail reads this claim and may raise the hearts of its default
  // offer.
  if (context->Offer.IsPremium) SetPremiumPlayOnClaimed(true);
  const BoosterType booster = context->Offer.PrimaryBoosterType();
  if (booster == BoosterType::None) return;
  // The booster is copied into the call, because the context may be gone when it runs.
  Engine::CallLater(0.01f,
                    [booster] {
                      BoosterPreparationParameters parameters;
                      parameters.BoosterType = booster;
                      parameters.boosterUseFrom = BoosterUseFrom::FailPanel;
                      parameters.boosterUseFor = BoosterUseFor::Continue;
                      Dispatch<PrepareBooster>(parameters);
                    },
                    {.unscaled = true, .owner = this});
}

void QuestionBasedLevel::OnLevelFinished(bool success, bool immediate) {
  StopStartSounds();
  if (success) return;
  if (immediate) return characterController->HideAllCharacters();
  Engine::CallLater(GameplayController::FailFinishDelay,
                    [this] {
                      // The player may have gone on during the delay. OnLevelResumed has shown the
                      // characters by then, and hiding them now would leave a running level
                      // without them.
                      if (IsFinished()) characterController->HideAllCharacters();
                    },
                    {.owner = this});
}

void QuestionBasedLevel::OnLevelHalted(const std::string&) { StopStartSounds(); }

void QuestionBasedLevel::StopStartSound(const std::string& characterId) {
  if (const int* id = startSounds.Find(characterId)) StopSound(*id);
  startSounds.Erase(characterId);
}

void QuestionBasedLevel::StopStartSounds() {
  for (const auto& [character, id] : startSounds) StopSound(id);
  startSounds.Clear();
}

// Questions from outside

LevelCharacter* QuestionBasedLevel::GetCharacterFromId(std::string_view id) const {
  return id.empty() ? nullptr : characterController->Find(id);
}

LevelSeat* QuestionBasedLevel::GetSeatForCharacter(std::string_view id) const {
  const LevelCharacter* character = GetCharacterFromId(id);
  return character && !character->RelatedSeatId().empty() ? seatController->Find(character->RelatedSeatId())
                                                          : nullptr;
}

std::vector<int> QuestionBasedLevel::GetWaitingCharacters() const {
  return characterController->GetWaitingCharacters();
}

bool QuestionBasedLevel::HasOpenClue() const {
  const std::vector<int> waiting = GetWaitingCharacters();
  // A clue stays open while one of its characters waits: with answers 3 and 5, seating 3 leaves it
  // open and seating 5 as well closes it.
  const auto waits = [&](int id) { return std::ranges::find(waiting, id) != waiting.end(); };
  return std::ranges::any_of(
      Data().questions, [&](const auto& clue) { return std::ranges::any_of(clue.correctCharacterIds, waits); });
}

int QuestionBasedLevel::GetRemainingHealth() const { return endConditions->GetCurrent(Condition::Life); }

int QuestionBasedLevel::GetStartingHealth() const {
  const auto* hearts = endConditions->GetChecker(Condition::Life);
  return hearts ? hearts->StartValue() : 0;
}

int QuestionBasedLevel::GetLevelTime() const {
  // The time comes from a callback and is 0 until one is set; seating records and wrong seat
  // events made before then carry that 0.
  return properties && properties->levelTime ? properties->levelTime() : 0;
}

void QuestionBasedLevel::OnIdlePlayDetected() {
  const auto* controller = AppManager::GetManager<GameplayController>();
  // Idling is passed on just while the player has control and few enough hearts are left.
  if (controller && controller->CurrentGameplayState() == GameplayState::UserControl &&
      GetRemainingHealth() <= BoosterSystemRemoteConfig::HintHighlightMaxLives)
    Dispatch<IdlePlayConditionsMet>();
}

void QuestionBasedLevel::OnHighlightCharacter(bool, const std::string& characterId) {
  if (GetCharacterFromId(characterId)) ++highlightCount;
}

void QuestionBasedLevel::OnRequestPinnedInfo(const std::string& characterId) {
  Dispatch<GiveRequestedIsCharacterPinnedInfo>(characterId, characterController->IsCharacterPinned(characterId));
}

void QuestionBasedLevel::SendWrongSeatEvent(const LevelCharacter& character, const LevelSeat& seat) const {
  // Seat ids are expected to begin with digits; atoi turns other text into 0.
  TallybirdEventHelper::SendWrongSeatEvent(
      LevelId(), properties->levelSessionId, static_cast<float>(GetLevelTime()), GetWaitingCharacters(),
      GetRemainingHealth(), character.Number(), std::atoi(seat.SeatId().c_str()));
}

}  // namespace Game
