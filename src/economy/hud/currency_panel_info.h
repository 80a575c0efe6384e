#pragma once

#include "app/game_types.h"
#include "engine/core/object.h"
#include "engine/core/ref.h"

namespace UI {

/// Parts of the bar on top, and what screens ask for together.
NAMED_ENUM(CurrencyPanelItem, None = 0, HealthArea = 1, GoldArea = 2, SkipItArea = 4, Settings = 8,
           ProfileFrame = 16, All = 31, PG = 18, GH = 3, PGH = 19, PSI = 20, GSI = 6, PGSI = 22, GHSI = 7,
           PGHSI = 23)

constexpr bool Has(CurrencyPanelItem all, CurrencyPanelItem part) {
  return (static_cast<int>(all) & static_cast<int>(part)) != 0;
}

struct UpdateCurrencyPanelInfo {
  ScreenId CalledFrom{};
  CurrencyPanelItem Visibility = CurrencyPanelItem::All;
  /// Where the bar lies meanwhile; none: where it lies by itself.
  Engine::Ref<Engine::Object> TargetParent;
  /// Shown, but not to be tapped.
  CurrencyPanelItem NoninteractiveItems = CurrencyPanelItem::None;
};

/// What one screen asks of the bar. Closing takes back exactly what it asked for, if it did.
class CurrencyPanelRequest {
 public:
  CurrencyPanelRequest() = default;
  CurrencyPanelRequest(const CurrencyPanelRequest&) = delete;
  ~CurrencyPanelRequest();

  void Show(const UpdateCurrencyPanelInfo& info);
  void Reset() const;
};

}  // namespace UI
