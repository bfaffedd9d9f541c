/*
 * Fills the three speed-up buttons and shows the one that BoostInfo's offer selects. The class
 * info binds the buttons and their inner parts by template path, and the labels are set once when
 * the UI is initialized. After that, updateBoost() works the offer out afresh on each call, and
 * the outcome lives only in the buttons' visibility, which shownButton() reads back.
 */
#include "dialogs/farm/common/BoostButtons.h"

#include "services/text/T.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

const ClassInfo& BoostButtons::info() {
    static const ClassInfo info = ClassInfo::of<BoostButtons, UIElement>("dialogs.BoostButtons")
                                      .bind(&BoostButtons::buy, "ButtonBuy")
                                      .bind(&BoostButtons::booster, "ButtonBuyBooster")
                                      .bind(&BoostButtons::video, "ButtonBuyVideo")
                                      .bind(&BoostButtons::_tfPrice, "ButtonBuy.tfPrice")
                                      .bind(&BoostButtons::_tfBoosterCount, "ButtonBuyBooster.tfCount")
                                      .bind(&BoostButtons::_boosterImage, "ButtonBuyBooster.ContainerImage");
    return info;
}

void BoostButtons::onUIInitialized() {
    buy->setLabel(services::T::domainText("builder", "speedup"));
    booster->setLabel(buy->label());
    video->setLabel(services::T::domainText("common", "free"));
    _boosterImage->targetSize(78, 78);
}

void BoostButtons::updateBoost(farm::BoostItems items, int secondsLeft) {
    using Offer = farm::BoostInfo::Offer;
    const farm::BoostInfo boost(items, secondsLeft);
    // One offer is compared with three different values, so at most one button stays visible. If
    // it matched none of them, all three would be hidden and shownButton() would still return
    // `buy`.
    booster->setVisible(boost.offer() == Offer::Booster);
    video->setVisible(boost.offer() == Offer::Video);
    buy->setVisible(boost.offer() == Offer::Coins);
    _tfBoosterCount->setText(widgets::timesText(boost.inventoryCount()));
    _boosterImage->updateByName(items.booster);
}

}  // namespace game::dialogs
