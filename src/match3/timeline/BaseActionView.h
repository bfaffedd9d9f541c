#pragma once

#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/BoardViews.h"

namespace game::match3 {

class BaseActionView : public BaseAction {
public:
    bool isView() const final { return true; }

protected:
    bool isOldMode() const;
};

/// Lets the board's view show something.
template <class Shown>
class ShowAction : public BaseActionView {
public:
    explicit ShowAction(Shown shown) : _shown(std::move(shown)) {}

    void execute() override { factory->views->show(_shown); }

    /// Levels in the old mode don't wait for view actions that opt out.
    bool lockCycle() const override {
        if constexpr (requires { Shown::LOCKS_OLD_CYCLE; }) {
            return Shown::LOCKS_OLD_CYCLE || !isOldMode();
        }
        return true;
    }

private:
    Shown _shown;
};

}  // namespace game::match3
