/*
 * Drives the UI frame as a player or the game would, and checks which screen is in front, which
 * touches reach the menu and when the queue is done. The fixture writes small screen templates
 * into its own asset folder, builds the managers and puts a counting button in the menu. Tests
 * open screens directly through UIFrame, through the process queue, or through registered
 * enforcers that react to a return to the menu. World time has to run between the steps, because
 * fades delay both the coming and the going of a screen.
 */
#include "ui/frame/ui_frame.h"
#include "app/screen_id.h"

#include <gtest/gtest.h>

#include <array>
#include <filesystem>
#include <set>
#include <vector>

#include "app/signals.h"
#include "engine/canvas/button.h"
#include "engine/canvas/pointer.h"
#include "engine/canvas/screen.h"
#include "engine/canvas/text_field.h"
#include "engine/data/asset_folder.h"
#include "engine/data/enum_type.h"
#include "engine/data/register.h"
#include "engine/graphics/window.h"
#include "engine/input/input.h"
#include "menu/ui_manager.h"
#include "sdk/core/utils.h"
#include "ui/frame/forced_popup_manager.h"
#include "ui/frame/input_block.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/menu_process_queue.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

using Engine::Dispatch;
using Game::AppState;

// Hooks for one opening, where an empty one is skipped. They travel with the properties, so two
// openings of the same screen can be counted apart.
struct GuestProperties : WindowProperties {
  std::function<void(WindowScreen&)> onOpen;
  std::function<void()> onFill, onClose;
};
// GuestScreen does not accept this type, so OpenWindow returns false for it.
struct StrangeProperties : WindowProperties {};

/// Closes by its button; a test says what else happens as it opens.
class GuestScreen : public PopupBase<GuestProperties> {
 public:
  using PopupScreen::HideBanner;
  using Screen::IsSeenAgain;

 protected:
  void OnPropertiesSet() override {
    if (const auto& act = Properties().onFill) act();
  }
  void On_UIOpen() override {
    if (const auto& act = Properties().onOpen) act(*this);
  }
  void On_UIClose() override {
    if (const auto& act = Properties().onClose) act();
  }
  BOOST_DESCRIBE_CLASS(GuestScreen, (PopupScreen), (), (), ())
};
COMPONENT(GuestScreen)

class Frame : public testing::Test {
 protected:
  // The managers must exist before the state change at the end, which is dispatched last so that
  // they can hear it.
  Frame() {
    assets.Write("ui/scenes/ui_frame.json", realFrame);
    for (const char* popup : {"race_popup", "badge_race_popup", "no_ads_popup"})
      Write(popup, R"("window": { "isPopup": true }, "animIn": "In", "animOut": "Out")");
    // Without animIn and animOut this one comes and goes at once, with no fade to wait for.
    Write("settings_popup", R"("window": { "isPopup": true })");
    // No popup, so what it covers closes, and the menu button stays within reach.
    Write("home_window", R"("animIn": "In", "animOut": "Out")");
    Write("serie_popup", R"("window": { "windowQueuePriority": "Enqueue" }, "animIn": "In", "animOut": "Out")");
    auto& managers = Engine::Object::Make("Managers", nullptr);
    managers.Add<ForcedPopupManager>();
    queue = &managers.Add<MenuProcessQueueManager>();
    managers.Add<UIManager>();
    auto& menu =
        Engine::Screen::Box("MenuButton", *UIFrame::Instance()->Self().Find("MenuPanels"), {0, 600}, {300, 300});
    menuButton = &menu;
    menu.Add<Engine::Button>();
    listener.Listen(menu.Get<Engine::Button>()->Clicked, [this] { ++menuTaps; });
    Dispatch<Common::AppStateChanged>(AppState::Loading, AppState::Menu);
  }

  // The fields are pasted in after a comma, so they must not be empty or end in a comma
  // themselves. In and Out exist in every guest, but serve as transitions only where the fields
  // name them.
  void Write(const std::string& name, const std::string& fields) const {
    assets.Write("ui/screens/" + name + ".json", R"({ "name": "Guest", "rect": { "anchors": [0, 0, 1, 1] },
      "components": { "GuestScreen": { "closeButton": "Close", )" +
                                                     fields + R"( } },
      "children": [
        { "name": "In", "components": { "FadeTransition": {} } },
        { "name": "Out", "components": { "FadeTransition": { "fadeOut": true } } },
        { "name": "Close", "rect": { "size": [200, 200] }, "components": { "Image": {}, "CustomButton": {} } }
      ] })");
  }

