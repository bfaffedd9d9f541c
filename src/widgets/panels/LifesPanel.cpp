/*
 * Shows the number of lives and, in a second text field, a countdown or the word for full lives.
 * User updates go through update(), and time events through setLivesTime(). Both may write the
 * second field, and _showsFullText records whether it now holds the word.
 */
#include "widgets/panels/LifesPanel.h"

#include <cmath>

#include "platform/base/Numbers.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/time/TimeUtil.h"
#include "player/user/LivesRestorer.h"
#include "player/user/M3User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"

namespace game::widgets {

const ClassInfo& LifesPanel::info() {
    static const ClassInfo info = ClassInfo::of<LifesPanel, UIElement>("widgets.LifesPanel")
                                      .bind(&LifesPanel::_countTf, "tfLifesCount")
                                      .bind(&LifesPanel::_full, "tfFull")
                                      .bind(&LifesPanel::_infinity, "InfinityIcon")
                                      .bind(&LifesPanel::_addButton, "ButtonAdd", ClassInfo::Need::Optional)
                                      .bind(&LifesPanel::_icon, "IconHeartBg");
    return info;
}

void LifesPanel::onUIInitialized() {
    BalancePanel::onUIInitialized();
    // Without an add button the panel is only a display and takes no taps.
    if (_addButton) {
        initTouch(true);
    }
}

// The listeners are added before the tick is requested, so that a time event raised by it reaches
// this panel. Until then setLivesTime(0) gives the field a defined text.
void LifesPanel::follow() {
    listenToUser(player::UserEvent::USER_UPDATED, {this, &LifesPanel::onUserUpdate});
    listenToUser(player::UserEvent::USER_LIFE_TIME_CHANGED, {this, &LifesPanel::onUserLivesTimerUpdated});
    setLivesTime(0);
    player::LivesRestorer::onTimerTick();
    update();
}

void LifesPanel::update() {
    const player::UserLives& lives = player::M3User::instance().lives();
    _infinity->setVisible(lives.hasUnlimitedLife());
    _countTf->setVisible(!lives.hasUnlimitedLife());
    _countTf->setText(std::to_string(lives.lives()));
    _showsFullText = false;
    // The word is written first as a fallback, for unlimited lives too.
    if (lives.hasUnlimitedLife() || lives.lives() >= lives.maxLives()) {
        showFullText();
        player::LivesRestorer::onTimerTick();  // replaces the text by the countdown of unlimited lives
    }
}

void LifesPanel::onUserLivesTimerUpdated(events::Event& event) {
    setLivesTime(event.data()[0].asDouble());
}

// The word appears only when no time is left and the lives are at their maximum. A positive time
// is shown even with full lives, which lets the countdown of unlimited lives through. Seconds are
// rounded to the nearest whole: 89.6 is shown as 90 seconds.
void LifesPanel::setLivesTime(double timeSec) {
    const player::UserLives& lives = player::M3User::instance().lives();
    if (timeSec <= 0 && lives.lives() >= lives.maxLives()) {
        showFullText();
        return;
    }
    _showsFullText = false;
    _full->setText(player::TimeUtil::formatHMS(toInt(std::round(timeSec)), true));
}

void LifesPanel::showFullText() {
    _showsFullText = true;
    _full->setText(services::T::domainText("treeTop", "btnLives"));
}

// Only the word needs translating again; a countdown is left as it stands.
void LifesPanel::onLangChanged() {
    if (_showsFullText) {
        showFullText();
    }
}

void LifesPanel::triggered() {
    if (checkCanAdd()) {
        player::openDialog(player::SHOP_LIFE_DIALOG, nullptr, {.top = true});
        player::CategoryInterface::buttonClickState("btnLives");
    }
}

}  // namespace game::widgets
