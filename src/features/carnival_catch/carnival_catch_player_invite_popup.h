#pragma once

#include <vector>

#include "engine/graphics/sprite.h"
#include "features/carnival_catch/carnival_catch_partners.h"
#include "ui/frame/popup_base.h"

namespace Game {
class CarnivalCatchBotInviteManager;
}
namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CustomButton;
class ProfileFrame;
class ProfileName;

/// Somebody who may become a partner: one who asks, or who can be asked.
class CarnivalCatchInviteListItem : public Engine::Component {
 public:
  /// Yes, and no.
  Engine::Event<Game::CarnivalCatchBotInviteData> Accepted, Refused;

  void SetInviteProperties(const Game::CarnivalCatchBotInviteData& who, bool isInviting);
  /// Leaves room for the others, and is gone.
  void DisappearAnimation();
  const Game::CarnivalCatchBotInviteData& Shown() const { return botInviteData; }

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<ProfileName> playerName;
  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<CustomButton> acceptButton, rejectButton;
  Engine::Ref<Engine::Text> acceptText, stateText;
  Engine::Ref<Engine::Image> stateImage;
  Engine::SpriteRef greenLightSprite = nullptr, grayLightSprite = nullptr;
  /// All of the row but its room.
  Engine::Ref<Engine::Object> content;

  Game::CarnivalCatchBotInviteData botInviteData;
  Engine::Vec2 fullSize;
  bool isLeaving = false;
  BOOST_DESCRIBE_CLASS(CarnivalCatchInviteListItem, (), (), (),
                       (playerName, profileFrame, acceptButton, rejectButton, acceptText, stateText, stateImage,
                        greenLightSprite, grayLightSprite, content))
};

/// Who's joining you? The player says yes to somebody, asks others, or takes whoever comes.
class CarnivalCatchPlayerInvitePopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  using Rows = std::vector<Engine::Ref<CarnivalCatchInviteListItem>>;

  static Game::CarnivalCatchBotInviteManager& Invites();
  static void Fill(const Rows& rows, const std::vector<Game::CarnivalCatchBotInviteData>& pool, bool isInviting);
  void ShowWhatIsMissing();

  Rows inviteListItems, availableListItems;
  Engine::Ref<CustomButton> randomInviteButton, refreshButton;
  Engine::Ref<Engine::Object> noMoreInviteText;
  BOOST_DESCRIBE_CLASS(CarnivalCatchPlayerInvitePopup, (PopupScreen), (), (),
                       (inviteListItems, availableListItems, randomInviteButton, refreshButton, noMoreInviteText))
};

}  // namespace UI