  static ScreenId Front() { return UIFrame::Instance()->GetCurrentWindowId(); }
  // Needs an open screen, as there is no Close to find when Front is None. The first half second
  // lets the opening fade end, since touches are blocked while a screen moves; the second lets the
  // closing end.
  void TapClose() {
    screen.world.Run(0.5f);
    screen.Tap(*UIFrame::Instance()->GetScreen(Front())->Self().Find("Close"));
    screen.world.Run(0.5f);
  }
  // Resets the count as it reads it, so the next call reports only newer taps.
  int TapMenu() {
    screen.Tap(*menuButton);
    return std::exchange(menuTaps, 0);
  }
  static void Enqueue(ScreenId id, std::shared_ptr<WindowProperties> properties = nullptr) {
    EnqueuePopupToMenuProcessQueue(MenuProcessPriority::Popups, id, std::move(properties));
  }
  static std::shared_ptr<GuestProperties> OnOpen(std::function<void(WindowScreen&)> act) {
    const auto properties = std::make_shared<GuestProperties>();
    properties->onOpen = std::move(act);
    return properties;
  }

  // Members are initialised in the order of declaration: the real scene must be read before assets
  // puts its own folder in the place of the real one.
  const std::string realFrame = *Engine::ReadAsset("ui/scenes/ui_frame.json");
  const Engine::AssetFolder assets;
  Engine::Screen screen;
  Engine::Owner listener;
  MenuProcessQueueManager* queue;
  Engine::Object* menuButton;
  int menuTaps = 0;
};

// The serie popup is asked for last but queues up behind the race popup instead of covering it.
// The refused second race popup changes nothing, so the closes lead through race, serie and home
// to none.
TEST_F(Frame, ClosingBringsBackEachInTurn) {
  auto& frame = *UIFrame::Instance();
  frame.OpenWindow(ScreenId::HomeWindow);
  frame.OpenWindow(ScreenId::RacePopup);
  frame.OpenWindow(ScreenId::SeriePopup);
  EXPECT_EQ(Front(), ScreenId::RacePopup);
  EXPECT_FALSE(frame.OpenWindow(ScreenId::RacePopup, std::make_shared<StrangeProperties>()));
  TapClose();
  EXPECT_EQ(Front(), ScreenId::SeriePopup);
  TapClose();
  EXPECT_EQ(Front(), ScreenId::HomeWindow);
  TapClose();
  EXPECT_EQ(Front(), ScreenId::None);
  EXPECT_EQ(TapMenu(), 1);
}

TEST_F(Frame, AWindowKnowsWhetherItOpensOrWasOnlyCovered) {
  auto& frame = *UIFrame::Instance();
  std::vector<bool> again;
  const auto noting =
      OnOpen([&again](WindowScreen& window) { again.push_back(dynamic_cast<GuestScreen&>(window).IsSeenAgain()); });
  frame.OpenWindow(ScreenId::RacePopup, noting);
  frame.OpenWindow(ScreenId::NoAdsPopup);
  TapClose();
  EXPECT_EQ(again, (std::vector{false, true}));
  frame.OpenWindow(ScreenId::HomeWindow);  // no popup: what it covers closes
  TapClose();
  // Home had closed the race popup, so its return is a new opening and notes false, unlike the
  // return from beneath the no ads popup.
  EXPECT_EQ(again, (std::vector{false, true, false}));
  TapClose();
  frame.OpenWindow(ScreenId::RacePopup, noting);
  EXPECT_EQ(again, (std::vector{false, true, false, false}));
}

