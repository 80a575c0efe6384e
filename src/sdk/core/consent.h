#pragma once

#include "engine/data/named_enum.h"

namespace SDK {

enum class ATTStatus { NotAvailable = -1, NotDetermined, Restricted, Denied, Authorized };
enum class GDPRComplianceResult { Unknown, Applies, DoesNotApply };
NAMED_ENUM(GDPRConsentStatus, None, Rejected, Accepted, NotRequired)

/// The answer of the consent platform.
struct CMPConsentResult {
  bool isApplicable = false;
  bool isConsentGiven = false;

  bool DataSharable() const { return !isApplicable || isConsentGiven; }
  bool operator==(const CMPConsentResult&) const = default;
};

/// All that managers and platforms are told of the player's consent.
struct UnifiedConsentStatus {
  bool dataSharable = false;
  ATTStatus attConsentStatus = ATTStatus::NotAvailable;
  CMPConsentResult cmpConsentResult;

  bool operator==(const UnifiedConsentStatus&) const = default;
};

}  // namespace SDK
