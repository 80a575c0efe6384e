/*
 * Turns a continue offer into a row of pictures with amounts and a line of words. CollectRewards
 * reduces the offer to ordered slots, and the area gives slot i to item i. A slot carries data
 * only for a booster; time and hearts are read from the offer, so the two are passed on together.
 * PlayAdditionalLife runs later, on an item that Setup has already filled.
 */
#include "level/lost/play_on_rewards.h"

#include "app/item_sprites.h"
#include "app/localization_helper.h"
#include "app/remote_config.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "level/core/booster_manager.h"

namespace UI {

COMPONENT(PlayOnRewardItem)
COMPONENT(PlayOnRewardArea)

using Engine::Ease;
using Type = PlayOnRewardSlot::Type;

namespace {

std::string Prefixed(int amount) {
  return (Game::RemoteConfig::ShowPlayOnLifeCountOnButton ? "+" : "") + std::to_string(amount);
}

std::string SecondsText(int seconds) {
  return std::to_string(seconds) + Game::LocalizationHelper::GetTranslation("Common/SecondShortSuffix");
}

}  // namespace

// Leaves out what the offer doesn't give. The limit counts the entries looked at, not the slots
// that come out: with a limit of 2 and the boosters None, A, B, only A gets a slot.
std::vector<PlayOnRewardSlot> CollectRewards(const Game::PlayOnOfferDisplayData& offer, std::size_t boosters) {
  std::vector<PlayOnRewardSlot> slots;
  if (offer.Duration > 0) slots.push_back({Type::Time, {}});
  if (offer.HeartAmount > 0) slots.push_back({Type::Health, {}});
  for (std::size_t i = 0; i < boosters && i < offer.Boosters.size(); ++i)
    if (offer.Boosters[i].Type != Game::BoosterType::None) slots.push_back({Type::Booster, offer.Boosters[i]});
  return slots;
}

std::string GetRewardAsText(const PlayOnRewardSlot& slot, const Game::PlayOnOfferDisplayData& offer) {
  using Helper = Game::LocalizationHelper;
  switch (slot.type) {
    case Type::Time:
      return SecondsText(offer.Duration);
    case Type::Health:
      return std::to_string(offer.HeartAmount) + " " +
             Helper::GetTranslation(offer.HeartAmount == 1 ? "Common/Life" : "Common/Lives");
    case Type::Booster:
      break;
  }
  // Just boosters get this far. An amount of 1 drops the number and leaves the bare name, while 3
  // puts "3 " before it.
  const std::string amount = slot.booster.Amount > 1 ? std::to_string(slot.booster.Amount) + " " : "";
  return amount + Helper::GetTranslation(Helper::GetBoosterNameTerm(slot.booster.Type));
}

void PlayOnRewardItem::Setup(const PlayOnRewardSlot& slot, const Game::PlayOnOfferDisplayData& offer) {
  // Comes first because it also kills a running life animation, which would otherwise go on to
  // overwrite the amount set below.
  Rest(slot.type == Type::Health && offer.IsGoldenHeart);
  // Time and hearts keep the backing even for an amount of 1. A single booster loses it, in step
  // with its empty text below.
  amountBack->SetActive(slot.type != Type::Booster || slot.booster.Amount > 1);
  switch (slot.type) {
    case Type::Time:
      icon->SetSprite(timeSprite);
      amountText->SetText(Prefixed(offer.Duration) +
                          Game::LocalizationHelper::GetTranslation("Common/SecondShortSuffix"));
      return;
    case Type::Health:
      icon->SetSprite(offer.IsGoldenHeart ? goldenHeartSprite : regularHeartSprite);
      amountText->SetText(Prefixed(offer.HeartAmount));
      return;
    case Type::Booster:
      icon->SetSprite(Game::ItemSprite(Game::ToConsumableItemType(slot.booster.Type)));
      amountText->SetText(slot.booster.Amount > 1 ? std::to_string(slot.booster.Amount) : "");
  }
}

// The tween is killed before the values are restored, or it would go on changing them.
void PlayOnRewardItem::Rest(bool glitters) {
  growing.Kill();
  icon->color.a = amountText->color.a = 1;
  for (Engine::Object* part : {&icon->Self(), &amountText->Self()}) part->SetLocalScale({1, 1, 1});
  if (fewerLives) fewerLives->Self().SetActive(false);
  if (glow) glitters ? glow->Play() : glow->Stop(true);
}

void PlayOnRewardItem::PlayAdditionalLife(int withoutThem, int all) {
  if (!fewerLives) return;
  constexpr float Pause = 0.35f, Turn = 0.25f, TurnOfNumber = 0.15f, Settling = 0.15f;
  // Has to come before the lines below, since it hides fewerLives and makes the icon opaque, the
  // opposite of how the animation begins.
  Rest(false);
  Engine::Object &before = fewerLives->Self(), &after = icon->Self(), &number = amountText->Self();
  before.SetActive(true);
  before.SetLocalScale({1, 1, 1});
  fewerLives->color.a = 1;
  icon->color.a = 0;
  amountText->SetText(Prefixed(withoutThem));

  // The old picture swells, then shrinks and fades out with its number; the new one grows in its
  // place and settles. The text changes between the two fades, so the number isn't seen to jump:
  // with 1 and 3, "1" fades out and "3" fades in.
  Engine::Sequence turn;
  turn.Wait(Pause)
      .Append(ScaleTo(before, 1.1f, Turn).SetEase(Ease::OutSine))
      .Join(ScaleTo(number, 1.3f, TurnOfNumber).SetEase(Ease::OutSine))
      .Append(ScaleTo(before, 0.7f, Turn).SetEase(Ease::InSine))
      .Join(FadeTo(*fewerLives, 0, Turn).SetEase(Ease::Linear))
      .Join(ScaleTo(number, 0.7f, TurnOfNumber).SetEase(Ease::InSine))
      .Join(FadeTo(*amountText, 0, TurnOfNumber).SetEase(Ease::Linear))
      .Call([this, all] { amountText->SetText(Prefixed(all)); })
      .Append(ScaleTo(after, 1.1f, Turn).From(0.7f).SetEase(Ease::OutSine))
      .Join(FadeTo(*icon, 1, Turn).SetEase(Ease::Linear))
      .Join(ScaleTo(number, 1.3f, TurnOfNumber).SetEase(Ease::OutSine))
      .Join(FadeTo(*amountText, 1, TurnOfNumber).SetEase(Ease::Linear))
      .Append(ScaleTo(after, 1, Settling).SetEase(Ease::InSine))
      .Join(ScaleTo(number, 1, Settling).SetEase(Ease::InSine));
  // The callbacks use this, so the tween is tied to the item and also kept in growing, where Rest
  // and OnDisable can kill it.
  turn.SetOwner(this).OnComplete([this] {
    Rest(true);
    burst->Play();
  });
  growing = turn;
}

// Goes by the items, not the slots: three slots with two items give two pictures, and the words
// name the same two, joined by " + ". Items left over are switched off, and an offer without slots
// empties the description.
void PlayOnRewardArea::UpdateWithOffer(const Game::PlayOnOfferDisplayData& offer) {
  const auto slots = CollectRewards(offer, static_cast<std::size_t>(boosters));
  std::string words;
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i]->Self().SetActive(i < slots.size());
    if (i >= slots.size()) continue;
    items[i]->Setup(slots[i], offer);
    words += (i ? " + " : "") + GetRewardAsText(slots[i], offer);
  }
  if (description) description->SetText(words);
}

}  // namespace UI
