/*
 * Points the file storage at a fresh temporary directory and deletes it at the end of the object's
 * life.
 */
#pragma once

#include <stdlib.h>

#include <filesystem>

#include "engine/core/work_line.h"
#include "engine/storage/document_store.h"
#include "engine/storage/files.h"

namespace Engine {

/// An empty data folder for one test.
struct OwnFolder {
  OwnFolder() {
    char name[] = "/tmp/game-test-XXXXXX";
    path = ::mkdtemp(name);
    Files::SetFolder(path);
  }
  ~OwnFolder() {
    // Waiting writes and the open store still use the folder, so both end before it is removed.
    WorkLine::Writes().Finish();
    DocumentStore::CloseMain();
    std::filesystem::remove_all(path);
  }
  std::string path;
};

}  // namespace Engine
