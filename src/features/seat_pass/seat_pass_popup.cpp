/*
 * Builds the season's ladder on the screen and replays whatever changed since it was last looked
 * at. On_UIOpen() fills the fixed parts, lays out the stages and starts Play(), which compares the
 * state remembered in the save with the manager's present one. Keys fill first, then a trail flies
 * to the first new stage, then the new stages light up, with touches blocked meanwhile. A first
 * opening goes another way: the list scrolls through once and two tutorial steps follow, while
 * `explains` holds back the button that claims everything.
 */
#include "features/seat_pass/seat_pass_popup.h"

#include <algorithm>
#include <cmath>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/profile_save_data.h"
#include "app/rewards.h"
#include "app/signals.h"
#include "economy/rewards/reward_show.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/seat_pass/seat_pass_manager.h"
#include "features/seat_pass/seat_pass_signals.h"
#include "features/seat_pass/seat_pass_stage.h"
#include "features/seat_pass/seat_pass_visuals.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/tutorial_popup_properties.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"
#include "ui/profile/profile_frame.h"
#include "ui/widgets/block_pass_trail_particle.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/event_tutorial_panel.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(SeatPassPopup)

using Engine::Dispatch;
using Engine::Ease;
using Save = Game::SeatPassSaveData;

namespace {

Game::SeatPassManager& Manager() { return *Game::AppManager::GetManager<Game::SeatPassManager>(); }

/// The popup can't be touched while it lives. `InputBlock` lies below all popups.
class Covered {
 public:
  explicit Covered(Engine::Ref<Engine::Object> by) : shield(std::move(by)) { shield->SetActive(true); }
  // The shield can be gone before the routine that holds this guard ends, so it is tested first.
  ~Covered() {
    if (shield) shield->SetActive(false);
  }
  // A copy would lift the shield when the first of the two dies, while the animation still plays.
  Covered(const Covered&) = delete;
  Covered& operator=(const Covered&) = delete;

 private:
  Engine::Ref<Engine::Object> shield;
};

}  // namespace

void SeatPassPopup::OnCreate() {
  PopupBase::OnCreate();
  // Taken before ShowClaimAll() first changes the size, since every later size is worked out from
  // it.
  listMargins = scrollRect->Self().SizeDelta();
  Listen(infoButton->Clicked, [this] { infoPanel->Show(); });
  // Who touches it while it is explained wants to know more.
  Listen(progressBarButton->Clicked, [this] {
    if (explains) infoPanel->Show();
  });
  Listen(claimAllButton->Clicked, &SeatPassPopup::OnClaimAll);
  Listen(activatePremiumButton->Clicked,
         [] { Dispatch<ActivateSeatPassOfferPopup>("seat_pass_popup_activate_button", false); });
  Listen<EmphasizeActivationButton>([this] {
    // Ends a punch that still runs, so that the next one starts from the button's full size and
    // not from a scale in between.
    emphasis.Complete();
    emphasis = PunchScale(activatePremiumButton->Self(), {0.05f, 0.05f, 0}, 0.5f);
  });
  Listen<Game::SeatPassEventRewardDataUpdated>([this] {
    if (IsShown()) ShowClaimAll();
  });
  Listen<Game::SeatPassPurchaseSuccessOnMenu>([this] {
    // The badge and the purchase button are set in On_UIOpen(), and the unlocking plays from there
    // too, so the new state shows at the next opening.
    if (IsShown()) UI_Close();
  });
}

int SeatPassPopup::LastStage() const { return Manager().LastStage(); }

void SeatPassPopup::Build() {
  const std::size_t count = static_cast<std::size_t>(Manager().Ladder().StageCount());
  while (stages.size() < count) stages.emplace_back(stageTemplate.Build<SeatPassStage>(stageContainer.Get()));
  // Stages are kept between openings and never removed. If 35 exist and the ladder now has 30, the
  // last five are switched off, and RefreshAll() passes over them.
  for (std::size_t i = 0; i < stages.size(); ++i) {
    stages[i]->Self().SetActive(i < count);
    if (i >= count) continue;
    stages[i]->Self().SetAnchoredPosition({0, -stageHeight * static_cast<float>(i)});
    stages[i]->Initialize(static_cast<int>(i), *rewardsLayer);
  }
  // The way to a stage lies behind the one before it.
  for (std::size_t i = stages.size(); i > 0; --i) stages[i - 1]->Self().MoveToFront();
  // OffsetOf() clamps against this height, so it has to be set before Play() scrolls. With heights
  // of 192 and 500, 30 stages give 6260.
  content->SetSize({content->Size().x, stageHeight * static_cast<float>(count) + bankHeight});
}

