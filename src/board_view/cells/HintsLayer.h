#pragma once

#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class GameField;
class LevelCounter;
class RequirementCheckers;
struct FieldBuilderDO;
struct ToggleHintsLayerAction;
}  // namespace game::match3

namespace game::board_view {

/// Help for a player who hesitates. So far it only knows when he is to be shown what the goals still need.
class HintsLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    HintsLayer() : BaseLayer("layer_field_hints") { touchable = false; }

    /// It is the player's turn: a move is shown after so many seconds. When few moves are left and little is missing,
    /// that is pointed out sooner. Nothing happens in a replay.
    void startTimer(double delay);
    void stopTimer();

protected:
    virtual void showRequirementHint();

private:
    void initialise();
    void toggle(const match3::ToggleHintsLayerAction& action);
    /// Whether the goals are nearly reached.
    bool isLastRequirements() const;

    match3::BoardViews* _views = nullptr;
    match3::GameField* _field = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    match3::LevelCounter* _counter = nullptr;
    match3::RequirementCheckers* _checkers = nullptr;
};

}  // namespace game::board_view
