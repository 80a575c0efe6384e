#include <gtest/gtest.h>
#include <unistd.h>

#include <boost/json.hpp>
#include <filesystem>
#include <fstream>

#include "app/global_save_data.h"
#include "app/played_game.h"
#include "app/screen_id.h"
#include "economy/store/iap_purchase_handler_controller.h"
#include "economy/store/iap_sdk_binding.h"
#include "economy/store/no_ads_manager.h"
#include "engine/canvas/text.h"
#include "engine/core/application.h"
#include "engine/core/clock.h"
#include "engine/data/record.h"
#include "engine/motion/delayed_call.h"
#include "engine/net/network.h"
#include "engine/storage/files.h"
#include "level/core/gameplay_start_config.h"
#include "level/level_signals.h"
#include "menu/cloud_save_keeper.h"
#include "sdk/core/iap_manager.h"
#include "sdk/core/lumo_premium.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/user_utils.h"
#include "sdk/services/cloud_sync_storage_controller.h"
#include "support/own_folder.h"
#include "ui/frame/device_question.h"
#include "ui/frame/ui_frame.h"
#include "ui/widgets/custom_button.h"

namespace Game {
namespace {

using Cloud = SDK::CloudSyncStorageController;
using Code = SDK::CloudStorageErrorCode;

/// A player's account, which all their devices share.
struct Account {
  std::string folder = std::filesystem::temp_directory_path() / ("game-test-account-" + std::to_string(::getpid()));
  const std::string file = folder + "/SaveData.saved";
  Account() { std::filesystem::create_directories(folder); }
  ~Account() { std::filesystem::remove_all(folder); }
  std::string Read() const { return *Engine::Files::ReadOutside(file); }
  void Write(const std::string& text) const { std::ofstream(file) << text; }
};

/// One device, switched on and off again.
class Device {
 public:
  explicit Device(const Account& account) {
    Use();
    EXPECT_TRUE(Engine::Files::Write(SDK::ServiceSettings::FileName,
                                     R"({"GameServiceFolder":")" + account.folder + R"("})"));
  }

  /// Plays, and leaves.
  template <class F>
  void Play(const F& play) {
    Use();
    Cloud::Dispose();
    PlayedGame game;
    play(game);
    Engine::Dispatch<Engine::ApplicationFocus>(false);
    game.world.Run(0.1f);
  }
  /// Plays until the battery is empty.
  template <class F>
  void PlayToTheEnd(const F& play) {
    Use();
    Cloud::Dispose();
    PlayedGame game;
    play(game);
  }
  /// Something is changed while the account can't be reached.
  template <class F>
  void ChangeOffline(const F& change) {
    Use();
    Engine::World world;
    SDK::SaveManager::Load();
    change();
    SDK::SaveManager::SaveAllClasses();
  }

  void CopyFrom(const Device& other) {
    Engine::DocumentStore::CloseMain();
    std::filesystem::remove_all(data.path);
    std::filesystem::copy(other.data.path, data.path, std::filesystem::copy_options::recursive);
  }

