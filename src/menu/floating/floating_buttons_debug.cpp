/*
 * Offers two debug actions for the home panel. The first fills both columns with sample buttons
 * built straight from the template, then gives the layout the new counts. The second plays the
 * earn sequence with made-up amounts on the earnable buttons it finds under the screen canvas.
 */
#include <span>

#include "app/time_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/image.h"
#include "engine/data/reference_types.h"
#include "engine/data/template.h"
#include "engine/shell/debug_options.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_parts.h"
#include "menu/menu_layout_controller.h"

namespace UI {
namespace {

// One made-up button: the name of its sprite, the hours until its timer ends (1.4 is 84 minutes)
// and the count for its mark, which 0 hides.
struct Sample {
  const char* picture;
  double hours;
  int news;
};

// Each side lists six samples too, so even an empty column can be filled to this number.
constexpr int Most = 6;

/// Adds to a column until no more fit in.
void Fill(Engine::Object& column, FloatingButtonSide side, std::span<const Sample> samples) {
  int seen = 0;
  // Hidden children don't count, as they take no place in the column.
  for (const auto& child : column.Children()) seen += child->IsActive();
  for (const Sample& sample : samples) {
    // With four active buttons the first two samples are added and the third ends the loop. A full
    // column gets nothing, so repeating the action adds no more.
    if (seen++ >= Most) return;
    Engine::Object& button = Engine::Template::Load("floating/button").Build(&column);
    // Being active, it is counted when the column is filled again.
    button.SetActive(true);
    button.Find("Icon")->Get<Engine::Image>()->SetSprite(Engine::Named<Engine::Sprite>::Find(sample.picture));
    auto& notifier = *button.GetInChildren<FloatingButtonNotifier>();
    notifier.SetSide(side);
    notifier.Apply(NotifierData::WithCount(sample.news));
    button.GetInChildren<FloatingButtonFooterController>()->Apply(
        FooterData::WithTimer(Game::TimeManager::GetSystemTime() + Engine::TimeSpan::Hours(sample.hours), false));
  }
}

/// How the home panel looks when everything runs at once. The pictures do nothing, and stay until the next start.
const Engine::DebugAction fill("Menu", "FillFloatingButtons", [] {
  static const Sample left[] = {{"icon_race", 1.4, 0},     {"icon_hat_race", 28, 0}, {"icon_balloon_ride", 53, 1},
                                {"icon_mission_1", 80, 2}, {"icon_cauldron", 52, 0}, {"icon_search", 26, 0}};
  static const Sample right[] = {{"icon_pass_default", 294, 3}, {"icon_chain", 102, 0}, {"icon_adventure", 41, 0},
                                 {"icon_no_ads", 6, 0},         {"icon_pack", 6, 0},    {"icon_claw", 30, 0}};
  auto* layout = Engine::ScreenCanvas::Get().Self().GetInChildren<MenuLayoutController>();
  if (!layout) return;
  Fill(*layout->LeftColumn(), FloatingButtonSide::Left, left);
  Fill(*layout->RightColumn(), FloatingButtonSide::Right, right);
  layout->UpdateLayout(Most, Most);
});

/// Whatever can be earned for the buttons that are seen flies into them.
const Engine::DebugAction earn("Menu", "EarnForFloatingButtons", [] {
  for (auto* button : Engine::ScreenCanvas::Get().Self().AllInChildren<EarnableFloatingButtonBase>()) {
    // Made anew for each button, so that no two sequences share their data.
    const auto earned = std::make_shared<FloatingProgressAnimData>();
    earned->ProgressAmount = earned->ProgressParticleAmount = 3;
    earned->NewMultiplier = 2;
    button->PlayEarnSequence(earned);
  }
});

}  // namespace
}  // namespace UI
