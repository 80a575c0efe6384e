/*
 * Hands the command line to the engine's shell, with a callback that builds the startup scene.
 */
#include "engine/data/template.h"
#include "engine/shell/shell.h"

int main(int argc, char** argv) {
  return Engine::RunShell(argc, argv,
                          {"Seat Street", [] { Engine::Template::Load("scenes/startup").Build(nullptr); }});
}