 private:
  void Use() {
    Engine::DocumentStore::CloseMain();
    Engine::Files::SetFolder(data.path);
  }
  Engine::OwnFolder data;
};

void WinUpTo(int level) {
  GlobalSaveData::Level.SetLevel(level);
  GlobalSaveData::Set(GlobalSaveData::TotalStartedLevelCount, level);
}

/// Whoever has won seven levels on the first device goes on with the other one.
void PlayOneAfterTheOther(Device& first, Device& other) {
  first.Play([](PlayedGame&) { WinUpTo(7); });
  other.Play([](PlayedGame& game) {
    game.world.Run(20);
    WinUpTo(9);
  });
}

/// The other device has gone on where the first was left. The account doesn't show that yet; gives what it will.
std::string GoOnUnseen(const Account& account, Device& first, Device& other) {
  first.Play([](PlayedGame&) { WinUpTo(7); });
  first.Play([](PlayedGame& game) { game.world.Run(20); });  // what comes with that level is given
  const std::string older = account.Read();
  other.Play([](PlayedGame& game) {
    game.world.Run(20);
    WinUpTo(9);
  });
  std::string newer = account.Read();
  account.Write(older);
  return newer;
}

TEST(CloudSave, FollowsThePlayerToAnotherDevice) {
  const Account account;
  Device a(account), b(account);
  std::string player;
  a.Play([&](PlayedGame&) {
    player = SDK::UserUtils::UserId();
    WinUpTo(7);
  });
  b.Play([&](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
    EXPECT_EQ(SDK::UserUtils::UserId(), player);
    WinUpTo(9);
  });
  // Nothing was played on the first one since.
  a.Play([&](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  });
  // Whoever goes on with the other one the next morning begins a new day there, too.
  a.Play([](PlayedGame&) {});
  Engine::Clock::Set(Engine::Clock::UtcNow().AddDays(1));
  b.Play([&](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::NthSessionOfTheDay, 0);
  });
  Engine::Clock::UseDeviceTime();
}

TEST(CloudSave, NeverTakesProgressAwayUnasked) {
  const Account account;
  Device a(account), b(account);
  PlayOneAfterTheOther(a, b);
  // The first one was played on, without a line to the account: now there are two.
  const auto answer = [](PlayedGame& game, const char* button) {
    Engine::Object& question = UI::DeviceQuestion::Instance()->Self();
    ASSERT_TRUE(question.Find("Question")->IsActive());
    question.Find(button)->Get<UI::CustomButton>()->Clicked();
    game.world.Run(20);
    EXPECT_FALSE(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive());
  };
  a.ChangeOffline([] { WinUpTo(12); });
  a.Play([&](PlayedGame& game) {
    answer(game, "AnswerYes");
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 12);
  });
  b.ChangeOffline([] { GlobalSaveData::CauldronTicket.SetAmount(3); });  // no level was played
  b.Play([&](PlayedGame& game) {
    answer(game, "AnswerNo");
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 12);
  });
}

TEST(CloudSave, NeverAsksWithTwoEqualAnswers) {
  const Account account;
  Device a(account), b(account);
  PlayOneAfterTheOther(a, b);
  a.Play([](PlayedGame& game) { game.world.Run(20); });
  b.Play([](PlayedGame& game) { game.world.Run(20); });
  const auto answer = [](Device& device, int tickets, const char* button = "AnswerYes") {
    device.ChangeOffline([&] { GlobalSaveData::CauldronTicket.SetAmount(tickets); });
    std::string text;
    device.Play([&](PlayedGame& game) {
      game.world.Run(20);
      Engine::Object* question = UI::DeviceQuestion::Instance()->Self().Find("Question");
      if (question->IsActive()) text = question->Find(button)->Find("Label")->Get<Engine::Text>()->Shown();
    });
    return text;
  };
  EXPECT_EQ(answer(a, 3), "");
  EXPECT_EQ(answer(b, 4), "This device");  // the level and the coins are the same
  EXPECT_EQ(answer(b, 3), "");             // and now everything is
  // Nobody knows any more who has saved the other one.
  b.Play([](PlayedGame&) { GlobalSaveData::CauldronTicket.SetAmount(7); });
  account.Write(account.Read().substr(account.Read().find('\n')));
  EXPECT_EQ(answer(a, 5, "AnswerNo"), "Level 9");
}

