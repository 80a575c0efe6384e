#include "features/partners/partner_question.h"

#include "app/global_save_data.h"

namespace Game {

bool PartnerQuestion::IsDue(int passedLevelCount) const {
  const int session = GlobalSaveData::AppSessionCount;
  if (firstAskSession == 1 && session == 1) return true;
  if (!isShown) return session >= firstAskSession;
  return passedLevelCount > 0 && isDeclined && again.IsDue();
}

}  // namespace Game
