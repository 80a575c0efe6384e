/*
 * Redeems promotions against a local web server and checks the status, the player's gold and the
 * request that was sent. The redeem helper sets the next answer, starts the call and runs the game
 * until the callback comes. Server, settings file and game stay the same throughout, so gold and
 * premium gained by one step are still there in the next, and the order of the steps matters.
 */
#include "menu/support/promotion_code_service.h"

#include <gtest/gtest.h>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "engine/storage/cipher.h"
#include "engine/storage/preferences.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/user_utils.h"
#include "support/full_disk.h"
#include "support/own_folder.h"
#include "support/web_server.h"

namespace Game {
namespace {

using Status = PromotionServiceStatusCode;

TEST(PromotionCodeService, GivesWhatTheServiceHasPromised) {
  const Engine::OwnFolder folder;
  std::string request, body;
  int httpStatus = 200;
  Engine::WebServer server([&](const std::string& asked) {
    request = asked;
    return "HTTP/1.1 " + std::to_string(httpStatus) + " So\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\nConnection: close\r\n\r\n" + body;
  });
  // Written before the game is built, so that the service finds its address and key when it
  // starts.
  ASSERT_TRUE(Engine::Files::Write(SDK::ServiceSettings::FileName,
                                   R"({"PromotionAddress":")" + server.url + R"(","PromotionApiKey":"a secret"})"));
  PlayedGame game;
  auto* service = AppManager::GetManager<PromotionCodeService>();
  ASSERT_TRUE(service && service->IsAvailable());
  const auto redeem = [&](std::string answer, int withStatus = 200) {
    body = std::move(answer);
    httpStatus = withStatus;
    std::optional<Status> result;
    service->TryUsePromotion([&](bool, Status status) { result = status; });
    // Each turn advances the game by 0.02 seconds and really sleeps 5 milliseconds, since the
    // answer comes through a real socket. 400 turns allow 8 game seconds and at least 2 real ones.
    for (int i = 0; i < 400 && !result; ++i) {
      game.world.Run(0.02f);
      ::usleep(5000);
    }
    // No step expects GameIdNotFound, so a callback that never comes shows up as a failed
    // comparison.
    return result.value_or(Status::GameIdNotFound);
  };
  const auto promise = [](std::string promotions) {
    return R"({"StatusCode":0,"Promotions":[)" + promotions + "]}";
  };

  const auto gold = GlobalSaveData::Gold.Amount();
  {
    // While nothing can be stored, the promotion must be refused before the service is asked: the
    // request stays empty.
    const Engine::FullDisk full;
    Engine::Preferences::SetInt("anything", 1);
    EXPECT_EQ(redeem(promise(R"({"PromotionKey":"gold","PromotionValue":"100"})")), Status::UnknownError);
    EXPECT_EQ(request, "");
  }
  Engine::Preferences::SetInt("anything", 2);
  EXPECT_EQ(redeem(promise(R"({"PromotionKey":"gold","PromotionValue":"100"},
                              {"PromotionKey":"hint","PromotionValue":"x"},
                              {"PromotionKey":"gold","PromotionValue":"50"})")),
            Status::Ok);
  // 100 and 50 are both added. The hint with the value "x" between them neither stops the second
  // gold nor spoils the Ok.
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 150);
  EXPECT_NE(request.find("lumo-api-key: a secret"), std::string::npos);
  // The body starts four characters after the start of the blank line and is Base64 around the
  // JSON.
  const auto asked = Engine::FromBase64(request.substr(request.find("\r\n\r\n") + 4));
  EXPECT_EQ(asked, R"({"GameID":"seats","UserID":")" + SDK::UserUtils::UserId() + R"(","PromotionCode":null})");

  const std::string noAds = promise(R"({"PromotionKey":"no_ads","PromotionValue":"true"})");
  EXPECT_EQ(redeem(noAds), Status::Ok);
  EXPECT_TRUE(SDK::LumoPremium::IsPremium());
  // The same promise fails now, because the step before has already made the player premium.
  EXPECT_EQ(redeem(noAds), Status::ErrorWhileApplyingPromotion);
  EXPECT_EQ(redeem(promise(R"({"PromotionKey":"gold","PromotionValue":"-5"})")),
            Status::ErrorWhileApplyingPromotion);
  EXPECT_EQ(redeem(promise("")), Status::NoPromotionDefined);
  EXPECT_EQ(redeem(R"({"StatusCode":1002})", 401), Status::UnknownError);
  EXPECT_EQ(redeem("<html>"), Status::UnknownError);
  EXPECT_EQ(GlobalSaveData::Gold.Amount(), gold + 150);
}

}  // namespace
}  // namespace Game
