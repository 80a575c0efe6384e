/*
 * Plays the cauldron on the board. A tapped ingredient goes through Select or Unselect, which
 * change the manager's stage first and the view afterwards. A full row is judged and saved at
 * once, and ShowVerdict then only shows the result: ReturnItems for an order tried before,
 * GoOnWithNewRow for a wrong one, FinishPage for the right one, which leads on to BeginNextPage or
 * FinishEvent. Because the save is ahead of the screen, StartLevel can rebuild the board from it,
 * and SkipPage relies on that.
 */
#include "features/cauldron/cauldron_level.h"

#include "app/ads/ad_requests.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/item_sprites.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/core/application.h"
#include "engine/core/random.h"
#include "engine/data/register.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/cauldron/cauldron_object.h"
#include "features/cauldron/cauldron_row_controller.h"
#include "features/cauldron/cauldron_signals.h"
#include "features/cauldron/cauldron_tutorial_controller.h"
#include "features/mini_games/mini_game_reward_presenter.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/widgets/dashed_progress_bar.h"

namespace Game {

COMPONENT(CauldronLevel)
COMPONENT(CauldronGameplayController)

using Engine::Dispatch;
using Engine::Seconds;
using Engine::Task;

int CauldronGameplayController::TicketsToPlayOn() const {
  return dynamic_cast<CauldronEventManager&>(Manager()).EmptySlotCount();
}

// The start

void CauldronLevel::OnCreate() {
  MiniGameLevel::OnCreate();
  // Kept as the scene sets it, because FinishEvent fades the color from 0 up to this value.
  darkenAlpha = completedDarken->color.a;
  Listen<CauldronItemTapped>(&CauldronLevel::OnItemTapped);
  Listen<MiniGamePointerDrag>([this](Engine::Vec2 way) {
    if (IsRunning()) rowController->Drag(way);
  });
  Listen<MiniGamePointerClick>([this](Engine::Vec2) {
    if (!isFinishingPage || !IsRunning()) return;
    // The routines of the finished page must stop first; the other way round, SkipPage would be
    // stopped too.
    StopRoutines();
    StartRoutine(SkipPage());
  });
  Listen<Engine::ScreenResized>([this] {
    if (IsRunning()) FitScreen();
  });
}

MiniGameScene& CauldronLevel::Scene() const { return *Self().Get<MiniGameScene>(); }
CauldronEventManager& CauldronLevel::Manager() const { return *Self().GetInParents<CauldronEventManager>(); }
void CauldronLevel::AllowInput(bool to) const { Dispatch<MiniGameChangeInputState>(to); }

void CauldronLevel::StartLevel() {
  CauldronEventManager& manager = Manager();
  const bool isCompleted = manager.IsCurrentEventCompleted();
  const int page = manager.CurrentStageIndex();
  isFinishingPage = false;
  completedDarken->Self().SetActive(isCompleted);
  completedDarken->color.a = darkenAlpha;
  rowController->Self().SetActive(!isCompleted);
  inputRow->Self().SetActive(!isCompleted);
  for (Engine::Object* thing : {ticketCounter.Get(), &inputBackgroundRenderer->Self(), cat.Get()})
    thing->SetActive(!isCompleted);
  // Stage() makes a new stage where none is saved, so for a completed event 0 is passed and it
  // isn't asked.
  book->StartLevel(manager.Mapping(page), isCompleted ? 0 : manager.Stage().ItemsPerRow(), page, isCompleted);
  rewardPresenter->StartLevel(isCompleted);
  FitScreen();
  ShowTickets(false);
  ShowProgress(false);
  AllowInput(!isCompleted);
  // A completed event gets no rows, stools or tutorial; the signal makes the popup congratulate
  // and show the way out.
  if (isCompleted) return Dispatch<CauldronEventCompletedAnimationPoint>(true);

  rowController->Build(manager.Stage());
  std::vector<std::string> offered = manager.Stage().OfferedItems();
  Engine::Random::Shared().Shuffle(offered);
  FillInputRow(offered);
  rewardPresenter->SetCurrentRewardImmediate(manager.CurrentStageRewards(), page + 1);
  tutorialController->StartLevel();
}

void CauldronLevel::HaltLevel() {
  tutorialController->Halt();
  rewardPresenter->Halt();
}

void CauldronLevel::FitScreen() {
  const float height = visualSettings->inputRowBackgroundHeight;
  // Its round corners lie beside the screen's edges, the lower ones below.
  constexpr float Beyond = 0.6f;
  // With a height of 3 the sprite is 3.6 tall and its middle lies 1.2 above the bottom, so it
  // spans from 0.6 below the edge to exactly 3 above it.
  inputBackgroundRenderer->size = Engine::Vec2{Scene().ScreenWidth() + 0.24f, height + Beyond};
  inputBackgroundRenderer->Self().SetPosition({0, Scene().AboveBottom((height - Beyond) / 2), 0});
  inputRow->Self().SetPosition(visualSettings->inputRowPosition);
  tutorialController->PlaceRewardButton();
}

void CauldronLevel::ShowProgress(bool withAnimation) const {
  const CauldronEventManager& manager = Manager();
  const int count = manager.StageCount(), done = manager.CurrentStageIndex();
  if (withAnimation)
    progressBar->SetDashBarWithAnimation(count, done);
  else
    progressBar->SetDashBar(count, done);
  chestImage->SetSprite(
      ChestSprite(CauldronEventRemoteConfig::CauldronChestType, manager.IsCurrentEventCompleted()));
}

void CauldronLevel::FillInputRow(const std::vector<std::string>& ids) {
  // Who was taken from its stool can always go back there.
  const CauldronStageData& stage = Manager().Stage();
  CauldronRow::Form form = rowController->FormOf(stage.ItemsPerRow());
  // Two ingredients on offer and one placed but not yet paid make three stools.
  form.count = static_cast<int>(ids.size()) + stage.GetLastRowNotCommittedTicketCount();
  inputRow->CreateSlots(form);
  inputRow->CreateItems(ids);
}

// Takes the ids by value, since the caller's list may be gone before the first animation ends.
Task<> CauldronLevel::RefillInputRow(std::vector<std::string> ids) {
  co_await inputRow->PlayDisappearAnimation();
  FillInputRow(ids);
  co_await inputRow->PlayAppearAnimation(0, 0.36f);
  HapticHelper::Play(HapticType::LightImpact);
}

// Taps

void CauldronLevel::OnItemTapped(const Item& item) {
  if (!IsRunning()) return;
  if (inputRow->SlotOf(*item) >= 0)
    StartRoutine(Select(item));
  else
    Unselect(item);
}

bool CauldronLevel::CanPay() const {
  if (Manager().GetVisualTicketCount() > 0) return true;
  Dispatch<MiniGameNoTickets>(!Manager().IsInFinalPlay());
  return false;
}

Task<> CauldronLevel::Select(Item item) {
  CauldronStageData& stage = Manager().Stage();
  if (!tutorialController->CanSelect() || stage.IsLastRowFull() || !CanPay()) co_return;
  PlaySound(AudioEnum::CauldronItemSelect);
  HapticHelper::Play(HapticType::Selection);
  // Both are read now because the steps below change them: Place fills the slot, and a completed
  // page moves the index on.
  const int slot = stage.FirstEmptySlot(), page = Manager().CurrentStageIndex();
  const int tried = stage.FindTried(item->Id(), slot);
  if (!rowController->IsLastRowInVisibleRange()) {
    AllowInput(false);
    co_await rowController->ShowLastRow(0.3f);
    AllowInput(true);
  }
  // This way ends without placing the ingredient in the stage, so nothing of it is saved.
  if (tried >= 0 && tutorialController->CanShowUnstickTutorial()) {
    co_await ExplainRepeated(item, slot, tried);
    co_return;
  }
  stage.Place(item->Id());
  EvaluationResult result = EvaluationResult::None;
  if (stage.IsLastRowFull()) {
    AllowInput(false);
    rowController->SetCanDrag(false);
    // The result is decided and stored before the player sees it. Don't use the stage reference
    // from here on, since a completed page replaces or empties what it refers to.
    result = Manager().JudgeLastRow(tutorialController->ShouldManipulateForFirstTutorial());
  } else {
    Manager().SaveStage();
  }
  inputRow->Forget(*item);
  const auto arrival = rowController->LastRow().TakeItem(item, slot, 0.28f);
  tutorialController->OnItemSelected();
  // For a repeated order the counter waits: ReturnItems raises it ingredient by ingredient.
  if (result != EvaluationResult::SameAttempt) ShowTickets(true);
  if (result == EvaluationResult::None) co_return;
  co_await arrival;
  co_await ShowVerdict(result, page);
}

Task<> CauldronLevel::ExplainRepeated(Item item, int slot, int triedRow) {
  // The stage doesn't know of this ingredient, so the counter has to be lowered by hand below: 3
  // becomes 2.
  AllowInput(false);
  inputRow->Forget(*item);
  // Until it is taken back.
  Dispatch<MiniGameVisualTicketAmountChanged>(Manager().GetVisualTicketCount() - 1, true);
  co_await rowController->LastRow().TakeItem(item, slot, 0.28f);
  co_await tutorialController->ShowUnstickTutorial(item, slot, triedRow);
}

void CauldronLevel::Unselect(Item item) {
  CauldronRow& row = rowController->LastRow();
  const int slot = row.SlotOf(*item), stool = inputRow->FirstFreeSlot();
  // Nothing happens when the ingredient isn't in the last row, when no stool is free, or when the
  // tutorial doesn't allow it.
  if (slot < 0 || stool < 0 || !tutorialController->CanUnselect(*item)) return;
  if (!IsAboveShelf(row)) return;
  PlaySound(AudioEnum::CauldronItemSelect);
  HapticHelper::Play(HapticType::Selection);
  Manager().Stage().TakeBack(slot);
  Manager().SaveStage();
  row.Forget(*item);
  inputRow->TakeItem(item, stool, 0.28f).Forget();
  ShowTickets(true);
  tutorialController->OnItemUnselected();
}

bool CauldronLevel::IsAboveShelf(const CauldronRow& row) const {
  // The row's position must be more than 0.15 of its height above the shelf: with a height of 2,
  // more than 0.3.
  return row.Self().Position().y >
         Scene().AboveBottom(visualSettings->inputRowBackgroundHeight) + 0.15f * row.Height();
}

// What a full row was worth

Task<> CauldronLevel::ShowVerdict(EvaluationResult result, int page) {
  // Ingredients tapped just before the last one may still be on their way.
  co_await Engine::Until([this] { return !rowController->LastRow().IsAnyMoving(); });
  if (result == EvaluationResult::SameAttempt) {
    co_await ReturnItems();
  } else {
    const Engine::Ref<CauldronRow> row = rowController->LastRow();
    const CauldronStageData& stage = Manager().Stage();
    // All true fits a completed page, whose order the current stage data no longer describes. Only
    // a wrong row is compared slot by slot.
    std::vector<bool> isCorrect(static_cast<std::size_t>(row->Count()), true);
    // Judging has already added a new row, so the judged one is the last but one.
    if (result == EvaluationResult::IncorrectAttempt)
      for (int slot = 0; slot < row->Count(); ++slot)
        isCorrect[static_cast<std::size_t>(slot)] = stage.IsCorrect(stage.LastRow() - 1, slot);
    if (Manager().IsTutorialCompleted()) co_await WaitForInterstitial();
    co_await Reveal(row, isCorrect);
    if (result == EvaluationResult::StageCompleted)
      co_await FinishPage(page);
    else
      co_await GoOnWithNewRow(row);
  }
  // After the last page input stays off, as FinishEvent has cleared the board.
  if (Manager().IsCurrentEventCompleted()) co_return;
  AllowInput(true);
  rowController->SetCanDrag(true);
  tutorialController->OnRowCreated();
}

Task<> CauldronLevel::ReturnItems() {
  HapticHelper::Play(HapticType::Warning);
  Dispatch<CauldronSameOrderAttempted>();
  CauldronRow& row = rowController->LastRow();
  // Ingredients carried over from an earlier row are already evaluated and stay where they are.
  std::vector<Item> returning;
  for (int slot = 0; slot < row.Count(); ++slot)
    if (const Item item = row.ItemAt(slot); item && !item->isEvaluated) returning.push_back(item);
  // With a visual count of 10 and three returning, the counter shows 8, 9 and 10.
  auto stillPlaced = static_cast<int>(returning.size());
  std::vector<Task<>> ways;
  for (const Item& item : returning) {
    row.Forget(*item);
    ways.push_back(inputRow->TakeItem(item, inputRow->FirstFreeSlot(), 0.3f));
    // Each brings its ticket along.
    Dispatch<MiniGameVisualTicketAmountChanged>(Manager().GetVisualTicketCount() - --stillPlaced, true);
    co_await Seconds(0.1f);
  }
  co_await Engine::All(std::move(ways));
}

Task<> CauldronLevel::WaitForInterstitial() {
  // Without a controller the reveal goes on at once; otherwise it waits until the request calls
  // back.
  const auto* ads = Manager().InterstitialController();
  if (!ads) co_return;
  auto [shown, completion] = Engine::Pending<bool>();
  ads->RequestInterstitial({InterstitialAdOrigin::cauldron_row_evaluation, UI::ScreenId::CauldronGameplayPopup,
                            [done = completion] { done(true); }});
  co_await shown;
}

Task<> CauldronLevel::Reveal(Engine::Ref<CauldronRow> row, std::vector<bool> isCorrect) {
  co_await Seconds(0.25f);
  std::vector<Task<>> reveals;
  // Starts far enough back that a wrong slot 0 is heard. The next sound needs a distance of more
  // than three: wrong slots 0, 1, 3 and 4 sound at 0 and 4.
  int lastTorn = -10;
  for (int slot = 0; slot < row->Count(); ++slot) {
    auto* item = row->ItemAt(slot);
    // Marks the ingredient as evaluated and skips those marked before, so carried-over ones aren't
    // revealed twice.
    if (!item || std::exchange(item->isEvaluated, true)) continue;
    const bool isRight = isCorrect[static_cast<std::size_t>(slot)];
    reveals.push_back(row->Reveal(slot, isRight));
    if (!isRight && slot - lastTorn > 3) {
      PlaySound(AudioEnum::CauldronWrongItemReveal);
      lastTorn = slot;
    }
    HapticHelper::Play(HapticType::LightImpact);
    co_await Seconds(0.17f);
  }
  co_await Engine::All(std::move(reveals));
}

Task<> CauldronLevel::GoOnWithNewRow(Engine::Ref<CauldronRow> judged) {
  const CauldronStageData& stage = Manager().Stage();
  HapticHelper::Play(HapticType::LightImpact);
  co_await Seconds(0.12f);
  // Right ones are carried over into the new row; only the others go back to the stools.
  std::vector<std::string> wrong;
  for (int slot = 0; slot < judged->Count(); ++slot)
    if (!stage.IsCarriedOver(slot)) wrong.push_back(stage.ItemAt(stage.LastRow() - 1, slot));
  co_await rowController->AddRow(judged, stage);
  co_await RefillInputRow(std::move(wrong));
}

// A finished page

Task<> CauldronLevel::FinishPage(int page) {
  isFinishingPage = true;
  isPrizeShown = false;
  PlaySound(AudioEnum::CauldronCorrectRowReveal);
  co_await Seconds(0.4f);
  co_await FlyToBook();
  // Needs the page that was finished, as the manager's index has already moved on.
  co_await book->PlayCorrectItemsArrivedAnimation(Manager().Mapping(page).animationSkinName);
  co_await ShowPrize();
  if (Manager().IsCurrentEventCompleted())
    co_await FinishEvent();
  else
    co_await BeginNextPage();
  isFinishingPage = false;
}

Task<> CauldronLevel::ShowPrize() {
  // Set before the first wait, so a skip during the award doesn't start it a second time.
  isPrizeShown = true;
  ShowProgress(true);
  co_await rewardPresenter->AwardCurrentReward();
}

Task<> CauldronLevel::SkipPage() {
  // This tap shall not take an ingredient, too.
  co_await Engine::NextFrame{};
  // A skip before the prize still has to award it; a later one goes straight on to the rebuilt
  // board.
  if (!isPrizeShown) co_await ShowPrize();
  // As after leaving and coming back: whatever still moves is stopped, and the board stands as it is saved.
  HaltLevel();
  Self().SetActive(false);
  Self().SetActive(true);
  StartLevel();
}

Task<> CauldronLevel::FlyToBook() {
  CauldronRow& row = rowController->LastRow();
  std::vector<Task<>> flights;
  for (int slot = 0; slot < row.Count(); ++slot) {
    const Item item = row.ItemAt(slot);
    const auto place = book->PlaceOf(item->Id());
    // An ingredient without a place on this page stays in the row.
    if (!place.slot) continue;
    row.Forget(*item);
    flights.push_back(item->FlyToBook(
        *place.slot, place.isRightPage ? CauldronSortingOrder::FrontPage : CauldronSortingOrder::WorldCanvas,
        slot % 2 == 0));
    co_await Seconds(0.15f);
  }
  co_await Engine::All(std::move(flights));
  HapticHelper::Play(HapticType::Success);
}

Task<> CauldronLevel::BeginNextPage() {
  const CauldronEventManager& manager = Manager();
  const int page = manager.CurrentStageIndex();
  // A copy, so the animations below work from one state even if the saved stage changes.
  const CauldronStageData stage = Manager().Stage();
  co_await book->AppearNewSlots(manager.Mapping(page), stage.ItemsPerRow(), page);
  co_await rewardPresenter->ShowNextReward(manager.CurrentStageRewards(), page + 1);
  PlaySound(AudioEnum::CauldronEventCleanupRows);
  std::vector<std::string> offered = stage.OfferedItems();
  Engine::Random::Shared().Shuffle(offered);
  // Stools and rows change side by side, and both must be done before the page counts as finished.
  const auto refill = Owned(*this, RefillInputRow(std::move(offered)));
  co_await rowController->ReplaceRows(stage);
  co_await refill;
}

Task<> CauldronLevel::FinishEvent() {
  completedDarken->Self().SetActive(true);
  completedDarken->color.a = 0;
  Engine::FadeTo(*completedDarken, darkenAlpha, 0.6f).SetEase(Engine::Ease::OutSine);
  const auto stools = Owned(*this, inputRow->PlayDisappearAnimation());
  co_await rowController->HideRows();
  co_await stools;
  ticketCounter->SetActive(false);
  const Engine::Vec3 shelf = inputBackgroundRenderer->Self().Position();
  // Slides the shelf 6 units down without waiting for it. The next StartLevel puts it back through
  // FitScreen.
  Engine::MoveTo(inputBackgroundRenderer->Self(), {shelf.x, shelf.y - 6, shelf.z}, 0.5f);
  Dispatch<CauldronEventBeforeCloseAnimationPoint>();
  cat->SetActive(false);  // it sleeps on the book
  co_await book->PlayLevelEndAnimation();
  // False tells the popup that the congratulation is already up, so it isn't shown again.
  Dispatch<CauldronEventCompletedAnimationPoint>(false);
}

}  // namespace Game
