/*
 * Registers the reader for "template" content; text that gives no tree yields null instead of an
 * empty template.
 */
#include "content/content_type.h"
#include "engine/data/template_plan.h"

namespace Game {
namespace {

const ContentType<Engine::Template> templates("template", [](std::string_view text) {
  const Engine::Template tree = Engine::ReadTemplateText(std::string(text));
  return tree ? std::make_shared<const Engine::Template>(tree) : nullptr;
});

}  // namespace
}  // namespace Game
