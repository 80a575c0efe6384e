#include "ui/frame/screen_requests.h"

namespace UI {
namespace {

const MenuTurn turns[] = {
    {ScreenId::LimitedOfferPopup, MenuProcessPriority::LimitedOfferPopup},
    {ScreenId::NoAdsPopup, MenuProcessPriority::NoAdsPopup},
    {ScreenId::AdventureOfferPopup, MenuProcessPriority::AdventureOfferPopup},
    {ScreenId::MediumPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::ChristmasPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::ValentinesPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::EasterPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::SummerPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::AutumnPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::HalloweenPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
    {ScreenId::BlackFridayPackIAPOfferPopup, MenuProcessPriority::MediumPackPopup},
};

}  // namespace
}  // namespace UI
