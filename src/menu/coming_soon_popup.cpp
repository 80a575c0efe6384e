/*
 * Fits the card to what the game can offer: another message when no daily challenge collection is
 * found, and a shorter card without its button when the player can't contact anyone.
 */
#include "menu/coming_soon_popup.h"

#include "app/collection_source.h"
#include "app/contact_us.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(ComingSoonPopup)

void ComingSoonPopup::OnCreate() {
  PopupBase::OnCreate();
  if (!Game::ICollectionSource::Find(Game::CollectionElementUnlockType::DailyChallenge))
    message->Get<Engine::Text>()->SetTerm("Menu/StoryOver");  // no daily puzzle helps to pass the time
  contactUsButton->Self().SetActive(Game::CanContactUs());
  if (!Game::CanContactUs()) {  // the words are the last thing on the card then
    constexpr float ContactRoom = 170;
    body->SetSize(body->Size() - Engine::Vec2(0, ContactRoom));
    // Where the message stretches with the body, this gives back the 170 that the body has lost,
    // so its height stays; the position then goes down by half of that, 85.
    message->SetSizeDelta(message->SizeDelta() + Engine::Vec2(0, ContactRoom));
    message->SetAnchoredPosition(message->AnchoredPosition() - Engine::Vec2(0, ContactRoom / 2));
  }
  Listen(contactUsButton->Clicked, [this] {
    Engine::Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), "contact_us_button");
    Game::ShowContactUs("seat_league_coming_soon");
  });
}

}  // namespace UI
