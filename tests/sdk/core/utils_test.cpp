#include "sdk/core/utils.h"

#include <gtest/gtest.h>

#include "sdk/core/marketing_sdk.h"
#include "sdk/core/service_settings.h"

namespace SDK {
namespace {

TEST(Utils, MakesSnakeCase) {
  const std::pair<const char*, const char*> cases[] = {{"AutoSeat", "auto_seat"},
                                                       {"Hint", "hint"},
                                                       {"Avatar_Level", "avatar__level"},
                                                       {"Level5Done", "level5_done"},
                                                       {"seat league", "seat_league"},
                                                       {"", ""},
                                                       {" two  words ", "two_words"},
                                                       {"  ", ""},
                                                       {"_ready", "ready"},
                                                       {"IAPOffer", "i_a_p_offer"}};
  for (const auto& [text, snake] : cases) EXPECT_EQ(Utils::ToSnakeCase(text), snake) << text;
}

TEST(ServiceSettings, SendSecretsOnlyWhereNobodyReadsAlong) {
  const std::pair<const char*, bool> cases[] = {{"https://seats.example/wall?click_id={ID}", true},
                                                {"http://127.0.0.1:8080/", true},
                                                {"http://localhost/", true},
                                                {"http://seats.example/", false},
                                                {"http://localhost:x@seats.example/", false},
                                                {"http://127.0.0.1:80.seats.example/", false},
                                                {"https://name:word@seats.example/", false},
                                                {"ftp://127.0.0.1/", false},
                                                {"https://", false},
                                                {"seats.example", false}};
  for (const auto& [address, isSafe] : cases)
    EXPECT_EQ(ServiceSettings::SafeAddress("Test", address), isSafe ? address : "") << address;
}

TEST(MarketingSDK, TellsOfSomeCountsOnly) {
  const auto all = [](bool (*canSend)(int)) {
    std::string list;
    for (int n = 0; n <= 3000; ++n)
      if (canSend(n)) list += std::to_string(n) + " ";
    return list;
  };
  EXPECT_EQ(all(&MarketingSDK::CanSendVideoCount),
            "1 5 10 15 20 25 30 35 40 45 50 70 90 110 130 150 200 250 300 350 400 450 500 600 700 800 900 ");
  EXPECT_EQ(all(&MarketingSDK::CanSendBannerCount),
            "1 15 30 45 60 75 90 105 120 135 150 250 350 450 550 650 750 850 950 1050 2000 3000 ");
}

}  // namespace
}  // namespace SDK
