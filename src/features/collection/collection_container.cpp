/*
 * Fills one tab of the album with sections of cards and keeps the list and the chosen section in
 * step. AddSection builds a section from a template, and the section builds its own cards. Control
 * runs both ways: ScrollToCollectionSection moves the list to a section, while OnScrolled works
 * out from the list's position which section is looked at and raises SectionChanged. Both share
 * currentSectionType, and isJumping keeps the second quiet while the first is moving the list.
 */
#include "features/collection/collection_container.h"

#include <algorithm>

#include "engine/canvas/image.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(CollectionSectionController)
COMPONENT(CollectionContainer)

using Game::CollectionSectionType;

namespace {

constexpr float ScrollSeconds = 0.5f;
/// The part of the view that the next section has to reach to be the one that is looked at.
constexpr float LookedAt = 0.4f;

}  // namespace

// A section

void CollectionSectionController::Initialize(CollectionSectionType newType,
                                             const std::vector<CollectionUIItemData>& data) {
  type = newType;
  heading->SetSprite(Game::CollectionVisualConfig::Get().GetConfig(type).headingSprite);
  title->SetTerm("Album/Section/" + std::string(Engine::NameOf(type)));
  for (const CollectionUIItemData& each : data) {
    auto* made = item.Build<CollectionUIItem>(contentTransform.Get());
    made->Self().SetName(std::string(Engine::NameOf(each.rewardConfig.rewardType)) + " " +
                         each.rewardConfig.rewardId);
    made->Init(each);
    items.emplace_back(made);
  }
}

void CollectionSectionController::ChangeForeshadowStatus(bool isForeshadow) {
  contentTransform->SetActive(!isForeshadow);
  foreshadowText->Self().SetActive(isForeshadow);
  foreshadowText->SetTerm("Album/TasksLater",
                          {{"LEVEL", std::to_string(Game::CollectionRemoteConfig::CollectionTaskUnlockLevel)}});
}

// A tab

void CollectionContainer::OnCreate() {
  Listen(list->ValueChanged, [this](Engine::Vec2) { OnScrolled(); });
}

void CollectionContainer::AddSection(SectionType type, const std::vector<CollectionUIItemData>& data) {
  auto* made = section.Build<CollectionSectionController>(list->Content());
  made->Self().SetName(std::string(Engine::NameOf(type)) + "Section");
  made->Initialize(type, data);
  sections.emplace_back(made);
}

void CollectionContainer::ChangeTaskForeshadow(bool isForeshadow) {
  for (const auto& each : sections)
    each->ChangeForeshadowStatus(isForeshadow && each->SectionType() == SectionType::Task);
}

void CollectionContainer::ScrollToCollectionSection(SectionType type, bool isInstant) {
  const auto found = std::find_if(sections.begin(), sections.end(),
                                  [type](const auto& each) { return each->SectionType() == type; });
  // A section that was never added leaves the position, a running scroll and currentSectionType as
  // they were.
  if (found == sections.end()) return;
  currentSectionType = type;
  // The old tween has to go first, or it would keep pulling the content towards its own goal.
  scrolling.Kill();
  list->StopMovement();
  // The positions and sizes read below depend on the layout, which may be out of date after
  // sections were added or swapped for the foreshadow text.
  Engine::RebuildLayout(Self());
  const Engine::Object& target = (*found)->Self();
  // Turns the pivot's position into the distance of the upper edge from the top of the content.
  // With y = -500, a height of 400 and a pivot of 0.5 this is 500 - 200 = 300.
  const float top = -target.AnchoredPosition().y - target.Size().y * (1 - target.Pivot().y);
  // The inner max keeps the upper limit from falling below 0, which std::clamp doesn't allow.
  const float y = std::clamp(top, 0.f, std::max(0.f, list->ScrollableSize().y));
  const Engine::Vec2 to{list->Content()->AnchoredPosition().x, y};
  if (isInstant) return list->SetContentPosition(to);
  isJumping = true;
  scrolling = Engine::AnchorTo(*list->Content(), to, ScrollSeconds)
                  .SetEase(Engine::Ease::OutSine)
                  .SetOwner(*this)
                  .OnEnd([this] { isJumping = false; });
}

void CollectionContainer::OnScrolled() {
  if (isJumping || sections.empty()) return;
  const float y = list->Content()->AnchoredPosition().y, end = list->ScrollableSize().y;
  // With the content moved by 300 and a viewport 1000 high, the line is at 300 + 400 = 700. The
  // loop keeps the last section that begins above it, so the sections have to be in order from top
  // to bottom.
  const float seen = y + list->Viewport().Size().y * LookedAt;
  SectionType type = sections.front()->SectionType();
  for (const auto& each : sections)
    if (-each->Self().AnchoredPosition().y - each->Self().Size().y * (1 - each->Self().Pivot().y) < seen)
      type = each->SectionType();
  // The last one may be too short to come further up.
  if (end > 0 && y >= end - 1) type = sections.back()->SectionType();
  if (type == currentSectionType) return;
  currentSectionType = type;
  SectionChanged(type);
}

int CollectionContainer::GetTotalCollectionCount() const {
  std::size_t count = 0;
  for (const auto& each : sections) count += each->Items().size();
  return static_cast<int>(count);
}

int CollectionContainer::GetCollectedCollectionCount() const {
  std::ptrdiff_t count = 0;
  for (const auto& each : sections)
    count += std::count_if(each->Items().begin(), each->Items().end(),
                           [](const auto& item) { return item->Data().IsCollected(); });
  return static_cast<int>(count);
}

}  // namespace UI
