#pragma once

#include <string>

#include "display/tree/DisplayObject.h"
#include "platform/base/Delegate.h"

namespace game::widgets {

/// The heart that flies from a dialog to the reward layer's lives panel, in one second, while the interface is blocked.
/// The dialog keeps one of these, and disposes it when it closes.
class LifeEffect : public Object {
public:
    struct Options {
        std::string sound = "life_click_fly";  ///< played at the start
        std::string place = {};                ///< see RewardShowOptions
        Delegate<void()> onLanded = {};
    };

    /// Does nothing while a heart flies.
    void fly(display::DisplayObject& from, const Options& options);
    bool isFlying() const { return _heart != nullptr; }
    /// Ends a flight without its callback.
    void dispose() override;

private:
    void land();

    Ref<display::DisplayObject> _heart;
    Delegate<void()> _onLanded;
};

}  // namespace game::widgets
