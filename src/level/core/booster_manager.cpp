/*
 * Takes boosters from their configuration through unlocking to their use in a level. The
 * configuration is merged from several sources and has to be read before Initialize, which makes
 * the specs and one Booster per type from it. In play at most one booster is prepared at a time.
 * OnPrepare sets it, Executed charges for it and announces its use, and PutAway clears it and
 * tells the listeners. Gifts and purchases go out as earning signals, and whoever handles them
 * reports back whether they were added.
 */
#include "level/core/booster_manager.h"

#include <algorithm>
#include <stdexcept>

#include "app/analytics/tallybird_event_helper.h"
#include "app/audio_manager.h"
#include "app/diff_reason.h"
#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/localization_helper.h"
#include "app/signals.h"
#include "economy/pre_level_popup_remote_configs.h"
#include "economy/rewards/reward_utils.h"
#include "engine/canvas/pointer.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/input/input.h"
#include "engine/motion/delayed_call.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_base.h"
#include "level/core/level_seat.h"
#include "level/core/question_based_level.h"
#include "level/level_signals.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/utils.h"

namespace Game {

RECORD(BoosterData)
COMPONENT(BoosterManager)

using Engine::Dispatch;
using Engine::Vec2;

ConsumableItemType ToConsumableItemType(BoosterType type) {
  switch (type) {
    case BoosterType::Hint:
      return ConsumableItemType::HintBooster;
    case BoosterType::Eraser:
      return ConsumableItemType::EraserBooster;
    case BoosterType::BonusLife:
      return ConsumableItemType::BonusLifeBooster;
    case BoosterType::AutoSeat:
      return ConsumableItemType::AutoSeatBooster;
    // BoosterType::None ends here too, so callers must have a real booster in hand.
    default:
      throw std::out_of_range("booster");
  }
}

BoosterExecuteParams BoosterExecuteParams::ForHint(LevelSeat& seat) { return {BoosterType::Hint, seat, {}}; }

/// One booster as something to be unlocked.
class BoosterManager::Booster : public Engine::Component, public IUnlockable {
 public:
  BoosterType Type() const { return type; }
  void Register(BoosterManager& by, BoosterType of, UnlockConditionsToBeOrd when) {
    manager = &by;
    type = of;
    rule = std::move(when);
    // A booster that is switched off isn't offered for unlocking. If it was unlocked before, that
    // stays in the save data, which is where Locked looks.
    if (!BoosterSystemRemoteConfig::IsEnabled(type)) return;
    // These two also depend on the popup before a level. While that is off, they aren't offered
    // either.
    const bool isPre = type == BoosterType::BonusLife || type == BoosterType::AutoSeat;
    if (isPre && !PreLevelPopupRemoteConfigs::PreLevelPopupIsActive) return;
    // Without a rule the booster is unlocked right here. This happens at every start, and Unlock
    // returns early once the save data has it.
    rule ? Dispatch<Common::AddUnlockable>(this) : Unlock();
  }

  bool Locked() const override { return !BoosterSystemSaveData::IsBoosterUnlocked(type); }
  bool Available() const override { return true; }
  UnlockConditionsToBeOrd UnlockConditions() const override { return rule; }
  void Unlock() override {
    // Its gift comes with the change, not with every start.
    if (!Locked()) return;
    // The new status and the gift belong in one write. If only the status were kept, the check
    // above would hold the gift back at every later start.
    SDK::SaveManager::SaveTogether([&] {
      // Changed before OnUnlocked, so that whoever hears of the unlocking finds the booster
      // unlocked.
      BoosterSystemSaveData::SetBoosterLockStatus(type, false);
      manager->OnUnlocked(type);
    });
    Dispatch<Common::LockChanged>(this);
    GlobalSaveData::TryAddInfiniteMinutesOnUnlock(type);
  }
  void Lock() override {
    BoosterSystemSaveData::SetBoosterLockStatus(type, true);
    Dispatch<Common::LockChanged>(this);
  }

