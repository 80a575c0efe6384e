/*
 * Draws the ladder of the pass: stages with a way that fills towards them, a free and a golden
 * reward at each, and the bank of coins. Initialize gives a stage and its two items their index
 * and has to come before Refresh, which looks up the saved progress by it. Nothing here writes
 * that progress: a claim plays its show and dispatches a signal, and then the view is read anew.
 * ShowUnreached puts an older picture on the screen, and both Play methods end in Refresh, so the
 * saved state has the last word.
 */
#include "features/seat_pass/seat_pass_stage.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/player_health_remote_configs.h"
#include "app/signals.h"
#include "economy/rewards/reward_show.h"
#include "economy/rewards/reward_utils.h"
#include "economy/rewards/tooltip_popup.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "features/seat_pass/seat_pass_visuals.h"
#include "level/core/gameplay_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(SeatPassRewardItem)
COMPONENT(SeatPassStage)
COMPONENT(SeatPassBonusBank)

using Config = Game::SeatPassRemoteConfig;
using Engine::Dispatch;
using Engine::Ease;
using Game::AudioEnum;
using Save = Game::SeatPassSaveData;

namespace {

const Game::SeatPassManager& Manager() { return *Game::AppManager::GetManager<Game::SeatPassManager>(); }

void Feel(AudioEnum sound) {
  Game::PlaySound(sound);
  Game::HapticHelper::Play(Game::HapticType::LightImpact);
}

}  // namespace

// A reward

void SeatPassRewardItem::OnCreate() {
  Listen(button->Clicked, &SeatPassRewardItem::OnClicked);
  Listen(claimButton->Clicked, &SeatPassRewardItem::OnClaimClicked);
}

void SeatPassRewardItem::Initialize(int stage, Engine::Object& layer) {
  // Set before the two calls below, since both look up their item or claim by this index.
  stageIndex = stage;
  rewardsLayer = layer;
  ShowContents();
  Refresh();
}

const Game::SeatPassItemData& SeatPassRewardItem::Item() const {
  return Manager().Ladder().ItemOf(stageIndex, isPremium);
}

void SeatPassRewardItem::ShowContents() {
  const auto& rewards = Item().reward;
  // A single reward is shown as itself, by way of InUse. Several are shown as one chest, and so is
  // an empty list, so front() is never asked of one.
  const Game::RewardData reward =
      rewards.size() == 1 ? Game::InUse(rewards.front()) : Game::ChestRewardData(Item().chestType, 1);
  ShowReward(*picture, reward);
  // The reference may be unset, hence the test. Only stage 0 shows it.
  if (lives) lives->SetActive(stageIndex == 0 && Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled);
  amount->Self().SetActive(reward.IsConsumable());
  if (!reward.IsConsumable()) return;
  const std::string number = std::to_string(reward.amount);
  // An infinite reward counts its amount in minutes and is shown as a time. Gold is a bare number,
  // as 50, and other consumables get an x, as x3.
  amount->SetText(reward.IsInfinite()
                      ? Game::LocalizationHelper::GetTimeAsString(Engine::TimeSpan::Minutes(reward.amount), 1)
                  : reward.Is(Game::ConsumableItemType::Gold) ? number
                                                              : "x" + number);
}

void SeatPassRewardItem::Refresh() {
  const auto& claimed = isPremium ? Save::premiumClaimedEventRewards : Save::freeClaimedEventRewards;
  const auto at = static_cast<std::size_t>(stageIndex);
  claimButton->Self().SetActive(Manager().IsClaimable(stageIndex, isPremium));
  claimButton->SetInteractable(true);
  // The list of claims can be shorter than the ladder; a stage beyond its end counts as not
  // claimed.
  checker->SetActive(at < claimed.size() && claimed[at]);
  lockGo->SetActive(isPremium && !Save::IsPremium);
}

// The lock is left alone, because it depends on the purchase and not on the stage.
void SeatPassRewardItem::ShowUnreached() {
  claimButton->Self().SetActive(false);
  checker->SetActive(false);
}

// The pass may already be saved as bought when this plays, so the lock is put back first. It opens
// after 1 second, and at 1.5 Refresh brings the claim button or the check mark that is due.
void SeatPassRewardItem::PlayUnlock() {
  ShowUnreached();
  lockGo->SetActive(true);
  Engine::Sequence open;
  open.SetOwner(*this);
  open.Wait(1).Call([this] {
    lockGo->SetActive(false);
    unlockParticle->Play();
  });
  open.Wait(0.5f).Call([this] { Refresh(); });
}

void SeatPassRewardItem::OnClaimClicked() {
  // Asked again, because the button shows only what was true at the last Refresh.
  if (!Manager().IsClaimable(stageIndex, isPremium)) return;
  claimButton->SetInteractable(false);
  ShowRewardsFrom(picture->Self(), *rewardsLayer, Item().reward);
  if (isPremium)
    Dispatch<Game::SeatPassPremiumRewardCollected>(stageIndex);
  else
    Dispatch<Game::SeatPassFreeRewardCollected>(stageIndex);
  Refresh();
}

