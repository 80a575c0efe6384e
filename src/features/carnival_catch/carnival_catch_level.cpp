/*
 * Leads the funfair's world between the platform and one partner's machine. A tap on a partner's
 * card opens the machine, and the exit signal starts a routine that brings the platform back. Both
 * tell the popup through signals, and isMachineOpen keeps them from overlapping. The return ends
 * in OnReturned, whether it ran through or was skipped by a tap. The same code fits camera and
 * background to the screen, and a small controller switches the music with the machine.
 */
#include "features/carnival_catch/carnival_catch_level.h"

#include <algorithm>

#include "app/audio_manager.h"
#include "app/screen_id.h"
#include "engine/canvas/canvas.h"
#include "engine/core/application.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "features/carnival_catch/carnival_catch_signals.h"
#include "features/mini_games/mini_game_scene.h"
#include "features/mini_games/mini_game_signals.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace Game {

COMPONENT(CarnivalCatchLevel)
COMPONENT(CarnivalCatchGameplayController)

using Engine::Dispatch;

namespace {

/// What a wide screen shows of the world: the machine from its feet to the ears of the piggy on top.
constexpr float WideScreenHeight = 20;

}  // namespace

void CarnivalCatchGameplayController::OnCreate() {
  MiniGameGameplayController::OnCreate();
  Listen<CarnivalCatchMachineScreenUIRequested>([this] {
    if (CarnivalCatchEventRemoteConfig::CarnivalCatchEnableBackgroundMusic)
      MusicController::SetCurrentMenuAudioData(FindAudioData(MiniGameGameplayController::Music()));
  });
  Listen<CarnivalCatchMachineScreenExitRequested>([] { MusicController::SetCurrentMenuAudioData(nullptr); });
}

CarnivalCatchEventManager& CarnivalCatchLevel::Manager() const {
  return *Self().GetInParents<CarnivalCatchEventManager>();
}
MiniGameScene& CarnivalCatchLevel::Scene() const { return *Self().Get<MiniGameScene>(); }

void CarnivalCatchLevel::OnCreate() {
  MiniGameLevel::OnCreate();
  for (int i = 0; i < CarnivalCatchStageData::PiggyCount; ++i) {
    // The index is captured by value, because the handler outlives the loop.
    Listen(Platform().Partner(i).CardButton().Clicked, [this, i] { OnCardClicked(i); });
    Listen(Platform().Partner(i).AddButton().Clicked, [this] {
      if (!IsInFront()) return;
      Tutorial().OnInviting();
      UI::OpenScreen(UI::ScreenId::CarnivalCatchPlayerInvitePopup);
    });
  }
  Listen<Engine::ScreenResized>([this] {
    if (!IsRunning()) return;
    FitScreen();
    Tutorial().FitScreen();
    // The new camera size changes what lies outside the picture, so a platform that has moved out
    // must be placed again.
    if (isMachineOpen) Platform().StayOut(activePiggyIndex);
  });
  Listen<CarnivalCatchBotPiggyAppear>(&CarnivalCatchLevel::OnPartnerCame);
  Listen<CarnivalCatchMachineScreenExitRequested>([this](bool isFull) {
    // ReturnToPlatform clears isMachineOpen first, so a repeated exit request doesn't start a
    // second return.
    if (isMachineOpen) returning = StartRoutine(ReturnToPlatform(isFull));
  });
  Listen<MiniGamePointerClick>([this](Engine::Vec2) {
    // Only the return of a full piggy can be skipped, and not during the tutorial.
    if (isReturningFull && IsRunning() && Manager().IsTutorialCompleted()) returning = StartRoutine(SkipReturn());
  });
}

bool CarnivalCatchLevel::IsInFront() {
  return UI::UIFrame::Instance()->GetCurrentWindowId() == UI::ScreenId::CarnivalCatchGameplayPopup;
}

void CarnivalCatchLevel::StartLevel() {
  FitScreen();
  isMachineOpen = isReturningFull = false;
  ShowTickets(false);
  Machine().Hide();
  Platform().Initialize();
  Platform().SetInteractable(true);
  Tutorial().StartLevel();
}

void CarnivalCatchLevel::HaltLevel() {
  Tutorial().Halt();
  Machine().Hide();
}

