/*
 * Shows one list entry as a card with a lock, and plays the opening of that lock. OnItemChanged is
 * the centre: for a new id it starts loading the thumbnail, then it updates the labels and, unless
 * an unlock is playing, the theme, and starts an unlock if the entry asks for one. The status is
 * read from the save data whenever it is needed. When the unlock sequence completes, it calls the
 * entry's onUnlockShown.
 */
#include "features/journey/journey_episode_card.h"

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/haptic_helper.h"
#include "app/optimized_haptic_helper.h"
#include "app/signals.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/random.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/journey/journey_manager.h"
#include "level/league/seat_league_manager.h"
#include "level/modes/story_based_level_manager.h"

namespace UI {

RECORD(JourneyCardTheme)
COMPONENT(UnlockView)
COMPONENT(JourneyEpisodeCard)

using Engine::Color;
using Engine::Ease;
using Game::AudioEnum;
using Status = Game::JourneyItemStatus;

namespace {

/// What a locked place says.
std::string WhenItOpens(const JourneyCardData& card) {
  if (!card.isLeague) return Engine::Localise("Journey/OpensAt", {{"LEVEL", std::to_string(card.item.firstLevel)}});
  const auto* story = Game::AppManager::GetManager<Game::StoryBasedLevelManager>();
  // Without a story manager the story counts as not over, and the text is Journey/LeagueOpens.
  const bool isStoryOver = story && story->IsCompleted();
  return Engine::Localise(isStoryOver ? Game::SeatLeagueManager::StoryOverTerm() : "Journey/LeagueOpens");
}

}  // namespace

// The lock

void UnlockView::SetLocked(bool locked) {
  // An opening that was broken off can leave another sprite, a faded colour or an odd scale, so
  // all three are set anew after the kill, even for a lock that is then hidden.
  sequence.Kill();
  lockImage->SetSprite(lockSprite);
  lockImage->color.a = 1;
  lockImage->Self().SetLocalScale({1, 1, 1});
  lockImage->Self().SetActive(locked);
}

Engine::Tween UnlockView::PlayUnlockAnimation() {
  constexpr float Shrink = 0.75f, Grow = 0.45f;
  // ApplyTheme may just have hidden the lock of a place that is already unlocked in the save data.
  // It has to be seen closed before it opens.
  SetLocked(true);
  Engine::Object& lock = lockImage->Self();
  Engine::Sequence opening;
  // With Shrink at 0.75 the lock gets smaller for 0.3 s and larger for 0.45 s. The colourful
  // sprite comes at about 0.19 s, the open one with sound and particles at about 0.49 s, and the
  // fade runs from 0.75 to 1.2 s.
  opening.Append(ScaleTo(lock, 0.5f, Shrink * 0.4f).SetEase(Ease::InOutQuad))
      .Append(ScaleTo(lock, 1.4f, Shrink * 0.6f).SetEase(Ease::OutBack))
      .InsertCall(Shrink * 0.25f, [this] { lockImage->SetSprite(lockColorfulSprite); })
      .InsertCall(Shrink * 0.65f,
                  [this] {
                    Game::OptimizedHapticHelper::Play(0.1936f, 0.5f, 1, 0);
                    Game::PlaySound(AudioEnum::JourneyLockIconChange);
                    Game::PlaySound(AudioEnum::JourneyLockIconChangeAddition);
                    lockImage->SetSprite(unlockSprite);
                    unlockParticles->Play();
                  })
      .Append(ScaleTo(lock, 1, Grow).SetEase(Ease::InBack))
      .Join(FadeTo(*lockImage, 0, Grow).SetEase(Ease::InQuad));
  opening.SetOwner(*this);
  return sequence = opening;
}

void UnlockView::PlayLockWiggleAnimation() {
  // Taps during an opening or another wiggle do nothing, so rotations don't pile up.
  if (sequence.IsPlaying() || wiggle.IsPlaying()) return;
  Game::HapticHelper::Play(Game::HapticType::Warning);
  Game::PlaySound(AudioEnum::LockedButton);
  const float angle = Engine::Random::Shared().Range(0, 2) ? 15.f : -15.f;
  wiggle =
      PunchRotation(lockImage->Self(), angle, 0.35f, 15).SetEase(Ease::InOutQuad).SetOwner(*this).OnEnd([this] {
        lockImage->Self().SetRotation(0);
      });
}

// The card

void JourneyEpisodeCard::OnDisable() {
  unlocking.Kill();
  // With no id remembered, the next entry counts as new even if it is the same place, and its
  // thumbnail is loaded again.
  shownItemId.clear();
}

void JourneyEpisodeCard::OnItemChanged(const OptimizedScrollViewItemData& entry) {
  const auto& card = static_cast<const JourneyCardData&>(entry);
  // The same place can come again with other data, such as isLoading. Only another id stops the
  // unlock and reloads the picture, which would otherwise fall back to the default each time.
  if (card.item.id != shownItemId) {
    shownItemId = card.item.id;
    Self().SetName("Card " + shownItemId);
    unlocking.Kill();
    // An older load could finish late and put its picture on a card that shows another place by
    // then.
    thumbnail.Stop();
    thumbnail = StartTask(LoadThumbnail(shownItemId));
  }
  loadingOverlay->SetActive(card.isLoading);
  UpdateLabels(card);
  // ApplyTheme would reset the lock and the colours that the sequence is animating. Labels and
  // overlay are already up to date here.
  if (unlocking.IsPlaying()) return;
  ApplyTheme(card);
  if (card.onUnlockShown) PlayUnlock(card);
}

void JourneyEpisodeCard::ApplyTheme(const JourneyCardData& card) {
  const bool isLocked = card.Status() == Status::Locked;
  const JourneyCardTheme& theme = isLocked ? lockTheme : unlockTheme;
  unlockView->SetLocked(isLocked);
  selectedIndicator->SetActive(card.Status() == Status::Selected);
  sheetImage->SetSprite(theme.sheetSprite);
  frameImage->SetSprite(theme.frameSprite);
  // The league has its own label only once it is open; locked, it uses that of the theme.
  labelImage->SetSprite(card.isLeague && !isLocked ? leagueLabelSprite : theme.labelSprite);
  thumbnailImage->color = theme.thumbnailColor;
  episodeName->color = levelRange->color = theme.textColor;
  for (const auto& trumpet : leagueTrumpetImages) {
    trumpet->Self().SetActive(card.isLeague);
    trumpet->color = isLocked ? Color{0.5f, 0.5f, 0.5f, 1} : Color{1, 1, 1, 1};
  }
}

void JourneyEpisodeCard::UpdateLabels(const JourneyCardData& card) {
  episodeName->SetTerm("Journey/Episode/" + card.item.id);
  levelRangePill->SetActive(!card.isLeague);
  // The league has no number and no level range, so it ends here. For the others the index counts
  // from 0: index 2 is shown as 3.
  if (card.isLeague) return episodeLabel->SetTerm("Journey/League");
  episodeLabel->SetTerm("Journey/EpisodeNumber", {{"LVL", std::to_string(card.item.index + 1)}});
  levelRange->SetTerm("Journey/LevelRange",
                      {{"LVL", std::to_string(card.item.firstLevel) + "-" + std::to_string(card.item.lastLevel)}});
}

Engine::Task<> JourneyEpisodeCard::LoadThumbnail(std::string itemId) {
  // The default goes in first, so a reused card doesn't show the former place while it waits. It
  // also stays when nothing could be loaded.
  thumbnailImage->SetSprite(defaultThumbnailSprite);
  auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
  if (!journey) co_return;
  const Engine::SpriteRef picture = co_await journey->Content().TryLoadThumbnailSprite(itemId);
  if (picture) thumbnailImage->SetSprite(picture);
}

void JourneyEpisodeCard::OnPointerClick(const Engine::PointerEvent& event) {
  const auto* card = static_cast<const JourneyCardData*>(ScrollViewItemData());
  if (card && card->Status() == Status::Locked) {
    unlockView->PlayLockWiggleAnimation();
    Engine::Dispatch<Common::RequestInfoDialog>(WhenItOpens(*card));
  }
  if (card && card->Status() == Status::Unlocked) {
    Game::HapticHelper::Play(Game::HapticType::SoftImpact);
    Game::PlaySound(AudioEnum::JourneyCardSelected);
  }
  // The base class gets the click whatever the status, also on a locked card.
  OptimizedScrollViewItem::OnPointerClick(event);
}

// Its place was reached

void JourneyEpisodeCard::PlayUnlock(const JourneyCardData& card) {
  constexpr float LockOpens = 0.5f, PictureBrightens = 1.5f;
  // Put back to the locked colour, as ApplyTheme may just have given the picture its open one.
  thumbnailImage->color = lockTheme.thumbnailColor;
  Engine::Sequence playing;
  // The lock plays from 0.5 to 1.7 s and the picture brightens from 1.5 to 2.5 s, so the two
  // overlap by 0.2 s.
  playing.Wait(LockOpens)
      .Append(unlockView->PlayUnlockAnimation())
      .Insert(PictureBrightens, Animate(*thumbnailImage, thumbnailImage->color, unlockTheme.thumbnailColor, 1));
  if (card.isLeague) AppendTrumpets(playing, PictureBrightens);
  // The callback is captured as a copy, because the entry may be gone before the sequence ends.
  playing.Wait(0.15f).SetOwner(*this).OnComplete([shown = card.onUnlockShown] { shown(); });
  unlocking = playing;
}

void JourneyEpisodeCard::AppendTrumpets(const Engine::Sequence& to, float from) {
  to.InsertCall(from, [this] { leagueUnlockParticle->Play(); });
  // Each trumpet starts 0.1 s after the one before: from 1.5 that is 1.5, 1.6, 1.7 and so on.
  for (const auto& trumpet : leagueTrumpetImages) {
    Engine::Object& object = trumpet->Self();
    const Engine::Vec3 scale = object.LocalScale();
    trumpet->color = Color{0.5f, 0.5f, 0.5f, 1};
    to.Insert(from, Animate(*trumpet, trumpet->color, Color{1, 1, 1, 1}, 0.4f))
        .Insert(from, ScaleTo(object, scale, 0.4f).From(0).SetEase(Ease::OutBack))
        .Insert(from + 0.45f, PunchRotation(object, 8, 0.7f));
    from += 0.1f;
  }
}

}  // namespace UI
