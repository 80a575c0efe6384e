#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/record.h"
#include "engine/data/template.h"

namespace Engine {

/// What a template's text came to: everything is read and found already, so that building only copies.
struct TemplatePlan {
  struct Setting {
    const Field* field;
    AnyValue value;
  };
  struct Part {
    const Registered* component;
    std::vector<Setting> settings;
  };
  struct Node {
    std::string name, tag;
    int parent = -1;  // index of another node, which stands before this one
    bool active = true, hasRect = false;
    Vec2 anchorMin, anchorMax, pivot, size;
    Vec3 position, scale{1, 1, 1};
    float rotation = 0;
    std::optional<int> layer;
    std::vector<Part> parts;
  };

  std::string file;  // empty for a tree inside another template
  bool isRead = false;
  std::vector<Node> nodes;
  /// What the `Ref` fields point at until a tree is built; one for each node.
  std::vector<std::unique_ptr<RefType::Target>> targets;
};

/// Reads the file behind a plan, and adds what is wrong in it.
void ReadTemplateFile(TemplatePlan& plan, std::vector<Mistake>& mistakes);
/// A template that came from elsewhere. None when anything in it is wrong.
Template ReadTemplateText(std::string text);
/// The shared plan of a file, perhaps not read yet; none when there is no such file.
std::shared_ptr<TemplatePlan> PlanOf(std::string_view name);

}  // namespace Engine
