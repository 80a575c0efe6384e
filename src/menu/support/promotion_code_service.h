#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/data/named_enum.h"

namespace Game {

NAMED_ENUM(PromotionServiceStatusCode, UnknownError = -1, Ok = 0, UserIdNotFound = 100, GameIdNotFound = 101,
           ErrorWhileApplyingPromotion = 102, NoPromotionDefined = 103, RequestBodyJsonUnmarshalErr = 1000,
           PromotionCodeNotFound = 1001, ApiKeyInvalid = 1002, ApiKeyNotFound = 1003)

struct PromotionCodeRequest {
  std::string GameID, UserID;
  std::optional<std::string> PromotionCode;
  BOOST_DESCRIBE_CLASS(PromotionCodeRequest, (), (GameID, UserID, PromotionCode), (), ())
};

struct PromotionData {
  std::string PromotionKey, PromotionValue;
  BOOST_DESCRIBE_CLASS(PromotionData, (), (PromotionKey, PromotionValue), (), ())
};

struct PromotionCodeResponse {
  int StatusCode = static_cast<int>(PromotionServiceStatusCode::UnknownError);
  std::string StatusMsg;
  std::vector<PromotionData> Promotions;
  BOOST_DESCRIBE_CLASS(PromotionCodeResponse, (), (StatusCode, StatusMsg, Promotions), (), ())
};

struct PromotionSaveData {
  /// A level that was promised while another one was played; 0: none.
  static inline int PendingLevel = 0;
  BOOST_DESCRIBE_CLASS(PromotionSaveData, (), (PendingLevel), (), ())
};

/// Asks the maker's service what it has promised to this player, and gives it. Its address and its key are
/// "PromotionAddress" and "PromotionApiKey" in the services' settings.
class PromotionCodeService : public Engine::Component {
 public:
  using Result = std::function<void(bool success, PromotionServiceStatusCode status)>;

  static bool IsAvailable();
  /// The answer comes once, and later.
  void TryUsePromotion(Result onResult);
  void HandleRewards(const PromotionCodeResponse& reply, const Result& onResult);

  BOOST_DESCRIBE_CLASS(PromotionCodeService, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  struct Reply {
    std::optional<PromotionCodeResponse> response;
    PromotionServiceStatusCode status = PromotionServiceStatusCode::UnknownError;
  };
  /// All values of a key.
  using Promotion = std::pair<std::string, std::vector<std::string>>;

  static Engine::Task<Reply> GetPromotionsAsync(std::optional<std::string> promotionCode);
  Engine::Task<> UsePromotion(Result onResult);
  static std::vector<Promotion> GroupByKey(const std::vector<PromotionData>& promotions);
  static bool Apply(const Promotion& promotion);
  static bool GiveStoreRewards(const Promotion& promotion);
  static void GoToPendingLevel();
  Engine::Task<> GoToPendingLevelSoon();
};

}  // namespace Game
