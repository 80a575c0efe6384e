#pragma once

#include <functional>

#include "app/app_manager.h"
#include "app/i_manager.h"
#include "app/signals.h"
#include "engine/core/owner.h"
#include "menu/floating/floating_button_data.h"

namespace UI {

/// Stands between a feature and its button: says what the button shows and what a tap does.
class IFloatingButtonDataProvider {
 public:
  virtual ~IFloatingButtonDataProvider() = default;
  /// The feature has changed.
  Engine::Event<> OnDataChanged;

  virtual FloatingButtonType ButtonType() const = 0;
  /// The feature is there at all.
  virtual bool CheckCanShow() const = 0;
  virtual FloatingButtonData EvaluateFloatingData() const = 0;
  /// The story level that unlocks it; 0 or less when there is none to tell.
  virtual int GetUnlockLevel() const = 0;
  /// It will be there as soon as it is unlocked. Otherwise nobody is told of it before.
  virtual bool WillBeThere() const { return true; }
  /// A term that says so, with the level for "{0}".
  virtual std::string LockedMessage() const { return "FloatingButton/LockedMessage"; }
  /// Its event runs: what is earned for it now flies into the button. See `EarnedRewardsController`.
  virtual bool IsEarning() const { return false; }
  /// Begins to hear of the feature's changes.
  virtual void Subscribe() {}
  /// `click` is what every button does: it sounds and is told.
  virtual void OnButtonClicked(const std::function<void()>& click) = 0;
};

/// For a feature with a manager. It is looked at again when that is locked or unlocked; for more, override
/// `Subscribe` and call `NotifyOn<Signal>()`.
template <class T>
class FloatingButtonDataProviderBaseWithManager : public IFloatingButtonDataProvider, public Engine::Owner {
 public:
  static T* Manager() { return Game::AppManager::GetManager<T>(); }

  void Subscribe() override {
    Listen<Common::LockChanged>([this](Game::IUnlockable* const& changed) {
      if (changed && changed == Manager()) NotifyDataChanged();
    });
  }
  void OnButtonClicked(const std::function<void()>& click) override { click(); }
  int GetUnlockLevel() const override {
    if (!Manager() || !Manager()->Available()) return 0;
    return Manager()->UnlockConditions().AmountOf(Game::UnlockConditionType::StoryLevel);
  }

 protected:
  void NotifyDataChanged() { OnDataChanged(); }
  template <class Signal>
  void NotifyOn() {
    Listen<Signal>([this] { NotifyDataChanged(); });
  }
  static bool IsOpen() { return Manager() && !Manager()->Locked() && Manager()->Available(); }
};

}  // namespace UI
