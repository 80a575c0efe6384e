/*
 * Turns a template's name into a shared plan and copies that plan into live objects. PlanOf keeps
 * one plan per file and leaves it unread; Load and Build read it when it is first needed. Build
 * then walks the nodes in order, makes an object for each, fills its components, links the
 * references and activates the root last. CheckAllTemplates reads into plans of its own instead.
 */
#include "engine/data/template.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/template_plan.h"

namespace Engine {
namespace {

OrderedMap<std::string, std::shared_ptr<TemplatePlan>>& Plans() {
  static auto* plans = new OrderedMap<std::string, std::shared_ptr<TemplatePlan>>;
  return *plans;
}

void Read(TemplatePlan& plan) {
  // ReadTemplateFile sets isRead even when the file is broken, so its mistakes are logged once and
  // not at every build.
  if (plan.isRead) return;
  std::vector<Mistake> mistakes;
  ReadTemplateFile(plan, mistakes);
  for (const Mistake& mistake : mistakes) Log::Error(mistake.ToText());
}

void Place(Object& object, const TemplatePlan::Node& node) {
  if (node.hasRect) {
    object.SetAnchors(node.anchorMin, node.anchorMax);
    object.SetPivot(node.pivot);
    object.SetSizeDelta(node.size);
  }
  object.SetLocalPosition(node.position);
  if (object.HasRect()) object.SetAnchoredPosition(node.position);
  object.SetLocalScale(node.scale);
  object.SetRotation(node.rotation);
  if (node.layer) object.SetLayer(*node.layer);
  if (!node.tag.empty()) object.SetTag(node.tag);
}

}  // namespace

std::shared_ptr<TemplatePlan> PlanOf(std::string_view name) {
  // "popups/x" and "ui/popups/x" both become the key "ui/popups/x", and so share one plan.
  std::string file = name.starts_with("ui/") ? std::string(name) : "ui/" + std::string(name);
  if (const auto* known = Plans().Find(file)) return *known;
  if (!HasAsset(file + ".json")) return nullptr;
  const auto plan = std::make_shared<TemplatePlan>();
  plan->file = file + ".json";
  return Plans().Set(file, plan);
}

Template Template::Load(std::string_view name) {
  const auto plan = PlanOf(name);
  if (plan)
    Read(*plan);
  else
    Log::Error("There is no template \"" + std::string(name) + "\"");
  return Template(plan);
}

Object& Template::Build(Object* parent, bool active) const {
  if (plan) Read(*plan);
  if (!plan || plan->nodes.empty()) {
    Log::Error("A template that is missing or broken was built" + (plan ? ": " + plan->file : std::string()));
    return Object::Make("Missing", parent, active);
  }

  // Nothing is active until all is in its place.
  std::vector<Object*> objects;
  objects.reserve(plan->nodes.size());
  // Links wait until all objects exist, because a field may name an object that stands later in
  // the tree.
  std::vector<std::pair<const ValueType*, void*>> links;
  for (const TemplatePlan::Node& node : plan->nodes) {
    const bool isRoot = objects.empty();
    // A parent stands before its children in the plan, so objects[node.parent] is already made.
    // The root starts inactive whatever its node says.
    Object& object = Object::Make(node.name, isRoot ? parent : objects[node.parent], !isRoot && node.active);
    objects.push_back(&object);
    Place(object, node);
    for (const TemplatePlan::Part& part : node.parts) {
      auto component = part.component->make();
      // The cast gives the address of the whole most derived object, which may differ from that of
      // its Component base.
      void* const whole = dynamic_cast<void*>(component.get());
      for (const auto& [field, value] : part.settings) {
        void* const place = field->In(whole);
        field->type->Assign(place, value.Get());
        if (field->type->NeedsLink()) links.emplace_back(field->type, place);
      }
      object.Attach(std::move(component));
    }
  }
  for (const auto& [type, place] : links) type->Link(place, objects);
  Object& root = *objects[0];
  root.SetActive(active && plan->nodes[0].active);
  return root;
}

std::vector<Mistake> CheckAllTemplates() {
  std::vector<Mistake> mistakes;
  for (const std::string& name : AssetNames("ui", ".json")) {
    TemplatePlan plan;
    plan.file = name + ".json";
    ReadTemplateFile(plan, mistakes);
  }
  // A shared piece is read by everyone who uses it.
  const auto key = [](const Mistake& m) { return std::tie(m.file, m.line, m.text); };
  std::sort(mistakes.begin(), mistakes.end(), [&](const Mistake& a, const Mistake& b) { return key(a) < key(b); });
  // unique drops only neighbours, so equal mistakes had to be sorted together first.
  const auto end = std::unique(mistakes.begin(), mistakes.end(),
                               [&](const Mistake& a, const Mistake& b) { return key(a) == key(b); });
  mistakes.erase(end, mistakes.end());
  return mistakes;
}

// A Template that is already held keeps its old plan alive through the shared pointer and goes on
// building from it.
void ForgetTemplates() { Plans().Clear(); }

}  // namespace Engine