// Opens at 0 s, closes at 0.1 s and opens again at 0.2 s, so both fades are cut short. The first
// properties must get their onClose once and by the time of the second opening, and the guard must
// stay up until the last movement ends.
TEST_F(Frame, AMovementThatAnotherOneCutsShortEndsItsOwnOpeningAndBlocksTouches) {
  auto& frame = *UIFrame::Instance();
  const auto isTouchable = [] {
    return Engine::Pointer::HitAt(Engine::Window::Size() / 2).object->Name() != "TouchGuard";
  };
  int firstEnded = 0, secondEnded = 0;
  const auto first = OnOpen({}), second = OnOpen({});
  first->onClose = [&] { ++firstEnded; };
  second->onClose = [&] { ++secondEnded; };
  frame.OpenWindow(ScreenId::RacePopup, first);
  screen.world.Run(0.1f);
  frame.CloseWindow(ScreenId::RacePopup);  // while it comes
  EXPECT_FALSE(isTouchable());
  screen.world.Run(0.1f);
  frame.OpenWindow(ScreenId::RacePopup, second);  // while it goes
  EXPECT_FALSE(isTouchable());
  EXPECT_EQ(std::pair(firstEnded, secondEnded), std::pair(1, 0));
  screen.world.Run(1);
  EXPECT_TRUE(isTouchable());
  TapClose();
  EXPECT_EQ(std::pair(firstEnded, secondEnded), std::pair(1, 1));
}

// Both popups hide the banner, yet one hide and one show are heard: closing the upper popup is
// silent because the lower one still wants the banner away.
TEST_F(Frame, TheBannerStaysAwayUntilTheLastPopupThatHidesItIsGone) {
  auto& frame = *UIFrame::Instance();
  std::string heard;
  listener.Listen<Common::RequestHideBanner>([&] { heard += "hide "; });
  listener.Listen<Common::RequestShowBanner>([&] { heard += "show "; });
  const auto hiding = OnOpen([](WindowScreen& window) { dynamic_cast<GuestScreen&>(window).HideBanner(); });
  frame.OpenWindow(ScreenId::RacePopup, hiding);
  frame.OpenWindow(ScreenId::NoAdsPopup, hiding);
  TapClose();
  EXPECT_EQ(heard, "hide ");
  TapClose();
  EXPECT_EQ(heard, "hide show ");
}

// The key does what a finger could do. It has no effect while the popup fades in or while
// something covers the cross, it goes to a focused text field first, and without a cross it taps a
// button if there is just one to choose.
TEST_F(Frame, TheBackKeyMeansTheCrossWhenThatCanBeTapped) {
  auto& frame = *UIFrame::Instance();
  const auto press = [&] {
    Engine::Input::PressKey(Engine::Key::Escape);
    screen.world.Run(0.1f);
  };
  press();  // no popup
  frame.OpenWindow(ScreenId::RacePopup);
  frame.OpenWindow(ScreenId::NoAdsPopup);
  press();  // it still comes
  EXPECT_EQ(Front(), ScreenId::NoAdsPopup);
  screen.world.Run(1);
  Engine::Object& veil =
      Engine::Screen::Box("Veil", frame.GetScreen(ScreenId::NoAdsPopup)->Self(), {0, 0}, {1000, 1000});
  press();  // an explanation of the popup's own lies over its cross
  EXPECT_EQ(Front(), ScreenId::NoAdsPopup);
  veil.SetActive(false);
  press();
  EXPECT_EQ(Front(), ScreenId::RacePopup);
  screen.world.Run(1);
  auto& field = Engine::Object::Make("Name", nullptr).Add<Engine::TextField>();
  field.Focus();
  press();  // ends the typing
  EXPECT_EQ(Front(), ScreenId::RacePopup);
  press();
  EXPECT_EQ(Front(), ScreenId::None);

  frame.OpenWindow(ScreenId::RacePopup);
  screen.world.Run(1);
  Engine::Object& window = frame.GetScreen(ScreenId::RacePopup)->Self();
  window.Find("Close")->SetActive(false);
  Engine::Object& first = Engine::Screen::Box("First", window, {-200, 0}, {200, 200});
  Engine::Object& second = Engine::Screen::Box("Second", window, {200, 0}, {200, 200});
  int taps = 0;
  listener.Listen(first.Add<CustomButton>().Clicked, [&] { ++taps; });
  second.Add<CustomButton>();
  press();  // without a cross the player has to choose
  EXPECT_EQ(taps, 0);
  second.SetActive(false);
  press();
  EXPECT_EQ(taps, 1);
}

