// A plugin for GCC, used where the game is built with sanitizers.
//
// For each check of undefined behaviour the compiler writes down what a report would name: a million and more
// small variables. Left alone, the address sanitizer takes them for the game's own, guards each of them at every
// start, and looks through them for lost memory at every end: most of what a test cost. Here they get a section
// of their own, which it leaves alone; the game's own variables stay guarded.

// The first two come before all others.
#include "gcc-plugin.h"
#include "tree.h"
// Then in any order.
#include "cgraph.h"
#include "context.h"
#include "plugin-version.h"
#include "tree-pass.h"

#include <cstring>

int plugin_is_GPL_compatible;

namespace {

bool IsPlace(tree variable) {
  return DECL_NAME(variable) && std::strncmp(IDENTIFIER_POINTER(DECL_NAME(variable)), "*.Lubsan_", 9) == 0;
}

constexpr pass_data About = {RTL_PASS, "places_aside", OPTGROUP_NONE, TV_NONE, 0, 0, 0, 0, 0};

/// Runs after each function, when the last of its checks have been made.
struct PlacesAside : rtl_opt_pass {
  explicit PlacesAside(gcc::context* context) : rtl_opt_pass(About, context) {}

  unsigned int execute(function*) override {
    varpool_node* node;
    FOR_EACH_VARIABLE(node) {  // the newest first
      if (!IsPlace(node->decl)) continue;
      if (DECL_SECTION_NAME(node->decl)) break;  // moved after an earlier function, like all behind it
      TREE_READONLY(node->decl) = 1;
      set_decl_section_name(node->decl, "sanitizer_places");
    }
    return 0;
  }
};

}  // namespace

int plugin_init(plugin_name_args* plugin, plugin_gcc_version* version) {
  if (!plugin_default_version_check(version, &gcc_version)) return 1;
  static register_pass_info pass = {new PlacesAside(g), "expand", 1, PASS_POS_INSERT_AFTER};
  register_callback(plugin->base_name, PLUGIN_PASS_MANAGER_SETUP, nullptr, &pass);
  return 0;
}