/// The folder lies on a drive that isn't there for a while, and may have left an empty one, where nothing is safe.
TEST(CloudSave, LosesNothingWhileTheAccountIsAway) {
  enum class Goes { WithItsFolder, BeforeTheStart, DuringTheGame };
  for (const Goes how : {Goes::WithItsFolder, Goes::BeforeTheStart, Goes::DuringTheGame}) {
    SCOPED_TRACE(static_cast<int>(how));
    const Account account;
    Device a(account), b(account);
    PlayOneAfterTheOther(a, b);
    const auto play = [](PlayedGame& game) { game.world.Run(20); };
    a.Play(play);
    const std::string away = account.folder + "-away";
    const auto takeAway = [&] {
      std::filesystem::rename(account.folder, away);
      if (how != Goes::WithItsFolder) std::filesystem::create_directories(account.folder);
    };
    if (how != Goes::DuringTheGame) takeAway();
    a.Play([&](PlayedGame& game) {
      game.world.Run(20);
      if (how == Goes::DuringTheGame) takeAway();
      WinUpTo(12);
    });
    std::filesystem::remove_all(account.folder);
    std::filesystem::rename(away, account.folder);
    b.Play([](PlayedGame& game) {
      game.world.Run(20);
      WinUpTo(14);
    });
    a.Play([](PlayedGame& game) {
      game.world.Run(20);
      EXPECT_TRUE(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive());
      EXPECT_EQ(GlobalSaveData::Level.Amount(), 12);
    });
  }
}

/// What was paid for good belongs to the player, whichever progress goes on.
TEST(CloudSave, KeepsWhatWasPaidForGood) {
  const Account account;
  Device a(account), b(account);
  PlayOneAfterTheOther(a, b);
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    UI::DeviceQuestion* question = UI::DeviceQuestion::Instance();
    EXPECT_FALSE(question->Self().Find("Question")->IsActive());
    Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
    SDK::IAPManager::AskPlayer = [](const SDK::ProductInfo&, const auto& answer) {
      answer(SDK::PurchaseOutcome::Bought);
    };
    NoAdsManager::Instance()->Purchase("test", "test");
    game.world.Run(3);
    EXPECT_TRUE(SDK::LumoPremium::IsPremium());
  });
  b.ChangeOffline([] { WinUpTo(12); });
  b.Play([](PlayedGame& game) {
    Engine::Object& question = UI::DeviceQuestion::Instance()->Self();
    ASSERT_TRUE(question.Find("Question")->IsActive());
    question.Find("AnswerYes")->Get<UI::CustomButton>()->Clicked();  // this device's
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 12);
    EXPECT_TRUE(SDK::LumoPremium::IsPremium());
    EXPECT_FALSE(IAPSDKBinding::HasStock("rwk_noads"));
  });
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 12);
    EXPECT_TRUE(SDK::LumoPremium::IsPremium());
    EXPECT_FALSE(IAPSDKBinding::HasStock("rwk_noads"));
  });
}

/// The store lies over the game. When it goes, another device's progress is there; then comes what was paid for.
TEST(CloudSave, LetsThePlayerPayInPeace) {
  const Account account;
  Device a(account), b(account);
  const std::string newer = GoOnUnseen(account, a, b);
  a.Play([&](PlayedGame& game) {
    const auto leaveFor = [&](float seconds) {
      Engine::Dispatch<Engine::ApplicationFocus>(false);
      game.world.Run(seconds);
      Engine::Dispatch<Engine::ApplicationFocus>(true);
    };
    game.world.Run(20);
    const std::int64_t gold = GlobalSaveData::Gold.Amount();
    Engine::Network::SetReachability(Engine::NetworkReachability::LocalNetwork);
    Engine::Completion<SDK::PurchaseOutcome> paid;
    SDK::IAPManager::AskPlayer = [&](const SDK::ProductInfo&, const auto& answer) { paid = answer; };
    IAPPurchaseHandlerController::Purchase("rwk_coin_2", "test", "test", DiffInfo(), nullptr, nullptr);
    account.Write(newer);
    leaveFor(1);
    game.world.Run(0.5f);
    paid(SDK::PurchaseOutcome::Bought);
    game.world.Run(20);
    EXPECT_GT(GlobalSaveData::Gold.Amount(), gold);
    leaveFor(1);
    game.world.Run(20);
    EXPECT_TRUE(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive());
  });
}

