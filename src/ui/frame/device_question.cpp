/*
 * Puts one yes-or-no dialog on the screen canvas and lends it to the `AskPlayer` hooks of
 * `DeviceNotices` and `DataCollectionManager` while the component lives. A click ends in `Answer`,
 * which closes the dialog and completes `owed`.
 */
#include "ui/frame/device_question.h"

#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/net/device_notices.h"
#include "sdk/core/data_collection_manager.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(DeviceQuestion)

void DeviceQuestion::OnCreate() {
  instance = this;
  Self().SetParent(&Engine::ScreenCanvas::Get().Self());
  Listen(yesButton->Clicked, [this] { Answer(true); });
  Listen(noButton->Clicked, [this] { Answer(false); });
  // The hook keeps only a view of the term, so the text must outlive it, as literals do.
  // Translating at each question picks up the current language.
  const auto permission = [this](std::string_view term) {
    return [this, term](Engine::Completion<std::optional<bool>> answer) {
      using Engine::Localise;
      Ask(Localise(term), Localise("Platform/Allow"), Localise("Platform/Deny"), std::move(answer));
    };
  };
  Engine::DeviceNotices::AskPlayer = permission("Platform/Notices");
  SDK::DataCollectionManager::AskPlayer = permission("Platform/DataSharing");
}

void DeviceQuestion::OnDestroy() {
  // If a newer instance has taken over, the hooks are its own and must stay.
  if (instance != this) return;
  instance = nullptr;
  Engine::DeviceNotices::AskPlayer = nullptr;
  SDK::DataCollectionManager::AskPlayer = nullptr;
  owed = {};
}

void DeviceQuestion::Ask(std::string_view question, std::string_view yes, std::string_view no,
                         Engine::Completion<std::optional<bool>> answer) {
  owed = std::move(answer);
  dialog->SetActive(true);
  questionText->SetText(question);
  yesButton->SetText(std::string(yes));
  noButton->SetText(std::string(no));
}

void DeviceQuestion::Answer(bool to) {
  dialog->SetActive(false);
  // Emptied before the call, so an answer that asks the next question keeps its new `owed`.
  std::exchange(owed, {})(to);
}

}  // namespace UI