// A tap on the blocked button is kept for a while: two taps become one click when the block ends
// after 1 s, none after 4 s, and none if a popup has opened over the menu meanwhile.
TEST_F(Frame, ATapOnTheBlockedMenuCountsAsSoonAsThatCanBeTouched) {
  const auto tapAndWait = [&](float seconds, bool withPopup) {
    std::optional<InputBlock> gifts("Gifts");
    EXPECT_EQ(TapMenu() + TapMenu(), 0);
    screen.world.Run(seconds);
    if (withPopup) UIFrame::Instance()->OpenWindow(ScreenId::RacePopup);
    gifts.reset();
    screen.world.Run(1);
    // The popup is closed before the count is read, so a tap merely held back until the menu is
    // free again would still show up.
    if (withPopup) TapClose();
    return std::exchange(menuTaps, 0);
  };
  EXPECT_EQ(tapAndWait(1, false), 1);
  EXPECT_EQ(tapAndWait(4, false), 0);
  EXPECT_EQ(tapAndWait(1, true), 0);

  // Now the block goes or comes between press and release. One touch must still give one click,
  // not none and not two.
  std::optional<InputBlock> gifts("Gifts");
  screen.Press(Engine::Screen::PixelsOf(*menuButton));
  gifts.reset();  // under the finger
  screen.Frame();
  screen.Release();
  screen.world.Run(1);
  EXPECT_EQ(std::exchange(menuTaps, 0), 1);

  screen.Press(Engine::Screen::PixelsOf(*menuButton));
  gifts.emplace("Gifts");  // between the finger and the button
  screen.Release();
  screen.world.Run(0.5f);
  EXPECT_EQ(menuTaps, 0);
  gifts.reset();
  screen.world.Run(1);
  EXPECT_EQ(menuTaps, 1);
}

TEST_F(Frame, WhatTheQueueOpensCanBeTouchedAndTheMenuBeneathCannot) {
  for (const ScreenId id : {ScreenId::RacePopup, ScreenId::SettingsPopup, ScreenId::HomeWindow}) Enqueue(id);
  for (const ScreenId id : {ScreenId::RacePopup, ScreenId::SettingsPopup, ScreenId::HomeWindow}) {
    EXPECT_EQ(Front(), id);
    EXPECT_EQ(TapMenu(), id == ScreenId::HomeWindow ? 1 : 0);
    TapClose();
  }
  EXPECT_EQ(queue->State(), MenuProcessQueueState::Finished);
  EXPECT_EQ(TapMenu(), 1);
}

// The settings popup was opened directly, not by the queue, so the two results are held back until
// it is closed. An entry with the priority Popups is not held back and opens on top of it.
TEST_F(Frame, AResultWaitsUntilThePlayersWindowIsClosed) {
  UIFrame::Instance()->OpenWindow(ScreenId::SettingsPopup);
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::EventFinish, ScreenId::RacePopup);
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::CollectionReward, ScreenId::BadgeRacePopup);
  EXPECT_EQ(Front(), ScreenId::SettingsPopup);
  Enqueue(ScreenId::NoAdsPopup);  // what the player asks for there opens
  for (const ScreenId id :
       {ScreenId::NoAdsPopup, ScreenId::SettingsPopup, ScreenId::RacePopup, ScreenId::BadgeRacePopup}) {
    EXPECT_EQ(Front(), id);
    TapClose();
  }
  EXPECT_EQ(TapMenu(), 1);
}

