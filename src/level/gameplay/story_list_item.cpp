/*
 * Switches a list row on and off, either at once or through PlayScaleAnimation, which derived rows
 * can override.
 */
#include "level/gameplay/story_list_item.h"

#include "engine/canvas/canvas_group.h"
#include "engine/canvas/layout.h"
#include "engine/data/register.h"

namespace UI {

RECORD(StoryListItem)

void StoryListItem::OnAttach() { realSize = Self().Size(); }

void StoryListItem::Initialize(Engine::LinearLayout& inLayout) { layoutGroup = inLayout; }

void StoryListItem::Show() { Self().SetActive(true); }

void StoryListItem::Hide(bool withAnimation, bool isFromSave) {
  if (withAnimation) return PlayScaleAnimation(isFromSave);
  scaleSequence.Kill();
  Self().SetActive(false);
}

void StoryListItem::PlayScaleAnimation(bool) {
  if (canvasGroup) canvasGroup->alpha = 0;
}

// Cancels one gap of the layout: with a spacing of 10 the row gets a size of -10, and row and gap
// add up to 0.
float StoryListItem::CollapsedSize() const { return layoutGroup ? -layoutGroup->Spacing() : 0; }

}  // namespace UI
