/*
 * Makes the funfair's ticket known to the app through two static objects: one ties the item to its
 * saved count and its menu operation, the other lets earned tickets fly into the event's floating
 * button.
 */
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_type.h"

namespace Game {
namespace {

const KnownItem tickets({ConsumableItemType::CarnivalCatchTicket, &GlobalSaveData::CarnivalCatchTicket,
                         DiffItemId::carnival_catch_ticket, MenuOperationType::CarnivalCatchTicket});
const UI::FliesIntoButton earned({"CarnivalCatchMenuRewardsController", UI::FloatingButtonType::CarnivalCatchEvent,
                                  &UI::RewardPriorities::CarnivalCatchTicket,
                                  ConsumableItemType::CarnivalCatchTicket});

}  // namespace
}  // namespace Game
