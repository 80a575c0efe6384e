#include "level/lost/play_on_rewards.h"

#include "app/item_sprites.h"
#include "app/localization_helper.h"
#include "app/remote_config.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"

namespace UI {

COMPONENT(PlayOnRewardItem)
COMPONENT(PlayOnRewardArea)

using Type = PlayOnRewardSlot::Type;

namespace {

std::string Prefixed(int amount) {
  return (Game::RemoteConfig::ShowPlayOnLifeCountOnButton ? "+" : "") + std::to_string(amount);
}

std::string SecondsText(int seconds) {
  return std::to_string(seconds) + Game::LocalizationHelper::GetTranslation("Common/SecondShortSuffix");
}

}  // namespace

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
  const std::string amount = slot.booster.Amount > 1 ? std::to_string(slot.booster.Amount) + " " : "";
  return amount + Helper::GetTranslation(Helper::GetBoosterNameTerm(slot.booster.Type));
}

void PlayOnRewardItem::Setup(const PlayOnRewardSlot& slot, const Game::PlayOnOfferDisplayData& offer) {
  growing.Kill();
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

void PlayOnRewardItem::PlayAdditionalLife(int withoutThem, int all) {
  growing.Kill();
  Engine::Object& heart = icon->Self();
  icon->SetSprite(regularHeartSprite);
  amountText->SetText(Prefixed(withoutThem));
  Engine::Sequence turn;
  turn.Wait(0.35f)
      .Append(ScaleTo(heart, 1.1f, 0.25f).From(1).SetEase(Engine::Ease::OutSine))
      .Append(ScaleTo(heart, 0.7f, 0.25f).SetEase(Engine::Ease::InSine))
      .Call([this, all] {
        icon->SetSprite(goldenHeartSprite);
        amountText->SetText(Prefixed(all));
      })
      .Append(ScaleTo(heart, 1.1f, 0.25f).SetEase(Engine::Ease::OutSine))
      .Append(ScaleTo(heart, 1, 0.15f).SetEase(Engine::Ease::InSine));
  turn.SetOwner(this);
  growing = turn;
}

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
