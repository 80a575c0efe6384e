#pragma once

#include "app/i_manager.h"
#include "features/journey/journey_addressable_controller.h"

namespace Game {

struct ProgressSignalMeta;

/// The journey: the story leads from place to place, and the player chooses which of those that were reached stands
/// behind the menu and the levels. While a league runs it has a place of its own.
class JourneyManager : public Engine::Component, public IManager, public IPreMenuReadinessProvider {
 public:
  bool Available() const { return JourneyRemoteConfig::JourneyAvailable && items.Count() > 0; }
  const JourneyItems& Items() const { return items; }
  std::string LeagueItemId() const { return defaultsSO ? defaultsSO->leagueItemId : std::string(); }
  JourneyAddressableController& Content() const { return *content; }
  /// The place that the story is at; none when it is over.
  const JourneyItemData* CurrentItem() const;

  /// The player wants another place. It is chosen once its picture is there; false when it can't be had now.
  Engine::Task<bool> TrySelectItemAsync(std::string id);
  /// The newly reached place was shown to the player: it is chosen.
  void ConsumeAnimatableUnlock();

  // For the list of places
  /// All its pictures are on the device.
  bool IsReadyForPopup() const;
  /// A newly reached place has its turn before the list. False when there is none, or it isn't ready.
  Engine::Task<bool> TryPlayUnlockInsteadOfPopupAsync();

  int Priority() const override { return 2; }
  void Initialize() override;
  Engine::Task<> WaitForReadinessAsync() override;
  float ReadinessTimeoutSeconds() const override { return JourneyRemoteConfig::PreMenuReadinessTimeoutSeconds; }

 protected:
  void OnCreate() override;

 private:
  bool IsKnown(const std::string& id) const { return items.Find(id) || (!id.empty() && id == LeagueItemId()); }
  void SetItemStatus(const std::string& id, JourneyItemStatus status);
  void CommitSelection(const std::string& id);
  /// Without counting as a choice.
  void SetSelected(const std::string& id);
  /// By the game itself: chosen at once, shown when it can be.
  void SelectItemById(const std::string& id);

  void BuildItems();
  void ValidateAndMigrateSaveData();
  void SelectDefault();
  void OnStoryLevel();
  void UnlockEligibleItems();
  void SetAnimatable(const std::string& id);

  void OnSeatLeagueStarted();
  void OnSeatLeagueEnded();
  std::string ResolvePostLeagueSelectionId() const;
  Engine::Task<> OnDisplayMenu();

  const JourneyDefaultsSO* defaultsSO = nullptr;

  JourneyItems items;
  Engine::Ref<JourneyAddressableController> content;
  BOOST_DESCRIBE_CLASS(JourneyManager, (), (), (), (defaultsSO))
};

}  // namespace Game
