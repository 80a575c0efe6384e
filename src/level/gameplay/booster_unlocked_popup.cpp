/*
 * Presents a newly usable booster: the properties choose its picture, name and description, an
 * opening that isn't a repeat plays a sound and saves two flags, and the button closes the popup
 * and signals which booster it was.
 */
#include "level/gameplay/booster_unlocked_popup.h"

#include "app/audio_manager.h"
#include "app/introductions.h"
#include "app/item_sprites.h"
#include "app/localization_helper.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "level/core/booster_manager.h"
#include "level/core/gameplay_signals.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(BoosterUnlockedPopup)

using Saved = Game::BoosterSystemSaveData;

// Marks these boosters as announced without opening the popup; unlike an opening, it leaves the
// tutorial flag alone.
const Game::Introduction introduction([] {
  using Game::BoosterType;
  for (const BoosterType type :
       {BoosterType::Hint, BoosterType::Eraser, BoosterType::BonusLife, BoosterType::AutoSeat})
    Saved::SetBoosterUnlockNotifyStatus(type, true);
});

void BoosterUnlockedPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(claimedButton->Clicked, [this] {
    // Copied before closing, since the signal afterwards still has to name the booster.
    const Game::BoosterType type = Properties().boosterType;
    UI_Close();
    Engine::Dispatch<Game::BoosterUnlockPopupClosed>(type);
  });
}

void BoosterUnlockedPopup::OnPropertiesSet() {
  using Texts = Game::LocalizationHelper;
  const Game::BoosterType type = Properties().boosterType;
  boosterImage->SetSprite(Game::ItemSprite(Game::ToConsumableItemType(type)));
  boosterNameLocalization->SetTerm(Texts::GetBoosterNameTerm(type));
  descriptionItemLocalization->SetTerm(Texts::GetBoosterUnlockDescTerm(type));
}

void BoosterUnlockedPopup::On_UIOpen() {
  // A repeated showing skips the base opening too, and doesn't set the tutorial flag again.
  if (IsSeenAgain()) return;
  PopupBase::On_UIOpen();
  Game::PlaySound(Game::AudioEnum::FeatureUnlock);
  Saved::SetBoosterUnlockNotifyStatus(Properties().boosterType, true);
  Saved::SetIsTutorialStartedAndNotCompleted(Properties().boosterType, true);
}

}  // namespace UI
