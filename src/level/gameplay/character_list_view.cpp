/*
 * Fills a scrolling strip with pooled items, one for each waiting character, and decides frame by
 * frame whether a finger scrolls the strip or lifts somebody out of it. A touched item only
 * becomes `selected`; the update then reads the finger and either lets the scroll rect drag or
 * picks that item. After a pick, input stays shut until OnItemPlaced tells how the drag ended.
 * `items` holds everybody filled in and serves lookups by number, while `currentCharacterOrder`
 * loses those who are seated and so drives spacing, width and arrows. Prepare has to come before
 * Initialize, and Initialize before ShowList.
 */
#include "level/gameplay/character_list_view.h"

#include <algorithm>
#include <optional>

#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/core/time.h"
#include "engine/data/register.h"
#include "level/core/character_data.h"
#include "level/core/drag_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/input_release_status.h"
#include "level/gameplay/gameplay_helper.h"

namespace UI {

COMPONENT(CharacterListView)

using Engine::Dispatch;
using Engine::Ref;
using Engine::Vec2;

// Filling

void CharacterListView::Prepare() { pool.Load(itemTemplate, *listContent, initialPoolSize); }

void CharacterListView::Initialize(const std::vector<const Game::CharacterDataSO*>& characters,
                                   const Names& names) {
  // Find looks through `items`, so a character left there from the last filling would be taken for
  // a duplicate and skipped below.
  ResetList();
  inputEnabled = isInputAvailable = true;
  inputState = InputState::None;
  currentCharacterOrder.clear();
  for (const Game::CharacterDataSO* character : characters) {
    // A null entry is dropped, and so is the second of two with the same number, since the first
    // is already in `items`.
    if (!character || Find(character->characterID)) continue;
    CharacterListItem& item = pool.Get(itemTemplate, *listContent);
    item.ResetItem();
    Listen(item.OnCharacterPicked, &CharacterListView::Select);
    const std::string* name = names.Find(character->characterID);
    item.Initialize(*layoutGroup, character->characterImage, name ? *name : "", character->characterID);
    item.Self().MoveToFront();
    items.emplace_back(item);
    currentCharacterOrder.emplace_back(item);
  }
  // On the first filling isInitialized is still false; FitContent gets past its guard only because
  // `items` has been filled by now.
  FitContent(false);
  scrollRect->StopMovement();
  scrollRect->SetContentPosition({0, listContent->AnchoredPosition().y});
  // A shorter list may have had its scrolling switched off by the delayed check.
  scrollRect->SetEnabled(true);
  inputHolder->SetActive(false);
  isInitialized = true;
  Subscribe();
}

// `items` is emptied before the loop, so nothing that runs during a release can find an item on
// its way to the pool. The order list is left to the callers, which both clear it.
void CharacterListView::ResetList() {
  for (const auto& item : std::exchange(items, {})) {
    if (!item) continue;
    StopListening(item->OnCharacterPicked, &CharacterListView::Select);
    pool.Release(*item);
  }
  selected = nullptr;
}

void CharacterListView::ShowList() {
  EnableInput();
  for (const auto& item : currentCharacterOrder) item->Show();
  FitContent(false);
  Engine::RebuildLayout(*listContent);
  leftArrow->SetActive(false);
  rightArrow->SetActive(false);
  if (!isInitialized) return;
  Subscribe();
  StartTask(CheckAtEndOfFrame());
}

void CharacterListView::Arrive() {
  constexpr float LastBegins = 0.2f;
  // The last one starts after 0.2 s, however many there are: five characters get steps of 0.05 s
  // and start at 0, 0.05, 0.1, 0.15 and 0.2. Counting at least two avoids a division by zero.
  const float step = LastBegins / static_cast<float>(std::max<std::size_t>(currentCharacterOrder.size(), 2) - 1);
  for (float delay = 0; const auto& child : listContent->Children())
    if (auto* item = child->IsActive() ? child->Get<CharacterListItem>() : nullptr) {
      item->Arrive(delay);
      delay += step;
    }
}

float CharacterListView::WantedWidth() const {
  if (currentCharacterOrder.empty()) return 0;
  // What the view needs beside the viewport. Six items 100 wide with 32 between them and 40 around
  // want 6 * 132 + 40 = 832.
  const float around = Self().Size().x - scrollRect->Viewport().Size().x;
  return static_cast<float>(currentCharacterOrder.size()) *
             (currentCharacterOrder.front()->RealSize().x + leastSpacing) +
         around;
}

void CharacterListView::HideList() {
  Unsubscribe();
  ResetList();
  currentCharacterOrder.clear();
  inputHolder->SetActive(false);
  scrollRectDisabling.Cancel();
}

void CharacterListView::Subscribe() {
  Listen<CharacterListItemAnimationCompleted>(&CharacterListView::OnCollapsed);
  Listen<CoffeeBreakRequested>(&CharacterListView::OnCoffeeBreakRequested);
  Listen<CoffeeBreakEnded>(&CharacterListView::OnCoffeeBreakEnded);
  Listen<BeginAutoSeatAnim>(&CharacterListView::OnBeginAutoSeat);
}

void CharacterListView::Unsubscribe() {
  StopListening<CharacterListItemAnimationCompleted>(&CharacterListView::OnCollapsed);
  StopListening<CoffeeBreakRequested>(&CharacterListView::OnCoffeeBreakRequested);
  StopListening<CoffeeBreakEnded>(&CharacterListView::OnCoffeeBreakEnded);
  StopListening<BeginAutoSeatAnim>(&CharacterListView::OnBeginAutoSeat);
}

void CharacterListView::EnableInput() {
  inputEnabled = true;
  // Has to follow the flag, because SetScrolling allows nothing while inputEnabled is false.
  SetScrolling(true);
  Listen<HighlightCharacter>(&CharacterListView::OnHighlightCharacter);
  Listen<HighlightCharacterWithAnimation>(&CharacterListView::OnHighlightCharacterWithAnimation);
}

void CharacterListView::DisableInput() {
  inputEnabled = false;
  SetScrolling(false);
  StopListening<HighlightCharacter>(&CharacterListView::OnHighlightCharacter);
  StopListening<HighlightCharacterWithAnimation>(&CharacterListView::OnHighlightCharacterWithAnimation);
}

CharacterListItem* CharacterListView::Find(int characterId) const {
  // Seated characters are still found here, as they stay in `items` until ResetList.
  for (const auto& item : items)
    if (item && item->CharacterId() == characterId) return item.Get();
  return nullptr;
}

Vec2 CharacterListView::GetCharacterPosition(int characterId) const {
  const CharacterListItem* item = Find(characterId);
  return item ? Vec2(item->CharacterImage().Self().Position()) : Vec2{};
}

Engine::SpriteRef CharacterListView::GetCharacterSprite(int characterId) const {
  const CharacterListItem* item = Find(characterId);
  return item ? item->CharacterImage().GetSprite() : nullptr;
}

// The finger

void CharacterListView::Select(const Ref<CharacterListItem>& item) {
  // Only remembers who was touched; InputUpdate decides later. With somebody in hand the input is
  // shut, so another touch can't take the place of `selected`.
  if (inputEnabled && isInputAvailable) selected = item;
}

// The calls during a drag or after a placement can't bring scrolling back once DisableInput has
// run.
void CharacterListView::SetScrolling(bool on) { scrollRect->horizontal = on && inputEnabled; }

void CharacterListView::OnUpdate() {
  if (!isInitialized || !inputEnabled || isCoffeeBreakPreventingInput) return;
  InputUpdate(Engine::Time::Delta());
  ArrangeListArrows();
}

void CharacterListView::InputUpdate(float seconds) {
  const bool isDown = InputManipulator::IsFingerDown();
  if (inputState == InputState::Scroll) {
    // Refilled in each frame of a scroll, so the countdown begins when the finger lifts and a hold
    // soon afterwards may take longer.
    additionalInputDelay = Game::DragControllerRemoteConfigs::AdditionalDelayForPickUpOnScroll;
    if (!isDown) {
      selected = nullptr;
      inputState = InputState::None;
      isInputAvailable = true;
      Dispatch<GameplayScrollDragStatusChanged>(false);
    }
  }
  // Shut during a scroll and while somebody is in hand. During a scroll this also keeps inputState
  // as it is, because the gesture isn't judged anew before the finger lifts.
  if (!isInputAvailable) return;
  additionalInputDelay = std::max(additionalInputDelay - seconds, 0.f);
  if (!isDown) {
    SetScrolling(true);
    selected = nullptr;
    inputHoldDuration = 0;
    return;
  }
  inputState = InputManipulator::CheckForSelectionFromList(scrollRect->IsEnabled());
  if (inputState == InputState::None) return HoldUpdate(seconds);
  inputHoldDuration = 0;
  if (inputState == InputState::Scroll) {
    Dispatch<GameplayScrollDragStatusChanged>(true);
    SetScrolling(true);
    isInputAvailable = false;
    return;
  }
  inputState = InputState::None;
  PickSelected();
}

// Both clocks run at once. Say the hold is 0.2 s and 0.4 s of extra delay are left at the touch:
// the pick comes just after 0.3 s, when 0.1 s of the delay remains and 0.2 + 0.1 is passed.
void CharacterListView::HoldUpdate(float seconds) {
  using Config = Game::DragControllerRemoteConfigs;
  SetScrolling(false);
  inputHoldDuration += seconds;
  if (Config::IsInputHoldForPickUpActive &&
      inputHoldDuration > Config::InputHoldDurationForPickUp + additionalInputDelay)
    PickSelected();
}

void CharacterListView::PickSelected() {
  if (!selected || (tutorialCharacterId != -1 && selected->CharacterId() != tutorialCharacterId)) return;
  // All is settled before PickCharacter runs. Should the drag end within that call, OnItemPlaced
  // could reopen the input and nothing here would shut it again.
  isInputAvailable = false;
  inputHoldDuration = 0;
  SetScrolling(false);
  Dispatch<GameplayScrollDragStatusChanged>(true);
  selected->PickCharacter();
}

void CharacterListView::OnItemPlaced(int characterId, Game::InputReleaseStatus status) {
  // `lifted` is who was in hand, `item` who the number names. With nobody selected they are the
  // same. This must be read before `selected` is cleared.
  const Ref<CharacterListItem> item = Find(characterId), lifted = selected ? selected : item;
  isInputAvailable = true;
  SetScrolling(true);
  if (lifted) lifted->UnPickCharacter();
  selected = nullptr;
  Dispatch<GameplayScrollDragStatusChanged>(false);
  if (!item) return;
  if (status != Game::InputReleaseStatus::Correct) return item->Show();
  // Leaves the order before FitContent counts, so the others spread over the freed room while this
  // one collapses. OnCollapsed takes inputHolder away again.
  std::erase(currentCharacterOrder, item);
  inputHolder->SetActive(true);
  item->Hide(true);
  FitContent(true);
}

void CharacterListView::OnCoffeeBreakRequested() {
  // Saved before SetScrolling overwrites it, so that the end of the break can restore it.
  previousScrollStatus = scrollRect->horizontal;
  SetScrolling(false);
  isCoffeeBreakPreventingInput = true;
}

void CharacterListView::OnCoffeeBreakEnded() {
  SetScrolling(previousScrollStatus);
  isCoffeeBreakPreventingInput = false;
}

// The room

void CharacterListView::OnRectChanged() {
  FitContent(false);
  // Who all fitted before may need to be scrolled now, and the other way round.
  if (scrollRect->ScrollableSize().x > 1) scrollRect->SetEnabled(true);
  CheckAndTryDisablingScrollView();
}

void CharacterListView::FitContent(bool animated) {
  if (!isInitialized && items.empty()) return;
  const float view = scrollRect->Viewport().Size().x, count = static_cast<float>(currentCharacterOrder.size());
  if (view <= 0 || currentCharacterOrder.empty()) return;
  const float item = currentCharacterOrder.front()->RealSize().x;
  // In a view of 1000 with items 120 wide, five get 1000 / 5 - 120 = 80 and just fill it. Ten
  // would get -20, are held at 32 and make the content 1520 long. Two are held at 184 and the
  // content stays 1000.
  const float spacing = std::clamp(view / count - item, leastSpacing, mostSpacing);
  const Vec2 to{spacing, std::max(view, count * (item + spacing))};
  const auto fit = [this](Vec2 now) {
    layoutGroup->SetSpacing(now.x);
    listContent->SetSize({now.y, listContent->Size().y});
  };
  // A running animation would overwrite the new values in its next step, even when these are set
  // at once.
  fitTween.Kill();
  if (!animated) return fit(to);
  fitTween = Engine::Animate(*this, Vec2{layoutGroup->Spacing(), listContent->Size().x}, to, 0.3f, fit);
  fitTween.SetEase(Engine::Ease::InSine);
}

void CharacterListView::OnCollapsed() {
  inputHolder->SetActive(false);
  CheckAndTryDisablingScrollView();
}

Engine::Task<> CharacterListView::CheckAtEndOfFrame() {
  co_await Engine::EndOfFrame();
  CheckAndTryDisablingScrollView();
}

void CharacterListView::CheckAndTryDisablingScrollView() {
  // Each call restarts the wait, so only the last of several quick changes counts.
  scrollRectDisabling.Cancel();
  if (!scrollRect->IsEnabled() || scrollRect->ScrollableSize().x > 1) return;
  scrollRectDisabling = Engine::CallLater(0.1,
                                          [this] {
                                            scrollRect->SetEnabled(false);
                                            scrollTween.Kill();
                                            scrollTween = Engine::AnchorTo(*listContent, {0, Engine::Same}, 0.15f);
                                          },
                                          {.unscaled = true, .owner = this});
}

void CharacterListView::ArrangeListArrows() {
  const float width = listContent->Size().x, view = scrollRect->Viewport().Size().x;
  const float x = listContent->AnchoredPosition().x;
  const float picture = currentCharacterOrder.empty() ? 0 : currentCharacterOrder.front()->RealSize().x;
  const bool longer = width > view + 1;
  // x is 0 at the left end and view - width at the right. With a view of 1000, a width of 1500 and
  // pictures of 120, the right arrow shows above -452 and the left one below -148; at -300 both
  // do.
  rightArrow->SetActive(longer && x > view - width + 0.4f * picture);
  leftArrow->SetActive(longer && x < -0.1f * view - 0.4f * picture);
}

// Pointing somebody out

float CharacterListView::ContentPositionFor(const CharacterListItem& item) const {
  const float view = scrollRect->Viewport().Size().x, width = listContent->Size().x;
  const Engine::Transform2D toContent = listContent->ToWorld().Inverse() * item.Self().ToWorld();
  const float place = toContent.Apply(item.Self().LocalRect().Center()).x - listContent->LocalRect().x;
  // Centres the item without passing the ends. With a view of 1000 and a width of 1500, a place of
  // 700 gives -200, one of 100 gives 0 and one of 1450 gives -500. The inner min keeps the bounds
  // in order when the content is narrower than the view.
  return std::clamp(view / 2 - place, std::min(view - width, 0.f), 0.f);
}

void CharacterListView::OnHighlightCharacter(bool isPinned, const std::string& characterId) {
  const std::optional<int> id = ParseCharacterId(characterId);
  CharacterListItem* item = id && !isPinned ? Find(*id) : nullptr;
  if (!item || !item->Self().IsActive()) return;
  // Leftover momentum or an older tween would carry the strip away from the position set next.
  scrollRect->StopMovement();
  scrollTween.Kill();
  scrollRect->SetContentPosition({ContentPositionFor(*item), listContent->AnchoredPosition().y});
  item->HighlightCharacter();
}

void CharacterListView::OnHighlightCharacterWithAnimation(const std::string& characterId) {
  const std::optional<int> id = ParseCharacterId(characterId);
  const Ref<CharacterListItem> item = id ? Find(*id) : nullptr;
  if (!item) return;
  scrollRect->StopMovement();
  scrollTween.Kill();
  scrollTween = Engine::AnchorTo(*listContent, {ContentPositionFor(*item), Engine::Same}, 0.5f);
  scrollTween.SetOwner(*this).OnComplete([item] {
    // The item may be gone by the end of the tween; the signal is sent all the same.
    if (item) item->HighlightCharacter();
    Dispatch<CharacterScrollAnimationOfTapTutorialFinished>();
  });
}

void CharacterListView::OnBeginAutoSeat(const BeginAutoSeatAnim& flight) {
  const std::optional<int> id = ParseCharacterId(flight.characterId);
  if (CharacterListItem* item = id ? Find(*id) : nullptr)
    item->PlayAutoSeatAnimation(LevelToScreen(Vec2(flight.seatPosition)), flight.levelScaleRatio, flight.onLanded);
}

// CharacterScrollRect

COMPONENT(CharacterScrollRect)

void CharacterScrollRect::OnDrag(const Engine::PointerEvent& event) {
  // `horizontal` is read at every move, so the list can start or end the scroll under a finger
  // that stays down.
  if (!horizontal) return EndOwnDrag();
  if (!IsDragged()) BeginOwnDrag(event);
  OwnDrag(event);
}

}  // namespace UI
