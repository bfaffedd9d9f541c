#pragma once

#include "board_view/createGraphics.h"
#include "display/text/TextField.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/geom/Point.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

/// Numbers that rise from what exploded.
class ScoreLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ScoreLayer() : BaseLayer("layer_field_scores") {}

    void showScores(const match3::ShowExplosionScoreAction& action);

private:
    void initialise();
    void addTextField(const std::string& text, Point from, float toY);

    match3::BoardViews* _views = nullptr;
    BoardLook* _look = nullptr;
};

}  // namespace game::board_view
