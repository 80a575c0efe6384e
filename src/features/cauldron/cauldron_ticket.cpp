#include "app/global_save_data.h"
#include "app/item_description.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_type.h"

namespace Game {
namespace {

const KnownItem tickets({ConsumableItemType::CauldronTicket, &GlobalSaveData::CauldronTicket,
                         DiffItemId::cauldron_ticket, MenuOperationType::CauldronTicket});
const UI::FliesIntoButton earned({"CauldronMenuRewardsController", UI::FloatingButtonType::CauldronEvent,
                                  &UI::RewardPriorities::CauldronTicket, ConsumableItemType::CauldronTicket});

}  // namespace
}  // namespace Game
