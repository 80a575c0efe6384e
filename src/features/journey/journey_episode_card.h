/*
 * Declares what a list entry carries for a place, and the two components that draw it: a card and
 * the lock on it. An entry reaches the card through OnItemChanged, which picks one of two themes
 * and tells the lock what to show; the lock doesn't look up the status itself. Clicks go the other
 * way, through OnPointerClick to the base class.
 */
#pragma once

#include "engine/core/task.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "features/journey/journey_items.h"
#include "ui/lists/optimized_scroll_view_item.h"

namespace Engine {
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

/// A place as the list shows it.
struct JourneyCardData : OptimizedScrollViewItemData {
  Game::JourneyItemData item;
  bool isLeague = false;
  bool isLoading = false;
  /// Its lock is to be opened before the player's eyes.
  std::function<void()> onUnlockShown;

  // Looked up at each call and not kept in the entry, so two calls on the same entry can differ
  // once the save data changes.
  Game::JourneyItemStatus Status() const { return Game::JourneySaveData::GetItemStatus(item.id); }
};

/// The lock on a postcard.
class UnlockView : public Engine::Component {
 public:
  void SetLocked(bool locked);
  // Returns the tween so that the caller can build it into a longer sequence, as the card does.
  Engine::Tween PlayUnlockAnimation();
  void PlayLockWiggleAnimation();

 protected:
  void OnDisable() override { sequence.Kill(); }

 private:
  Engine::Ref<Engine::Image> lockImage;
  Engine::Ref<Engine::ParticleEmitter> unlockParticles;
  Engine::SpriteRef lockSprite = nullptr, unlockSprite = nullptr, lockColorfulSprite = nullptr;

  // Held apart, so that a wiggle can be refused while either of them plays.
  Engine::Tween sequence, wiggle;
  BOOST_DESCRIBE_CLASS(UnlockView, (), (), (),
                       (lockImage, unlockParticles, lockSprite, unlockSprite, lockColorfulSprite))
};

/// How a card looks that is locked, or open.
struct JourneyCardTheme {
  Engine::SpriteRef sheetSprite = nullptr, frameSprite = nullptr, labelSprite = nullptr;
  Engine::Color thumbnailColor{1, 1, 1, 1}, textColor{0, 0, 0, 1};
  BOOST_DESCRIBE_CLASS(JourneyCardTheme, (), (sheetSprite, frameSprite, labelSprite, thumbnailColor, textColor), (),
                       ())
};

/// A postcard of the list. The league's has trumpets.
class JourneyEpisodeCard : public OptimizedScrollViewItem {
 public:
  void OnPointerClick(const Engine::PointerEvent& event) override;

 protected:
  // The entry is cast to JourneyCardData without a check, so a list with these cards must hold
  // nothing else.
  void OnItemChanged(const OptimizedScrollViewItemData& entry) override;
  void OnDisable() override;

 private:
  void ApplyTheme(const JourneyCardData& card);
  void UpdateLabels(const JourneyCardData& card);
  // Takes the id by value: the coroutine outlasts the call, and shownItemId can change while it
  // waits.
  Engine::Task<> LoadThumbnail(std::string itemId);
  void PlayUnlock(const JourneyCardData& card);
  void AppendTrumpets(const Engine::Sequence& to, float from);

  JourneyCardTheme lockTheme, unlockTheme;
  Engine::SpriteRef leagueLabelSprite = nullptr, defaultThumbnailSprite = nullptr;
  Engine::Ref<UnlockView> unlockView;
  Engine::Ref<Engine::Object> selectedIndicator, loadingOverlay, levelRangePill;
  std::vector<Engine::Ref<Engine::Image>> leagueTrumpetImages;
  Engine::Ref<Engine::ParticleEmitter> leagueUnlockParticle;
  Engine::Ref<Engine::Image> sheetImage, thumbnailImage, frameImage, labelImage;
  Engine::Ref<Engine::Text> episodeLabel, episodeName, levelRange;

  // The place that the card is set up for. Empty makes the next entry count as new.
  std::string shownItemId;
  Engine::Routine thumbnail;
  // While this plays, OnItemChanged leaves the theme alone and starts no second unlock.
  Engine::Tween unlocking;
  BOOST_DESCRIBE_CLASS(JourneyEpisodeCard, (OptimizedScrollViewItem), (), (),
                       (lockTheme, unlockTheme, leagueLabelSprite, defaultThumbnailSprite, unlockView,
                        selectedIndicator, loadingOverlay, levelRangePill, leagueTrumpetImages,
                        leagueUnlockParticle, sheetImage, thumbnailImage, frameImage, labelImage, episodeLabel,
                        episodeName, levelRange))
};

}  // namespace UI
