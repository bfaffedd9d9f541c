#pragma once

#include <map>
#include <optional>

#include "board_view/panels/ScoreTextPool.h"
#include "display/tree/BaseLayer.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"
#include "platform/tween/Tween.h"

namespace game::events {
class EventDispatcher;
}
namespace game::match3 {
class BoardViews;
class LevelsSettings;
struct ComplementData;
}  // namespace game::match3
namespace game::services {
class SoundManager;
}

namespace game::board_view {

class FieldWrapper;
class IGameFieldUI;
class RizudoComplement;
struct BoardLook;

/// Numbers that rise from what exploded, and praise. The level editor shows no praise.
class ScoreLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ScoreLayer() : BaseLayer("layer_field_scores") {}
    void dispose() override;

    /// `point` is in board pixels, as in CellsLayer.
    void showScore(Point point, int score);

    /// The praise that one move's score earns; null if the score is too low.
    static const match3::ComplementData* getComplement(int score);
    /// Shows one of ComplementData's predefined turn messages, without a sound.
    void showTurn(const match3::ComplementData& data);
    void showWellPlayedComplement();

private:
    void initialise();

    void showScores(const match3::ShowExplosionScoreAction& action);
    void showEventGoalsScores(const match3::ShowEventGoalScoreAction& action);
    void addTextField(int score, Point from, float toY);
    tween::Tween addDisplayObject(const Ref<DisplayObject>& object, Point from, float toY, float scaleTo);

    void showComplement(const match3::ShowComplementAction& action);
    bool isEditor() const;
    Point fromBoard(Point point) const;

    match3::BoardViews* _views = nullptr;
    match3::LevelsSettings* _settings = nullptr;
    events::EventDispatcher* _ed = nullptr;
    services::SoundManager* _sounds = nullptr;
    FieldWrapper* _wrapper = nullptr;
    BoardLook* _look = nullptr;
    IGameFieldUI* _ui = nullptr;

    std::optional<ScoreTextPool> _texts;
    std::map<int, Ref<RizudoComplement>> _complementCache;  // by id
};

}  // namespace game::board_view