/// Events that run here must not end in the progress that takes this one's place.
TEST(CloudSave, LeavesTheOtherProgressAsItWas) {
  const Account account;
  Device a(account), b(account);
  const auto play = [](PlayedGame& game) { game.world.Run(20); };
  b.ChangeOffline([] { WinUpTo(40); });
  b.Play(play);
  b.Play(play);
  a.ChangeOffline([] { WinUpTo(12); });
  a.Play([](PlayedGame& game) {
    UI::DeviceQuestion::Instance()->Self().Find("AnswerYes")->Get<UI::CustomButton>()->Clicked();
    game.world.Run(20);
  });
  b.ChangeOffline([] { GlobalSaveData::CauldronTicket.SetAmount(3); });
  b.Play([](PlayedGame& game) {
    UI::DeviceQuestion::Instance()->Self().Find("AnswerNo")->Get<UI::CustomButton>()->Clicked();
    for (int i = 0; i < 5; ++i) game.world.RunFrame(1.1f);  // whoever looks once a second does so in each
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 12);
    const auto* missions = Engine::Registered::Find(Engine::Registered::Saved, "MissionEventSaveData");
    EXPECT_EQ(Engine::WriteJson(missions->record().Find("State")->Get()), "0");
  });
}

TEST(CloudSave, AsksNobodyWhoHasPlayedNothingHere) {
  const Account account;
  Device a(account), b(account);
  a.Play([](PlayedGame&) { WinUpTo(7); });
  a.Play([](PlayedGame& game) { game.world.Run(20); });  // what comes with that level is given
  // The first level was begun more than once, without a line to the account.
  b.ChangeOffline([] { GlobalSaveData::TotalStartedLevelCount = 2; });
  b.PlayToTheEnd([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
  });
  a.Play([](PlayedGame&) { WinUpTo(9); });
  b.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_FALSE(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive());
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  });
}

/// Somebody looks at the game here, and plays it elsewhere first.
TEST(CloudSave, NothingIsMissedThatComesFromElsewhere) {
  const Account account;
  Device here(account), elsewhere(account);
  Engine::Clock::Set(Engine::Clock::UtcNow().AddDays(1));
  elsewhere.Play([](PlayedGame&) { WinUpTo(7); });
  Engine::Clock::UseDeviceTime();
  here.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
    EXPECT_FALSE(UI::UIFrame::Instance()->IsScreenOpened(UI::ScreenId::SaveTroublePopup));
  });
}

/// Two devices are on at once, and the one where nobody plays is left last.
TEST(CloudSave, AnIdleDeviceReplacesNothingNewer) {
  const Account account;
  Device a(account), b(account);
  const std::string newer = GoOnUnseen(account, a, b), older = account.Read();
  a.Play([&](PlayedGame& game) {
    game.world.Run(20);
    account.Write(newer);
  });
  EXPECT_TRUE(account.Read() == newer);
  // Now the game stays open there, and the player comes back to it.
  account.Write(older);
  a.Play([&](PlayedGame& game) {
    game.world.Run(20);
    Engine::Dispatch<Engine::ApplicationFocus>(false);
    game.world.Run(1);
    account.Write(newer);
    GlobalSaveData::CauldronTicket.SetAmount(6);  // an event has begun meanwhile
    Engine::Dispatch<Engine::ApplicationFocus>(true);
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  });
}

/// The drive is slow: the second device saves over what it hasn't seen, then an entry from before comes back.
TEST(CloudSave, KnowsWhoHasGoneOnFromWhere) {
  const Account account;
  Device a(account), b(account);
  const auto look = [](PlayedGame& game) { game.world.Run(20); };
  a.Play([](PlayedGame&) { WinUpTo(7); });
  a.Play(look);  // what comes with that level is given
  b.Play(look);
  const std::string before = account.Read();
  const auto start = [&](int tickets, bool isAsked) {
    a.Play([&](PlayedGame& game) {
      game.world.Run(20);
      EXPECT_EQ(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive(), isAsked);
      EXPECT_EQ(GlobalSaveData::CauldronTicket.Amount(), tickets);
      GlobalSaveData::CauldronTicket.SetAmount(3);
    });
  };
  start(0, false);
  account.Write(before);
  start(3, false);
  account.Write(before);
  b.Play([](PlayedGame& game) {
    game.world.Run(20);
    WinUpTo(9);
  });
  start(3, true);
}

