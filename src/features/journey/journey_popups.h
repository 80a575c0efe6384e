#pragma once

#include "engine/data/ordered_map.h"
#include "features/journey/journey_episode_card.h"
#include "ui/frame/popup_base.h"

namespace Game {
class JourneyManager;
}

namespace UI {

class CustomButton;
class JourneyCardExpandAnimation;
class JourneyRemoveBannerWidget;
class RecyclingScrollView;

/// With an id the popup presents that new place, and closes by itself.
struct JourneyPopupProperties : WindowProperties {
  std::string unlockedItemId;
  std::function<void()> onPopupClosed;
};

/// All places of the journey as postcards. A tap chooses one that was reached.
class JourneyPopup : public PopupBase<JourneyPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override;

 private:
  using Card = std::shared_ptr<JourneyCardData>;

  void BuildCards(const Game::JourneyManager& journey);
  int IndexOf(const std::string& itemId) const;
  void OnCardClicked(int index);
  Engine::Task<> Select(Card card);

  Engine::Ref<RecyclingScrollView> scrollRect;
  Engine::Ref<Engine::Object> inputBlocker;
  Engine::Ref<JourneyRemoveBannerWidget> removeBannerWidget;

  std::vector<Card> cards;
  Card loading;
  Engine::Routine selection;
  BOOST_DESCRIBE_CLASS(JourneyPopup, (PopupScreen), (), (), (scrollRect, inputBlocker, removeBannerWidget))
};

struct JourneyCardRewardPopupProperties : WindowProperties {
  std::string unlockedItemId;
  std::function<void()> onAnimationComplete;
};

/// A postcard of the new place has come; after the tap it grows until it is the menu.
class JourneyEpisodeUnlockedPopup : public PopupBase<JourneyCardRewardPopupProperties> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void On_UIClose() override;
  void OnCloseClicked() override;

 private:
  Engine::Task<> Land();

  Engine::Ref<JourneyCardExpandAnimation> cardExpandAnimation;
  Engine::Ref<Engine::Text> episodeTitle;
  Engine::Ref<CustomButton> goButton;
  std::vector<Engine::Ref<Engine::ParticleEmitter>> landingParticles;

  Engine::Routine landing;
  BOOST_DESCRIBE_CLASS(JourneyEpisodeUnlockedPopup, (PopupScreen), (), (),
                       (cardExpandAnimation, episodeTitle, goButton, landingParticles))
};

}  // namespace UI
