#pragma once

#include "engine/motion/tween.h"
#include "features/mini_games/mini_game_gameplay_popup.h"

namespace Engine {
class ParticleEmitter;
}
namespace Game {
class CarnivalCatchEventManager;
}

namespace UI {

class CarnivalCatchUIPlayerCard;
class ProfileFrame;

/// The screen over the funfair. Over the platform it shows the great prize and the tickets, over a machine both who
/// play it.
class CarnivalCatchGameplayPopup : public MiniGameGameplayPopup {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  /// Out of the machine, else out of the funfair.
  void OnCloseClicked() override;

 private:
  Game::CarnivalCatchEventManager& Manager() const;
  void ShowTickets();
  /// The great chest, and the frame that the album gets with it.
  void ShowGreatPrize();
  void ShowWhatIsInChest();
  void Claim();
  void ShowMachineScreen(int partner);
  void ShowPlatformScreen(bool isFull);
  /// All parts stand as in the template, on wide screens at the sides.
  void FitScreen();
  /// Between two faces some parts leave and others come; `seconds` 0: at once.
  void Switch(bool toMachine, float seconds);
  void AllowLeaving(bool to);
  void ShowClaim();
  void Tell(std::string_view term);

  Engine::Ref<Engine::Object> rewardArea, ticketCountArea, playerCardArea;
  Engine::Ref<ProfileFrame> framePicture;
  Engine::Ref<Engine::Object> frameParts;
  Engine::Ref<CustomButton> frameButton, chestButton, ticketButton, claimButton, leaveButton;
  Engine::Ref<Engine::Text> ticketCountText, noticeText;
  Engine::Ref<CarnivalCatchUIPlayerCard> playerCard, botCard;
  Engine::Ref<Engine::ParticleEmitter> eventCompletedParticles;

  /// -1: none.
  int frameId = -1;
  bool isMachineScreen = false;
  struct Places {
    Engine::Vec2 reward, tickets, cards, timer, timerAtMachine, claim;
    float rewardScale, timerScaleAtMachine, cardsWidth;
  };
  Places upright, places;
  BOOST_DESCRIBE_CLASS(CarnivalCatchGameplayPopup, (MiniGameGameplayPopup), (), (),
                       (rewardArea, ticketCountArea, playerCardArea, framePicture, frameParts, frameButton,
                        chestButton, ticketButton, claimButton, leaveButton, ticketCountText, noticeText,
                        playerCard, botCard, eventCompletedParticles))
};

}  // namespace UI
