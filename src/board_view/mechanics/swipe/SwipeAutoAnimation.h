#pragma once

#include <vector>

#include "match3/generation/stoneSelectors.h"
#include "platform/base/Delegate.h"
#include "platform/base/Object.h"
#include "platform/tween/Tween.h"

namespace game::match3 {
class Combination;
class FieldTable;
}  // namespace game::match3

namespace game::board_view {

class HelpersHand;
class StoneLayer;
class SwipeViewController;

/// Shows a swipe by itself, stone by stone, with a hand that leads the way: a boss's move, or a lesson. It changes
/// nothing on the board.
class SwipeAutoAnimation : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Stones = std::vector<match3::GameStone*>;

    /// The hand must be set before anything is shown, and outlive the animation.
    void setHelpersHand(HelpersHand& hand) { _helpersHand = &hand; }
    /// With it on, every step takes a tenth of a second.
    void speedUp(bool value) { _speedUp = value; }

    /// With a `lenght` above 0, only so many stones of the combination are shown.
    void startAnimation(const match3::Combination& combination, const Delegate<void()>& completeCallback = {},
                        bool repeat = false, int lenght = 0);
    /// Shows a swipe from the swipe stone along the list, while all but the `allowed` stones fade. One that repeats
    /// never completes.
    void animate(const match3::GameStone& stone, Stones list, Stones allowed,
                 const Delegate<void()>& completeCallback = {}, bool repeat = false);
    void stop();

private:
    void preDestroy() { _nextStep.kill(); }

    void play();
    void startSwipe();
    void addStone();
    void finish();

    /// `seconds` is the pace without speedUp().
    float paced(float seconds) const;
    void clearPath(const match3::GameStone* held, const match3::StoneSelector& allowed);

    match3::FieldTable* _table = nullptr;
    StoneLayer* _stoneLayer = nullptr;
    SwipeViewController* _swipeView = nullptr;

    HelpersHand* _helpersHand = nullptr;
    Delegate<void()> _completeCallback;
    const match3::GameStone* _stone = nullptr;
    Stones _list;
    Stones _allowed;
    /// The number of stones of the list that the hand has reached.
    size_t _count = 0;
    bool _repeat = false;
    bool _swipeStarted = false;
    bool _speedUp = false;
    tween::Tween _nextStep;
};

}  // namespace game::board_view
