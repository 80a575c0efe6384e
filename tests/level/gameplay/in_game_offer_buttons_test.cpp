/*
 * Builds the offer buttons straight onto the canvas and clicks them in a running game. The button
 * for no advertisements shows itself only once its manager is unlocked; its popup pauses the level
 * when it opens and lets it go on when it closes. The store button is checked only for opening its
 * popup.
 */
#include "level/gameplay/in_game_offer_buttons.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "app/screen_id.h"
#include "economy/store/no_ads_manager.h"
#include "engine/canvas/canvas.h"
#include "engine/data/template_plan.h"
#include "level/core/gameplay_signals.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"

namespace UI {
namespace {

TEST(InGameOfferButtons, TheLevelStandsStillMeanwhile) {
  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  Engine::Object& screen = Engine::ScreenCanvas::Get().Self();
  std::string told;
  Engine::Owner listener;
  // Both signals go into one string, so a missing, doubled or swapped one changes the text.
  listener.Listen<Game::PauseReasonOccur>([&] { told += "pause "; });
  listener.Listen<Game::UnPause>([&] { told += "on"; });

  auto* noAds = Engine::Template::Load("gameplay/no_ads_button").Build<InGameNoAdsButton>(&screen);
  // Shown too early on purpose: before the unlocking it has to stay hidden.
  noAds->Show();
  EXPECT_FALSE(noAds->Self().IsActive());
  Game::NoAdsManager::Instance()->Unlock();
  noAds->Show();
  ASSERT_TRUE(noAds->Self().IsActive());
  noAds->Clicked();
  game.world.Run(1);
  ASSERT_TRUE(UIFrame::Instance()->IsScreenOpened(ScreenId::NoAdsPopup));
  EXPECT_EQ(told, "pause ");
  UIFrame::Instance()->GetScreen(ScreenId::NoAdsPopup)->Self().Find("CloseButton")->Get<CustomButton>()->Clicked();
  game.world.Run(1);
  EXPECT_EQ(told, "pause on");

  Engine::ReadTemplateText(R"({"components": {"StoreButton": {}}})").Build<CustomButton>(&screen)->Clicked();
  game.world.Run(1);
  EXPECT_TRUE(UIFrame::Instance()->IsScreenOpened(ScreenId::StorePopup));
}

}  // namespace
}  // namespace UI
