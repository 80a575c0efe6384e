/*
 * Closes the panel on a click of either button, by deactivating its object.
 */
#include "ui/widgets/privacy_copyright_popup.h"

#include "engine/data/register.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(Privacy_CopyrightPopup)

void Privacy_CopyrightPopup::OnCreate() {
  // A button that isn't set is skipped, so a panel may have just one of them.
  for (const auto& button : {closeButton, closingBGButton})
    if (button) Listen(button->Clicked, &Privacy_CopyrightPopup::Close);
}

}  // namespace UI
