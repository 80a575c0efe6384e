#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;

/// A question that can be asked. Closed it shows its price, opened a tick or a cross.
class ClueItem : public Engine::Component {
 public:
  void Initialize(int clue, bool isOpen, int cost, bool isCorrect);
  int Id() const { return id; }
  /// Shows the answer when it has been opened since.
  void UpdateView(bool isOpen, bool isCorrect);
  void SetInteractable(bool to);
  /// The price shakes its head.
  void PlayNotEnoughTicketsAnim();

 protected:
  void OnCreate() override;

 private:
  void PlayIndicatorAnims(bool isCorrect);
  void RestTicket();

  Engine::Ref<CustomButton> clueButton;
  Engine::Ref<Engine::Text> questionText, ticketAmountText;
  Engine::Ref<Engine::Image> indicatorBgImage, indicatorIcon, innerBgImage;
  Engine::Ref<Engine::Object> ticketParentTr;
  Engine::SpriteRef checkSprite = nullptr, crossSprite = nullptr;
  Engine::Color checkColor, crossColor, initialColor, innerBgGrayColor, openedTextColor;

  int id = 0;
  bool isActivated = false;
  Engine::Color closedTextColor;
  Engine::Tween indicatorAnimSequence;
  BOOST_DESCRIBE_CLASS(ClueItem, (), (), (),
                       (clueButton, questionText, ticketAmountText, indicatorBgImage, indicatorIcon, innerBgImage,
                        ticketParentTr, checkSprite, crossSprite, checkColor, crossColor, initialColor,
                        innerBgGrayColor, openedTextColor))
};

}  // namespace UI
