// The board of a running level, as it is seen and played.
#pragma once

#include "board_view/InteractiveStoneLayer.h"
#include "board_view/cells/BackgroundLayer.h"
#include "board_view/cells/CellsBackLayer.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/ExploderView.h"
#include "board_view/effects/ScoreLayer.h"
#include "board_view/stones/SwapViews.h"
#include "platform/context/Injector.h"

namespace game::match3 {
class BoardViews;
class GameTimeline;
}  // namespace game::match3

namespace game::board_view {

/// Put over a level from outside, which plays the same without it. It must end before the level.
class FieldWrapper : public display::Sprite {
public:
    /// There must be StoneAssets. The picture lies behind the board; the font is for scores.
    FieldWrapper(context::Injector& level, const Ref<display::SceneryTexture>& background, const std::string& fontName,
                 services::SoundManager& sounds);
    void construct() override;
    void dispose() override;

    /// Fits the board into a place on a stage of that size, both in the parent's coordinates.
    void resize(const Rectangle& place, Point stageSize);

    /// After cells and stones changed, came or went.
    void updateField();
    void updateCell(const match3::GameCell& cell);

private:
    Rectangle shownArea() const;
    void fillBackground();
    void onDrag(match3::GameStone* stone, const match3::Direction* direction);

    // What happens on the board; see match3::ViewActions
    void listen();
    void fall(const match3::FallStoneViewAction& action);
    void explodeCell(const match3::ExplodeCellsViewAction& action);
    void updateStones(const match3::UpdateStonesAction& action);
    void redrawBack(const match3::RedrawCellsBackLayer& action);
    void shuffle(const match3::ShuffleStartAction& action);
    void returnShuffled(const match3::ShuffleReverseAction& action);
    void moveCamera(const match3::CameraMoveStartAction& action);
    void playSound(const match3::PlaySoundViewAction& action);

    match3::GameField& _field;
    match3::GameTimeline& _timeline;
    services::SoundManager& _sounds;
    const Ref<BackgroundLayer> _backLayer;
    const Ref<CellsBackLayer> _cellsBack;
    const std::vector<Ref<CellsLayer>> _cellLayers;  // from below
    const Ref<StoneLayer> _stones = make<StoneLayer>();
    const Ref<InteractiveStoneLayer> _input;
    const Ref<EffectsLayer> _effects;
    const Ref<ExploderView> _exploder;
    const Ref<SwapViews> _swaps;
    const Ref<ScoreLayer> _scores;

    match3::BoardViews& _views;
    Rectangle _place;
    Point _stageSize;
};

}  // namespace game::board_view
