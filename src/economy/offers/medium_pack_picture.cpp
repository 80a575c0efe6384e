/*
 * Picks the sprite by the place of the offered pack in the rising order of prices; without a
 * manager or for an unknown product it is the Detective one.
 */
#include "economy/offers/medium_pack_picture.h"

#include "economy/offers/medium_pack_offer_manager.h"
#include "engine/canvas/image.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(MediumPackPicture)

void MediumPackPicture::ShowCurrent() {
  const auto* offer = Game::MediumPackOfferManager::Instance();
  const auto pack = offer ? Game::MediumPackOfferManager::PackOf(offer->OfferProductId()) : std::nullopt;
  const auto index = static_cast<std::size_t>(pack.value_or(Game::MediumPackType::Detective));
  // With fewer sprites than packs the image stays as it was.
  if (index < packs.size()) Self().Get<Engine::Image>()->SetSprite(packs[index]);
}

}  // namespace UI
