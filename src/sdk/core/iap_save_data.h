#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/date_time.h"
#include "engine/data/ordered_map.h"

namespace SDK {

/// How often a product was bought, and for how much in all.
struct IAPItemSoldData {
  std::string Id;
  int PurchasedCount = 0;
  double TotalPayment = 0;
  BOOST_DESCRIBE_CLASS(IAPItemSoldData, (), (Id, PurchasedCount, TotalPayment), (), ())
};

struct PurchasedProductInfo {
  std::string TransactionId;
  Engine::DateTime PurchaseDate;  // UTC
  BOOST_DESCRIBE_CLASS(PurchasedProductInfo, (), (TransactionId, PurchaseDate), (), ())
};

/// Paid for, and not yet handed out.
struct OpenPurchase {
  std::string TransactionId, ProductId;
  BOOST_DESCRIBE_CLASS(OpenPurchase, (), (TransactionId, ProductId), (), ())
};

struct IAPSaveData {
  /// The player has bought something.
  static inline bool Purchaser = false;
  BOOST_DESCRIBE_CLASS(IAPSaveData, (), (Purchaser), (), ())
};

/// All that was ever bought, by the product's id in the store.
struct IAPManagerSave {
  static inline Engine::OrderedMap<std::string, IAPItemSoldData> soldItems;
  static inline Engine::OrderedMap<std::string, std::vector<PurchasedProductInfo>> purchases;
  static inline std::vector<OpenPurchase> openPurchases;
  static inline Engine::DateTime premiumUntil = Engine::DateTime::Unset, subscribedUntil = Engine::DateTime::Unset;
  BOOST_DESCRIBE_CLASS(IAPManagerSave, (), (soldItems, purchases, openPurchases, premiumUntil, subscribedUntil), (),
                       ())

  static double GetTotalPayment();
  /// None when it was never sold.
  static const IAPItemSoldData* TryGetIAPSaveData(std::string_view id) { return soldItems.Find(id); }
};

}  // namespace SDK
