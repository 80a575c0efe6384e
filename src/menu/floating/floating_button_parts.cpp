#include "menu/floating/floating_button_parts.h"

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/motion/clip_player.h"
#include "menu/floating/floating_button_theme.h"
#include "ui/widgets/timer_text.h"

namespace UI {

DATA_ASSET(FloatingButtonThemeSO)
RECORD(FloatingButtonThemeEntry)
RECORD(FooterConfig)
COMPONENT(FloatingButtonFooterController)
COMPONENT(FloatingButtonNotifier)
COMPONENT(FloatingButtonRankDisplay)
COMPONENT(FloatingButtonPicture)
COMPONENT(FloatingButtonForeshadowContent)

using Engine::Ease;

void FloatingButtonFooterController::Apply(const FooterData& data) {
  // A Timer state without an end time counts as no timer, and the strip is then hidden just as for
  // Hidden.
  const bool isTimer = data.State == FooterState::Timer && data.Timer;
  footerRoot->SetActive(data.State != FooterState::Hidden && (isTimer || data.State != FooterState::Timer));
  footerLabel->Self().SetActive(!isTimer);
  timerText->Self().SetActive(isTimer);
  // The default goes on first to cover what an earlier state has left. The state's own config then
  // overrides it field by field: one with just a label keeps the default's sprite and text style.
  Show(defaultVisualConfig);
  if (const auto* own = footerEntries.Find(data.State)) Show(*own);
  if (!isTimer) return;
  timerText->SetIsUTCTimer(data.Timer->IsUTC);
  timerText->SetWaitUntil(data.Timer->EndDate);
}

void FloatingButtonFooterController::Show(const FooterConfig& config) {
  if (!config.label.empty()) footerLabel->SetTerm(config.label);
  if (!config.textStyle.empty()) footerLabel->SetStyle(config.textStyle);
  if (config.footerBgSprite) footerBackground->SetSprite(config.footerBgSprite);
}

// Changes the default alone, so a state's own entry in footerEntries still wins over the theme.
void FloatingButtonFooterController::ApplyTheme(const FloatingButtonThemeEntry& theme) {
  if (!theme.footerDefaultLabel.empty()) defaultVisualConfig.label = theme.footerDefaultLabel;
  if (!theme.footerTextStyle.empty()) defaultVisualConfig.textStyle = theme.footerTextStyle;
  if (theme.footerBgSprite) defaultVisualConfig.footerBgSprite = theme.footerBgSprite;
}

void FloatingButtonNotifier::Apply(const NotifierData& data) {
  StopAnimation();
  // A counter at 0 hides the mark, while a badge needs no count and shows "!".
  root->SetActive(data.Mode == NotifierMode::Badge || (data.Mode == NotifierMode::Counter && data.Count > 0));
  counterText->SetText(data.Mode == NotifierMode::Counter ? std::to_string(data.Count) : "!");
  counterText->SetStyle(data.IsGift ? giftStyle : newsStyle);
  dot->SetSprite(data.IsGift ? giftDot : newsDot);
}

bool FloatingButtonNotifier::CanAnimate() const { return root->IsActiveInTree(); }

void FloatingButtonNotifier::PlayAnimation() {
  StopAnimation();
  Engine::Sequence swings;
  // With the default values it leans to 15, swings between there and -15, and comes back to rest
  // at 0.
  swings.Append(RotateTo(*root, rotationAngle, rotationDuration).SetEase(Ease::InOutSine));
  swings.Append(RotateTo(*root, -rotationAngle, rotationDuration)
                    .SetEase(Ease::InOutSine)
                    .SetLoops(rotationLoopCount, Engine::Loop::Yoyo));
  swings.Append(RotateTo(*root, 0, rotationDuration).SetEase(Ease::InOutSine));
  wobble = swings;
}

// Killing the tween leaves the mark at whatever angle it had reached, hence the reset. OnDisable
// comes here too, so a missing root is tolerated.
void FloatingButtonNotifier::StopAnimation() {
  wobble.Kill();
  if (root) root->SetRotation(0);
}

void FloatingButtonNotifier::SetSide(FloatingButtonSide side) {
  root->SetAnchoredPosition(side == FloatingButtonSide::Left ? leftAnchoredPosition : rightAnchoredPosition);
}

void FloatingButtonRankDisplay::Apply(const std::optional<RankData>& rank) {
  // A rank of 0 or less counts as none. The old text then stays in the hidden label until a valid
  // rank replaces it.
  const bool isShown = rank && rank->IsVisible && rank->Value > 0;
  rankRoot->SetActive(isShown);
  if (isShown) rankText->SetText(std::to_string(rank->Value));
}

void FloatingButtonRankDisplay::ApplyTheme(const FloatingButtonThemeEntry& theme) {
  if (theme.rankBgSprite) rankBackground->SetSprite(theme.rankBgSprite);
  if (!theme.rankTextStyle.empty()) rankText->SetStyle(theme.rankTextStyle);
}

// The entry still belongs to the theme asset; the caller merely borrows it.
const FloatingButtonThemeEntry* FloatingButtonPicture::FindTheme(const std::string& key) const {
  return themeSO ? themeSO->themes.Find(key) : nullptr;
}

void FloatingButtonPicture::ApplyTheme(const FloatingButtonThemeEntry& theme) {
  if (theme.backgroundSprite) background->SetSprite(theme.backgroundSprite);
  if (theme.iconSprite) icon->SetSprite(theme.iconSprite);
  // A button with a still icon has no figure, and the theme's clips and skin go unused.
  if (!figure) return;
  if (theme.iconSkeleton) figure->SetClips(theme.iconSkeleton);
  figure->SetSkin(theme.skinName);
}

void FloatingButtonForeshadowContent::SetForeshadow(int unlockLevel) {
  contentArea->SetActive(false);
  foreshadowArea->SetActive(true);
  // Copies the sprite that the icon has at this moment; a theme applied later shows behind the
  // lock only after another call.
  lockedIcon->SetSprite(icon->GetSprite());
  levelText->SetTerm("FloatingButton/UnlockLevel", {{"UNLOCK_LVL", std::to_string(unlockLevel)}});
}

void FloatingButtonForeshadowContent::SetDefault() {
  contentArea->SetActive(true);
  foreshadowArea->SetActive(false);
}

}  // namespace UI
