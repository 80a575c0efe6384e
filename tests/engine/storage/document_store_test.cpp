#include "engine/storage/document_store.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "engine/core/log.h"
#include "support/own_folder.h"

namespace Engine {
namespace {

using Document = DocumentStore::Document;

/// Writes pairs of documents until it is killed, and tells each that is saved.
[[noreturn]] void SaveUntilKilled(int tell) {
  DocumentStore store("save.db");
  for (int i = 1;; ++i) {
    const Document pair[] = {{"coins", "given", std::to_string(i)},
                             {"offers", "paid", std::string(i % 7 * 1000, ' ') + std::to_string(i)}};
    if (!store.Write(pair) || ::write(tell, &i, sizeof i) != sizeof i) ::_exit(1);
  }
}

TEST(DocumentStore, KeepsWhatWasSavedWhenTheGameIsKilled) {
  const OwnFolder folder;
  for (int round = 0; round < 6; ++round) {
    int ends[2];
    ASSERT_EQ(::pipe(ends), 0);
    const pid_t child = ::fork();
    if (child == 0) SaveUntilKilled(ends[1]);
    ::close(ends[1]);
    int saved = 0;
    for (int i = 0; i < 20 + round * 77; ++i) ASSERT_EQ(::read(ends[0], &saved, sizeof saved), sizeof saved);
    ::kill(child, SIGKILL);
    for (int next; ::read(ends[0], &next, sizeof next) == sizeof next;) saved = next;
    ::waitpid(child, nullptr, 0);
    ::close(ends[0]);

    const DocumentStore store("save.db");
    const int given = std::stoi(store.Read("coins", "given").value_or("0"));
    EXPECT_GE(given, saved);
    EXPECT_EQ(given, std::stoi(store.Read("offers", "paid").value_or("0")));
    EXPECT_TRUE(store.IsOnDisk());
  }
}

TEST(DocumentStore, SetsADamagedFileAsideAndSavesWhatIsReadable) {
  const OwnFolder folder;
  {
    DocumentStore store("save.db");
    std::vector<Document> all;
    for (int i = 0; i < 300; ++i) all.push_back({"level", std::to_string(i), std::string(500, 'a' + i % 26)});
    ASSERT_TRUE(store.Write(all));
  }
  {
    std::fstream file(folder.path + "/save.db", std::ios::in | std::ios::out | std::ios::binary);
    file.seekp(Files::Size("save.db") / 2 / 4096 * 4096);
    file << std::string(4096, '#');
  }
  DocumentStore store("save.db");
  EXPECT_TRUE(Files::Exists("save.db.damaged"));
  EXPECT_NE(Log::Recent().back().text.find("save.db.damaged"), std::string::npos);
  EXPECT_GT(store.ReadAll("level").size(), 250u);
  EXPECT_EQ(store.Read("level", "0"), std::string(500, 'a'));
  EXPECT_EQ(store.Read("level", "299"), std::string(500, 'a' + 299 % 26));
  EXPECT_TRUE(store.Write("level", "0", "new"));

  ASSERT_TRUE(Files::Write("other.db", "no database at all, but long enough to look like a file"));
  DocumentStore other("other.db");
  EXPECT_TRUE(Files::Exists("other.db.damaged"));
  EXPECT_TRUE(other.Write("level", "0", "new"));
}

TEST(DocumentStore, GoesOnInMemoryWhileNothingCanBeWritten) {
  const OwnFolder folder;
  DocumentStore store("save.db");
  ASSERT_TRUE(store.Write("a", "kept", "old"));
  ASSERT_TRUE(store.Write("a", "gone", "old"));

  // The disk is full.
  rlimit usual;
  ::getrlimit(RLIMIT_FSIZE, &usual);
  const rlimit full{1, usual.rlim_max};
  const auto handler = ::signal(SIGXFSZ, SIG_IGN);
  ::setrlimit(RLIMIT_FSIZE, &full);
  const Document change[] = {{"a", "kept", "new"}, {"a", "gone", {}}, {"a", "added", "new"}};
  EXPECT_FALSE(store.Write(change));
  EXPECT_FALSE(store.Write("a", "added", "newer"));
  ::setrlimit(RLIMIT_FSIZE, &usual);
  ::signal(SIGXFSZ, handler);

  EXPECT_FALSE(store.IsOnDisk());
  EXPECT_EQ(store.Read("a", "added"), "newer");
  EXPECT_EQ(store.Read("a", "gone"), std::nullopt);
  EXPECT_EQ(store.ReadAll("a").size(), 2u);
  EXPECT_TRUE(store.Write("b", "any", ""));  // there is room again
  store.~DocumentStore();
  new (&store) DocumentStore("save.db");
  EXPECT_EQ(store.Read("a", "kept"), "new");
  EXPECT_EQ(store.Read("a", "added"), "newer");
  EXPECT_EQ(store.Read("a", "gone"), std::nullopt);

  // The folder can't be made; and another game holds the file.
  ASSERT_TRUE(Files::Write("file", ""));
  DocumentStore nowhere("file/save.db"), second("save.db");
  for (DocumentStore* memory : {&nowhere, &second}) {
    EXPECT_FALSE(memory->Write("a", "b", "c"));
    EXPECT_EQ(memory->Read("a", "b"), "c");
  }
  EXPECT_FALSE(nowhere.IsTaken());
  EXPECT_TRUE(second.IsTaken());
}

}  // namespace
}  // namespace Engine
