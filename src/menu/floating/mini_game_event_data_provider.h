#pragma once

#include "menu/floating/floating_button_data_provider.h"

namespace UI {

/// For a game that is played with tickets; T is its manager, a `BaseMiniGameEventManager`. The button counts the
/// tickets and the time that is left, and a tap begins to play.
template <class T>
class MiniGameEventDataProvider : public FloatingButtonDataProviderBaseWithManager<T> {
  using Base = FloatingButtonDataProviderBaseWithManager<T>;

 public:
  using Base::Manager;

  bool CheckCanShow() const override { return Manager() && IsRunning(); }
  bool IsEarning() const override { return Manager() && IsOnGoing(); }

  FloatingButtonData EvaluateFloatingData() const override {
    if (!CheckCanShow()) return {};
    FloatingButtonData data;
    data.IsAvailable = true;
    data.Footer = FooterData::WithTimer(Manager()->CurrentEventEndDateUTC(), true);
    data.Notifier = BuildNotifier();
    return data;
  }

  void Subscribe() override {
    Base::Subscribe();
    const auto notify = [this](Game::MiniGameType changed) {
      if (Manager() && changed == Manager()->MiniGameType()) this->NotifyDataChanged();
    };
    this->template Listen<Common::MiniGameStateDecided>(notify);
    this->template Listen<Common::MiniGameEventHaltToMenu>(notify);
    this->template Listen<Common::MiniGameTicketCountUpdated>([notify](Game::MiniGameType game, int) { notify(game); });
  }
  void OnButtonClicked(const std::function<void()>& click) override {
    click();
    if (Manager()) Manager()->RequestGameplay({});
  }

 protected:
  /// A mark until it was played once, then the number of tickets.
  virtual NotifierData BuildNotifier() const {
    if (!IsOnGoing() || !Manager()->EnteredGameplayThisCycle()) return NotifierData::Badge();
    return NotifierData::WithCount(static_cast<int>(Manager()->GetTicketCount()));
  }
  static bool IsOnGoing() { return Manager()->CurrentStatus() == Status::OnGoing; }

 private:
  using Status = decltype(std::declval<const T>().CurrentStatus());
  static bool IsRunning() { return IsOnGoing() || Manager()->CurrentStatus() == Status::WaitingForLastChance; }
};

}  // namespace UI
