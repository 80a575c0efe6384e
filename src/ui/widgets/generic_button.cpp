#include "ui/widgets/generic_button.h"

#include "engine/data/register.h"

namespace UI {

COMPONENT(GenericButton)

void GenericButton::OnAttach() {
  Listen(Clicked, [this] { Engine::Dispatch<OnGenericButtonClicked>(buttonId); });
}

}  // namespace UI
