#pragma once

#include <vector>

#include "platform/base/Hold.h"
#include "platform/tween/Timeline.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// Opens the mailbox. Its badge shows the number of letters while one is unread, and it wiggles every few seconds for
/// as long as there has been mail since it was built.
class MailButton : public ui::UIActiveButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Opens the mailbox in place of raising Event::TRIGGERED.
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onDesrtoying() override;
    /// The object that wiggles.
    virtual DisplayObject& getAnimationTarget() { return *this; }
    virtual void setCount(int count);

    DisplayObject* _newMail = nullptr;
    display::TextField* _tfCount = nullptr;

private:
    void mailLoadHandler(events::Event& /*event*/) { update(); }
    void update();
    void playIdleAnimation();

    int _count = 0;
    tween::Timeline _timeLine;
    std::vector<Hold> _listening;
};

}  // namespace game::widgets
