#pragma once

#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class GameField;
}  // namespace game::match3

namespace game::board_view {

/// Every three seconds light runs over three stones, one after the other. It pauses during a shuffle and while the
/// camera moves.
class FlareLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    FlareLayer() : BaseLayer("layer_field_flare") { touchable = false; }

    /// Continues the timer from where it was stopped.
    void startTimer();
    /// Also removes a flare that is shown.
    void stopTimer();

private:
    void initilize();
    void onTick();
    void showHint();
    void addHintDelayed(const match3::GameStone* stone);
    void clear();

    void onShuffleStart(const match3::ShuffleStartAction& /*action*/) { stopTimer(); }
    void onShuffleEnd(const match3::ShuffleEndAction& /*action*/) { startTimer(); }

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    int _spentSec = 0;
};

}  // namespace game::board_view
