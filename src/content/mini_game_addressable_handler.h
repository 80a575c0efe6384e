#pragma once

#include <memory>
#include <string>
#include <vector>

#include "content/addressable_manager.h"

namespace Game {

/// What a mini-game needs and the game doesn't ship, fetched before the first play.
class IMiniGameAddressableHandler {
 public:
  virtual ~IMiniGameAddressableHandler() = default;
  /// In the background, unless it is there or on its way.
  virtual void TryDownloadContent(bool showLoading) = 0;
  /// False when it can't be had now. A player waits no longer than for a level.
  virtual Engine::Task<bool> DownloadContent(bool showLoading) = 0;
  virtual bool IsContentReady() const = 0;
};

/// The way of all such content. Most mini-games only name a key and the class of its data.
class AMiniGameAddressableHandlerBase : public IMiniGameAddressableHandler {
 public:
  ~AMiniGameAddressableHandlerBase() override { background.Stop(); }
  void TryDownloadContent(bool showLoading) override;
  Engine::Task<bool> DownloadContent(bool showLoading) override;

 protected:
  virtual std::string Label() const = 0;
  /// What has to be on the device.
  virtual std::vector<std::string> Keys() const { return {Label()}; }
  /// False when it is something else.
  virtual bool Load(AssetLoader& loader) = 0;

 private:
  Engine::Task<bool> Fetch(bool isWaitedFor);

  Engine::Task<bool> background;
};

template <class T>
class AMiniGameAddressableHandler : public AMiniGameAddressableHandlerBase {
 public:
  bool IsContentReady() const override { return data != nullptr; }
  /// None until it is ready.
  const T* MiniGameAddressableData() const { return data.get(); }

 protected:
  bool Load(AssetLoader& loader) override {
    data = loader.LoadAsset<T>(Label());
    return IsContentReady();
  }

 private:
  std::shared_ptr<const T> data;
};

}  // namespace Game
