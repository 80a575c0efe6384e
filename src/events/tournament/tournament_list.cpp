/*
 * Turns the ranked attendants of a tournament into row data for the scroll list and notes which
 * row is the player's, so that a later jump needs no new search. Show has to run before
 * ScrollToPlayer, which does nothing while that row is unknown.
 */
#include "events/tournament/tournament_list.h"

#include "engine/data/register.h"
#include "events/tournament/tournament_list_item.h"
#include "events/tournament/tournament_manager.h"
#include "ui/lists/optimized_scroll_rect.h"

namespace UI {

COMPONENT(TournamentList)

void TournamentList::Show(const Game::TournamentManagerBase& tournament) {
  ScrollViewEntries entries;
  // Forgets the row of the last call; it stays -1 if nobody here is the player.
  playerPlace = -1;
  for (const auto& who : tournament.GetAttendants()) {
    if (who->IsPlayer()) playerPlace = static_cast<int>(entries.size());
    entries.push_back(std::make_shared<TournamentListItemData>(*who, tournament.GetRewardByRank(who->Rank)));
  }
  scrollRect->UpdateData(std::move(entries), false, playerPlace);
}

void TournamentList::ScrollToPlayer() {
  if (playerPlace >= 0) scrollRect->SetItemPositionFromItemIndex(playerPlace, TargetPosition::Center);
}

std::vector<TournamentListItem*> TournamentList::VisibleItems() const {
  std::vector<TournamentListItem*> visible;
  for (OptimizedScrollViewItem* row : scrollRect->VisibleItems())
    visible.push_back(static_cast<TournamentListItem*>(row));
  return visible;
}

}  // namespace UI
