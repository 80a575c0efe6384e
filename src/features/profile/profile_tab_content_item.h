/*
 * Declares a base class that keeps id, order and status, and two subclasses that add the pictures:
 * one image for an avatar, two for a frame. The base decides when the look changes and calls
 * ShowPicture; the subclasses decide what is dimmed.
 */
#pragma once

#include <boost/describe/class.hpp>

#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class Image;
}
namespace Game {
struct AvatarConfig;
struct FrameConfig;
}  // namespace Game

namespace UI {

class CustomButton;

/// `Unlocked` is new: the player hasn't looked at it yet.
enum class ProfileTabContentItemStatus { Locked, Unlocked, Unselected, Selected };

/// One portrait or frame in the player's choice.
class AProfileTabContentItem : public Engine::Component {
 public:
  using Status = ProfileTabContentItemStatus;

  // Carries the item's id. It isn't raised for the item that is already selected.
  Engine::Event<int> ItemClicked;

  int Id() const { return id; }
  int RenderOrder() const { return renderOrder; }
  Status GetStatus() const { return status; }
  /// What is locked can only be unlocked.
  void SetStatus(Status to);
  /// It was taken away.
  void Lock() { Show(Status::Locked); }

 protected:
  // Comes last in a subclass's SetUp, since it shows the status at once and so calls ShowPicture.
  void Initialize(int id, int renderOrder, Status status);
  // Runs at each Show, so it has to undo with false what it did with true.
  virtual void ShowPicture(bool locked) = 0;

 private:
  void OnClick();
  void Show(Status to);

  Engine::Ref<CustomButton> button;
  Engine::Ref<Engine::Object> checker, lockedIcon, notifIcon;

  // Written only by Show, so that it and the markers can't drift apart.
  Status status = Status::Unselected;
  int id = 0, renderOrder = 0;
  BOOST_DESCRIBE_CLASS(AProfileTabContentItem, (), (), (), (button, checker, lockedIcon, notifIcon))
};

class ProfileAvatarContentItem : public AProfileTabContentItem {
 public:
  void SetUp(int id, const Game::AvatarConfig& config, Status status);

 protected:
  void ShowPicture(bool locked) override;

 private:
  Engine::Ref<Engine::Image> avatarImage;
  BOOST_DESCRIBE_CLASS(ProfileAvatarContentItem, (AProfileTabContentItem), (), (), (avatarImage))
};

class ProfileFrameContentItem : public AProfileTabContentItem {
 public:
  void SetUp(int id, const Game::FrameConfig& config, Status status);

 protected:
  void ShowPicture(bool locked) override;

 private:
  Engine::Ref<Engine::Image> frameImage, frameBg;
  BOOST_DESCRIBE_CLASS(ProfileFrameContentItem, (AProfileTabContentItem), (), (), (frameImage, frameBg))
};

}  // namespace UI
