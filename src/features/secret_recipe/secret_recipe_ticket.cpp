/*
 * Describes the event's ticket to the rest of the game with two file-local constants: one ties the
 * item type to its saved field, item id and menu operation, the other to its floating button.
 */
#include "app/global_save_data.h"
#include "app/item_description.h"
#include "menu/floating/earned_rewards_controller.h"
#include "menu/floating/floating_button_type.h"

namespace Game {
namespace {

const KnownItem tickets({ConsumableItemType::SecretRecipeTicket, &GlobalSaveData::SecretRecipeTicket,
                         DiffItemId::secret_recipe_ticket, MenuOperationType::SecretRecipeTicket});
const UI::FliesIntoButton earned({"SecretRecipeMenuRewardsController", UI::FloatingButtonType::SecretRecipeEvent,
                                  &UI::RewardPriorities::SecretRecipeTicket,
                                  ConsumableItemType::SecretRecipeTicket});

}  // namespace
}  // namespace Game
