#pragma once

#include "engine/core/object.h"
#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"
#include "engine/motion/tween.h"
#include "menu/floating/floating_animation_controller.h"
#include "menu/floating/floating_button_data.h"
#include "ui/widgets/locked_animation.h"

namespace Engine {
class ClipPlayer;
class Image;
class Text;
}  // namespace Engine

// What the buttons at the sides of the home panel are made of.

namespace UI {

class TimerText;
struct FloatingButtonThemeEntry;
struct FloatingButtonThemeSO;

/// Is mirrored with the side on which its button stands.
class ISideSettable {
 public:
  virtual void SetSide(FloatingButtonSide side) = 0;

 protected:
  ~ISideSettable() = default;
};

/// A part that only some buttons have, such as a bar.
class IFloatingButtonPart {
 public:
  virtual void Apply(const FloatingButtonData& data) = 0;

 protected:
  ~IFloatingButtonPart() = default;
};

/// How the strip looks in a state; what is absent is taken from the default.
struct FooterConfig {
  std::string label;
  Engine::SpriteRef footerBgSprite = nullptr;
  std::string textStyle;
  BOOST_DESCRIBE_CLASS(FooterConfig, (), (label, footerBgSprite, textStyle), (), ())
};

/// The strip under the picture: a word, or the time that is left.
class FloatingButtonFooterController : public Engine::Component {
 public:
  void Apply(const FooterData& data);
  /// Seen from the next `Apply` on.
  void ApplyTheme(const FloatingButtonThemeEntry& theme);

 private:
  void Show(const FooterConfig& config);

  FooterConfig defaultVisualConfig;
  Engine::OrderedMap<FooterState, FooterConfig> footerEntries;
  Engine::Ref<Engine::Object> footerRoot;
  Engine::Ref<Engine::Image> footerBackground;
  Engine::Ref<Engine::Text> footerLabel;
  Engine::Ref<TimerText> timerText;
  BOOST_DESCRIBE_CLASS(FloatingButtonFooterController, (), (), (),
                       (defaultVisualConfig, footerEntries, footerRoot, footerBackground, footerLabel, timerText))
};

/// The mark in the corner: news, or how many.
class FloatingButtonNotifier : public Engine::Component, public ISideSettable, public IContentAnimatable {
 public:
  void Apply(const NotifierData& data);
  bool CanAnimate() const override;
  /// Wobbles.
  void PlayAnimation() override;
  void StopAnimation() override;
  void SetSide(FloatingButtonSide side) override;

 protected:
  void OnDisable() override { StopAnimation(); }

 private:
  Engine::Ref<Engine::Object> root;
  Engine::Ref<Engine::Image> dot;
  Engine::Ref<Engine::Text> counterText;
  Engine::SpriteRef giftDot = nullptr, newsDot = nullptr;
  std::string giftStyle = "White", newsStyle = "Ink";
  float rotationAngle = 15, rotationDuration = 0.15f;
  int rotationLoopCount = 3;
  Engine::Vec2 leftAnchoredPosition, rightAnchoredPosition;
  Engine::Tween wobble;
  BOOST_DESCRIBE_CLASS(FloatingButtonNotifier, (), (), (),
                       (root, dot, counterText, giftDot, newsDot, giftStyle, newsStyle, rotationAngle,
                        rotationDuration, rotationLoopCount, leftAnchoredPosition, rightAnchoredPosition))
};

class FloatingButtonRankDisplay : public Engine::Component {
 public:
  void Apply(const std::optional<RankData>& rank);
  void ApplyTheme(const FloatingButtonThemeEntry& theme);

 private:
  Engine::Ref<Engine::Object> rankRoot;
  Engine::Ref<Engine::Image> rankBackground;
  Engine::Ref<Engine::Text> rankText;
  BOOST_DESCRIBE_CLASS(FloatingButtonRankDisplay, (), (), (), (rankRoot, rankBackground, rankText))
};

/// The card and the picture on it, which may be one that moves; and the looks that the button has.
class FloatingButtonPicture : public Engine::Component {
 public:
  /// None for an empty or unknown key.
  const FloatingButtonThemeEntry* FindTheme(const std::string& key) const;
  void ApplyTheme(const FloatingButtonThemeEntry& theme);

 private:
  const FloatingButtonThemeSO* themeSO = nullptr;
  Engine::Ref<Engine::Image> background, icon;
  Engine::Ref<Engine::ClipPlayer> figure;
  BOOST_DESCRIBE_CLASS(FloatingButtonPicture, (), (), (), (themeSO, background, icon, figure))
};

/// What stands in the place of the button while its feature is locked.
class FloatingButtonForeshadowContent : public Engine::Component {
 public:
  void SetForeshadow(int unlockLevel);
  void SetDefault();
  /// Somebody wants in all the same.
  void ShakeLock() { PlayLockedAnimation(*lockIcon, lockShake); }

 private:
  Engine::Ref<Engine::Object> contentArea, foreshadowArea, lockIcon;
  /// The button's picture, and where it is seen behind the lock.
  Engine::Ref<Engine::Image> icon, lockedIcon;
  Engine::Ref<Engine::Text> levelText;
  Engine::Tween lockShake;
  BOOST_DESCRIBE_CLASS(FloatingButtonForeshadowContent, (), (), (),
                       (contentArea, foreshadowArea, lockIcon, icon, lockedIcon, levelText))
};

}  // namespace UI
