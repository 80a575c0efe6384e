#include "events/tournament/tournament_list.h"

#include "engine/canvas/layout.h"
#include "engine/data/register.h"
#include "events/tournament/tournament_manager.h"
#include "events/tournament/tournament_list_item.h"

namespace UI {

COMPONENT(TournamentList)

void TournamentList::OnCreate() { Listen(scrollRect->ValueChanged, &TournamentList::PlaceOwnRow); }

void TournamentList::Show(const Game::TournamentManagerBase& tournament) {
  const auto& attendants = tournament.GetAttendants();
  while (items.size() < attendants.size())
    items.emplace_back(row.Build<TournamentListItem>(scrollRect->Content()));
  for (std::size_t i = 0; i < items.size(); ++i) {
    items[i]->Self().SetActive(i < attendants.size());
    if (i >= attendants.size()) continue;
    const Game::TournamentAttendantBase& who = *attendants[i];
    const Game::ChestData* reward = tournament.GetRewardByRank(who.Rank);
    items[i]->Show(who, reward);
    if (!who.IsPlayer()) continue;
    playerPlace = i;
    ownRow->Show(who, reward);
  }
  Engine::RebuildLayout(*scrollRect->Content());
  PlaceOwnRow();
}

void TournamentList::ScrollToPlayer() {
  if (playerPlace < items.size()) scrollRect->ScrollTo(items[playerPlace]->Self());
  PlaceOwnRow();
}

void TournamentList::PlaceOwnRow() {
  if (playerPlace >= items.size()) return ownRow->Self().SetActive(false);
  const Engine::Object& view = scrollRect->Viewport();
  Engine::Object& own = ownRow->Self();
  const float height = own.Size().y;
  const Engine::Rect shown = view.LocalRect();
  const Engine::Vec3 place = items[playerPlace]->Self().Position(), middle = view.Position();
  const float scale = view.ToWorld().ApplyDirection({0, 1}).y;
  const float y = (place.y - middle.y) / scale;
  const float lowest = shown.y + height / 2, highest = shown.y + shown.height - height / 2;
  own.SetActive(y < lowest || y > highest);
  const float edge = y < lowest ? 0.f : 1.f;
  own.SetAnchors({0.5f, edge}, {0.5f, edge});
  own.SetPivot({0.5f, edge});
  own.SetAnchoredPosition({0, 0});
}

std::vector<TournamentListItem*> TournamentList::VisibleItems() const {
  std::vector<TournamentListItem*> visible;
  for (const auto& item : items)
    if (item->Self().IsActive() && scrollRect->IsVisible(item->Self())) visible.push_back(item.Get());
  if (ownRow->Self().IsActive()) visible.push_back(ownRow.Get());
  return visible;
}

}  // namespace UI