// Each case puts one troublesome entry before two healthy ones. If the queue waited for a close
// that does not come, or stopped at a throw, the healthy popup would not reach the front and the
// state would not become Finished.
TEST_F(Frame, NothingStopsTheQueue) {
  const auto fault = [] { throw std::runtime_error("on purpose"); };
  const auto faultyContents = OnOpen({}), faultyEnd = OnOpen([](WindowScreen&window) { window.UI_Close(); });
  faultyContents->onFill = fault;
  faultyEnd->onClose = fault;
  const struct {
    const char* what;
    ScreenId id;
    std::shared_ptr<WindowProperties> properties;
  } cases[] = {
      {"a fault before it is seen", ScreenId::RacePopup, faultyContents},
      {"a fault when it is gone", ScreenId::RacePopup, faultyEnd},
      {"no template", ScreenId::WelcomeBackPopup, nullptr},
      {"refused properties", ScreenId::RacePopup, std::make_shared<StrangeProperties>()},
      {"closes as it opens", ScreenId::RacePopup, OnOpen([](WindowScreen& window) { window.UI_Close(); })},
      {"closes at once", ScreenId::SettingsPopup, OnOpen([](WindowScreen& window) { window.UI_Close(); })},
      {"closes twice", ScreenId::RacePopup, OnOpen([](WindowScreen& window) {
         window.UI_Close();
         window.UI_Close();
       })},
      {"destroyed as it opens", ScreenId::BadgeRacePopup,
       OnOpen([](WindowScreen& window) { window.Self().Destroy(); })},
      {"a fault", ScreenId::RacePopup, OnOpen([](WindowScreen& window) {
         window.UI_Close();
         throw std::runtime_error("on purpose");
       })},
  };
  for (const auto& c : cases) {
    Enqueue(c.id, c.properties);
    Enqueue(ScreenId::NoAdsPopup);
    Enqueue(ScreenId::NoAdsPopup);
    screen.world.Run(1);
    EXPECT_EQ(Front(), ScreenId::NoAdsPopup) << c.what;
    // The same popup was asked for twice. Front is checked before each close because TapClose
    // cannot work with nothing open.
    for (int i = 0; i < 2 && Front() == ScreenId::NoAdsPopup; ++i) TapClose();
    EXPECT_EQ(queue->State(), MenuProcessQueueState::Finished) << c.what;
    EXPECT_EQ(TapMenu(), 1) << c.what;
  }
}

// Plays a feature that wants a popup shown. The count feeds back into CanEnforcePopup, so with
// atMost at 1 the enforcer stops asking after its first popup.
class Enforcer : public APopUpEnforcer {
 public:
  PopupEnforcerPriority priority = PopupEnforcerPriority::NoAds;
  UI::ScreenId screen = UI::ScreenId::NoAdsPopup;
  int enforced = 0, atMost = 1;
  PopupUrgency urgency = PopupUrgency::AtOnce;

  PopupUrgency Urgency() const override { return urgency; }
  bool CanEnforcePopup() const override { return enforced < atMost; }
  PopupEnforcerPriority PopupPriority() const override { return priority; }
  UI::ScreenId ScreenId() const override { return screen; }
  void OnPopupEnforced() override { ++enforced; }
};

// Nothing opens on leaving the menu, only on coming back. The race registers first and twice, yet
// the no ads popup is in front: the priority decides, not the order of registration, and the
// second registration adds no second popup.
TEST_F(Frame, ForcedPopupsComeInTheOrderOfTheMenuOnTheWayToIt) {
  auto& place = Engine::Object::Make("Enforcers", nullptr);
  auto& race = place.Add<Enforcer>();
  race.priority = PopupEnforcerPriority::WelcomeBack;
  race.screen = ScreenId::BadgeRacePopup;
  auto& ads = place.Add<Enforcer>();
  for (auto* enforcer : {&race, &ads, &race}) enforcer->RegisterForcePopup();
  Dispatch<Common::AppStateChanged>(AppState::Menu, AppState::Gameplay);
  EXPECT_EQ(race.enforced + ads.enforced, 0);
  Dispatch<Common::AppStateChanged>(AppState::Gameplay, AppState::Menu);
  EXPECT_EQ(race.enforced, 1);
  EXPECT_EQ(Front(), ScreenId::NoAdsPopup);
  TapClose();
  EXPECT_EQ(Front(), ScreenId::BadgeRacePopup);
  TapClose();
  EXPECT_EQ(queue->State(), MenuProcessQueueState::Finished);
}