void SeatPassPopup::RefreshAll() {
  for (std::size_t i = 0; i < stages.size(); ++i)
    if (stages[i]->Self().IsActive()) stages[i]->Refresh();
  bonusBank->UpdateView();
}

void SeatPassPopup::On_UIOpen() {
  HideBanner();
  if (IsSeenAgain()) return;
  titleText->SetText(SeatPassName());
  goldenRule->SetTerm("SeatPass/RuleGolden", {{"SEAT_PASS", SeatPassName()}});
  profile->UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
  profile->UpdateFrame(Game::SeatPassManager::SeatPassFrameId);
  timerWidget->SetWaitUntil(Save::endDate);
  activatePremiumButton->Self().SetActive(!Save::IsPremium);
  premiumBadge->SetActive(Save::IsPremium);
  // Closing the popup during the first tutorial step leaves this true, which would hide the claim
  // button at the next opening.
  explains = false;
  Build();
  bonusBank->UpdateView();
  ShowClaimAll();
  // Comes last, because Play() indexes `stages` and needs the height that Build() sets.
  StartRoutine(Play());
}

void SeatPassPopup::On_UIClose() {
  scrolling.Kill();
  // ShowWholeLadder() switches scrolling off, and a close in the middle of it would otherwise
  // leave the list stuck.
  scrollRect->SetEnabled(true);
  // The last gift of a season that is over may have been taken here.
  Manager().ShowNextSeason();
}

void SeatPassPopup::ShowClaimAll() {
  // A single gift needs no button for all. Before the tutorial the save's flag keeps it hidden,
  // and during the tutorial `explains` does.
  const bool isNeeded = Save::IsTutorialShown && !explains && Manager().GetUnclaimedRewardCount() > 1;
  claimAllButton->Self().SetActive(isNeeded);
  // The list ends above it.
  scrollRect->Self().SetSizeDelta(listMargins - Engine::Vec2{0, isNeeded ? claimAllHeight : 0});
}

void SeatPassPopup::OnClaimAll() {
  // The manager claims first and returns what it gave; from here on it is only shown.
  const std::vector<Game::RewardData> all = Manager().ClaimAll();
  std::vector<Game::RewardData> sums;  // of a whole ladder nobody could read each
  for (const Game::RewardSignalMeta& sum : Game::MergeRewards({all.begin(), all.end()}))
    sums.push_back(sum.rewardData);
  ShowRewardsFrom(claimAllButton->Self(), *rewardsLayer, sums, {.place = Engine::Vec2{0, 0}});
  ShowClaimAll();
  RefreshAll();
}

// The list

float SeatPassPopup::OffsetOf(int stage) const {
  const float view = scrollRect->Viewport().Size().y, most = std::max(0.0f, content->Size().y - view);
  // Puts the middle of the stage 45% down the view. With a stage height of 192 and a view of 1000,
  // stage 10 gives 2016 - 450 = 1566, while stage 0 gives -354 and is held at 0. A list shorter
  // than the view stays at 0 too.
  return std::clamp(stageHeight * (static_cast<float>(stage) + 0.5f) - view * 0.45f, 0.0f, most);
}

// Between what was reached and what comes next.
void SeatPassPopup::PlaceMarker(int stage) {
  // Below the last stage there is only the bank, so no border is marked there.
  marker->SetActive(stage < LastStage());
  marker->SetAnchoredPosition({0, -stageHeight * static_cast<float>(stage + 1)});
}

