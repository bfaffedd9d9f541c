#pragma once

#include "display/text/TextField.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/geom/Point.h"

namespace game::board_view {

/// Numbers that rise from what exploded.
class ScoreLayer : public display::BaseLayer {
public:
    /// A font that text fields know.
    explicit ScoreLayer(std::string fontName);

    void showScores(const match3::ShowExplosionScoreAction& action);

private:
    void addTextField(const std::string& text, Point from, float toY);

    std::string _fontName;
};

}  // namespace game::board_view