// AtOnce comes on the first return, and the others need a return without a popup before them. The
// five returns give gift, nothing, join, nothing, pack, the reverse of the order in which they
// registered.
TEST_F(Frame, WhatCanWaitStopsAtMostEverySecondReturnAndAlone) {
  auto& place = Engine::Object::Make("Enforcers", nullptr);
  auto &pack = place.Add<Enforcer>(), &join = place.Add<Enforcer>(), &gift = place.Add<Enforcer>();
  pack.urgency = PopupUrgency::Offer;
  pack.priority = PopupEnforcerPriority::MediumPack;
  join.urgency = PopupUrgency::CanWait;
  join.priority = PopupEnforcerPriority::CauldronJoin;
  gift.priority = PopupEnforcerPriority::SeatPass;
  for (auto* enforcer : {&pack, &join, &gift}) enforcer->RegisterForcePopup();
  for (const auto& opened : {std::array{1, 0, 0}, {1, 0, 0}, {1, 1, 0}, {1, 1, 0}, {1, 1, 1}}) {
    Dispatch<Common::AppStateChanged>(AppState::Menu, AppState::Gameplay);
    Dispatch<Common::AppStateChanged>(AppState::Gameplay, AppState::Menu);
    EXPECT_EQ((std::array{gift.enforced, join.enforced, pack.enforced}), opened);
    if (Front() != ScreenId::None) TapClose();
  }
}

// HadTheirTurn is static and outlives a test, so it is cleared first. Both enforcers could give
// nine popups, but they take turns: album on the first return, missions on the third, album again
// on the fifth.
TEST_F(Frame, NobodyTakesEveryTurn) {
  ForcedPopupSaveData::HadTheirTurn.clear();
  auto& place = Engine::Object::Make("Enforcers", nullptr);
  auto &album = place.Add<Enforcer>(), &missions = place.Add<Enforcer>();
  album.priority = PopupEnforcerPriority::CollectionReward;
  missions.priority = PopupEnforcerPriority::MissionEventJoinPopup;
  missions.screen = ScreenId::BadgeRacePopup;
  for (auto* enforcer : {&album, &missions}) {
    enforcer->urgency = PopupUrgency::CanWait;
    enforcer->atMost = 9;
    enforcer->RegisterForcePopup();
  }
  for (const auto& opened : {std::array{1, 0}, {1, 0}, {1, 1}, {1, 1}, {2, 1}}) {
    Dispatch<Common::AppStateChanged>(AppState::Menu, AppState::Gameplay);
    Dispatch<Common::AppStateChanged>(AppState::Gameplay, AppState::Menu);
    EXPECT_EQ((std::array{album.enforced, missions.enforced}), opened);
    if (Front() != ScreenId::None) TapClose();
  }
}

// The gifts show NoAdsPopup, which is recorded as having had its turn. The screen of the missions
// is not recorded, so they get this return although the gifts bring News.
TEST_F(Frame, WhoeverIsNewComesBeforeKnownNews) {
  ForcedPopupSaveData::HadTheirTurn = {ScreenId::NoAdsPopup};
  auto& place = Engine::Object::Make("Enforcers", nullptr);
  auto &gifts = place.Add<Enforcer>(), &missions = place.Add<Enforcer>();
  gifts.urgency = PopupUrgency::News;
  missions.urgency = PopupUrgency::CanWait;
  missions.screen = ScreenId::BadgeRacePopup;
  for (auto* enforcer : {&gifts, &missions}) enforcer->RegisterForcePopup();
  Dispatch<Common::AppStateChanged>(AppState::Loading, AppState::Menu);
  EXPECT_EQ((std::array{gifts.enforced, missions.enforced}), (std::array{0, 1}));
}

// Checks one direction: RacePopup becomes race_popup.json, and a file that matches no id fails,
// while an id without a file passes. The path is relative, so the test must run from the directory
// that holds assets.
TEST(ScreenTemplates, HaveAnIdEach) {
  std::set<std::string> known;
  for (const auto& id : Engine::EnumNames<ScreenId>())
    known.insert(SDK::Utils::ToSnakeCase(std::string(id.name)) + ".json");
  for (const auto& file : std::filesystem::directory_iterator("assets/ui/screens"))
    EXPECT_TRUE(known.count(file.path().filename())) << file.path() << ": ScreenId in app/screen_id.h lacks it";
}

}  // namespace
}  // namespace UI
