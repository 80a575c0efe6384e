#include "menu/coming_soon_popup.h"

#include "app/contact_us.h"
#include "app/signals.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ComingSoonPopup)

void ComingSoonPopup::OnCreate() {
  PopupBase::OnCreate();
  contactUsButton->Self().SetActive(Game::CanContactUs());
  Listen(contactUsButton->Clicked, [this] {
    Engine::Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), "contact_us_button");
    Game::ShowContactUs("seat_league_coming_soon");
  });
}

}  // namespace UI
