#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/data/reference_types.h"

namespace Engine {

/// Goes along while values are read, and notes what was wrong.
class Reader {
 public:
  struct Note {
    const Json* at;
    std::string text;
  };

  virtual ~Reader() = default;
  /// Always false, for `return reader.Fail(…)`.
  bool Fail(const Json& at, std::string text) {
    notes.push_back({&at, std::move(text)});
    return false;
  }
  bool FailKind(const Json& at, const std::string& expected);
  const std::vector<Note>& Notes() const { return notes; }

  /// The game's own files: what nobody knows is a mistake there.
  virtual bool IsStrict() const { return false; }
  /// The object of that name, if it has a component that fits; only templates know any. `problem` says why not.
  virtual const RefType::Target* FindObject(std::string_view, const std::function<bool(const Component&)>&,
                                            std::string& problem) {
    problem = "only a template can name an object";
    return nullptr;
  }
  virtual bool ReadTemplate(const Json& json, Template& to);

 private:
  std::vector<Note> notes;
};

}  // namespace Engine
