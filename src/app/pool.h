#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "app/app_log.h"
#include "engine/core/log.h"
#include "engine/data/template.h"
#include "engine/motion/pool.h"

namespace Game {

/// What a component hears that is used again and again.
class IPoolObject {
 public:
  virtual ~IPoolObject() = default;
  virtual void OnGet() {}
  virtual void OnRelease() {}
  /// Once, when the pool has made it.
  virtual void OnPoolCreate() {}
};

/// Components that are made from a template and kept, switched off, below a parent.
template <class T>
class APool {
 public:
  bool IsInitialized() const { return pool != nullptr && (!hasParent || parent); }

  void Initialize(Engine::Template source, Engine::Object* below, int prefill = 0, int most = 10000) {
    if (IsInitialized()) return AppLog::Error(Text("Pool of type {0} is already initialized."), "Initialize");
    if (!source)
      return AppLog::Error(Text("Pool of type {0} initialization failed, given prefab is null."), "Initialize");
    look = std::move(source);
    parent = below;
    hasParent = below != nullptr;
    pool = std::make_unique<Engine::Pool<T>>(
        typename Engine::Pool<T>::Handlers{.create = [this]() -> T& { return Make(); },
                                           .get = nullptr,
                                           .release = nullptr,
                                           .destroy = [](T& item) { item.Self().Destroy(); }},
        most);
    std::vector<T*> first;
    for (int i = 0; i < prefill; ++i) first.push_back(&Make());
    for (T* item : first) pool->Release(*item);
  }

  /// Active, and no longer below the parent. None when the pool isn't initialised.
  T* Get() {
    if (!IsInitialized()) {
      AppLog::Error(Text("Pool of type {0} is not initialized!"), "Get");
      return nullptr;
    }
    T& item = pool->Get();
    item.Self().SetParent(nullptr);
    item.Self().SetActive(true);
    static_cast<IPoolObject&>(item).OnGet();
    return &item;
  }
  void Release(T& item) {
    if (!IsInitialized()) return item.Self().Destroy();
    static_cast<IPoolObject&>(item).OnRelease();
    item.Self().SetActive(false);
    item.Self().SetParent(parent.Get());
    pool->Release(item);
  }

 private:
  T& Make() {
    Engine::Object& object = look.Build(parent.Get());
    T* item = object.GetInChildren<T>();
    if (!item) item = &object.Add<T>();
    static_cast<IPoolObject&>(*item).OnPoolCreate();
    object.SetActive(false);
    return *item;
  }
  static std::string Text(std::string_view form) {
    std::string_view type = __PRETTY_FUNCTION__;  // "… [with T = Row; …]"
    type = type.substr(type.find("T = ") + 4);
    return Engine::Format(form, type.substr(0, type.find_first_of(";]")));
  }

  Engine::Template look;
  Engine::Ref<Engine::Object> parent;
  bool hasParent = false;
  std::unique_ptr<Engine::Pool<T>> pool;
};

/// The one pool of each kind.
class Pools {
 public:
  template <class P>
  static P& Get() {
    static P pool;
    return pool;
  }
};

}  // namespace Game
