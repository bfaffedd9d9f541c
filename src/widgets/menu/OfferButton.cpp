/*
 * Shows, counts down and hides a button according to what a derived class says of its offer.
 * updateTime() does all of it, and runs at setup, on user updates and on the ticker's seconds. It
 * also takes up or drops the ticker itself, so a hidden button or an endless offer costs no ticks.
 */
#include "widgets/menu/OfferButton.h"

#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/time/TimeUtil.h"
#include "player/user/UserEvent.h"
#include "shell/Ticker.h"
#include "ui/images/ImageLoader.h"

namespace game::widgets {

void OfferButton::onUIInitialized() {
    _listening = player::M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED,
                                                            {this, &OfferButton::updateUserHandler});
    updateTime(0);
}

void OfferButton::onDesrtoying() {
    _listening.release();
    _ticking.release();
}

void OfferButton::updateTime(float /*milliseconds*/) {
    using player::TimeUtil;
    const bool hasEnd = expires() > 0;
    // Milliseconds become seconds: 90000 left gives 90. An offer without end has 0 here, which is
    // why the next line tests hasEnd before the seconds.
    const int seconds = hasEnd ? toInt((expires() - TimeUtil::instance().serverTimeMs()) / 1000) : 0;
    setVisible(isOffered() && (!hasEnd || seconds > 0));
    _tfTimer->setVisible(hasEnd);
    if (visible()) {
        loadImages();
        _tfTimer->setText(TimeUtil::formatDynamicDateNumbers(seconds));
    }
    // A user update can show the button again and so resume the ticks. The test of _ticking keeps
    // a running subscription from being replaced each second.
    if (!visible() || !hasEnd) {
        _ticking.release();
    } else if (!_ticking) {
        _ticking = shell::Ticker::getInstance().listenSec1({this, &OfferButton::updateTime});
    }
}

void OfferButton::loadImages() {
    const std::string path = getImagesPath();
    // The new path is stored and the old one compared in one step. As this runs on each tick of a
    // visible button, the pictures are rebuilt only when the path changes.
    if (std::exchange(_loadedPath, path) == path) {
        return;
    }
    for (const auto& [container, file] : {std::pair(_iconUp, "Up.png"), std::pair(_iconOver, "Over.png")}) {
        const auto picture = make<ui::ImageLoader>(path + file);
        picture->alignImagePivot("center", "bottom");
        container->removeChildren(0, -1, true);
        container->addChild(picture);
    }
}

}  // namespace game::widgets
