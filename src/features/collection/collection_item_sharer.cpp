/*
 * Makes a picture of one album reward and hands it over for sharing together with a text. The
 * button remembers a reward and passes it on a click to the shared picture taker, which fills its
 * hidden rig, waits for the end of the frame, captures the camera into a file and dispatches
 * ShareRequested. SetReward has to come before the first click, as the button starts with an empty
 * reward.
 */
#include "features/collection/collection_item_sharer.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/item_types.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture.h"
#include "engine/storage/files.h"
#include "features/collection/collection_reward_item.h"
#include "sdk/core/utils.h"
#include "ui/frame/platform_dialogs.h"
#include "ui/frame/screen.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CollectionShareSSTaker)
COMPONENT(CollectionShareButton)

using Game::CollectionHelper;

namespace {

constexpr const char* PictureFile = "share_image.png";
constexpr int PictureSide = 1080;
constexpr float FrameScale = 1.2f;

}  // namespace

void CollectionShareSSTaker::ShareItem(Game::CollectionElementUnlockType type,
                                       const Game::CollectionElementRewardConfig& reward, std::string screen) {
  // There is one rig for all requests. An earlier task that still waits would capture the new
  // content under the old reward's name and then switch the rig off.
  taking.Stop();
  rig->SetActive(true);
  titleText->SetTerm(CollectionHelper::GetCollectionElementItemNameTerm(reward));
  rewardItem->SetReward(reward, true, false, Game::CollectionVisualConfig::Get().GetConfig(type).sectionBGColor);
  const float scale = reward.rewardType == Game::NonConsumableItemType::Frame ? FrameScale : 1;
  rewardItem->Self().SetLocalScale({scale, scale, 1});
  taking = StartTask(TakeAndShare(reward, std::move(screen)));
}

// The parameters are taken by value because the task goes on after ShareItem has returned, when
// references to the caller's objects could be gone.
Engine::Task<> CollectionShareSSTaker::TakeAndShare(Game::CollectionElementRewardConfig reward,
                                                    std::string screen) {
  co_await Engine::EndOfFrame();
  const std::shared_ptr<const Engine::Texture> picture = camera->Capture(PictureSide, PictureSide);
  // Comes before saving, so the rig is also switched off when the file can't be written. In that
  // case neither the analytics event nor the request goes out.
  rig->SetActive(false);
  const std::string file = Engine::Files::Path(PictureFile);
  if (!Engine::SavePicture(*picture, file)) co_return Engine::Log::Error("The picture can't be written: " + file);
  Game::TallybirdEventHelper::SendSocialEvent(
      "social_share", SDK::Utils::ToSnakeCase(Engine::NameOf(reward.rewardType)), screen, reward.rewardId);
  const std::string name = Engine::Localise(CollectionHelper::GetCollectionElementItemNameTerm(reward));
  const std::string text = Engine::Format(Engine::Localise("Collection/ShareMessageText"), name) + " " +
                           Game::CollectionRemoteConfig::CollectionShareItemLink;
  Engine::Dispatch<ShareRequested>(picture, file, text);
}

void CollectionShareButton::OnCreate() {
  Listen(button->Clicked, [this] {
    // The screen is used without a test, so the button has to stand somewhere below a Screen.
    const ScreenId screen = Self().GetInParents<Screen>()->GetScreenId();
    Engine::Dispatch<Common::ClickAnalyticsSignal>(screen, "share_button");
    if (auto* taker = Game::AppManager::GetManager<CollectionShareSSTaker>())
      taker->ShareItem(type, reward, std::string(Engine::NameOf(screen)));
  });
}

void CollectionShareButton::SetReward(Game::CollectionElementUnlockType newType,
                                      const Game::CollectionElementRewardConfig& newReward) {
  type = newType;
  reward = newReward;
}

}  // namespace UI
