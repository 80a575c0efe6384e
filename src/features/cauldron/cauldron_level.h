#pragma once

#include "features/cauldron/cauldron_event_manager.h"
#include "features/cauldron/cauldron_row.h"
#include "features/mini_games/mini_game_gameplay_controller.h"

namespace Engine {
class Image;
class SpriteRenderer;
}  // namespace Engine
namespace UI {
class DashedProgressBar;
class MiniGameRewardPresenter;
}  // namespace UI

namespace Game {

class CauldronObject;
class CauldronRowController;
class CauldronTutorialController;
class MiniGameScene;

/// The cauldron's level: what the player taps goes into the row, a full row is judged, a right one turns the page.
/// What is saved has always moved on already when this shows it, so the level can be left at any moment.
class CauldronLevel : public MiniGameLevel {
 public:
  void StartLevel() override;
  void HaltLevel() override;

  // For the explanations
  CauldronRowController& Rows() const { return *rowController; }
  CauldronRow& InputRow() const { return *inputRow; }
  MiniGameScene& Scene() const;
  CauldronEventManager& Manager() const;
  Engine::Object& RewardBar() const { return *rewardBar; }
  Engine::Object& TicketCounter() const { return *ticketCounter; }
  void AllowInput(bool to) const;

 protected:
  void OnCreate() override;

 private:
  using Item = Engine::Ref<CauldronRowItem>;

  void FitScreen();
  void ShowProgress(bool withAnimation) const;
  /// The stools and who sits on them; the input row grows when it comes anew.
  void FillInputRow(const std::vector<std::string>& ids);
  Engine::Task<> RefillInputRow(std::vector<std::string> ids);

  void OnItemTapped(const Item& item);
  Engine::Task<> Select(Item item);
  Engine::Task<> ExplainRepeated(Item item, int slot, int triedRow);
  void Unselect(Item item);
  /// Pulled down too far, it lies behind the shelf.
  bool IsAboveShelf(const CauldronRow& row) const;
  bool CanPay() const;

  Engine::Task<> ShowVerdict(EvaluationResult result, int page);
  Engine::Task<> ReturnItems();
  Engine::Task<> WaitForInterstitial();
  Engine::Task<> Reveal(Engine::Ref<CauldronRow> row, std::vector<bool> isCorrect);
  Engine::Task<> GoOnWithNewRow(Engine::Ref<CauldronRow> judged);
  Engine::Task<> FinishPage(int page);
  Engine::Task<> ShowPrize();
  /// A tap shows the prize at once, and the next tap what comes after it.
  Engine::Task<> SkipPage();
  Engine::Task<> FlyToBook();
  Engine::Task<> BeginNextPage();
  Engine::Task<> FinishEvent();

  const CauldronVisualSettings* visualSettings = nullptr;
  Engine::Ref<CauldronRowController> rowController;
  Engine::Ref<CauldronRow> inputRow;
  Engine::Ref<CauldronObject> book;
  Engine::Ref<CauldronTutorialController> tutorialController;
  Engine::Ref<UI::MiniGameRewardPresenter> rewardPresenter;
  Engine::Ref<Engine::SpriteRenderer> inputBackgroundRenderer, completedDarken;
  Engine::Ref<Engine::Object> rewardBar, ticketCounter, cat;
  Engine::Ref<UI::DashedProgressBar> progressBar;
  Engine::Ref<Engine::Image> chestImage;

  float darkenAlpha = 0;
  /// A page that was won is being shown, and its prize was.
  bool isFinishingPage = false, isPrizeShown = false;
  BOOST_DESCRIBE_CLASS(CauldronLevel, (MiniGameLevel), (), (),
                       (visualSettings, rowController, inputRow, book, tutorialController, rewardPresenter,
                        inputBackgroundRenderer, completedDarken, rewardBar, ticketCounter, cat, progressBar,
                        chestImage))
};

/// There is something to go on with when the row can be filled.
class CauldronGameplayController : public MiniGameGameplayController {
 protected:
  int TicketsToPlayOn() const override;
  BOOST_DESCRIBE_CLASS(CauldronGameplayController, (MiniGameGameplayController), (), (), ())
};

}  // namespace Game
