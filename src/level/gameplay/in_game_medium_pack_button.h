#pragma once

#include "engine/motion/tween.h"
#include "ui/widgets/custom_button.h"

namespace UI {

class MediumPackPicture;

/// Opens the pack's offer in the middle of a level, which stands still meanwhile. Its picture asks for attention
/// now and then, and rests while it is held.
class InGameMediumPackButton : public CustomButton {
 public:
  /// Seen only while there is something to buy.
  void Show();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStateChanged(State before) override;
  void OnClicked() override;

 private:
  void UpdateFloatingButton();
  void RestartAttention();

  Engine::Ref<MediumPackPicture> picture;
  Engine::Sequence attention;
  BOOST_DESCRIBE_CLASS(InGameMediumPackButton, (CustomButton), (), (), (picture))
};

}  // namespace UI
