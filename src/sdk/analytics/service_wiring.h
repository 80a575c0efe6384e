#pragma once

namespace SDK {

class ManagerBase;
class MarketingSDK;

/// What happens in one manager, the others are told of: advertisements, spots and purchases to the analytics, the
/// attribution and the revenue totals; the player's id and groups to all who count.
void ConnectServices(MarketingSDK& sdk, ManagerBase& manager);

}  // namespace SDK