float CarnivalCatchLevel::RoomBeside() {
  constexpr float HalfMachine = 5.4f, Least = 540;
  const Engine::Vec2 screen = Engine::ScreenCanvas::Get().Size();
  // The 20 world units of height fill the screen, so the machine's half takes 5.4 / 20 of the
  // screen's height. On 2560 x 1600 that leaves 1280 - 432 = 848. On 1080 x 1920 only about 22 are
  // left, less than 540, so the result is 0.
  const float room = screen.x / 2 - HalfMachine * screen.y / WideScreenHeight;
  return room < Least ? 0 : room;
}

// The platform stands between the time at the top and the tickets at the bottom. On lower screens it is smaller,
// and the evening behind it as large as it has to be. Wide ones have both at the sides, and their whole height for
// the machine.
void CarnivalCatchLevel::FitScreen() {
  constexpr float Above = 550, Below = 168, Middle = -2.15f, Height = 14.9f, FullScale = 100;
  const float screen = Engine::ScreenCanvas::Get().Size().y;
  const bool isWide = RoomBeside() > 0;
  // Canvas units for one world unit. A screen 1920 high has 1920 - 718 = 1202 left for 14.9 units,
  // about 80.7 each; from 2208 on the limit of 100 holds.
  const float scale = isWide ? screen / WideScreenHeight : std::min(FullScale, (screen - Above - Below) / Height);
  // Raising the camera lowers the platform into the middle of the free space. At 1920 this is
  // -2.15 + 191 / 80.7, about 0.22; at full scale it would be negative and becomes 0.
  const float raised = isWide ? 0 : std::max(0.f, Middle + (Above - Below) / 2 / scale);
  for (auto* eye : Self().AllInChildren<Engine::Camera>()) {
    eye->size = screen / 2 / scale;
    eye->Self().SetLocalPosition({0, raised, eye->Self().LocalPosition().z});
  }
  const Engine::Rect seen = Scene().LevelCamera().WorldRect();
  const Engine::Vec2 picture = background->Size();
  // The larger ratio covers the view in both directions, and the picture may stick out in the
  // other one. The cameras must have been set before, as the visible area is read from them.
  const float size = std::max(seen.width / picture.x, seen.height / picture.y);
  background->Self().SetLocalScale({size, size, 1});
  background->Self().SetPosition({0, seen.y + seen.height / 2, background->Self().Position().z});
}

// Partners

void CarnivalCatchLevel::OnPartnerCame(int partner) {
  if (!IsRunning() || isMachineOpen) return;
  Platform().Initialize();
  Platform().SetInteractable(true);
  Platform().Partner(partner).PlayAppearParticles();
  Tutorial().OnPartnerCame();
}

void CarnivalCatchLevel::OnCardClicked(int partner) {
  if (isMachineOpen || !IsInFront()) return;
  // A full piggy has no machine to open any more, so it only answers with its crown.
  if (Manager().IsComplete(Manager().Piggy(partner)))
    return Platform().Partner(partner).Piggy().PlayCrownJumpAnimation();
  activePiggyIndex = partner;
  isMachineOpen = true;
  PlaySound(AudioEnum::CC_ScreenChange);
  Tutorial().OnMachineOpened();
  // Sent before the machine opens, so that the popup can still read the points that the partner
  // has brought.
  Dispatch<CarnivalCatchMachineScreenUIRequested>(partner);
  Platform().MoveOutAnimation(partner, Machine().PiggySeat());
  Machine().Open(partner);
}

Engine::Task<> CarnivalCatchLevel::ReturnToPlatform(bool isFull) {
  isMachineOpen = false;
  isReturningFull = isFull;
  PlaySound(AudioEnum::CC_ScreenChange);
  Tutorial().OnMachineClosed();
  Machine().Close();
  co_await Platform().MoveInAnimation(activePiggyIndex, isFull);
  OnReturned();
}

Engine::Task<> CarnivalCatchLevel::SkipReturn() {
  // Stops ReturnToPlatform in the middle, so that OnReturned isn't reached twice. Initialize then
  // shows the final state at once.
  returning.Stop();
  isReturningFull = false;
  Platform().Initialize();
  Platform().SetInteractable(false);
  // This tap shall not open anything, too.
  co_await Engine::NextFrame{};
  OnReturned();
}

void CarnivalCatchLevel::OnReturned() {
  isReturningFull = false;
  Platform().SetInteractable(true);
  // The popup waits for one of these two signals to let the player leave again: the first brings
  // the claim button, the second only frees the buttons.
  if (Manager().IsCurrentEventCompleted())
    Dispatch<CarnivalCatchChestGlassDissolved>();
  else
    Dispatch<CarnivalCatchPlatformMoveInCompleted>();
}

}  // namespace Game
