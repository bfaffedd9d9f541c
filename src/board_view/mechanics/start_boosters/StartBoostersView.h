#pragma once

#include <optional>
#include <vector>

#include "board_view/effects/EffectAnimation.h"
#include "match3/mechanics/start_boosters/StartBoostersViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class GameStone;
class StoneType;
}  // namespace game::match3

namespace game::board_view {

class EffectKit;

/// The point from which a start booster flies to the board.
struct StartBoosterBoneData {
    /// In the coordinates of the stage.
    Point point;
    float scale = 1;
};

/// The wheelbarrow that brings the start boosters to the bottom left corner of the screen and tosses them, one kind
/// after the other. The flights are start effects, which ask here where they begin.
class StartBoostersView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The place of the item that was thrown last; the bottom centre of the stage on levels without the wheelbarrow.
    StartBoosterBoneData thrownFrom() const;
    /// The colour of the square that was shown in the wheelbarrow; any colour on levels without it.
    const match3::StoneType* squareColor() const;

private:
    void initialise();
    void preDestroy();
    void keepInCorner();
    std::string itemOf(const match3::Explosion& explosion);
    void play(std::string_view step);

    void start(const match3::StartBoostersStartAction& action);
    void show(const match3::StartBoostersShowAction& action);
    void cycleIn(const match3::StartBoostersCycleInAction& action);
    void cycleOut(const match3::StartBoostersCycleOutAction& action);
    void end(const match3::StartBoostersEndAction& action);

    match3::BoardViews* _views = nullptr;
    EffectKit* _kit = nullptr;

    Ref<EffectAnimation> _clip;
    /// One clip for each kind of booster.
    std::vector<Ref<EffectAnimation>> _items;
    std::optional<StartBoosterBoneData> _thrownFrom;
    const match3::StoneType* _squareColor = nullptr;
};

/// The clip of the bonus that a start booster leaves on the board.
std::string startBoosterClipOf(const match3::GameStone& bonus);

}  // namespace game::board_view
