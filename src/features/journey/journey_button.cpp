#include "app/app_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/core/object.h"
#include "engine/data/register.h"
#include "features/journey/journey_manager.h"
#include "features/journey/journey_signals.h"
#include "features/journey/journey_ui_controller.h"
#include "ui/widgets/custom_button.h"

namespace UI {

/// Leads to the list of places. It is there as soon as the first place is shown, with a mark while a new one waits.
class JourneyButton : public Engine::Component {
 protected:
  void OnCreate() override {
    Listen(button->Clicked, [] {
      Engine::Dispatch<Common::ClickAnalyticsSignal>(ScreenId::HomePanel, "journey_button");
      if (auto* journey = Game::AppManager::GetManager<JourneyUIController>()) journey->OnJourneyButtonClicked();
    });
    const auto refresh = [this] { Refresh(); };
    Listen<Game::JourneyModeInitialized>(refresh);
    Listen<Game::JourneyItemUnlockedAndCached>(refresh);
    Listen<Game::JourneyItemSelected>(refresh);
    Listen<Common::DisplayMenu>(refresh);  // it may have been given up
    Refresh();
  }

 private:
  void Refresh() {
    const auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
    button->Self().SetActive(journey && journey->Available());
    newPlaceMark->SetActive(!Game::JourneySaveData::_currentlyAnimatableUnlockedItemId.empty());
  }

  Engine::Ref<CustomButton> button;
  Engine::Ref<Engine::Object> newPlaceMark;
  BOOST_DESCRIBE_CLASS(JourneyButton, (), (), (), (button, newPlaceMark))
};

COMPONENT(JourneyButton)

}  // namespace UI