/// It passes on what newer ones have counted, and counts nothing itself.
TEST(CloudSave, AsksAboutWhatAnEarlierVersionHasWon) {
  const Account account;
  Device a(account), b(account), c(account), d(account);
  const auto counted = [&] {
    const std::string entry = account.Read();
    const std::size_t start = entry.find(R"("CloudSaveHistory":{)");
    return entry.substr(start, entry.find("}}", start) - start);
  };
  const auto playEarlierVersion = [&](Device& device, int level, const std::string& before) {
    device.Play([&](PlayedGame& game) {
      game.world.Run(20);
      WinUpTo(level);
    });
    std::string entry = account.Read();
    account.Write(entry.replace(entry.find(counted()), counted().size(), before));
  };
  const auto expectQuestion = [&](Device& device, int level) {
    const std::string entry = account.Read();
    device.ChangeOffline([&] { WinUpTo(level); });
    device.Play([](PlayedGame& game) {
      game.world.Run(20);
      EXPECT_TRUE(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive());
    });
    EXPECT_TRUE(account.Read() == entry);
  };
  for (int visit = 0; visit < 2; ++visit)  // what comes with that level is given
    playEarlierVersion(a, 9, R"("CloudSaveHistory":{"Steps":{)");
  b.Play([](PlayedGame& game) { game.world.Run(20); });  // only looks
  expectQuestion(c, 8);

  b.Play([](PlayedGame&) { WinUpTo(10); });
  playEarlierVersion(d, 12, counted());
  expectQuestion(b, 11);
}

/// Not even about a progress that has come less far than this one, which is never taken over unasked.
TEST(CloudSave, NoQuestionBreaksOffALevel) {
  const Account account;
  Device a(account), b(account);
  a.Play([](PlayedGame&) { WinUpTo(7); });
  const std::string behind = account.Read();
  b.Play([&](PlayedGame& game) {
    game.world.Run(20);
    WinUpTo(9);
    Engine::Dispatch<StartGameplay>(
        MakeStartConfig<StoryGameplayStartConfig>(GameplayStartConfig::Options{.startedFrom = "test"}));
    game.world.Run(3);
    EXPECT_TRUE(AppManager::IsInGameplay());
    Engine::Dispatch<Engine::ApplicationFocus>(false);
    game.world.Run(1);
    account.Write(behind);
    Engine::Dispatch<Engine::ApplicationFocus>(true);
    game.world.Run(20);
    EXPECT_TRUE(AppManager::IsInGameplay());
  });
}

/// While the game is open.
TEST(CloudSave, FindsTheAccountAgain) {
  const Account account;
  Device a(account), b(account);
  a.Play([](PlayedGame&) { WinUpTo(7); });
  const std::string away = account.folder + "-away";
  std::filesystem::rename(account.folder, away);
  b.Play([&](PlayedGame& game) {
    game.world.Run(1);
    std::filesystem::rename(away, account.folder);
    Engine::Dispatch<Engine::ApplicationFocus>(true);
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
    std::filesystem::rename(account.folder, away);
    Engine::Dispatch<Engine::ApplicationFocus>(false);
    WinUpTo(9);
    std::filesystem::rename(away, account.folder);
  });
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  });
}

/// They are both on at once. Where nobody plays somebody looks at the game for a moment, which saves it anew.
TEST(CloudSave, AGlanceAtTheOtherDeviceKeepsNothingBack) {
  const Account account;
  Device a(account), b(account);
  const auto look = [](PlayedGame& game) { game.world.Run(20); };
  a.Play([](PlayedGame&) { WinUpTo(7); });
  a.Play(look);  // what comes with that level is given
  const std::string left = account.Read();
  a.Play(look);
  const std::string seenAgain = account.Read();
  account.Write(left);
  b.Play([&](PlayedGame& game) {
    game.world.Run(20);
    account.Write(seenAgain);
    WinUpTo(9);
  });
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  });
}

