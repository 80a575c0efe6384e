/*
 * Checks the price shown as the one before a discount, first as plain arithmetic and then on a
 * real button fed by a catalogue. The second test varies the offer data and the switch for badges,
 * and reads the button's texts as one string.
 */
#include "economy/store/iap_price_button.h"

#include <gtest/gtest.h>

#include "app/played_game.h"
#include "economy/store/iap_offer_off_percents.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager.h"
#include "support/own_folder.h"
#include "ui/widgets/ui_helper.h"

namespace UI {
namespace {

using namespace Engine;

// The price is divided by what is left of it and moved to a nearby price with the same kind of
// ending. 19.99 at 40 percent gives 33.32 and becomes 32.99. 0.99 at 30 percent gives 1.41,
// nearest to 0.99 itself, so it stays as it was.
TEST(IAPPriceButton, FindsThePriceBeforeADiscount) {
  const struct {
    float price;
    int off;
    const char* before;
  } cases[] = {{4.99f, 50, "$9.99"}, {5, 50, "$10"},       {1.99f, 60, "$4.99"},   {0.99f, 30, "$0.99"},
               {2.99f, 50, "$5.99"}, {1.25f, 50, "$1.25"}, {19.99f, 40, "$32.99"}, {49.99f, 33, "$74.99"}};
  for (const auto& c : cases)
    EXPECT_EQ(UIHelper::GetPriceDisplayString(DiscountIAPPriceButton::PriceBeforeDiscount(c.price, c.off), "USD"),
              c.before);
}

TEST(IAPPriceButton, ShowsWhatTheCatalogueSaysForAnOffer) {
  const OwnFolder folder;
  const Game::PlayedGame game;
  auto& button = *Template::Load("widgets/discount_price_button").Build<DiscountIAPPriceButton>(nullptr);
  const auto seen = [&] {
    std::string all;
    for (const Text* text : button.Self().AllInChildren<Text>(false)) all += text->Shown() + "|";
    return all;
  };
  // The data is JSON inside a JSON string, hence the escaped quotes. With 100 percent off no
  // earlier price can be worked out, so the plain price remains, as it does for broken or empty
  // data.
  const struct {
    const char *data, *seen;
  } cases[] = {
      {R"({\"offerHighlight\": 1})", "$4.99|"},
      {R"({\"discountPercent\": 50})", "$4.99|$9.99|50%\noff|"},
      {R"({\"discountPercent\": 100})", "$4.99|"},
      {"{broken", "$4.99|"},
      {"", "$4.99|"},
  };
  for (const bool active : {true, false}) {
    IAPOfferBadgeRemoteConfig::IAPOfferBadgeActive = active;
    for (const auto& c : cases) {
      SDK::MarketingSDK::RemoteConfig()->OnStoreInfoUpdated(
          R"({"storeItemLists": [{"storeItems": [{"key": "pack", "dataInfo": ")" + std::string(c.data) +
              R"("}]}]})",
          "1", SDK::StoreInfoSource{});
      button.SetButtonPriceWithDiscount("pack", 4.99f, "USD", true);
      // With the badges switched off, even a valid discount shows the price alone.
      EXPECT_EQ(seen(), active ? c.seen : "$4.99|") << c.data;
    }
  }
  IAPOfferBadgeRemoteConfig::IAPOfferBadgeActive = false;
}

}  // namespace
}  // namespace UI
