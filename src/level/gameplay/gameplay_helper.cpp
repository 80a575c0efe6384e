/*
 * Small lookups shared by the gameplay screens: the level being played, a character's number from
 * text, a board position on the screen, and the wording of a clue. They keep no state and ask
 * managers, signals or loaded assets at each call.
 */
#include "level/gameplay/gameplay_helper.h"

#include "app/app_manager.h"
#include "app/localization_helper.h"
#include "engine/canvas/canvas.h"
#include "engine/core/log.h"
#include "engine/data/text_parts.h"
#include "engine/graphics/camera.h"
#include "level/content/level_addressable_manager.h"
#include "level/core/gameplay_controller.h"
#include "level/core/gameplay_signals.h"
#include "level/core/level_data.h"

namespace UI {

namespace {

// Cuts from the colon up to the closing brace, so "{0:Зиной}" becomes "{0}". A plain "{0}" meets
// its brace first and stays as it is.
std::string WithoutForms(std::string text) {
  for (std::size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
    const std::size_t colon = text.find_first_of(":}", at);
    if (colon != text.npos && text[colon] == ':') text.erase(colon, text.find('}', colon) - colon);
  }
  return text;
}

}  // namespace

Game::LevelBase* CurrentLevel() {
  const auto* gameplay = Game::AppManager::GetManager<Game::GameplayController>();
  return gameplay ? gameplay->GetMultipleLevelManager()->CurrentLevel() : nullptr;
}

std::optional<int> ParseCharacterId(std::string_view text) {
  if (const auto id = Engine::ParseNumber(text)) return id;
  Engine::Log::Error("Not the number of a character: " + std::string(text));
  return {};
}

Engine::Vec2 LevelToScreen(Engine::Vec2 place) {
  // The middle of the view, kept if no camera answers. The answer has to come within the Dispatch,
  // as the callback writes to this local.
  Engine::Vec2 view{0.5f, 0.5f};
  Engine::Dispatch<RequestLevelCamera>(std::function([&](Ref<Engine::Camera> camera) {
    if (camera) view = camera->WorldToView(place);
  }));
  return Engine::ScreenCanvas::Get().ViewToWorld(view);
}

std::string QuestionText(const std::string& levelId, int questionIndex) {
  const std::string term = Game::LocalizationHelper::GetQuestionTerm(levelId, questionIndex);
  const auto* content = Game::LevelAddressableManager::Instance();
  const auto level = content ? content->GetLoadedLevelAsset(levelId) : nullptr;
  const auto* texts =
      level ? level->levelAddressableData.levelLocalizedQuestions.localizedLevelGroup.Find(questionIndex) : nullptr;
  // A known term wins over the texts that the level carries; without such texts the term is the
  // last resort.
  if (Engine::HasTerm(term) || !texts) return Engine::Localise(term);
  const std::string* text = texts->Find(Engine::Language().code);
  if (!text) text = texts->Find("en");
  if (!text) return {};
  return level->useCustomNames ? *text : WithoutForms(*text);
}

}  // namespace UI