/// Whoever moves to a new device by copying everything may go on with the old one, too.
TEST(CloudSave, FollowsThePlayerToACopiedDevice) {
  const Account account;
  Device a(account), b(account);
  a.Play([](PlayedGame&) { WinUpTo(7); });
  b.CopyFrom(a);
  b.Play([](PlayedGame& game) {
    game.world.Run(20);
    WinUpTo(9);
  });
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 9);
  });
}

/// Which didn't count what it had saved.
TEST(CloudSave, GoesOnWithWhatAnEarlierVersionSaved) {
  const Account account;
  Device a(account);
  a.Play([](PlayedGame&) {});
  a.ChangeOffline([] {
    CloudSaveData::KnownEntry.clear();
    CloudSaveHistory::Steps.Clear();
    GlobalSaveData::IsMusicEnabled = false;
  });
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_FALSE(GlobalSaveData::IsMusicEnabled);
  });
}

/// The game ends twice before it has started with the other progress: this device's own is back.
TEST(CloudSave, LosesNeitherWhenTheOtherDoesntStart) {
  const Account account;
  Device a(account), b(account);
  std::string own;
  a.Play([&](PlayedGame&) {
    WinUpTo(7);
    own = SDK::SaveManager::Export();
  });
  b.Play([](PlayedGame& game) {
    game.world.Run(20);
    WinUpTo(9);
  });
  a.PlayToTheEnd([](PlayedGame& game) { game.world.Run(20); });
  a.ChangeOffline([&] {
    CloudSaveData::Replaced = own;
    CloudSaveData::FailedStarts = 1;
  });
  a.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_TRUE(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive());
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
  });
}

TEST(CloudSave, TakesNoProgressForLess) {
  const Account account;
  Device a(account), b(account);
  b.Play([](PlayedGame&) {});
  const std::string fromB = account.Read().substr(0, account.Read().find('\n') + 1);
  a.ChangeOffline([] { WinUpTo(12); });
  const auto start = [&](const std::string& value, bool isAsked) {
    account.Write(fromB + value);
    a.Play([&](PlayedGame& game) {
      game.world.Run(20);
      EXPECT_EQ(UI::DeviceQuestion::Instance()->Self().Find("Question")->IsActive(), isAsked) << value;
      EXPECT_EQ(GlobalSaveData::Level.Amount(), 12) << value;
    });
  };
  start("{}", false);
  start(R"({"GlobalSaveData":{"Level":null,"Gold":null}})", false);
  start(R"({"GlobalSaveData":{"Level":{"amount":-5}}})", false);
  start(R"({"GlobalSaveData":{"Level":{"amount":3}}})", true);

  // The game doesn't come as far as a menu with what was taken over, for the second time.
  a.ChangeOffline([] {
    CloudSaveData::Replaced = SDK::SaveManager::Export();
    CloudSaveData::FailedStarts = 1;
    WinUpTo(30);
  });
  start("{}", false);
}

TEST(CloudSave, NeverReplacesWhatIsOnlyHalfThere) {
  const Account account;
  Device a(account), b(account);
  a.Play([](PlayedGame&) { WinUpTo(7); });
  const std::string whole = account.Read(), half = whole.substr(0, whole.size() / 2);
  account.Write(half);
  b.Play([](PlayedGame& game) { game.world.Run(20); });
  EXPECT_EQ(account.Read(), half);
  a.Play([](PlayedGame&) {});  // who has saved it can mend it
  EXPECT_GT(account.Read().size(), half.size());
  account.Write(whole);
  b.Play([](PlayedGame& game) {
    game.world.Run(20);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
  });
}

/// The service of a real device: it answers after a while, or never.
struct SlowStorage : SDK::ACloudSyncStorage {
  static inline std::string value;
  static inline bool answers = true;

