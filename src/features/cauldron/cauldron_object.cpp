/*
 * Runs a book whose two pages hold the places for a stage's ingredients, from the first showing
 * through each page turn to the closing scene. A page reads its children on first use and
 * afterwards works from the remembered parts and their sizes, so animations may scale them freely.
 * StartLevel, or AppearNewSlots for a later stage, stores the mapping and picks the left page by
 * ingredient count; PlaceOf and the page turn depend on that choice.
 */
#include "features/cauldron/cauldron_object.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "engine/motion/particles.h"
#include "engine/motion/tween.h"
#include "features/cauldron/cauldron_row_item.h"

namespace Game {

COMPONENT(CauldronPointSet)
COMPONENT(CauldronObject)

using Engine::Ease;
using Engine::Seconds;
using Engine::Task;

// A page

void CauldronPointSet::Learn() {
  // Filled prop groups are the mark that the children were read, which counts on at least one
  // child whose name begins with Props.
  if (!propSets.empty()) return;
  for (const auto& child : Self().Children()) {
    if (!child->Name().starts_with("Props")) {
      // The size is noted before Grow or HideProps can scale the part, since afterwards the
      // template's own size could no longer be read from it.
      slots.push_back({*child, child->LocalScale().x});
      continue;
    }
    auto& props = propSets.emplace_back();
    for (const auto& prop : child->Children()) props.push_back({*prop, prop->LocalScale().x});
  }
}

Engine::Object* CauldronPointSet::FindSlot(MiniGameObjectPosition position) {
  Learn();
  for (const Part& slot : slots)
    if (slot.object->Name() == NameOf(position)) return slot.object.Get();
  return nullptr;
}

std::vector<CauldronPointSet::Part> CauldronPointSet::PartsOf(int stage) {
  Learn();
  std::vector<Part> parts = slots;
  for (std::size_t i = 0; i < propSets.size(); ++i) {
    // Stages wrap around the groups: with three of them, stage 4 shows group 1 again.
    const bool isUsed = i == static_cast<std::size_t>(stage) % propSets.size();
    // The group object is reached through its first prop, so an empty group is passed over.
    if (!propSets[i].empty()) propSets[i][0].object->Parent()->SetActive(isUsed);
    if (isUsed) parts.insert(parts.end(), propSets[i].begin(), propSets[i].end());
  }
  return parts;
}

// Brings back what HideSlots switched off and what HideProps shrank to nothing.
void CauldronPointSet::ShowImmediate(int stage) {
  Self().SetActive(true);
  for (const Part& part : PartsOf(stage)) {
    part.object->SetActive(true);
    part.object->SetLocalScale({part.size, part.size, 1});
  }
}

// The parts are taken by value because the coroutine must keep its own list while it waits.
Task<> CauldronPointSet::Grow(std::vector<Part> parts) {
  Engine::Sequence sequence;
  for (const Part& part : parts)
    sequence.Insert(0, Engine::ScaleTo(*part.object, part.size, 0.4f).From(0).SetEase(Ease::OutSine));
  co_await sequence;
}

Task<> CauldronPointSet::Show(int stage) {
  ShowImmediate(stage);
  return Owned(*this, Grow(PartsOf(stage)));
}

Task<> CauldronPointSet::HideProps() {
  Engine::Sequence sequence;
  for (const auto& props : propSets)
    for (const Part& prop : props)
      sequence.Insert(0, Engine::ScaleTo(*prop.object, 0, 0.3f).SetEase(Ease::OutSine));
  co_await sequence;
}

void CauldronPointSet::HideSlots() {
  Learn();
  for (const Part& slot : slots) {
    // An ingredient that flew here became a child of the slot, so it is found below it. The slot
    // itself stays for the next stage.
    for (auto* item : slot.object->AllInChildren<CauldronRowItem>()) item->Self().Destroy();
    slot.object->SetActive(false);
  }
}

void CauldronPointSet::Hide() {
  HideSlots();
  Self().SetActive(false);
}

// The book

void CauldronObject::OnCreate() {
  Listen(completedSkeleton->Happened, [this](const Engine::ClipEvent& event) {
    if (event.name == "RWK_BookC_Particle")
      completedSkeleton->Self().GetInChildren<Engine::ParticleEmitter>()->Play();
  });
}

void CauldronObject::UsePages(const MiniGameStageMapping& to, int itemCount) {
  mapping = to;
  const int most = static_cast<int>(leftPointSets.size()) - 1;
  // Three ingredients take set 0 and four take set 1; with two sets, five would give 2 and is held
  // at 1. There must be at least one set.
  leftPage = leftPointSets[static_cast<std::size_t>(std::clamp(itemCount - 3, 0, most))];
}

// Everything is put back first, because PlayLevelEndAnimation leaves both roots off and the
// closing skeleton on.
void CauldronObject::StartLevel(const MiniGameStageMapping& to, int itemCount, int stage, bool isCompleted) {
  for (const auto& page : leftPointSets) page->Hide();
  rightPointsSet->Hide();
  completedSkeleton->Self().SetActive(false);
  staticCauldronRoot->SetActive(true);
  pageRoot->SetActive(true);
  pageSkeleton->SetSkin("Empty");
  pageSkeleton->ShowFirst("flip");
  // A completed event leaves here before UsePages, so no mapping or left page is set for it.
  if (isCompleted) return eventCompletedPointSet->ShowImmediate();
  eventCompletedPointSet->Hide();
  UsePages(to, itemCount);
  leftPage->ShowImmediate(stage);
  rightPointsSet->ShowImmediate(stage);
}

// The first placement with this id decides. The slot is null when the mapping lacks the id or the
// page lacks the place.
CauldronObject::Place CauldronObject::PlaceOf(const std::string& item) const {
  for (const ObjectPlacement& placement : mapping.placements) {
    if (placement.ItemId != item) continue;
    const bool isRight = IsOnTheRight(placement.PositionType);
    return {(isRight ? rightPointsSet : leftPage)->FindSlot(placement.PositionType), isRight};
  }
  return {};
}

Task<> CauldronObject::PlayCorrectItemsArrivedAnimation(std::string finishedPage) {
  PlayWipe(wipeEffect, Self(), {-2.5f, -1.7f}, {-2.5f, 1.9f});
  PlayWipe(wipeEffect, Self(), {2.5f, -1.7f}, {2.5f, 1.9f});
  co_await Seconds(0.4f);
  co_await rightPointsSet->HideProps();
  co_await Seconds(0.25f);
  // The page that turns shows all of them by itself.
  rightPointsSet->HideSlots();
  pageSkeleton->SetSkin(finishedPage);
  PlaySound(AudioEnum::CauldronPageFlip);
  co_await Seconds(pageSkeleton->Play("flip", {.speed = 1.5f}));
  // The left places go only after the flip has run its time, and before UsePages may choose
  // another left page and lose hold of this one.
  leftPage->Hide();
  pageSkeleton->SetSkin("Empty");
  pageSkeleton->ShowFirst("flip");
}

Task<> CauldronObject::AppearNewSlots(MiniGameStageMapping to, int itemCount, int stage) {
  UsePages(to, itemCount);
  // Started first and awaited last, so both pages grow together and the task ends when both are
  // done.
  const auto left = leftPage->Show(stage);
  co_await rightPointsSet->Show(stage);
  co_await left;
}

Task<> CauldronObject::PlayLevelEndAnimation() {
  co_await eventCompletedPointSet->Show();
  co_await Seconds(0.4f);
  eventCompletedPointSet->Hide();
  pageRoot->SetActive(false);
  staticCauldronRoot->SetActive(false);
  completedSkeleton->Self().SetActive(true);
  PlaySound(AudioEnum::CauldronLevelBookAnimSound);
  co_await Seconds(completedSkeleton->Play("completed"));
}

}  // namespace Game
