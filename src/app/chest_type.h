/*
 * Numbers the kinds of chest in blocks of a thousand, such as 2001 to 2003 for Bronze, Silver and
 * Gold; none has the value 0, so a zero-initialised ChestType matches no kind.
 */
#pragma once

#include "app/game_types.h"

namespace Game {

NAMED_ENUM(ChestType, PredefinedGiftBox = 1000, GoldMedalGiftBox = 1001, SilverMedalGiftBox = 1002,
           BronzeMedalGiftBox = 1003, Bronze = 2001, Silver = 2002, Gold = 2003, BronzeStroke = 3001,
           SilverStroke = 3002, GoldStroke = 3003, BB_BronzeBrown = 4001, BB_BronzeGreen = 4002,
           BB_SilverBlue = 4003, BB_SilverPurple = 4004, BB_Gold = 4005, SR_1 = 5001, SR_2 = 5002, SR_3 = 5003,
           SR_4 = 5004, SR_5 = 5005, SR_6 = 5006, CC_Small = 6000, CC_Piggy = 6001, Mission_Bronze = 7001,
           Mission_Silver = 7002, Mission_Gold = 7003)

}  // namespace Game
