#pragma once

#include <string>
#include <vector>

#include "engine/data/template.h"
#include "features/chain_rewards/chain_rewards_data.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class ChainRewardsEventStepUIItem;
class TimerWidget;

/// The next steps of the chain, one below the other. Who takes the first sees the others move up.
class ChainRewardsRoad : public Engine::Component {
 public:
  Engine::Event<> AllCollected, OnLockItemClicked;

  void Show(const std::string& screenName);
  void ShowPrices();
  /// Without the room for them, the cards are smaller.
  float Height() const { return gap * static_cast<float>(slots - 1) + cardSize.y; }

 protected:
  void OnCreate() override;
  void OnDisable() override;
  void OnRectChanged() override { Fit(); }

 private:
  using Card = Engine::Ref<ChainRewardsEventStepUIItem>;

  Engine::Vec2 Slot(int index) const;
  void Fit();
  void ShowRails();
  void SetTappable(bool to);
  Engine::Task<> Collect(Card card);
  Engine::Task<> MoveUp();
  /// One arrow after the other; then all of them, so many times.
  Engine::Task<> PlayArrows(int together);

  Engine::Template cardTemplate, railTemplate, arrowTemplate;
  Engine::Ref<Engine::Object> content, rewardLayer;
  int slots = 5;
  Engine::Vec2 cardSize{932, 204};
  /// From card to card; how far they stand to the left and to the right in turns.
  float gap = 236, aside = 0;
  /// Between two cards that move up.
  float stagger = 0;

  /// In the order in which they lie; the last one is spare.
  std::vector<Card> cards;
  std::vector<Engine::Ref<Engine::Image>> rails, arrows;
  std::string screenName;
  BOOST_DESCRIBE_CLASS(ChainRewardsRoad, (), (), (),
                       (cardTemplate, railTemplate, arrowTemplate, content, rewardLayer, slots, cardSize, gap,
                        aside, stagger))
};

struct ChainRewardsEventPopupProperties : WindowProperties {
  /// Who opened it.
  std::string popupTriggerSource;
};

/// The chain of the week, as a tower or as a train.
class ChainRewardsPopup : public PopupBase<ChainRewardsEventPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void OnRectChanged() override { Fit(); }

 private:
  void Arrange();
  void Fit();

  Engine::Ref<Engine::Text> titleText;
  Engine::Ref<Engine::Object> body, verticalTypeEventVisualGo, linkedTypeEventVisualGo;
  Engine::Ref<TimerWidget> timerWidget;
  Engine::Ref<ChainRewardsRoad> verticalRoad, linkedRoad;
  std::string triggerSource;
  BOOST_DESCRIBE_CLASS(ChainRewardsPopup, (PopupScreen), (), (),
                       (titleText, body, verticalTypeEventVisualGo, linkedTypeEventVisualGo, timerWidget,
                        verticalRoad, linkedRoad))
};

}  // namespace UI