 private:
  BoosterManager* manager = nullptr;
  BoosterType type = BoosterType::None;
  UnlockConditionsToBeOrd rule;
};

// Configuration

void BoosterManager::ReadConfig(bool withUnlockRules) {
  // Builds the configuration in layers: the shipped list, the remote one in its place, shipped
  // entries for types that the remote one lacks, and last the overrides for single types.
  config = {};
  if (boosterSystemDefaults) Engine::FromJsonText(boosterSystemDefaults->configJson, config);
  const BoosterSystemConfig shipped = config;
  BoosterSystemConfig remote;
  const std::string& json = BoosterSystemRemoteConfig::BoosterSystemConfigJson;
  // The remote list counts as a whole or not at all. With four boosters in boosterData, a list of
  // three entries is ignored, even if those three are good.
  if (!json.empty() && Engine::FromJsonText(json, remote) && remote.boosterList.size() >= boosterData.size())
    config = remote;
  for (const BoosterData& data : boosterData) {
    const BoosterType type = data.boosterType;
    if (!config.Find(type))
      if (const auto* known = const_cast<BoosterSystemConfig&>(shipped).Find(type))
        config.boosterList.push_back(*known);
    // Looked up again after push_back, which may have moved the entries.
    BoosterConfigData* entry = config.Find(type);
    if (!entry) continue;
    const std::string& rule = BoosterSystemRemoteConfig::GetUnlockConditionJsonOverrideByType(type);
    // The text "null" means no override, just as an empty one does.
    if (withUnlockRules && !rule.empty() && rule != "null") entry->unlockConditionJson = rule;
    const int reward = BoosterSystemRemoteConfig::GetUnlockRewardCountOverrideByType(type);
    // Zero is a real override and means no gift. A negative number leaves the count as it is.
    if (reward >= 0) entry->unlockRewardCount = reward;
  }
}

void BoosterManager::OnRemoteConfigLoaded() { ReadConfig(true); }

void BoosterManager::OnRemoteRefetchedAfterInitialize(RemoteFetchReason) {
  // Without another list everything stays as it was read at the start, also what unlocks a booster.
  if (BoosterSystemConfig remote; !Engine::FromJsonText(BoosterSystemRemoteConfig::BoosterSystemConfigJson, remote))
    return;
  // The Booster components keep the rules they were registered with. Only the configuration and
  // the specs made from it are new.
  ReadConfig(false);
  SetSpecs();
}

void BoosterManager::SetSpecs() {
  // Pointers that Specs gave out before are no longer valid after this.
  specs.clear();
  for (const BoosterData& data : boosterData) {
    BoosterSpecs& made = specs.emplace_back();
    made.BoosterType = data.boosterType;
    made.BlackScreenMode = data.blackScreenMode;
    made.IsDescriptionAvailableInGameScreen = data.isDescriptionAvailableInGameScreen;
    made.IsPreBooster = data.isPreBooster;
    const BoosterConfigData* entry = config.Find(data.boosterType);
    if (!entry) {
      Engine::Log::Error(Engine::Format("Booster config data not found for {0} continuing with defaults",
                                        NameOf(data.boosterType)));
      // The entry stays in the list with its defaults, so Specs still finds the type and it can be
      // prepared.
      continue;
    }
    // The specs have room for one condition, though the Booster gets the whole rule. From the
    // groups [], [A, B], [C] it is A that is taken, and IsBoosterUnlockLevel looks at nothing
    // else.
    for (const auto& group : entry->UnlockConditions().or_)
      if (!group.and_.empty()) {
        made.Unlock = group.and_.front();
        break;
      }
    made.UnlockRewardAmount = entry->unlockRewardCount;
    made.RewardAmountByRewardedAd = entry->rvRewardCount;
    made.RvDailyLimit = entry->rvDailyLimit;
    made.RvDailyIntervalInMinute = entry->rvDailyIntervalInMinute;
    made.PurchaseRewardAmount = entry->purchaseRewardCount;
    made.PurchasePrice = entry->purchasePrice;
  }
}

void BoosterManager::Initialize() {
  // Must come before the registering, which may unlock a booster at once. OnUnlocked then reads
  // the size of the gift from the specs.
  SetSpecs();
  for (const BoosterData& data : boosterData) {
    const BoosterConfigData* entry = config.Find(data.boosterType);
    Booster& booster = Self().Add<Booster>();
    // Listed before it registers, so that Find knows it if registering unlocks it.
    boosters.emplace_back(booster);
    booster.Register(*this, data.boosterType, entry ? entry->UnlockConditions() : UnlockConditionsToBeOrd{});
  }
  Dispatch<OnBoostersCreated>();
}

// Questions

const BoosterSpecs* BoosterManager::Specs(BoosterType type) const {
  // The pointer leads into the list and holds until SetSpecs runs again.
  const auto it =
      std::find_if(specs.begin(), specs.end(), [&](const BoosterSpecs& s) { return s.BoosterType == type; });
  return it == specs.end() ? nullptr : &*it;
}

BoosterManager::Booster* BoosterManager::Find(BoosterType type) const {
  const auto it = std::find_if(boosters.begin(), boosters.end(), [&](const auto& b) { return b->Type() == type; });
  return it == boosters.end() ? nullptr : it->Get();
}

bool BoosterManager::IsBoosterUnlockLevel(BoosterType type) const {
  const BoosterSpecs* known = Specs(type);
  // Only the very level counts. With a rule for level 8 this is true on level 8 and false again on
  // level 9.
  return known && known->Unlock.type == UnlockConditionType::StoryLevel &&
         known->Unlock.count == GlobalSaveData::Level.Amount();
}

bool BoosterManager::IsBoosterUnlockLevelAndFreeRewardAvailable(BoosterType type) const {
  return IsBoosterUnlockLevel(type) && !BoosterSystemSaveData::IsFreeRewardGiven(type);
}

bool BoosterManager::HasTarget(BoosterType type) const {
  // The cast gives null without a level and for levels of another kind. The eraser then counts as
  // having a target, and so do the other boosters in every level.
  const auto* puzzle = dynamic_cast<const QuestionBasedLevel*>(level.Get());
  return type != BoosterType::Eraser || !puzzle || puzzle->HasOpenClue();
}

// Signals

void BoosterManager::OnEnable() {
  Listen<PrepareBooster>(&BoosterManager::OnPrepare);
  Listen<ExecuteBooster>(&BoosterManager::OnExecute);
  Listen<DisposeBooster>([this] { PutAway(); });
  // Whoever runs out of time needs no seat for it any more.
  Listen<Common::GameplayFinished>([this](bool success) {
    if (!success) PutAway();
  });
  Listen<BuyBooster>(&BoosterManager::Give);
  Listen<RequestBoosterSpecs>([this](BoosterType type, const std::function<void(const BoosterSpecs&)>& answer) {
    const BoosterSpecs* known = Specs(type);
    // An unknown type gets no answer, so whoever asks must be ready for the callback not to come.
    if (known && answer) answer(*known);
  });
  Listen<Common::ConsumableEarnedGiven>(&BoosterManager::OnEarnedGiven);
  Listen<BoosterTutorialStatusChanged>([this](bool running) { inTutorial = running; });
}

void BoosterManager::OnDisable() { StopListening(); }

void BoosterManager::SetCurrentLevel(const Engine::Ref<LevelBase>& to) {
  // A booster that was prepared in the level before isn't carried over into the next.
  PutAway();
  level = to;
}

// Prepare, use, put away

void BoosterManager::OnPrepare(const BoosterPreparationParameters& parameters) {
  const BoosterType type = parameters.BoosterType;
  const Booster* booster = Find(type);
  // From here on Specs(type) can't be null, which the lines below rely on.
  if (!booster || booster->Locked() || !Specs(type)) return;
  // The second request for the same one takes it back.
  if (prepared && prepared->type == type) return PutAway();
  // What was paid for with a continue, and has no target now, stays with the player.
  if (prepared || !HasTarget(type) || !CanUse(type, parameters.boosterUseFor)) return;
  prepared = Use{type, parameters.boosterUseFor};
  // A hint that didn't come from a plain use is given two frames in which OnLateUpdate doesn't
  // look at touches.
  graceFrames = type == BoosterType::Hint && parameters.boosterUseFor != BoosterUseFor::Use ? 2 : 0;
  // Most wait here for ExecuteBooster. Pre-boosters and instant ones are spent at once, and
  // OnBoosterPrepared isn't sent for them.
  if (!Specs(type)->IsPreBooster && !parameters.isInstantUsing)
    return Dispatch<OnBoosterPrepared>(type, *Specs(type));
  // Has to run before PutAway, because it does nothing once no booster is prepared.
  Executed(Vec2{0.5f, 0.5f});
  PutAway();
}

bool BoosterManager::CanUse(BoosterType type, BoosterUseFor useFor) {
  const ConsumableItemType item = ToConsumableItemType(type);
  const InfiniteConsumableItem* timed = GetInfiniteConsumableItem(item);
  // Learning costs nothing, and a running infinite period needs no stock. Only otherwise must at
  // least one be left.
  return useFor == BoosterUseFor::Learn || (timed && timed->IsInfinite()) || GetConsumableItem(item)->Amount() > 0;
}

void BoosterManager::OnExecute(const BoosterExecuteParams& parameters) {
  if (!prepared) return;
  // After a mismatch the prepared booster stays prepared, and nothing is charged.
  if (prepared->type != parameters.BoosterType)
    return Engine::Log::Error(
        Engine::Format("Booster type mismatch - Initialized booster type : {0} - Execute booster type : {1}",
                       NameOf(prepared->type), NameOf(parameters.BoosterType)));
  // What it costs and what it does are kept in one write.
  SDK::SaveManager::SaveTogether([&] {
    if (parameters.BoosterType == BoosterType::Hint && parameters.seat) {
      UseHint(*parameters.seat);
    } else if (parameters.BoosterType == BoosterType::Eraser && !parameters.correctCharacterIds.empty()) {
      PlaySound(AudioData{"eraser"});
      Executed({});
      Dispatch<QuestionAnswered>("Eraser", parameters.correctCharacterIds);
    } else {
      // Executed isn't called on this path, so the booster is put away below without being
      // charged.
      Engine::Log::Error("a booster was used on nothing");
    }
  });
  PutAway();
}

void BoosterManager::UseHint(LevelSeat& seat) {
  PlaySound(AudioData{"hint"});
  // Read before FillTheSeat goes out, so that nothing its listeners do to the seat changes the
  // place that is reported.
  const Vec2 place = Vec2(seat.Position());
  // An empty seat uses up the hint as well. The player is told about it, and then everything goes
  // on as with a taken one.
  if (seat.RelatedCharacterId().empty()) {
    Dispatch<Common::RequestInfoDialog>(LocalizationHelper::GetBoosterTranslation("HintNoOneSitting"));
    const auto* puzzle = dynamic_cast<const QuestionBasedLevel*>(level.Get());
    // Outside a question-based level puzzle is null. The type chosen for that case matches neither
    // of the two below, which keeps the null pointer from being used.
    const GameBaseType type = puzzle ? puzzle->Properties().GetGameBaseType() : GameBaseType::DailyChallenge;
    if (type == GameBaseType::StoryBased || type == GameBaseType::SeatLeague)
      TallybirdEventHelper::SendEmptySeatHintEvent(puzzle->LevelId(), puzzle->Properties().levelSessionId,
                                                   puzzle->GetLevelTime(), std::atoi(seat.SeatId().c_str()));
  }
  Dispatch<FillTheSeat>("Hint", Engine::Ref(seat));
  Executed(place);
}

void BoosterManager::Executed(std::optional<Vec2> place) {
  if (!prepared) return;
  // A copy, because the delayed signal goes out after PutAway has cleared the prepared booster,
  // and listeners of the first signal may clear it too.
  const Use use = *prepared;
  Dispatch<BoosterExecutedWithNoDelay>(use.type, place);
  Engine::CallLater(0.5f, [use, place] { Dispatch<OnBoosterExecuted>(use.type, place); },
                    {.unscaled = true, .owner = this});
  // The use has been announced by now, and what follows is the price. Learning is free, an
  // infinite period reports the use without taking a booster, and otherwise one is consumed.
  if (use.useFor == BoosterUseFor::Learn) return;
  const ConsumableItemType item = ToConsumableItemType(use.type);
  const InfiniteConsumableItem* timed = GetInfiniteConsumableItem(item);
  if (timed && timed->IsInfinite()) return Dispatch<InfiniteBoosterUsed>(use.type);
  Dispatch<Common::ConsumableConsumed>(
      RewardSignalMeta(ConsumableRewardData(item, 1), true),
      DiffInfo{DiffReason::gameplay, DiffReasonAction::use, SDK::Utils::ToSnakeCase(NameOf(item)), {}});
  TellAmount(use.type);
}

void BoosterManager::PutAway(const std::string& message) {
  // Callers needn't know whether a booster is prepared. Without one nothing is sent.
  if (!prepared) return;
  const BoosterType type = prepared->type;
  // Cleared before the signal, so that a listener may prepare the next booster, and a second
  // PutAway from there does nothing.
  prepared.reset();
  if (const BoosterSpecs* known = Specs(type)) Dispatch<OnBoosterDisposed>(type, BoosterSpecs(*known), message);
}

void BoosterManager::OnLateUpdate() {
  // With a count of 2 this frame and the next are skipped, and touches matter again from the
  // third.
  if (graceFrames > 0) {
    --graceFrames;
    return;
  }
  // Other boosters aren't taken back by a tap, and neither is a hint during the tutorial.
  if (!prepared || prepared->type != BoosterType::Hint || inTutorial) return;
  // A tap on a seat has used the hint earlier in this frame; any other takes it back, but for one on its button.
  const Engine::Touch* touch = Engine::Input::FindTouch(0);
  // Only the frame in which the finger comes down counts, not the holding or lifting that follows.
  if (!touch || touch->phase != Engine::Touch::Phase::Began) return;
  const Engine::Hit hit = Engine::Pointer::HitAt(touch->position);
  // The touch may hit something inside the button, so the search climbs through the parents.
  for (const Engine::Object* o = hit.object.Get(); o; o = o->Parent())
    if (o->Tag() == "BoosterButton") return;
  PutAway();
}

// Getting them

void BoosterManager::Give(BoosterType type, int amount, const DiffInfo& why) {
  const RewardSignalMeta meta(ConsumableRewardData(ToConsumableItemType(type), amount), true);
  // The second signal is sent only if the boosters were really added. It comes back to
  // OnEarnedGiven, which tells the new amount.
  Dispatch<Common::ConsumableEarned>(meta, why, Engine::Completion<bool>([meta, why](bool added) {
                                       if (added) Dispatch<Common::ConsumableEarnedGiven>(meta, why);
                                     }));
}

std::optional<bool> BoosterManager::TryGive(const RewardData& promised, const DiffInfo& why) {
  // There are three answers. Empty leaves the reward to the caller, true means it has been dealt
  // with here, and false means that a replacement was tried and nothing was added.
  const RewardData reward = InUse(promised);
  // If InUse puts another reward in place of the promised one, that one is added here directly.
  if (reward != promised) return GetConsumableItem(reward.ConsumableType())->Add(reward.amount, why) > 0;
  if (!reward.IsConsumable() || !reward.IsInfinite()) return {};
  auto* item = GetInfiniteConsumableItem(reward.ConsumableType());
  for (const auto& booster : boosters)
    if (item && booster->Locked() && reward.Is(ToConsumableItemType(booster->Type()))) {
      // Infinite time for a locked booster is put by instead of being handed on. For 30 minutes of
      // a locked hint, 30 goes to KeepInfiniteMinutes and the answer is true. For an unlocked hint
      // the loop finds nothing and the answer is empty.
      item->KeepInfiniteMinutes(reward.amount);
      return true;
    }
  return {};
}

void BoosterManager::OnUnlocked(BoosterType type) {
  // Unlock calls this inside its joint save, so the gift below falls into the same write as the
  // new status.
  Dispatch<BoosterUnlocked>(type);
  const BoosterSpecs* known = Specs(type);
  if (known && known->UnlockRewardAmount > 0)
    Give(type, known->UnlockRewardAmount,
         {DiffReason::gameplay,
          DiffReasonAction::unlock,
          SDK::Utils::ToSnakeCase(NameOf(ToConsumableItemType(type))),
          {}});
}

void BoosterManager::OnEarnedGiven(const RewardSignalMeta& meta) {
  // Only hint and eraser have their amount told here. Bonus life and auto seat pass without a
  // signal.
  if (meta.rewardData.Is(ConsumableItemType::HintBooster)) TellAmount(BoosterType::Hint);
  if (meta.rewardData.Is(ConsumableItemType::EraserBooster)) TellAmount(BoosterType::Eraser);
}

void BoosterManager::TellAmount(BoosterType type) {
  Dispatch<BoosterAmountChanged>(type, static_cast<int>(GetConsumableItem(ToConsumableItemType(type))->Amount()));
}

}  // namespace Game
