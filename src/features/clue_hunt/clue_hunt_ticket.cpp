/*
 * Registers the hunt's ticket through two constants: one ties the item to its field in the global
 * save data, its item id and its menu operation, the other to the floating button it flies into.
 */
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_type.h"

namespace Game {
namespace {

const KnownItem tickets({ConsumableItemType::ClueHuntTicket, &GlobalSaveData::ClueHuntTicket,
                         DiffItemId::clue_hunt_ticket, MenuOperationType::ClueHuntTicket});
const UI::FliesIntoButton earned({"ClueHuntMenuRewardsController", UI::FloatingButtonType::ClueHuntEvent,
                                  &UI::RewardPriorities::ClueHuntTicket, ConsumableItemType::ClueHuntTicket});

}  // namespace
}  // namespace Game
