#include <algorithm>

#include "app/app_manager.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/race/race_look.h"
#include "features/race/race_manager.h"
#include "features/race/race_signals.h"
#include "ui/frame/popup_base.h"
#include "ui/profile/player_figure.h"
#include "ui/widgets/custom_button.h"

namespace UI {

using Game::RaceManager;
using Save = Game::RaceSaveData;

/// How the race ended for the player: on the podium with a prize, or as a kind word. Each has a template of its
/// own. Whoever leaves it is given what there was.
class RaceEndPopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    Listen(claimButton->Clicked, &RaceEndPopup::OnCloseClicked);
  }

  void On_UIOpen() override {
    if (IsSeenAgain()) return;
    if (!RaceManager::IsRaceFinished()) return UI_Close();  // taken by the race's own popup meanwhile
    Engine::Dispatch<Game::RaceFinished>();
    claimButton->SetInteractable(true);
    const int rank = RaceManager::GetRank();
    if (infoText) infoText->SetTerm(infoTerm, {{"RACE_RANK", std::to_string(rank)}});
    for (std::size_t i = 0; i < figures.size() && i < Save::sortedAttendantInfos.size(); ++i)
      figures[i]->SetSprite(FigureOf(LookOf(Save::sortedAttendantInfos[i]).avatarId));
    if (rewardAmount) ShowRacePrize(rank, *rewardIcon, *rewardAmount);
  }

  void OnCloseClicked() override {
    claimButton->SetInteractable(false);
    Engine::Dispatch<Game::RaceRewardClaimed>(RaceManager::GetRank());
    Game::AppManager::GetManager<RaceManager>()->FinishRaceWithoutReward();
    PopupBase::OnCloseClicked();
  }

 private:
  Engine::Ref<CustomButtonWithText> claimButton;
  Engine::Ref<Engine::Text> infoText, rewardAmount;
  std::string infoTerm;
  Engine::Ref<Engine::Image> rewardIcon;
  /// Those on the podium, the winner first.
  std::vector<Engine::Ref<Engine::Image>> figures;
  BOOST_DESCRIBE_CLASS(RaceEndPopup, (PopupScreen), (), (),
                       (claimButton, infoText, rewardAmount, infoTerm, rewardIcon, figures))
};

COMPONENT(RaceEndPopup)

}  // namespace UI
