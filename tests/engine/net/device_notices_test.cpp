/*
 * Shows a due notice on the desktop and checks the first argument passed to the notify-send
 * command. A script of that name, put first in PATH, stands in for the real program and writes the
 * argument to a file.
 */
#include "engine/net/device_notices.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include "engine/core/clock.h"
#include "support/own_folder.h"

namespace Engine {
namespace {

TEST(DeviceNotices, RingOnTheDesktop) {
  const OwnFolder folder;
  const std::string program = folder.path + "/notify-send", told = folder.path + "/told";
  // Written under another name and then moved, so that the waiting loop can't find a half-written
  // file.
  std::ofstream(program) << "#!/bin/sh\necho \"$1\" >" << told << ".part && mv " << told << ".part " << told;
  std::filesystem::permissions(program, std::filesystem::perms::owner_all);
  const std::string path = getenv("PATH");
  setenv("PATH", (folder.path + ":" + path).c_str(), 1);
  // Lets SDL video start without a display.
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);

  DeviceNotices::SetPermission(NoticePermission::Allowed);
  DeviceNotices::Schedule({{.id = 1, .time = Clock::Now(), .title = "Title", .text = "Text"}});
  DeviceNotices::ShowDue();
  for (int i = 0; i < 500 && !std::filesystem::exists(told); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
  setenv("PATH", path.c_str(), 1);

  std::string hint;
  std::getline(std::ifstream(told), hint);
  ASSERT_TRUE(hint.starts_with("--hint=string:sound-file:/")) << hint;
  // The first slash begins the path of the sound.
  EXPECT_TRUE(std::filesystem::exists(hint.substr(hint.find('/'))));
}

}  // namespace
}  // namespace Engine