void SeatPassPopup::ShowKeys(int step, double keys) {
  // With the bank full there is no next step: the bar stays full and the number stops at the step
  // itself. Otherwise step 4 with 3 of 10 keys shows 5, a fill of 0.3 and "3/10".
  const bool isFull = Save::allBonusBankStepsCompleted && step >= Manager().GetMaxStepAmount();
  // At least 1, because the fill is divided by it.
  const int needed = std::max(1, Manager().GetStepKeyAmount(step + 1));
  const double shown = isFull ? needed : keys;
  stageText->SetText(std::to_string(isFull ? step : step + 1));
  keyFillImage->fillAmount = std::clamp(static_cast<float>(shown) / static_cast<float>(needed), 0.0f, 1.0f);
  // The animation passes fractions, and 2.7 keys read as 3.
  keyText->SetText(std::to_string(static_cast<int>(std::nearbyint(shown))) + "/" + std::to_string(needed));
}

// What has happened

Engine::Task<> SeatPassPopup::Play() {
  const Game::SeatPassEventAnimationData before = Save::LastPlayedAnimationData;
  // Steps beyond the last stage belong to the bank. With 30 stages, step 33 counts as stage 29, so
  // progress in the bank alone moves the keys but lights no stage.
  const int from = std::min(before.stepIndex, LastStage()), to = std::min(Save::currentStepIndex, LastStage());
  // Stored before anything is awaited: closing the popup halfway doesn't play the same progress
  // again. PlayPremiumUnlock() and PlayKeys() read it as the present state.
  Save::LastPlayedAnimationData = Manager().GetCurrentStateAnimationData();
  content->SetAnchoredPosition({0, OffsetOf(from)});
  PlaceMarker(from);
  ShowKeys(before.stepIndex, before.collectedKey);
  if (!std::exchange(Save::IsTutorialShown, true)) {
    Save::Save();
    Dispatch<Game::SeatPassTutorialCompleted>();
    co_await ShowWholeLadder();
    // Thanks for a purchase may have come over it meanwhile.
    co_await Engine::Until([this] { return UIFrame::Instance()->GetCurrentWindowId() == GetScreenId(); });
    co_return ExplainFirst();
  }
  Save::Save();
  // The save already counts these stages as reached. They are set back so that PlayStages() can
  // light them one by one.
  const auto showBefore = [this, from, to] {
    for (int stage = from + 1; stage <= to; ++stage) stages[static_cast<std::size_t>(stage)]->ShowUnreached();
  };
  showBefore();
  if (Save::IsPremium && !Save::IsPremiumAnimationPlayed) co_await PlayPremiumUnlock();
  if (before == Save::LastPlayedAnimationData) co_return;
  // Lives until the routine ends, through all the waits below.
  const Covered whileItPlays(inputBlocker);
  showBefore();  // an open lock shows what can be taken
  co_await PlayKeys(before.stepIndex, before.collectedKey);
  if (to > from) {
    co_await PlayTrail(from + 1);
    co_await PlayStages(from, to);
  }
  RefreshAll();
}

Engine::Task<> SeatPassPopup::PlayPremiumUnlock() {
  const Covered whileItPlays(inputBlocker);
  Save::IsPremiumAnimationPlayed = true;
  Save::Save();
  const int first = std::min(Save::LastPlayedAnimationData.stepIndex, LastStage());
  // Only stages near the view are animated. A view of 1500 with stages of 192 gives 8, so around
  // stage 10 the locks of 2 to 18 open.
  const int seen = static_cast<int>(std::ceil(scrollRect->Viewport().Size().y / stageHeight));
  for (int stage = std::max(0, first - seen); stage <= std::min(first + seen, LastStage()); ++stage)
    stages[static_cast<std::size_t>(stage)]->Premium().PlayUnlock();
  co_await Engine::Seconds(1);
  Game::PlaySound(Game::AudioEnum::SeatPassPremiumUnlock);
  co_await Engine::Seconds(0.8);
}

Engine::Task<> SeatPassPopup::PlayKeys(int fromStep, int fromKeys) {
  const Game::SeatPassEventAnimationData now = Save::LastPlayedAnimationData;
  double keys = fromKeys;
  // Who was away for long needn't see every step of the bank.
  for (int step = std::max(fromStep, now.stepIndex - 6); step <= now.stepIndex; ++step) {
    // Each passed step fills up to its full amount and the last one to the keys held. From step 3
    // with 4 keys to step 5 with 2, the bar runs from 4 to full, from 0 to full, then from 0 to 2.
    const double goal = step < now.stepIndex ? Manager().GetStepKeyAmount(step + 1) : now.collectedKey;
    const Engine::Tween filling =
        Animate(*this, keys, goal, 0.5f, [this, step](double value) { ShowKeys(step, value); });
    co_await filling;
    keys = 0;
    // The last step isn't complete, so it ends without particles or sound.
    if (step == now.stepIndex) co_return;
    keyParticle->Play();
    Game::PlaySound(Game::AudioEnum::SeatPassPropellerFill);
    Game::HapticHelper::Play(Game::HapticType::LightImpact);
  }
}

