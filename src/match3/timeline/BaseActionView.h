#pragma once

#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/BoardViews.h"

namespace game::match3 {

class BaseActionView : public BaseAction {
public:
    bool isView() const final { return true; }
};

/// Lets the board's view show something.
template <class Shown>
class ShowAction : public BaseActionView {
public:
    explicit ShowAction(Shown shown) : _shown(std::move(shown)) {}

    void execute() override { factory->views->show(_shown); }

private:
    Shown _shown;
};

}  // namespace game::match3
