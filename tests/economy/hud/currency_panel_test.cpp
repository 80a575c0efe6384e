/*
 * Checks how amounts are written, which parts of the currency panel show, and that its coins end
 * at the saved amount. Screens ask for parts by a signal or through a CurrencyPanelRequest. The
 * latest request decides what shows, and taking it back brings out the one below. The fixture
 * starts a whole game, shows the panel and reads it as a player would, by visible parts and shown
 * text. Rewards are saved at once, while the panel follows later with coins that fly, so the test
 * compares the two at several moments.
 */
#include "economy/hud/currency_panel.h"
#include "economy/skip_it_save_data.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/item_types.h"
#include "app/played_game.h"
#include "app/player_health_remote_configs.h"
#include "app/rewards.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/hud/display_option.h"
#include "engine/canvas/text.h"
#include "engine/core/object.h"
#include "support/own_folder.h"
#include "ui/frame/ui_frame.h"
#include "ui/frame/ui_signals.h"

namespace UI {
namespace {

using Engine::Dispatch;
using Game::GlobalSaveData;
using Item = CurrencyPanelItem;

TEST(DisplayOption, WritesAmounts) {
  // Abbreviations have up to three decimals and no zeros at the end: 1,050 is 1.05K and
  // 3,000,000,000 is 3B. Below a thousand nothing is shortened. The largest amounts don't fit into
  // 32 bits.
  const struct {
    std::int64_t amount;
    DisplayOption option;
    const char* text;
  } cases[] = {
      {0, DisplayOption::Comma, "0"},
      {0, DisplayOption::Abbreviation, "0"},
      {999, DisplayOption::Comma, "999"},
      {1'234'567, DisplayOption::Comma, "1,234,567"},
      {123'456, DisplayOption::Dot, "123.456"},
      {3'000'000'000, DisplayOption::Number, "3000000000"},
      {999, DisplayOption::Abbreviation, "999"},
      {1'500, DisplayOption::Abbreviation, "1.5K"},
      {1'050, DisplayOption::Abbreviation, "1.05K"},
      {2'500'000, DisplayOption::Abbreviation, "2.5M"},
      {3'000'000'000, DisplayOption::Abbreviation, "3B"},
      {2'147'483'648, DisplayOption::Abbreviation, "2.147B"},
  };
  for (const auto& [amount, option, text] : cases) EXPECT_EQ(ToDifferentDisplayOption(amount, option), text);
}

class CurrencyPanelTest : public testing::Test {
 protected:
  CurrencyPanelTest() {
    Game::SkipItSaveData::isVideoKnown = true;
    // The folder and the game are members and therefore ready here; without the game there would
    // be no UIFrame to ask.
    bar = &UIFrame::Instance()->GetScreen(ScreenId::CurrencyPanel)->Self();
    UIFrame::Instance()->ShowPanel(ScreenId::CurrencyPanel);
  }
  // Without a parent the panel stays where it is at home.
  static void Ask(ScreenId from, Item parts, Engine::Object* parent = nullptr) {
    Dispatch<UpdateCurrencyPanelVisibility>(UpdateCurrencyPanelInfo{from, parts, parent, parts});
  }
  // The first letter of each visible part in a fixed order, so "PLCZS" means that all five show.
  std::string Parts() const {
    std::string shown;
    for (const char* part : {"Profile", "Lives", "Coins", "ZiriZas", "Settings"})
      if (bar->Find(part)->IsActive()) shown += part[0];
    return shown;
  }
  // What the panel shows at this moment, which may lag behind the saved amount.
  std::string Coins() const { return bar->Find("Coins")->Find("Amount")->Get<Engine::Text>()->Shown(); }

  Engine::OwnFolder folder;
  Game::PlayedGame game;
  Engine::Object* bar;
};

TEST_F(CurrencyPanelTest, GivesBackWhatTheScreenBelowAskedFor) {
  Engine::Object* home = bar->Parent();
  Engine::Object& popup = Engine::Object::Make("Popup", home->Parent());
  Ask(ScreenId::QuitLevelPopup, Item::PGH);
  Ask(ScreenId::StorePopup, Item::PG, &popup);
  Ask(ScreenId::StorePopup, Item::PGSI, &popup);  // the same screen: in the place of its first
  // The second request of the store has replaced its first, whose parts would read "PC".
  EXPECT_EQ(Parts(), "PCZ");
  EXPECT_EQ(bar->Parent(), &popup);
  // One reset takes away the store altogether. Had both its requests been kept, the first would
  // come out now instead of the popup's.
  Dispatch<ResetCurrencyPanelVisibility>();
  EXPECT_EQ(Parts(), "PLC");
  EXPECT_EQ(bar->Parent(), home);
  // Destroyed only after the panel has gone back home, as it was a child of this popup.
  popup.DestroyNow();

  Dispatch<UpdateCurrencyPanelVisibility>(UpdateCurrencyPanelInfo{ScreenId::HomePanel, Item::GSI, {}, {}});
  EXPECT_EQ(Parts(), "CZ");
  Dispatch<ResetCurrencyPanelVisibility>();
  // All five, not the "PLC" of the popup before: a request of the home panel leaves nothing below
  // it to go back to.
  EXPECT_EQ(Parts(), "PLCZS");

  Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled = false;
  Ask(ScreenId::QuitLevelPopup, Item::PGH);
  // The same request showed "PLC" before. Lives are left out while they are switched off.
  EXPECT_EQ(Parts(), "PC");
  // A static setting, put back for the tests that follow.
  Game::PlayerHealthRemoteConfigs::IsPlayerHealthEnabled = true;
}

TEST_F(CurrencyPanelTest, AScreenThatFadesTakesNothingFromTheOneBelow) {
  CurrencyPanelRequest lost, store;
  const UpdateCurrencyPanelInfo below{ScreenId::CommonFinishFailPopup, Item::PGH, {}, {}};
  lost.Show(below);
  store.Show({ScreenId::StorePopup, Item::PGSI, {}, {}});
  EXPECT_EQ(Parts(), "PCZ");
  // Asking again from below neither covers the store nor counts twice: one Reset of `lost` is
  // enough later.
  lost.Show(below);
  store.Reset();
  EXPECT_EQ(Parts(), "PLC");
  lost.Reset();
  EXPECT_EQ(Parts(), "PLCZS");

  // The one that follows is there before it has gone.
  int told = 0;
  Engine::Owner hears;
  // Counts the common reset, which would take away the topmost request, whoever made it.
  hears.Listen<ResetCurrencyPanelVisibility>([&] { ++told; });
  lost.Show(below);
  store.Show({ScreenId::StorePopup, Item::PGSI, {}, {}});
  // The lower request goes while the store is on top. The store's parts stay, and no reset is sent
  // that could take them instead.
  lost.Reset();
  EXPECT_EQ(Parts(), "PCZ");
  EXPECT_EQ(told, 0);
  store.Reset();
  EXPECT_EQ(Parts(), "PLCZS");
}

TEST_F(CurrencyPanelTest, EndsAtTheSavedAmountWhateverHappens) {
  const Game::DiffInfo why;
  const auto give = [&](int amount, bool silently = false) {
    Game::GiveReward({Game::ConsumableRewardData(Game::ConsumableItemType::Gold, amount), silently}, why);
  };
  // Written the way the panel writes it, so the two texts can be compared.
  const auto saved = [] { return ToDifferentDisplayOption(GlobalSaveData::Gold.Amount(), DisplayOption::Comma); };
  const std::string before = saved();
  give(100);
  // The amount is saved already, but the panel keeps the old one until the rewards are told to
  // run.
  EXPECT_EQ(Coins(), before);
  Dispatch<Common::InstantRunRewards>();
  game.world.Run(1.5f);
  // After 1.5 s coins are still on their way, so the text hasn't arrived at the saved amount.
  EXPECT_NE(Coins(), saved());

  // Paid, and given more, while coins are under way.
  EXPECT_TRUE(Game::Pay(Game::ConsumableItemType::Gold, 30, why));
  // Silent, so no signal to run follows. In all 100 - 30 + 7 = 77 have been added, and the panel
  // has to end there with nothing lost or counted twice.
  give(7, true);
  game.world.Run(5);
  EXPECT_EQ(Coins(), saved());

  // Switched off while some fly and others wait for their turn.
  give(1'000);
  Dispatch<Common::InstantRunRewards>();
  // Comes after the signal, so it waits for the next one while the thousand are flying.
  give(500);
  game.world.Run(2);
  // Coins in flight can't arrive any more, so their amounts have to be settled in another way.
  bar->SetActive(false);
  Dispatch<Common::InstantRunRewards>();
  // Right at once, without another frame, although the panel was off when the signal came.
  EXPECT_EQ(Coins(), saved());
  bar->SetActive(true);
  // Switching it on again must not replay coins that were already counted.
  EXPECT_EQ(Coins(), saved());
}

}  // namespace
}  // namespace UI
