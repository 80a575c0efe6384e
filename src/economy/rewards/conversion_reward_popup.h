#pragma once

#include <string>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class RewardItemWidget;

/// The exchange that the player has yet to see, if it has tickets: a closed game tells of it the next time.
struct ConversionSaveData {
  static inline std::string EventName;
  static inline int Tickets = 0;
  static inline Game::RewardData Reward;
  static inline Game::DiffInfo Why;
  BOOST_DESCRIBE_CLASS(ConversionSaveData, (), (EventName, Tickets, Reward, Why), (), ())
};

struct ConversionPopupProperties : WindowProperties {
  /// The event's name, as its tickets' picture is called by.
  std::string EventName;
  int Amount = 0;
  Game::RewardSignalMeta ConsumableMeta;
  Game::DiffInfo DiffInfo;

  ConversionPopupProperties() = default;
  ConversionPopupProperties(std::string eventName, int amount, Game::RewardSignalMeta meta, Game::DiffInfo diffInfo)
      : EventName(std::move(eventName)),
        Amount(amount),
        ConsumableMeta(std::move(meta)),
        DiffInfo(std::move(diffInfo)) {}
};

/// Tickets that were left are counted down, and become a booster. Closed, it lets the booster fly. The player has
/// it already: only its announcement waits for this popup.
class ConversionRewardPopup : public PopupBase<ConversionPopupProperties> {
 protected:
  void On_UIOpen() override;
  /// Who has seen enough taps, and all of it is there.
  void OnUpdate() override;
  void OnCloseClicked() override;

 private:
  void Prepare();
  void AllowClosing(bool to);
  void PlayConversion();

  /// How long the tickets are looked at before they go.
  float rewardItemAnimationDelay = 2;
  Engine::Ref<RewardItemWidget> rewardItemWidget;
  Engine::Ref<Engine::Object> ticketParent, description;
  Engine::Ref<Engine::Image> ticketImage;
  Engine::Ref<Engine::Text> titleText, ticketCountText;
  /// By the names of events.
  Engine::OrderedMap<std::string, std::string> titleTerms;
  Engine::OrderedMap<std::string, Engine::SpriteRef> ticketSprites;
  Engine::Ref<CustomButton> collectButton;

  Engine::Tween conversion;
  BOOST_DESCRIBE_CLASS(ConversionRewardPopup, (PopupScreen), (), (),
                       (rewardItemAnimationDelay, rewardItemWidget, ticketParent, description, ticketImage,
                        titleText, ticketCountText, titleTerms, ticketSprites, collectButton))
};

}  // namespace UI