void SeatPassRewardItem::OnClicked() {
  const bool isLocked = isPremium && !Save::IsPremium, isReached = stageIndex <= Save::currentStepIndex;
  if (isLocked) {
    // Ends a shake that still runs, so that the new one starts from rest and quick taps don't add
    // up to a crooked lock.
    shake.Complete();
    shake = ShakeRotation(*lockGo, 20, 0.35f);
  }
  // With more than one reward a tap on the item only shows what is inside, and claiming is left to
  // the claim button. A single reward is claimed by a tap on either.
  if (Item().reward.size() > 1) return ShowRewardBubble(*button, picture->Self(), Item().reward);
  if (claimButton->Self().IsActive()) return OnClaimClicked();
  // Without the golden pass and with step 3 reached, a golden item at stage 2 says NeedsGolden and
  // one at stage 5 MoreKeysGolden. "Collected" is what remains for a reached, unlocked item whose
  // claim button is hidden.
  const char* term = isLocked ? (isReached ? "SeatPass/NeedsGolden" : "SeatPass/MoreKeysGolden")
                              : (isReached ? "SeatPass/Collected" : "SeatPass/MoreKeys");
  Dispatch<Common::RequestInfoDialog>(Engine::Localise(term, {{"SEAT_PASS", SeatPassName()}}));
  if (isLocked) Dispatch<EmphasizeActivationButton>();
}

// A stage

void SeatPassStage::Initialize(int stage, Engine::Object& layer) {
  stageIndex = stage;
  stageText->SetText(std::to_string(stage));
  // The ladder begins at stage 0, so no way leads to it.
  way->SetActive(stage > 0);
  freeItem->Initialize(stage, layer);
  premiumItem->Initialize(stage, layer);
  Refresh();
}

void SeatPassStage::Refresh() {
  // A filling that still runs would write over the values set below.
  filling.Kill();
  const bool isCompleted = stageIndex <= Save::currentStepIndex;
  SetCompleteStatus(isCompleted);
  SetFill(isCompleted ? 1 : 0);
  freeItem->Refresh();
  premiumItem->Refresh();
}

Engine::Vec2 SeatPassStage::NumberPlace() const { return stageText->Self().Position(); }

void SeatPassStage::ShowUnreached() {
  SetCompleteStatus(false);
  SetFill(0);
  freeItem->ShowUnreached();
  premiumItem->ShowUnreached();
}

void SeatPassStage::SetCompleteStatus(bool to) {
  const auto& sprites = SeatPassTheme().sprites;
  // A theme without this sprite leaves the picture as it was.
  if (const auto* found = sprites.Find(to ? "CompletedStage" : "DefaultStage")) stageImage->SetSprite(*found);
  stageText->SetStyle(to ? "Outlined" : "Ink");
}

void SeatPassStage::SetFill(float to) {
  fill->SetActive(to > 0);
  // One edge stays at 1 while the other moves: a share of 0.25 spans 0.75 to 1 of the height, and
  // a share of 1 spans it all.
  fill->SetAnchors({0, 1 - to}, {1, 1});
}

// Until the delay has passed the stage looks as it did before, so ShowUnreached has to be called
// first if a reached stage is to fill from nothing.
void SeatPassStage::PlayComplete(float delay, float seconds) {
  filling.Kill();
  Engine::Sequence steps;
  steps.SetOwner(*this);
  steps.Wait(delay).Append(Animate(*this, 0, 1, seconds, [this](double share) {
                             SetFill(static_cast<float>(share));
                           }).SetEase(Ease::Linear));
  steps.Call([this] {
    // Refresh kills `filling`, the very sequence this step belongs to. The particles and the sound
    // stand in the same step for that reason; a step added after it might not be reached.
    Refresh();
    completeParticle->Play();
    Feel(AudioEnum::SeatPassNewTargetReward);
  });
  // Kept so that Refresh, OnDisable or another PlayComplete can stop it.
  filling = steps;
}

// The bank

void SeatPassBonusBank::OnCreate() {
  Listen(claimButton->Clicked, [this] {
    const Game::RewardData coins =
        Game::ConsumableRewardData(Game::ConsumableItemType::Gold, Config::BonusBankBonusCoin);
    ShowRewardsFrom(claimButton->Self(), *Self().Parent(), {coins});
    Dispatch<Game::SeatPassBonusBankCollected>();
    UpdateView();
  });
}

void SeatPassBonusBank::UpdateView() {
  const bool isOpen = Save::IsPremium && Save::allStepsCompleted;
  const int whole = Config::KeysOfBankStep();
  // This can be more than one step. With 100 keys to a step, 250 collected and 100 claimed, 150
  // are waiting and the bar shows 100/100.
  const int waiting = Save::bonusBankCollectedPoint - Save::bonusBankClaimedPoint;
  // An exhausted bank is shown full, and one that isn't open yet is shown empty.
  const int shown = Save::allBonusBankCollected ? whole : isOpen ? std::min(waiting, whole) : 0;
  lockIconGo->SetActive(!isOpen);
  claimButton->Self().SetActive(isOpen && Manager().ClaimableBankSteps() > 0);
  rewardAmountText->SetText(std::to_string(Config::BonusBankBonusCoin));
  // The bar divides by the keys of a step, so that number has to be above 0.
  fillImage->fillAmount = static_cast<float>(shown) / static_cast<float>(whole);
  progressText->SetText(std::to_string(shown) + "/" + std::to_string(whole));
  // The order counts: a missing golden pass is told first, then an exhausted bank, then an open
  // one. BankLater is left for a golden pass whose steps aren't all completed.
  explanationText->SetTerm(!Save::IsPremium              ? "SeatPass/BankNeedsGolden"
                           : Save::allBonusBankCollected ? "SeatPass/BankEmpty"
                           : isOpen                      ? "SeatPass/BankOpen"
                                                         : "SeatPass/BankLater",
                           {{"SEAT_PASS", SeatPassName()}});
}

}  // namespace UI
