#pragma once

#include "platform/base/Hold.h"
#include "ui/scroll/UIScrollController.h"

namespace game::screens {

/// The plate that appears when the player pulls the map past one of its ends. Its bar fills for as long as the pull
/// lasts, and when it is nearly full the map changes to the neighbouring location. A disabled loader stays hidden.
class DovizUdivLocationMapLoader : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// `direction` is the spring that it answers to, "top" or "bottom".
    void init(std::string direction, ui::UIScrollController& scroll, int targetLocation, Delegate<void()> callback);

protected:
    void onLangChanged() override;
    void onDesrtoying() override;

private:
    void onEnterSpring(display::Event& event);
    void onExitSpring(display::Event& /*event*/) { fadeOut(); }
    void onStateRequest(events::Event& /*event*/) { fadeOut(); }
    void changeState();
    void fadeOut();
    void killTweens();

    DisplayObject* _bar = nullptr;
    display::TextField* _title = nullptr;
    std::string _direction;
    int _targetLocation = 0;
    Delegate<void()> _callback;
    Hold _hearingStateLoad;
};

}  // namespace game::screens
