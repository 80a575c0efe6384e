/*
 * Puts a document store through kills, damaged files, missing rights and full disks, and checks
 * what can still be read afterwards. Beside its database the store keeps a file with the newest
 * writes and a copy, and most tests spoil one of them and open the store again. Snapshots of the
 * folder taken at single writes stand for a game killed at that moment. Where nothing can be
 * written, the store has to go on in memory and say so.
 */
#include "engine/storage/document_store.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <functional>

#include "engine/core/log.h"
#include "support/at_each_write.h"
#include "support/full_disk.h"
#include "support/own_folder.h"

namespace Engine {
namespace {

using Document = DocumentStore::Document;

TEST(DocumentStore, KeepsWhatWasSavedWhenTheGameIsKilled) {
  const OwnFolder killed, folder;
  // Shared memory, so that a count made in one process can be read in another.
  int& saved =
      *static_cast<int*>(::mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  std::vector<int> told;
  const auto play = [&] {
    DocumentStore store("save.db");
    // The count goes up only after Write has returned, so it names the last pair the store has
    // promised to keep.
    for (int i = 1; i <= 3; saved = i++) {
      const Document pair[] = {{"coins", "given", std::to_string(i)},
                               {"offers", "paid", std::string(i * 200, ' ') + std::to_string(i)}};
      // Both documents go in one call and must arrive together or not at all. The second grows by
      // 200 spaces a round, which reading it as a number skips.
      store.Write(pair);
      if (i == 2) store.Flush();
    }
  };
  AtEachWrite(play, [&] {
    std::filesystem::copy(folder.path, killed.path + "/" + std::to_string(told.size()));
    told.push_back(saved);
  });
  // Makes sure that writes were really watched, as the loop below would pass with none.
  EXPECT_GT(told.size(), 20u);
  for (std::size_t i = 0; i < told.size(); ++i) {
    Files::SetFolder(killed.path + "/" + std::to_string(i));
    const DocumentStore store("save.db");
    const auto read = [&](const char* collection, const char* key) {
      return std::stoi(std::string(store.Read(collection, key).value_or("0")));
    };
    // May be more than was promised: a write can reach the disk before the call returns.
    EXPECT_GE(read("coins", "given"), told[i]) << "killed at write " << i;
    EXPECT_EQ(read("coins", "given"), read("offers", "paid")) << "killed at write " << i;
    EXPECT_TRUE(store.IsOnDisk());
  }
}

/// What a player has after some time: settled documents, and newer ones in a game that was killed.
std::vector<Document> PlayedUntilKilled(int count = 300) {
  std::vector<Document> all;
  for (int i = 0; i < count; ++i) all.push_back({"level", std::to_string(i), std::string(500, 'a' + i % 26)});
  // The child leaves through _exit, which runs no destructors. The store is never closed, and its
  // newest writes stay in the file beside the database.
  const pid_t child = ::fork();
  if (child == 0) {
    DocumentStore store("save.db");
    store.Write(all);
    store.Flush();
    for (int i = 0; i < count; i += 30) store.Write("level", std::to_string(i), "new");
    ::_exit(0);
  }
  ::waitpid(child, nullptr, 0);
  // Repeats the child's later writes in the expected list, as the child's memory is gone with it.
  for (int i = 0; i < count; i += 30) all[i].text = "new";
  return all;
}

void Overwrite(const std::string& name, std::int64_t at, std::string_view with) {
  // Opened for reading as well as writing, because writing alone would empty the file first.
  std::fstream file(Files::Path(name), std::ios::in | std::ios::out | std::ios::binary);
  file.seekp(at);
  file << with;
}

void FlipBits(const std::string& name, int count) {
  std::string data = *Files::Read(name);
  // The places come from a fixed sequence, so the same bits flip in any run. The first, 7, is bit
  // 7 of byte 0; unsigned overflow just wraps.
  for (unsigned i = 1, place = 7; i <= static_cast<unsigned>(count); ++i, place = place * 1103515245 + 12345)
    data[place / 8 % data.size()] ^= static_cast<char>(1 << place % 8);
  Overwrite(name, 0, data);
}

TEST(DocumentStore, LosesNothingWithAnyOneOfItsFiles) {
  const struct {
    const char* what;
    std::function<void()> happens;
  } faults[] = {
      {"first page", [] { Overwrite("save.db", 0, std::string(4096, '#')); }},
      {"page in the middle",
       [] { Overwrite("save.db", Files::Size("save.db") / 8192 * 4096, std::string(4096, '#')); }},
      {"letters",
       [] {
         // Changes the text of a document and nothing of the file's structure, so the file still
         // looks well formed.
         const std::string data = *Files::Read("save.db");
         Overwrite("save.db", static_cast<std::int64_t>(data.find("aaaaaaaa")), "bbbbbbbb");
       }},
      {"500 bits", [] { FlipBits("save.db", 500); }},
      {"emptied", [] { EXPECT_EQ(::truncate(Files::Path("save.db").c_str(), 0), 0); }},
      {"cut", [] { EXPECT_EQ(::truncate(Files::Path("save.db").c_str(), 40000), 0); }},
      {"deleted", [] { Files::Remove("save.db"); }},
      {"one bit of the newest", [] { FlipBits("save.db-wal", 1); }},
      {"bits of the newest", [] { FlipBits("save.db-wal", 20); }},
      {"the newest are gone", [] { Files::Remove("save.db-wal"); }},
      {"bits of the copy", [] { FlipBits("save.db.copy", 20); }},
      {"copy cut", [] { EXPECT_EQ(::truncate(Files::Path("save.db.copy").c_str(), 60000), 0); }},
      {"copy deleted", [] { Files::Remove("save.db.copy"); }},
  };
  const OwnFolder played;
  const std::vector<Document> all = PlayedUntilKilled(120);
  for (const auto& [what, happens] : faults) {
    const OwnFolder folder;
    std::filesystem::copy(played.path, folder.path);
    happens();
    // The first start has to mend the file, the second must find it mended and not repeat or undo
    // the work.
    for (const char* start : {"first", "second"}) {
      DocumentStore store("save.db");
      // The comparison includes the order, so replaced documents keep their place.
      EXPECT_EQ(store.ReadAll("level"), all) << what << ", " << start << " start";
      EXPECT_TRUE(store.IsOnDisk() && !store.HasLost()) << what;
      EXPECT_TRUE(store.Write("other", start, "new")) << what;
    }

    // The same while the game runs
    {
      DocumentStore store("save.db");
      store.Write("other", "before the fault", "new");
      // Strikes while the store has its files open, between two writes.
      happens();
      store.Write("other", "after the fault", "new");
      store.Flush();
    }
    const DocumentStore store("save.db");
    EXPECT_EQ(store.ReadAll("level"), all) << what << " in a running game";
    // Two documents from the starts and two from the running game, written before and after the
    // fault.
    EXPECT_EQ(store.ReadAll("other").size(), 4u) << what << " in a running game";
  }
}

TEST(DocumentStore, MendsAlsoWhenTheMendingIsInterrupted) {
  const OwnFolder interrupted, folder;
  PlayedUntilKilled(40);
  Overwrite("save.db", Files::Size("save.db") / 8192 * 4096, std::string(4096, '#'));
  // Without the copy, mending has to rescue what it can out of the damaged file itself, which
  // takes many writes.
  Files::Remove("save.db.copy");
  int count = 0;
  const auto keep = [&] { std::filesystem::copy(folder.path, interrupted.path + "/" + std::to_string(++count)); };
  // Opening alone does the mending; each write on the way leaves a snapshot of the folder.
  AtEachWrite([] { DocumentStore("save.db"); }, keep);
  EXPECT_GT(count, 10);
  // Adds the finished state as the last snapshot.
  keep();
  for (; count > 0; --count) {
    Files::SetFolder(interrupted.path + "/" + std::to_string(count));
    const DocumentStore store("save.db");
    // One page is lost for good, so not all 40 can be expected, but more than half must survive an
    // interruption at any of these writes.
    EXPECT_GT(store.ReadAll("level").size(), 20u) << "killed at write " << count;
    EXPECT_EQ(store.Read("level", "0"), "new") << "killed at write " << count;
    EXPECT_TRUE(store.IsOnDisk());
    // The damaged file is set aside and not deleted, whatever the moment of the interruption.
    EXPECT_TRUE(Files::Exists("save.db.damaged"));
  }
}

TEST(DocumentStore, TakesOverWhatIsReadableOfADamagedFileWithoutACopy) {
  const OwnFolder folder;
  PlayedUntilKilled();
  Files::Remove("save.db.copy");
  Overwrite("save.db", Files::Size("save.db") / 8192 * 4096, std::string(4096, '#'));
  {
    DocumentStore store("save.db");
    EXPECT_TRUE(store.HasLost());
    EXPECT_GT(store.ReadAll("level").size(), 250u);
    // Documents near both ends of the file are outside the spoiled page and must come back whole.
    EXPECT_EQ(store.Read("level", "1"), std::string(500, 'b'));
    EXPECT_EQ(store.Read("level", "299"), std::string(500, 'a' + 299 % 26));
    EXPECT_TRUE(store.Write("level", "0", "newer"));
  }
  // A loss is reported by the start that met it; the next one opens a mended file.
  EXPECT_FALSE(DocumentStore("save.db").HasLost());

  ASSERT_TRUE(Files::Write("other.db", "no database at all, but long enough to look like a file"));
  DocumentStore other("other.db");
  // A file that isn't a database at all is set aside in the same way, and an empty store takes its
  // place.
  EXPECT_TRUE(Files::Exists("other.db.damaged"));
  EXPECT_TRUE(other.Write("level", "0", "new"));
}

/// For somebody who may write nothing: root always may.
struct AsPlayer {
  explicit AsPlayer(const std::string& folder) {
    if (::geteuid() != 0) return;
    // The files change hands while the process is still root, as the new user couldn't do it.
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) Give(file.path());
    Give(folder);
    EXPECT_EQ(::seteuid(Nobody), 0);
  }
  // Only the effective user was changed, so the real one is still there to go back to. Without
  // root this changes nothing.
  ~AsPlayer() { EXPECT_EQ(::seteuid(::getuid()), 0); }
  static void Give(const std::string& path) { EXPECT_EQ(::chown(path.c_str(), Nobody, Nobody), 0); }
  static constexpr uid_t Nobody = 65534;
};

TEST(DocumentStore, ShowsWhatItCantWrite) {
  const OwnFolder folder;
  const std::vector<Document> all = PlayedUntilKilled(20);
  const AsPlayer player(folder.path);
  ::chmod((folder.path + "/save.db").c_str(), 0444);
  EXPECT_TRUE(DocumentStore("save.db").Write("other", "protected file", "1"));
  {
    DocumentStore store("save.db");
    ::chmod((folder.path + "/save.db.copy").c_str(), 0400);
    // The copy loses its rights while the store is open, and the write still has to reach the
    // disk.
    EXPECT_TRUE(store.Write("other", "protected copy", "1"));
  }
  Files::Remove("save.db");
  // With the main file gone, this can only come from the copy.
  EXPECT_EQ(DocumentStore("save.db").Read("other", "protected copy"), "1");

  for (const bool hasCopy : {true, false}) {
    if (!hasCopy) Files::Remove("save.db.copy");
    ::chmod(folder.path.c_str(), 0500);
    for (const auto& name : Files::List("")) ::chmod((folder.path + "/" + name).c_str(), 0400);
    {
      DocumentStore store("save.db");
      EXPECT_EQ(store.ReadAll("level"), all);
      // Neither the folder nor a file in it can be written, so Write reports failure, yet the
      // document can be read from memory.
      EXPECT_FALSE(store.Write("other", "protected folder", "1"));
      EXPECT_EQ(store.Read("other", "protected folder"), "1");
    }
    ::chmod(folder.path.c_str(), 0700);
  }

  // Only the file can't be used: the copy keeps what happens.
  Files::Remove("save.db");
  ::mkdir((folder.path + "/save.db").c_str(), 0700);
  {
    DocumentStore store("save.db");
    EXPECT_TRUE(store.Write("other", "lost file", "1"));
    {
      const FullDisk full;
      // Reported as not saved but kept, and written along once there is room: after a new start
      // all three keys are found.
      EXPECT_FALSE(store.Write("other", "full disk", "1"));
    }
    EXPECT_TRUE(store.Write("other", "room again", "1"));
  }
  for (const char* key : {"lost file", "full disk", "room again"})
    EXPECT_EQ(DocumentStore("save.db").Read("other", key), "1") << key;
}

TEST(DocumentStore, KeepsInTheCopyWhatTheFileDoesNotTake) {
  const OwnFolder killed, folder;
  DocumentStore store("save.db");
  // Writing one document over and over makes the file of newest writes grow while the copy stays
  // small.
  for (int i = 0; i < 50; ++i) store.Write("a", "b", std::to_string(i));
  ASSERT_GT(Files::Size("save.db-wal"), 10 * Files::Size("save.db.copy"));
  {
    // The limit is the present size of that file: it can't grow any more, but the far smaller copy
    // can still be written, which is enough for Write to succeed.
    const FullDisk full(static_cast<rlim_t>(Files::Size("save.db-wal")));
    EXPECT_TRUE(store.Write("a", "b", "newest"));
  }
  std::filesystem::copy(folder.path, killed.path + "/now");
  // Reads from a copied folder, because the first store still holds its own.
  Files::SetFolder(killed.path + "/now");
  EXPECT_EQ(DocumentStore("save.db").Read("a", "b"), "newest");
}

TEST(DocumentStore, GoesOnInMemoryWhileNothingCanBeWritten) {
  const OwnFolder folder;
  DocumentStore store("save.db");
  ASSERT_TRUE(store.Write("a", "kept", "old"));
  ASSERT_TRUE(store.Write("a", "gone", "old"));

  const Document change[] = {
      {"a", "kept", "new"}, {"a", "gone", {}}, {"a", "added", "first"}, {"a", "added", "new"}};
  {
    const FullDisk full;
    EXPECT_FALSE(store.Write(change));
    EXPECT_FALSE(store.Write("a", "added", "newer"));
  }

  EXPECT_FALSE(store.IsOnDisk());
  EXPECT_EQ(store.Read("a", "added"), "newer");
  EXPECT_EQ(store.Read("a", "gone"), std::nullopt);
  EXPECT_EQ(store.ReadAll("a").size(), 2u);
  // A successful write also brings the earlier failed ones to disk, as the new start below shows.
  EXPECT_TRUE(store.Write("b", "any", ""));  // there is room again
  // Closed and opened in place: the old store must let go of the file before the new one can hold
  // it.
  store.~DocumentStore();
  new (&store) DocumentStore("save.db");
  EXPECT_EQ(store.Read("a", "kept"), "new");
  EXPECT_EQ(store.Read("a", "added"), "newer");
  EXPECT_EQ(store.Read("a", "gone"), std::nullopt);

  // The folder can't be made; and another game holds the file.
  ASSERT_TRUE(Files::Write("file", ""));
  DocumentStore nowhere("file/save.db"), second("save.db");
  for (DocumentStore* memory : {&nowhere, &second}) {
    // Both work in memory and admit that nothing is saved; IsTaken tells the file held by another
    // store from the one that can't be made.
    EXPECT_FALSE(memory->Write("a", "b", "c"));
    EXPECT_EQ(memory->Read("a", "b"), "c");
  }
  EXPECT_FALSE(nowhere.IsTaken());
  EXPECT_TRUE(second.IsTaken());
}

}  // namespace
}  // namespace Engine