  static void Later(std::function<void()> answer) {
    if (answers) Engine::CallLater(1, std::move(answer), {.unscaled = true});
  }
  static void Agree(Done done) {
    Later([done] { done(true, {}); });
  }
  void Initialize(Done done) override { Agree(std::move(done)); }
  void Authenticate(Done done) override { Agree(std::move(done)); }
  void SaveToCloud(const std::string&, const std::string& text, bool, Done done) override {
    value = text;
    Agree(std::move(done));
  }
  void LoadFromCloud(const std::string&, Loaded loaded) override {
    Later([loaded] { loaded(value, {.DeviceId = "another"}, {}); });
  }
  void DeleteFromCloud(const std::string&, Done done) override { Agree(std::move(done)); }
  void UpdateMetaData(const std::string&, Done done) override { Agree(std::move(done)); }
};

TEST(CloudSave, WaitsForTheServiceButNotForEver) {
  Cloud::MakeStorage = [] { return std::make_unique<SlowStorage>(); };
  const Account account;
  Device a(account), b(account), c(account);
  a.Play([](PlayedGame& game) {
    game.world.Run(5);
    WinUpTo(7);
    SlowStorage::value = SDK::SaveManager::Export();
  });
  b.Play([](PlayedGame& game) {
    game.world.Run(30);
    EXPECT_EQ(GlobalSaveData::Level.Amount(), 7);
  });
  SlowStorage::answers = false;
  c.Play([](PlayedGame& game) {
    game.world.Run(10);
    EXPECT_GT(AppManager::CurrentAppState(), AppState::Loading);
  });
  Cloud::MakeStorage = nullptr;
  Cloud::Dispose();
}

TEST(CloudSave, SaysWhatDoesntWork) {
  const Engine::OwnFolder data;
  Cloud::Dispose();
  std::vector<Code> answers;
  const auto note = [&](bool, Code code) { answers.push_back(code); };
  Cloud::SaveToCloud("key", "text", false, note);
  Cloud::Initialize(note);
  Cloud::Authenticate(note);
  Cloud::SaveToCloud("key", "text", false, note);
  Cloud::LoadFromCloud("key", [&](auto&, auto&, Code code) { answers.push_back(code); });
  Cloud::DeleteFromCloud("key", note);
  EXPECT_EQ(answers,
            (std::vector{Code::NotInitialized, Code::PlatformNotSupported, Code::PlatformNotSupported,
                         Code::PlatformNotSupported, Code::PlatformNotSupported, Code::PlatformNotSupported}));
  EXPECT_FALSE(Cloud::IsAuthenticated());

  const Account account;
  ASSERT_TRUE(
      Engine::Files::Write(SDK::ServiceSettings::FileName, R"({"GameServiceFolder":")" + account.folder + R"("})"));
  Cloud::Dispose();
  Cloud::Initialize();
  answers.clear();
  Cloud::SaveToCloud("../key", "text", false, note);
  Cloud::SaveToCloud("key", "text", true, note);
  // Who wrote it can't be read any more: the text is still there, and can be replaced.
  std::ofstream(account.folder + "/key.saved") << "{broken\ntwo\nlines";
  std::string value;
  Cloud::LoadFromCloud("key", [&](const std::string& text, auto&, Code) { value = text; });
  EXPECT_EQ(value, "two\nlines");
  Cloud::SaveToCloud("key", "other", true, note);
  std::ofstream(account.folder + "/key.saved") << "{\"DeviceId\":\"another\"}\ntheirs";
  Cloud::SaveToCloud("key", "mine", true, note);
  EXPECT_EQ(answers, (std::vector{Code::InvalidParameter, Code::None, Code::None, Code::DeviceIdMismatch}));
  // What can't be read isn't nothing: it would be overwritten.
  answers.clear();
  std::filesystem::create_directories(account.folder + "/away.saved/inside");
  Cloud::LoadFromCloud("away", [&](auto&, auto&, Code code) { answers.push_back(code); });
  Cloud::SaveToCloud("away", "mine", true, note);
  Cloud::DeleteFromCloud("away", note);
  EXPECT_EQ(answers, std::vector(3, Code::ServiceUnavailable));
  Cloud::Dispose();
}

}  // namespace
}  // namespace Game
