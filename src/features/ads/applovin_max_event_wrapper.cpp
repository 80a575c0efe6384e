/*
 * Passes shop visits, booster use, story level starts and wins, and changes of health and gold on
 * to the advertising network as named events. OnCreate subscribes to the game's signals; the
 * handlers pick what counts and hand it to SendEvent, which checks the remote switch and puts the
 * sending off through AfterSaving. An event that comes while the switch is off isn't kept for
 * later.
 */
#include <boost/describe/class.hpp>

#include "app/analytics/diff_event_payload.h"
#include "app/global_save_data.h"
#include "app/level_result.h"
#include "app/remote_config.h"
#include "app/signals.h"
#include "engine/core/component.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "level/core/booster_signals.h"
#include "level/core/gameplay_signals.h"
#include "sdk/ads/ad_manager.h"
#include "sdk/core/after_saving.h"
#include "sdk/core/marketing_sdk.h"
#include "ui/frame/ui_signals.h"

namespace Game {
namespace {

/// Tells the network that chooses the advertisements a few things that happen in the game, where the remote values
/// want it.
class ApplovinMaxEventWrapper : public Engine::Component {
 public:
  BOOST_DESCRIBE_CLASS(ApplovinMaxEventWrapper, (), (), (), ())

 protected:
  void OnCreate() override {
    Listen<UI::StoreOpened>([] { SendEvent("game_shop_enter"); });
    Listen<OnBoosterExecuted>([] { SendEvent("use_prop"); });
    Listen<LevelPrepared>([](GameBaseType type) {
      if (IsStory(type)) SendEvent("level_start", Level());
    });
    Listen<Common::GameplayFinishedCompletely>([](const LevelResultDataContainer& result) {
      if (!result.isSuccess || !IsStory(result.gameBaseType)) return;
      SendEvent("level_complete", Level());
      // A won tutorial sends two events, level_complete and then this one without a value; a lost
      // level sends none.
      if (result.gameBaseType == GameBaseType::StoryBasedTutorial) SendEvent("tutorial_complete");
    });
    Listen<Common::ItemDiff>(&OnItemDiff);
  }

 private:
  static bool IsStory(GameBaseType type) {
    return type == GameBaseType::StoryBased || type == GameBaseType::StoryBasedTutorial;
  }
  static std::string Level() { return Engine::ToText(GlobalSaveData::Level.Amount()); }

  static void OnItemDiff(const DiffEventPayload& diff) {
    if (diff.DiffItemId == DiffItemId::health && diff.LastValue == 1 && diff.DiffType == DiffType::Sink)
      SendEvent("energy_depleted");
    // DiffType isn't looked at here, so gold gained and gold spent both send it.
    if (diff.DiffItemId == DiffItemId::gold)
      SendEvent("virtual_resource_transaction", Engine::ToText(diff.ItemAmount));
  }

  static void SendEvent(const std::string& name, const std::string& value = {}) {
    if (!RemoteConfig::ApplovinMaxEventsEnabled) return;
    // The lambda holds copies of both texts, as the references may be gone by the time it runs.
    SDK::AfterSaving([name, value] {
      if (auto* ads = SDK::MarketingSDK::Ads()) ads->SendEvent(name, value);
    });
  }
};
COMPONENT(ApplovinMaxEventWrapper)

}  // namespace
}  // namespace Game
