#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/ordered_map.h"
#include "engine/graphics/sprite.h"

namespace Engine {
struct ClipSet;
}

namespace UI {

/// One look of a button. What it leaves out stays as the template has it.
struct FloatingButtonThemeEntry {
  Engine::SpriteRef backgroundSprite = nullptr, iconSprite = nullptr;
  /// For an icon that moves: its clips, and how it is dressed.
  const Engine::ClipSet* iconSkeleton = nullptr;
  std::string skinName;

  Engine::SpriteRef footerBgSprite = nullptr;
  std::string footerTextStyle, footerDefaultLabel;
  Engine::SpriteRef rankBgSprite = nullptr;
  std::string rankTextStyle;
  /// Behind the number on the card that slides out.
  Engine::SpriteRef multiplierBgSprite = nullptr;

  BOOST_DESCRIBE_CLASS(FloatingButtonThemeEntry, (),
                       (backgroundSprite, iconSprite, iconSkeleton, skinName, footerBgSprite, footerTextStyle,
                        footerDefaultLabel, rankBgSprite, rankTextStyle, multiplierBgSprite),
                       (), ())
};

/// The looks of a button that has several, by the key that its provider gives; a file like
/// assets/data/floating/medium_pack.json.
struct FloatingButtonThemeSO {
  Engine::OrderedMap<std::string, FloatingButtonThemeEntry> themes;
  BOOST_DESCRIBE_CLASS(FloatingButtonThemeSO, (), (themes), (), ())
};

}  // namespace UI
