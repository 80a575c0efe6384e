/*
 * Describes the ticket in two constants: as an item with its save field, and as a reward that
 * belongs to the event's floating button. Nothing here reads them afterwards; constructing them is
 * the whole work.
 */
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_type.h"

namespace Game {
namespace {

const KnownItem tickets({ConsumableItemType::BrickBreakerTicket, &GlobalSaveData::BrickBreakerTicket,
                         DiffItemId::brickbreaker_ticket, MenuOperationType::BrickBreakerTicket});
const UI::FliesIntoButton earned({"BrickBreakerMenuRewardsController", UI::FloatingButtonType::BrickBreakerEvent,
                                  &UI::RewardPriorities::BrickBreakerTicket,
                                  ConsumableItemType::BrickBreakerTicket});

}  // namespace
}  // namespace Game
