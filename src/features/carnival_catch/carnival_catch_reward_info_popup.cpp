/*
 * Writes the limits and the free spin's chance from the remote config into the popup's text at
 * each opening, so it shows the values of that moment. The button beside it opens the popup on a
 * click.
 */
#include "features/carnival_catch/carnival_catch_reward_info_popup.h"

#include "app/screen_id.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/carnival_catch/carnival_catch_event_data.h"
#include "ui/frame/screen_requests.h"

namespace UI {

COMPONENT(CarnivalCatchRewardInfoPopup)
COMPONENT(CarnivalCatchRewardInfoButton)

void CarnivalCatchRewardInfoPopup::On_UIOpen() {
  using Config = Game::CarnivalCatchEventRemoteConfig;
  // Fills one named placeholder of the text. The gold limit is a list of which the first entry is
  // shown, so it mustn't be empty.
  const auto set = [this](std::string_view name, int value) { text->SetParameter(name, std::to_string(value)); };
  set("GOLD_COUNTER", Config::GoldMaxLimit().front());
  set("GREEN_COUNTER", Config::CarnivalCatchGreenMaxLimit);
  set("PLAT_COUNTER", Config::CarnivalCatchPlatinumMaxLimit);
  set("FREE_PERC", Config::CarnivalCatchToyPossibilityFreeSpin);
  set("FREE_LIMIT", Config::CarnivalCatchFreeManipulationLimit);
}

void CarnivalCatchRewardInfoButton::OnClicked() {
  CustomButtonWithText::OnClicked();
  OpenScreen(ScreenId::CarnivalCatchRewardInfoPopup);
}

}  // namespace UI
