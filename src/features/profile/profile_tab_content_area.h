#pragma once

#include <vector>

#include "engine/data/template.h"
#include "features/profile/profile_tab_content_item.h"

namespace Engine {
class ScrollRect;
}
namespace Game {
enum class LockType;
struct ProfileConfig;
}  // namespace Game

namespace UI {

/// All portraits, or all frames, from which the player chooses one.
class AProfileTabContentArea : public Engine::Component {
 public:
  using Status = ProfileTabContentItemStatus;

  /// Also when code selects it.
  Engine::Event<int> ItemSelected;
  /// The player has looked at a new one.
  Engine::Event<int> ItemUnlockNotified;

  void Initialize();
  void Show();
  void Hide() { Self().SetActive(false); }

  /// The player has got it.
  void UnlockOrCreateItem(int id);
  /// Forgets a choice that wasn't saved.
  void SetPlayerItemAsSelected();
  void SetSelectedItemAsPlayerItem() { playerItem = selectedItem; }

 protected:
  /// An item for every one that may be seen.
  virtual void CreateItems() = 0;
  virtual void CreateItem(int id, Status status) = 0;
  virtual const Game::ProfileConfig& ConfigOf(int id) const = 0;
  /// What the saved profile shows.
  virtual int SavedId() const = 0;
  /// Seen with a lock by those who don't have it yet. The others are a surprise.
  virtual bool IsShownLocked(Game::LockType type) const;

  /// For each of the catalogue that the player has, or could get.
  template <class Configs, class StatusDict>
  void CreateItems(const Configs& configs, const StatusDict& owned);
  void AddItem(AProfileTabContentItem& item);
  Engine::Object* ContentParent() const;
  const Engine::Template& ItemTemplate() const { return item; }
  void OnSavedFromOutside();
  void OnRequestLock(int id);

 private:
  AProfileTabContentItem* GetItem(int id) const;
  void OnItemClicked(int id);
  void SetSelectedItem(int id);
  void SetPlayerItem();
  void ResetScroll();
  void SortItems();

  Engine::Template item;
  Engine::Ref<Engine::ScrollRect> list;

  std::vector<Engine::Ref<AProfileTabContentItem>> items;
  Engine::Ref<AProfileTabContentItem> selectedItem, playerItem;
  BOOST_DESCRIBE_CLASS(AProfileTabContentArea, (), (), (), (item, list))
};

class AvatarProfileTabContentArea : public AProfileTabContentArea {
 protected:
  void OnAttach() override;
  void CreateItems() override;
  void CreateItem(int id, Status status) override;
  const Game::ProfileConfig& ConfigOf(int id) const override;
  int SavedId() const override;
  BOOST_DESCRIBE_CLASS(AvatarProfileTabContentArea, (AProfileTabContentArea), (), (), ())
};

class FrameProfileTabContentArea : public AProfileTabContentArea {
 protected:
  void OnAttach() override;
  void CreateItems() override;
  void CreateItem(int id, Status status) override;
  const Game::ProfileConfig& ConfigOf(int id) const override;
  int SavedId() const override;
  /// Also the one of the seat pass.
  bool IsShownLocked(Game::LockType type) const override;
  BOOST_DESCRIBE_CLASS(FrameProfileTabContentArea, (AProfileTabContentArea), (), (), ())
};

}  // namespace UI
