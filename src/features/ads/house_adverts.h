#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/audio_data.h"
#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "engine/core/task.h"
#include "engine/graphics/sprite.h"

namespace Engine {
class Camera;
class Image;
class Text;
}  // namespace Engine
namespace SDK {
enum class AdType;
}

namespace UI {

class CustomButton;
class RemoveBannerWidget;

/// One of the town's shops: its picture, and the terms of what it says on its board and on its counter.
struct HouseAdvert {
  Engine::SpriteRef picture = nullptr;
  std::string name, line, news, joke;
  BOOST_DESCRIBE_CLASS(HouseAdvert, (), (picture, name, line, news, joke), (), ())
};

/// What the house network has to show: the data asset "events/house_adverts".
struct HouseAdverts {
  Engine::SpriteRef strip = nullptr;
  std::vector<std::string> stripTerms;
  std::vector<HouseAdvert> screens;
  BOOST_DESCRIBE_CLASS(HouseAdverts, (), (strip, stripTerms, screens), (), ())
};

/// An advertisement that fills the window for some seconds; then the player may close it.
class HouseAdvertPanel : public Engine::Component {
 public:
  void Show(const HouseAdvert& advert, Engine::Completion<bool> watched);

 protected:
  void OnCreate() override;

 private:
  void OnDestroy() override { owed = {}; }
  void OnRectChanged() override;
  Engine::Task<> CountDown();
  void Close();

  int seconds = 5;
  Engine::Ref<Engine::Object> poster, countdown;
  Engine::Ref<Engine::Image> picture;
  /// The shop's wall goes on beside a poster that is a little too narrow.
  std::vector<Engine::Ref<Engine::Image>> sides;
  Engine::Ref<Engine::Text> shopName, line, news, joke, countdownText;
  Engine::Ref<CustomButton> closeButton;
  Engine::Completion<bool> owed;
  BOOST_DESCRIBE_CLASS(HouseAdvertPanel, (), (), (),
                       (seconds, poster, countdown, picture, sides, shopName, line, news, joke, countdownText,
                        closeButton))
};

/// Says which shop is heard, for as long as its spot lasts. Other networks have signs of their own.
class AudioAdSign : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  void Show();
  void Hang();

  /// Where it hangs below the upper edge: in a level in the place of its title, and in little games.
  Engine::Vec2 placeInLevel, placeInGames;
  Game::AudioData jingle;
  Engine::Ref<Engine::Object> sign;
  Engine::Ref<Engine::Text> shopName;
  std::size_t nextShop = 0;
  /// As a fraction of the screen's width.
  float boardMiddle = 0.5f;
  BOOST_DESCRIBE_CLASS(AudioAdSign, (), (), (), (placeInLevel, placeInGames, jingle, sign, shopName))
};

/// Shows what the house network asks for, over the whole window. Any network's banner has room of its own below the
/// game, so that it never covers anything.
class HouseAdScreen : public Engine::Component {
 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Fit();
  void ShowStrip(bool to);
  void OnBannerShown();
  /// The room stays while a popup has put the banner away for a moment, else everything would jump.
  void UpdateRoom();

  Engine::Ref<Engine::Camera> camera;
  Engine::Ref<Engine::Object> canvas, strip, stripRoom;
  Engine::Ref<Engine::Text> stripText;
  Engine::Ref<HouseAdvertPanel> panel;
  Engine::Ref<RemoveBannerWidget> removeBanner;
  std::size_t nextAdvert = 0, nextStrip = 0;
  bool hasBanner = false;
  BOOST_DESCRIBE_CLASS(HouseAdScreen, (), (), (),
                       (camera, canvas, strip, stripRoom, stripText, panel, removeBanner))
};

}  // namespace UI
