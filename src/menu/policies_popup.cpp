#include "menu/policies_popup.h"

#include "app/screen_id.h"
#include "engine/canvas/scroll_rect.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/settings.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

/// Its text stands in its template.
class CopyrightNoticePopup : public PopupBase<> {
  BOOST_DESCRIBE_CLASS(CopyrightNoticePopup, (PopupScreen), (), (), ())
};

COMPONENT(PoliciesPopup)
COMPONENT(CopyrightNoticePopup)

using SDK::MarketingSDK;

void PoliciesPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(termsOfUseButton->Clicked, [this] {
    if (MarketingSDK::Settings().TermsOfUseUrl.empty()) return Read("Policies/TermsOfUseText");
    MarketingSDK::DataCollectionManager()->OpenTermsOfUsePage();
  });
  Listen(privacyPolicyButton->Clicked, [this] {
    if (MarketingSDK::Settings().PrivacyPolicyUrl.empty()) return Read("Policies/PrivacyText");
    MarketingSDK::DataCollectionManager()->OpenPrivacyPolicyPage();
  });
  Listen(copyRightNoticeButton->Clicked, [] { OpenScreen(ScreenId::CopyrightNoticePopup); });
}

void PoliciesPopup::Read(const std::string& term) {
  choices->SetActive(term.empty());
  reader->SetActive(!term.empty());
  if (term.empty()) return;
  readerText->SetTerm(term);
  // Both texts share this reader, so without this the second would open where the first was left.
  reader->GetInChildren<Engine::ScrollRect>()->SetNormalizedPosition(Engine::Axis::Y, 1);
}

void PoliciesPopup::OnCloseClicked() {
  // Closing while reading only leads back to the buttons; the next close ends the popup.
  if (reader->IsActive()) return Read({});
  PopupBase::OnCloseClicked();
}

}  // namespace UI
