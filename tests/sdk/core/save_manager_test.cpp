/*
 * Checks that static fields of saved classes come back from the store as they should after spoilt
 * values, restores, exceptions and kills. SaveManager::Load() fills the fields with what is
 * stored, or else with their defaults, so the tests call it where a game would start. A field or
 * class can be saved at once, marked to be written with the next frame, or written in a group by
 * SaveTogether(). DocumentStore::CloseMain() makes the next use open the files anew, which is
 * needed when a file is replaced or another process has written.
 */
#include "sdk/core/save_manager.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/core/world.h"
#include "engine/data/register.h"
#include "engine/storage/preferences.h"
#include "sdk/core/after_saving.h"
#include "support/own_folder.h"

namespace SDK {
namespace {

using Engine::DocumentStore;
using Engine::OwnFolder;

struct WalletSaveData {
  // The sums in the payment tests start from this 100.
  static inline int coins = 100;
  static inline std::string name = "nobody";
  static inline Engine::OrderedMap<std::string, int> boosters;
  // Without a stored value it is taken from the preference by the function registered below. Once
  // saved, the stored value wins: first 3 from the preference, later 4, though the preference
  // still says 3.
  static inline int oldCount = 0;
  BOOST_DESCRIBE_CLASS(WalletSaveData, (), (coins, name, boosters, oldCount), (), ())
};
SAVED_CLASS(WalletSaveData)
const FirstValues firstValues([] { WalletSaveData::oldCount = Engine::Preferences::GetInt("OldCount", 0); });

struct ReceiptSaveData {
  static inline int paid = 0;
  BOOST_DESCRIBE_CLASS(ReceiptSaveData, (), (paid), (), ())
};
// Local classes stay with the device: a restore leaves them as they are.
SAVED_CLASS(ReceiptSaveData, Local)

using Wallet = WalletSaveData;

TEST(SaveManager, WritesFieldsClassesAndWhatIsMarked) {
  const OwnFolder folder;
  Engine::World world;
  Engine::Preferences::SetInt("OldCount", 3);
  SaveManager::Load();
  EXPECT_EQ(Wallet::oldCount, 3);

  Wallet::coins = 5;
  Wallet::name = "Zoë";
  // Writes this one field, so the next load puts the name back to its default.
  SaveManager::SaveField(&Wallet::coins);
  SaveManager::Load();
  EXPECT_EQ(Wallet::coins, 5);
  EXPECT_EQ(Wallet::name, "nobody");

  Wallet::boosters = {{"zebra", 1}, {"ant", 2}};
  Wallet::oldCount = 4;
  SaveManager::SaveClass<Wallet>();
  SaveManager::Load();
  // The order of insertion is kept; sorted keys would put "ant" first.
  EXPECT_EQ(Wallet::boosters.begin()->first, "zebra");
  EXPECT_EQ(Wallet::oldCount, 4);

  Wallet::coins = 6;
  // Marking copies nothing: the frame writes the value of that moment, 7 and not 6, and until then
  // the store holds 5.
  SaveManager::MarkChanged<Wallet>();
  Wallet::coins = 7;
  EXPECT_EQ(DocumentStore::Main().Read("WalletSaveData", "coins"), "5");
  world.RunFrame(0.1f);
  EXPECT_EQ(DocumentStore::Main().Read("WalletSaveData", "coins"), "7");
}

TEST(SaveManager, KeepsDefaultsForWhatItCantRead) {
  const OwnFolder folder;
  DocumentStore& store = DocumentStore::Main();
  // One value is broken JSON, the next is valid but no map, and the third belongs to no field of
  // the class. Each must leave the readable name unharmed.
  store.Write("WalletSaveData", "coins", "[1, 2");
  store.Write("WalletSaveData", "boosters", "17");
  store.Write("WalletSaveData", "ofALaterVersion", "1");
  store.Write("WalletSaveData", "name", "\"Ada\"");
  SaveManager::Load();
  EXPECT_EQ(Wallet::coins, 100);
  EXPECT_TRUE(Wallet::boosters.IsEmpty());
  EXPECT_EQ(Wallet::name, "Ada");
  // Saving would write the defaults over the unreadable values, so their text has to be set aside
  // first.
  SaveManager::SaveAllClasses();
  EXPECT_EQ(store.Read("set aside", "WalletSaveData.coins"), "[1, 2");
  EXPECT_EQ(store.Read("set aside", "WalletSaveData.boosters"), "17");
  EXPECT_EQ(store.Read("WalletSaveData", "ofALaterVersion"), "1");
}

/// The file is newer than its copy, but one of its values is spoilt.
TEST(SaveManager, TakesASpoiltValueFromTheCopy) {
  const OwnFolder folder;
  SaveManager::Load();
  Wallet::coins = 42;
  SaveManager::SaveClass<Wallet>();
  // Read right after the save, while the copy holds 42.
  const std::string copy = *Engine::Files::Read("save.db.copy");
  DocumentStore::Main().Write("WalletSaveData", "coins", "[1, 2");
  DocumentStore::Main().Write("WalletSaveData", "name", "\"Ada\"");
  DocumentStore::CloseMain();
  // Puts the earlier copy back in case the writes above renewed it. The store is closed first so
  // that the next load opens both files anew.
  ASSERT_TRUE(Engine::Files::Write("save.db.copy", copy));
  // The second start shows that the repair lasts.
  for (const char* start : {"first", "second"}) {
    SaveManager::Load();
    EXPECT_EQ(Wallet::coins, 42) << start;
    EXPECT_EQ(Wallet::name, "Ada") << start;
    DocumentStore::CloseMain();
  }
}

TEST(SaveManager, RestoresWhatFollowsThePlayer) {
  const OwnFolder folder;
  SaveManager::Load();
  Wallet::coins = 42;
  ReceiptSaveData::paid = 1;
  // Takes the values the fields hold now; the 42 was never saved.
  const std::string text = SaveManager::Export();
  Wallet::coins = 1;
  Wallet::name = "other";
  ReceiptSaveData::paid = 2;
  // Must be refused before any field changes.
  EXPECT_FALSE(SaveManager::Restore("{ broken"));
  EXPECT_EQ(Wallet::coins, 1);
  EXPECT_TRUE(SaveManager::Restore(text));
  // Loading again shows that the restore reached the store and not just the fields.
  SaveManager::Load();
  EXPECT_EQ(Wallet::coins, 42);
  EXPECT_EQ(Wallet::name, "nobody");
  EXPECT_EQ(ReceiptSaveData::paid, 2);
}

TEST(SaveManager, PassesOnWhatANewerVersionHasEarned) {
  const OwnFolder folder;
  SaveManager::Load();
  // This build has neither a "gems" field nor the other class, so both must be carried along
  // unread.
  const std::string later = R"({"coins":7,"gems":3})", unknown = R"({"stars":[1,2]})";
  ASSERT_TRUE(SaveManager::Restore(R"({"WalletSaveData":)" + later + R"(,"LaterSaveData":)" + unknown +
                                   R"(,"preferences":{"mine":1}})"));
  EXPECT_EQ(Wallet::coins, 7);
  const std::string text = SaveManager::Export();
  EXPECT_NE(text.find(R"("gems":3)"), text.npos);
  EXPECT_NE(text.find(R"("LaterSaveData":)" + unknown), text.npos);
  // Once this device is updated it reads them itself.
  EXPECT_EQ(DocumentStore::Main().Read("WalletSaveData", "gems"), "3");
  EXPECT_EQ(DocumentStore::Main().Read("LaterSaveData", "stars"), "[1,2]");
  // Preferences in the text don't get into those of this device.
  EXPECT_FALSE(Engine::Preferences::Has("mine"));
}

TEST(SaveManager, MixesNoTwoProgresses) {
  const OwnFolder folder;
  SaveManager::Load();
  ASSERT_TRUE(SaveManager::Restore(R"({"WalletSaveData":{"coins":7,"gems":3},"LaterSaveData":{"stars":[1,2]}})"));
  // Replaces the unknown values of the first restore as well, or the next export would mix one
  // progress with the gems and stars of another.
  ASSERT_TRUE(SaveManager::Restore(R"({"WalletSaveData":{"coins":9}})"));
  const std::string text = SaveManager::Export();
  EXPECT_EQ(text.find("gems"), text.npos) << text;
  EXPECT_EQ(text.find("stars"), text.npos) << text;
}

/// Ten coins for each payment, again and again.
[[noreturn]] void PayUntilKilled(int tell) {
  SaveManager::Load();
  while (true) {
    SaveManager::SaveTogether([] {
      Wallet::coins += 10;
      SaveManager::SaveField(&Wallet::coins);
      // A group inside a group is part of the outer one, so its mark is written along with the
      // payment.
      SaveManager::SaveTogether([] { SaveManager::MarkChanged<Wallet>(); });
      ++ReceiptSaveData::paid;
      SaveManager::SaveClass<ReceiptSaveData>();
    });
    // Told only after the group has ended, so each number that arrives stands for a payment
    // already stored. _exit() skips the exit handlers copied from the test program.
    if (::write(tell, &ReceiptSaveData::paid, sizeof(int)) != sizeof(int)) ::_exit(1);
  }
}

TEST(SaveManager, KeepsNothingHalfWhenAFaultEndsIt) {
  const OwnFolder folder;
  Engine::World world;
  SaveManager::Load();
  Wallet::name = "Zola";
  SaveManager::SaveField(&Wallet::name);
  int told = 0;
  const auto pay = [&told](bool fails) {
    SaveManager::SaveTogether([=, &told] {
      AfterSaving([&told] { ++told; });
      Wallet::coins += 10;
      Wallet::name = "Otto";
      SaveManager::SaveClass<Wallet>();
      // Thrown between the two saves, where coins without a receipt would be left behind.
      if (fails) throw std::runtime_error("on purpose");
      ++ReceiptSaveData::paid;
      SaveManager::SaveClass<ReceiptSaveData>();
    });
  };
  const auto expect = [](int coins, const char* name) {
    EXPECT_EQ(Wallet::coins, coins);
    EXPECT_EQ(Wallet::name, name);
  };
  EXPECT_THROW(pay(true), std::runtime_error);
  // The fields in memory go back as well, not only the store.
  expect(100, "Zola");
  // What was marked before it is kept, and what stands around it.
  Wallet::coins = 200;
  SaveManager::MarkChanged<Wallet>();
  EXPECT_THROW(pay(true), std::runtime_error);
  // The group returns to the values at its beginning, not to the stored ones, so the unsaved 200
  // stays.
  expect(200, "Zola");
  Wallet::coins = 100;
  SaveManager::SaveClass<Wallet>();
  SaveManager::SaveTogether([&] {
    ReceiptSaveData::paid = 4;
    SaveManager::SaveField(&ReceiptSaveData::paid);
    // The fault is caught inside the outer group, so only the inner one is undone and the 4 is
    // kept.
    EXPECT_THROW(pay(true), std::runtime_error);
  });
  expect(100, "Zola");
  EXPECT_EQ(ReceiptSaveData::paid, 4);
  // A callback for after saving is dropped along with its failed group.
  EXPECT_EQ(told, 0);
  SaveManager::SaveTogether([&] {
    pay(false);
    EXPECT_EQ(told, 0);  // it isn't written yet
  });
  EXPECT_EQ(told, 1);
  SaveManager::Load();
  // One payment went through: 100 + 10 coins, and 4 + 1 receipts.
  expect(110, "Otto");
  EXPECT_EQ(ReceiptSaveData::paid, 5);
}

TEST(SaveManager, NeverPaysTwiceNorLosesAPaymentWhenKilled) {
  const OwnFolder folder;
  int told = 0;
  for (int round = 0; round < 5; ++round) {
    int ends[2];
    ASSERT_EQ(::pipe(ends), 0);
    const pid_t child = ::fork();
    if (child == 0) PayUntilKilled(ends[1]);
    ::close(ends[1]);
    // Waits for 5, 14, 23, 32 and 41 payments in turn; with the short sleep that follows, the kill
    // comes at varying points.
    for (int i = 0; i < 5 + round * 9; ++i) ASSERT_EQ(::read(ends[0], &told, sizeof told), sizeof told);
    ::usleep(round * 300);
    ::kill(child, SIGKILL);
    // Collects what was told up to the kill. It ends because the parent has closed its own writing
    // end and the child's closes with its death.
    for (int next; ::read(ends[0], &next, sizeof next) == sizeof next;) told = next;
    ::waitpid(child, nullptr, 0);
    ::close(ends[0]);
    SaveManager::Load();
    // It may be more than was told, as the kill can fall between storing a payment and telling of
    // it.
    EXPECT_GE(ReceiptSaveData::paid, told);
    // Both are saved in one group, so they must agree: 12 payments make 220 coins.
    EXPECT_EQ(Wallet::coins, 100 + 10 * ReceiptSaveData::paid);
    // Closed so that the next child isn't forked with the store open.
    DocumentStore::CloseMain();
  }
}

}  // namespace
}  // namespace SDK
