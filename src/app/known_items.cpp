/*
 * Ties each item to its place in the save: a static KnownItem joins an item type with the address
 * of a GlobalSaveData member and a DiffItemId. Nothing here refers to these objects by name, so
 * all they bring about happens in their constructors, during static initialisation.
 */
#include "app/global_save_data.h"
#include "app/item_description.h"

// The items that belong to no feature.

namespace Game {
namespace {

// What is handed over is the member's address, not its amount, so later changes of the amount need
// no new entry.
const KnownItem gold({ConsumableItemType::Gold, &GlobalSaveData::Gold, DiffItemId::gold,
                      MenuOperationType::GoldProcess});
const KnownItem health({ConsumableItemType::Health, &GlobalSaveData::Health, DiffItemId::health,
                        MenuOperationType::UnlimitedHealth});
const KnownItem skipIt({ConsumableItemType::SkipIt, &GlobalSaveData::SkipIt, DiffItemId::skip_it,
                        MenuOperationType::SkipItTicket});
// From here to the multiplier no menu operation is named, so that value is left to its default.
const KnownItem hint({ConsumableItemType::HintBooster, &GlobalSaveData::HintBooster, DiffItemId::hint_booster});
const KnownItem eraser({ConsumableItemType::EraserBooster, &GlobalSaveData::EraserBooster,
                        DiffItemId::eraser_booster});
const KnownItem autoSeat({ConsumableItemType::AutoSeatBooster, &GlobalSaveData::AutoSeatBooster,
                          DiffItemId::auto_seat_booster});
const KnownItem bonusLife({ConsumableItemType::BonusLifeBooster, &GlobalSaveData::BonusLifeBooster,
                           DiffItemId::bonus_life_booster});
const KnownItem multiplier({ConsumableItemType::MultiplierBooster, &GlobalSaveData::MultiplierBooster,
                            DiffItemId::multiplier_booster});

// Progress items put a ProgressItemType where the ones above have a ConsumableItemType.
const KnownItem level({ProgressItemType::StoryLevel, &GlobalSaveData::Level, DiffItemId::level,
                       MenuOperationType::LevelChestProgress});
const KnownItem star({ProgressItemType::Star, &GlobalSaveData::Star, DiffItemId::star,
                      MenuOperationType::StarChestProgress});

}  // namespace
}  // namespace Game
