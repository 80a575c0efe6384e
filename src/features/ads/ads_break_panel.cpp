#include "app/ads/ad_pacing.h"
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/screen.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"

namespace UI {

struct AdsBreakPanelProperties : PanelProperties {
  Engine::Completion<> OnClose;
};

/// Says for a moment that an interstitial comes.
class AdsBreakPanel : public APanelController<AdsBreakPanelProperties> {
 protected:
  void On_UIOpen() override {
    Engine::CallLater(1.25, [this] { Hide(); }, {.unscaled = true, .owner = this});
  }
  void On_UIClose() override { Properties().OnClose(); }
  BOOST_DESCRIBE_CLASS(AdsBreakPanel, (PanelScreen), (), (), ())
};

COMPONENT(AdsBreakPanel)

namespace {

const Answers<Game::AdsBreakRequested> adsBreak([](const std::shared_ptr<AdsBreakPanelProperties>& properties) {
  // Nobody is kept waiting by a panel that can't come.
  if (!UIFrame::Instance() || !UIFrame::Instance()->ShowPanel(ScreenId::AdsBreakPanel, properties))
    properties->OnClose();
});

}  // namespace

/// Brings the panel to the rules of advertisements.
class AdsBreakAnnouncer : public Engine::Component, public Game::IAdsBreak {
 public:
  void Announce(Engine::Completion<> onClose) override {
    const auto properties = std::make_shared<AdsBreakPanelProperties>();
    properties->OnClose = std::move(onClose);
    Engine::Dispatch<Game::AdsBreakRequested>(properties);
  }
  BOOST_DESCRIBE_CLASS(AdsBreakAnnouncer, (), (), (), ())
};

COMPONENT(AdsBreakAnnouncer)

}  // namespace UI
