/*
 * Fills the lower panel with each level's people and clues, fits it to many window sizes and
 * languages, and collects in words whatever a player could not see. An empty text means that all
 * is well, and otherwise the failure names what is missing. Content has to be shown before the
 * panel is fitted, and layouts have to be settled before anything is measured. A last test narrows
 * the row of people to see its arrows come and go.
 */
#include "level/gameplay/level_layout.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "app/played_game.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/canvas_walk.h"
#include "engine/canvas/layout.h"
#include "engine/data/localisation.h"
#include "engine/graphics/window.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/character_data.h"
#include "level/core/level_data.h"
#include "level/gameplay/character_list_view.h"
#include "level/gameplay/lower_panel.h"
#include "level/gameplay/question_list_view.h"
#include "support/own_folder.h"

namespace UI {
namespace {

using Engine::Rect;
using Engine::Vec2;

// The file's name without its ending is the level's id: "s1-298.json" gives "s1-298". The path is
// relative, so the tests have to run from the folder that holds the assets; otherwise the iterator
// throws.
std::vector<std::string> AllLevels() {
  std::vector<std::string> ids;
  for (const auto& file : std::filesystem::directory_iterator("assets/levels"))
    if (file.path().extension() == ".json") ids.push_back(file.path().stem());
  return ids;
}

struct LevelLayoutTest : testing::Test {
  /// As the level's window does it.
  void Show(const std::string& id) {
    Game::LevelAddressableManager& content = *Game::LevelAddressableManager::Instance();
    ASSERT_TRUE(content.TryLoadDownloadedLevel(id)) << id;
    const auto data = content.GetLoadedLevelAsset(id);
    const Game::QuestionBasedLevelData& level = *data;
    CharacterListView::Names names;
    std::vector<const Game::CharacterDataSO*> waiting;
    // Everybody gets a name, as clues may speak of people who are seated from the start, but only
    // those without a fixed place join the row.
    for (const auto& character : level.levelExport.characters) {
      const Game::CharacterDataSO* about = *level.levelAddressableData.characters.Find(character.characterId);
      names.Set(about->characterID, about->customName);
      if (!character.isPinnedLocation) waiting.push_back(about);
    }
    characters.Initialize(waiting, names);
    characters.ShowList();
    questions.Initialize(id, level.questions, names, false, {});
    questions.ShowList();
  }

  /// What a player would miss; nothing when all is seen.
  std::string Missing() const {
    const LevelLayout& layout = panel.Layout();
    const Vec2 canvas = Engine::ScreenCanvas::Get().Size();
    Engine::SettleLayouts();
    std::string missing;
    // Anything left to scroll means that some clue is out of sight. One unit is allowed for
    // rounding, here and below.
    if (questions.Self().Get<QuestionListScrollRect>()->ScrollableSize().y > 1) missing += " clues";
    if (layout.clues.letters < LevelLayout::LeastLetters) missing += " readable letters";
    if (characters.WantedWidth() * layout.deckScale > layout.panel.width + 1) missing += " people";
    if (IsSomebodyCutOff()) missing += " a part of somebody";
    if (layout.panel.Max().x > canvas.x + 1 || layout.panel.Max().y > canvas.y + 1)
      missing += " a part of the panel";
    if (Across(*panel.Self().Find("ZoomSlide")).Max().y > Across(Engine::ScreenCanvas::Get().Self()).Max().y)
      missing += " a part of the zoom slide";
    // The scale at which a board of 1080 by 1160 fits the room. A room of 972 by 1600 gives the
    // smaller of 0.9 and 1.38, so 0.9: enough even for a tall window, which asks for 0.85. The
    // scene is only 1715 high at full size, so 1543 here, and a room of 1600 would show past its
    // end.
    const float board = std::min(layout.boardRoom.width / 1080, layout.boardRoom.height / 1160);
    if (board < (canvas.y > 1.7f * canvas.x ? 0.85f : 0.6f)) missing += " a large board";
    if (layout.boardRoom.height > 1715 * board) missing += " a part of the scene";
    return missing;
  }

  // Bounds in world units, so that objects with different parents can be compared.
  static Rect Across(const Engine::Object& o) { return Engine::Around(o.ToWorld(), o.LocalRect()); }

  bool IsSomebodyCutOff() const {
    const Rect strip = Across(characters.Self().GetInChildren<CharacterScrollRect>()->Viewport());
    return std::ranges::any_of(characters.Self().AllInChildren<CharacterListItem>(false), [&](const auto* item) {
      const Rect person = Across(item->Self());
      return person.x < strip.x - 1 || person.Max().x > strip.Max().x + 1;
    });
  }

  const Engine::OwnFolder folder;
  Game::PlayedGame game;
  // Built once the game is there, and before the two lists, which are found inside it.
  LowerPanel& panel =
      *Engine::Template::Load("gameplay/lower_panel").Build<LowerPanel>(&Engine::ScreenCanvas::Get().Self());
  QuestionListView& questions = *panel.Self().GetInChildren<QuestionListView>();
  CharacterListView& characters = *panel.Self().GetInChildren<CharacterListView>();
};

TEST_F(LevelLayoutTest, ShowsAllOfEveryLevelAtOnceInEveryWindow) {
  using Window = std::pair<int, int>;
  const std::vector<Window> smallest{{360, 640}, {1280, 800}};
  const std::vector<Window> windows{{540, 1260}, {540, 1170}, {360, 640},  {810, 1080},
                                    {900, 800},  {1000, 800}, {1024, 768}, {1280, 720}};
  for (const Engine::LanguageInfo& language : Engine::Languages()) {
    Engine::SetLanguage(language.code);
    for (const std::string& id : AllLevels()) {
      Show(id);
      // English goes through all eight sizes, the other languages through the two of the short
      // list. The level is shown once for all of them, and only the fitting is repeated.
      for (const auto& [width, height] : language.code == "en" ? windows : smallest) {
        Engine::Window::SetSize(width, height);
        panel.Fit();
        EXPECT_EQ(Missing(), "") << id << ", " << language.code << ", " << width << " x " << height;
      }
    }
  }
  Engine::SetLanguage("en");
  Engine::Window::SetSize(Engine::Window::DefaultWidth, Engine::Window::DefaultHeight);
}

TEST_F(LevelLayoutTest, ARowOfPeopleThatIsLongerHasArrows) {
  Show("s1-298");
  panel.Fit();
  Engine::Object& row = characters.Self();
  const auto arrows = [&] {
    Engine::SettleLayouts();
    // A frame of no length lets the arrows update without moving any animation on.
    game.world.RunFrame(0);
    return std::pair(row.Find("LeftArrow")->IsActive(), row.Find("RightArrow")->IsActive());
  };
  EXPECT_EQ(arrows(), std::pair(false, false));
  // At a third of its size the row no longer holds everybody; it still stands at its start, so
  // only the right arrow may show.
  row.SetSize(row.Size() / 3);
  EXPECT_EQ(arrows(), std::pair(false, true));
  // Far more than the row is long, so it ends up at its last person, with nobody left to the
  // right.
  row.GetInChildren<CharacterScrollRect>()->SetContentPosition({-1e4f, 0});
  EXPECT_EQ(arrows(), std::pair(true, false));
}

}  // namespace
}  // namespace UI