Engine::Task<> SeatPassPopup::PlayTrail(int stage) {
  trail->PlayBlockPassTrailParticle(keyText->Self().Position(),
                                    stages[static_cast<std::size_t>(stage)]->NumberPlace());
  while (trail->IsPlaying()) co_await Engine::NextFrame();
}

Engine::Task<> SeatPassPopup::PlayStages(int from, int to) {
  // Takes 0.8 seconds a stage, but 4 at most: three stages take 2.4 seconds, ten take 0.4 each.
  // The caller makes sure that `to` is above `from`, or this would divide by zero.
  const float seconds = std::min(4.0f, 0.8f * static_cast<float>(to - from)),
              each = seconds / static_cast<float>(to - from);
  marker->SetActive(false);
  for (int stage = from + 1; stage <= to; ++stage)
    stages[static_cast<std::size_t>(stage)]->PlayComplete(each * static_cast<float>(stage - from - 1), each);
  scrolling.Kill();
  // Linear, to keep pace with the stages, which light up at even intervals.
  scrolling = AnchorTo(*content, {0, OffsetOf(to)}, seconds).SetEase(Ease::Linear);
  co_await Engine::Seconds(seconds);
  PlaceMarker(to);
}

// The first time

Engine::Task<> SeatPassPopup::ShowWholeLadder() {
  const Covered whileItPlays(inputBlocker);
  scrollRect->SetEnabled(false);  // what is explained stays where it is
  content->SetAnchoredPosition({0, OffsetOf(LastStage() + 1)});
  co_await Engine::Seconds(0.75);
  scrolling = AnchorTo(*content, {0, 0}, 2.5f).SetEase(Ease::InOutSine);
  // Outlasts the scrolling by half a second, so the list rests when ExplainFirst() measures where
  // the gift is.
  co_await Engine::Seconds(3);
}

void SeatPassPopup::ExplainFirst() {
  explains = true;
  infoPanel->Self().SetActive(false);
  ShowClaimAll();
  constexpr float Beside = 290, Way = 30;
  Engine::Object& gift = stages.front()->Free().Self();
  const Engine::Vec2 place = Engine::ScreenCanvas::Get().MiddleOf(gift);
  Dispatch<Game::RequestShowTutorial>(
      TutorialPopupProperties::Create()
          .WithTransformData(gift)
          .WithDescription(Engine::Localise("SeatPass/TutorialFirst", {{"SEAT_PASS", SeatPassName()}}), 120)
          .WithArrow(-90, place.x + Beside + Way, place.x + Beside, place.y, place.y)
          .WithOnClose([self = Engine::Ref<SeatPassPopup>(*this)] {
            // The tutorial can outlive this popup. Scrolling comes back in any case, but the
            // second step needs the popup on the screen.
            if (!self) return;
            self->scrollRect->SetEnabled(true);
            if (self->IsShown()) self->ExplainSecond();
          })
          .Build());
}

void SeatPassPopup::ExplainSecond() {
  constexpr float Below = 110, Way = 50;
  const Engine::Vec2 place = Engine::ScreenCanvas::Get().MiddleOf(*keyBar) - Engine::Vec2{0, Below};
  Dispatch<Game::RequestShowTutorial>(TutorialPopupProperties::Create()
                                          .WithTransformData(*keyBar)
                                          .WithDescription(Engine::Localise("SeatPass/TutorialSecond"), -200)
                                          .WithArrow(180, place.x, place.x, place.y - Way, place.y)
                                          .WithCancelable(true, 0.5f)
                                          .WithAutoClose(3)
                                          .WithOnClose([self = Engine::Ref<SeatPassPopup>(*this)] {
                                            if (!self) return;
                                            // The explanation ends here, and the claim button may
                                            // appear if enough waits.
                                            self->explains = false;
                                            self->ShowClaimAll();
                                          })
                                          .Build());
}

}  // namespace UI
