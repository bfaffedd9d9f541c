/*
 * Keeps a mail badge in step with MailManager and repeats a wiggle to draw the eye. Both kinds of
 * mail event lead to update(), which stores the shown count in _count. The animation reads that
 * count at the start of each round and schedules its own next round, so it ends by itself when the
 * count is found to be 0.
 */
#include "widgets/menu/MailButton.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/social/mail/MailManager.h"

namespace game::widgets {

using player::MailManager;

const ClassInfo& MailButton::info() {
    static const ClassInfo info = ClassInfo::of<MailButton, UIButton>("widgets.MailButton")
                                      .bind(&MailButton::_newMail, "NewMail")
                                      .bind(&MailButton::_tfCount, "NewMail.tfCount");
    return info;
}

void MailButton::onUIInitialized() {
    for (const char* const type : {MailManager::MAIL_LOAD_COMPLETE, MailManager::MAIL_UPDATE_STATUS}) {
        _listening.push_back(MailManager::getInstance().listen(type, {this, &MailButton::mailLoadHandler}));
    }
    // The count has to be set first: playIdleAnimation() reads it and starts nothing when it is 0.
    update();
    playIdleAnimation();
}

void MailButton::onDesrtoying() {
    // The timeline holds a delayed call to this object, so it must be stopped before the button
    // goes.
    _timeLine.kill();
    _listening.clear();
}

void MailButton::triggered() {
    player::openDialog(player::MAIL_DIALOG);
}

void MailButton::update() {
    constexpr size_t MAX_SHOWN = 9;
    const MailManager& mail = MailManager::getInstance();
    // The number covers the whole list, read or not, and stops at 9: 12 letters show "9". Unread
    // mail decides only whether the badge is visible.
    _count = static_cast<int>(std::min(mail.list().size(), MAX_SHOWN));
    setCount(_count);
    _newMail->setVisible(mail.hasNewMail());
}

void MailButton::setCount(int count) {
    _tfCount->setText(std::to_string(count));
}

void MailButton::playIdleAnimation() {
    using display::ROTATION;
    using display::SCALE;
    using tween::Ease;
    constexpr double TIME_SCALE = 0.3;
    constexpr double TIME_ROTATION = 0.34;
    constexpr double ANGLE_ROTATION = 0.25;
    constexpr double PERIOD = 6;
    if (_count < 1) {
        return;
    }
    DisplayObject* const target = &getAnimationTarget();
    target->setRotation(0);
    _timeLine = tween::Timeline::create();
    // The moves take 0.3 + 0.17 + 0.34 + 0.17 = 0.98 seconds. The next round is inserted at second
    // 6, counted from the start of this one, which leaves about 5 seconds of rest.
    _timeLine.append(tween::to(target, TIME_SCALE, {{SCALE, 1.1}}))
        .append(tween::to(target, TIME_ROTATION / 2, {{ROTATION, ANGLE_ROTATION}}).ease(Ease::CubicInOut))
        .append(tween::to(target, TIME_ROTATION, {{ROTATION, -ANGLE_ROTATION}}).ease(Ease::CubicInOut))
        .append(tween::to(target, TIME_ROTATION / 2, {{ROTATION, 0}, {SCALE, 1}}))
        .insert(PERIOD, tween::Delayed::call(0, this, &MailButton::playIdleAnimation))
        .play();
}

}  // namespace game::widgets
