#pragma once

#include <memory>
#include <typeinfo>

#include "engine/core/ref.h"
#include "engine/data/value_type.h"

// Fields that point at something: at shared records, at pictures and data assets, at objects of a template's tree.

namespace Engine {

// Shared records, which may be of a derived class

/// One class that stands behind a `std::shared_ptr<Base>`; see RECORD_KIND.
struct RecordKind {
  const RecordType& (*type)();
  std::shared_ptr<void> (*make)(const void* like);  // a copy, or a new one
  const void* (*derived)(const void* base);         // none when the object is of another class
  bool (*fits)(const Json& json);                   // none: for whatever no other kind fits
};

template <class Base>
std::vector<RecordKind>& KindsOf() {
  static std::vector<RecordKind> kinds;
  return kinds;
}

class SharedType : public ValueType {
 public:
  std::string Name() const final;
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool NeedsLink() const final { return true; }
  void Link(void* value, const std::vector<Object*>& objects) const final;

 protected:
  /// The class of an object, and where the object itself begins.
  std::pair<const RecordKind*, const void*> KindOf(const void* base) const;
  virtual const std::vector<RecordKind>& Kinds() const = 0;
  virtual const void* Get(const void* pointer) const = 0;
  virtual void Set(void* pointer, std::shared_ptr<void> to) const = 0;
  virtual const RecordKind* Own() const = 0;  // none for an abstract class
};

template <class Base, class T>
RecordKind MakeRecordKind(bool (*fits)(const Json&)) {
  return {&RecordOf<T>,
          // The pointer that is kept is one to the base.
          [](const void* like) -> std::shared_ptr<void> {
            const auto made = like ? std::make_shared<T>(*static_cast<const T*>(like)) : std::make_shared<T>();
            return {made, static_cast<Base*>(made.get())};
          },
          [](const void* base) -> const void* {
            if constexpr (std::is_polymorphic_v<Base>)
              if (typeid(*static_cast<const Base*>(base)) != typeid(T)) return nullptr;
            return static_cast<const T*>(static_cast<const Base*>(base));
          },
          fits};
}

template <class T>
class SharedTypeOf final : public Typed<std::shared_ptr<T>, SharedType> {
  const std::vector<RecordKind>& Kinds() const final { return KindsOf<T>(); }
  const void* Get(const void* pointer) const final {
    return static_cast<const std::shared_ptr<T>*>(pointer)->get();
  }
  void Set(void* pointer, std::shared_ptr<void> to) const final {
    *static_cast<std::shared_ptr<T>*>(pointer) = std::static_pointer_cast<T>(std::move(to));
  }
  const RecordKind* Own() const final {
    if constexpr (std::is_abstract_v<T>) {
      return nullptr;
    } else {
      static const RecordKind own = MakeRecordKind<T, T>(nullptr);
      return &own;
    }
  }
};

// What templates and data files name

/// What a `const T*` field finds by its name. Data assets of class T, unless there is a version of this for T.
template <class T>
struct Named;
template <>
struct Named<Sprite> {
  static constexpr std::string_view What = "picture";
  static const Sprite* Find(std::string_view name);
  /// A picture that is missing is a picture too, which says so.
  static bool IsThere(const Sprite& sprite);
};

class NamedType : public ValueType {
 public:
  std::string Name() const final { return "the name of a " + std::string(What()); }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;

 protected:
  virtual std::string_view What() const = 0;
  virtual const void* Find(std::string_view name) const = 0;
  virtual bool IsThere(const void* found) const = 0;
};

template <class T>
class NamedTypeOf final : public Typed<const T*, NamedType> {
  std::string_view What() const final { return Named<T>::What; }
  bool IsThere([[maybe_unused]] const void* found) const final {
    if constexpr (requires(const T& t) { Named<T>::IsThere(t); })
      return Named<T>::IsThere(*static_cast<const T*>(found));
    else
      return true;
  }
  const void* Find(std::string_view name) const final { return Named<T>::Find(name); }
};

/// An object or component inside a template's tree, by the object's name.
class RefType : public ValueType {
 public:
  std::string Name() const final { return "the name of an object in the tree"; }
  bool Read(const Json& json, void* to, Reader& reader) const final;
  void Write(const void* from, Json& json) const final;
  bool NeedsLink() const final { return true; }

  /// Stands in a template's own values, until `Link` puts the object of a built tree in its place.
  struct Target : Trackable {
    std::size_t object;
    explicit Target(std::size_t object) : object(object) {}
  };

 protected:
  virtual void Set(void* ref, const Target& target) const = 0;
  virtual bool IsComponent() const = 0;
  virtual bool Fits(const Component& component) const = 0;
};

template <class T>
class RefTypeOf final : public Typed<Ref<T>, RefType> {
  static constexpr bool IsObject = std::is_same_v<T, Object>;

  void Link(void* value, const std::vector<Object*>& objects) const final;
  // Nobody looks through this pointer but `Link`.
  void Set(void* ref, const RefType::Target& target) const final {
    *static_cast<Ref<T>*>(ref) = Ref<T>(reinterpret_cast<T*>(const_cast<RefType::Target*>(&target)), target);
  }
  bool IsComponent() const final { return !IsObject; }
  bool Fits(const Component& component) const final;
};

template <class T>
struct TypeFor<std::shared_ptr<T>> : SingleType<SharedTypeOf<T>> {};
template <class T>
struct TypeFor<const T*> : SingleType<NamedTypeOf<T>> {};
template <class T>
struct TypeFor<Ref<T>> : SingleType<RefTypeOf<T>> {};

}  // namespace Engine
