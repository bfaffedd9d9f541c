/*
 * Supplies effects with clips, coordinates, sounds and delayed steps. showExplosion and showEffect
 * make clips that end by themselves, while the showExplosionClip overloads make loops that the
 * caller has to end. Cells become board points through CellsLayer::getPoint, and toOverPanels
 * converts such a point for the container over the panels. The methods rely on the injected
 * pointers, so the level's context must have filled them first.
 */
#include "board_view/effects/EffectKit.h"

#include "board_view/cells/BonusLollipopLayer.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/createGraphics.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/mechanics/column/ColumnLayer.h"
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"
#include "board_view/mechanics/start_boosters/StartBoostersView.h"
#include "board_view/panels/BossFlights.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/Stage.h"
#include "match3/board/GameField.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/ScoreController.h"
#include "match3/mechanics/CharacterController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "platform/base/random.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

match3::Position cellOf(const match3::GameStone& stone) {
    return {stone.posX(), stone.posY()};
}

Point pointOf(const match3::GameStone& stone) {
    return CellsLayer::getPoint(stone.posX(), stone.posY());
}

// With mergeStone set, the result is the midpoint of the two cell centres: (100, 40) and (180, 40)
// give (140, 40). Otherwise it is the stone's own centre.
Point getExplosionPoint(const match3::Explosion& explosion) {
    const Point point = pointOf(*explosion.stone());
    return explosion.mergeStone ? (point + pointOf(*explosion.mergeStone)) * 0.5F : point;
}

// The regular flag decides. The second argument is returned unchecked, so the caller must pass a
// kind that has clips.
const match3::StoneType* colorOr(const match3::StoneType* kind, const match3::StoneType* otherwise) {
    return kind->regular ? kind : otherwise;
}

const match3::StoneType* anyColor() {
    return match3::StoneType::getRandomRegular(randomDouble());
}

// On a stage of 800 by 600, (0.5, 0.5) gives (400, 300). Without a stage the result is a default
// Point, so callers need no check of their own.
Point onStage(float x, float y) {
    const display::Stage* const stage = display::Stage::globalStage;
    return stage ? Point{x * static_cast<float>(stage->stageWidth), y * static_cast<float>(stage->stageHeight)}
                 : Point{};
}

// The x fraction is 0 or 1 and y is half the height: on a stage of 800 by 600, (0, 300) or (800,
// 300).
Point eitherSideOfStage() {
    return onStage(static_cast<float>(randomInt(0, 1)), 0.5F);
}

const ClassInfo& EffectKit::info() {
    // A dependency added to the class must be listed here as well, or its pointer keeps the
    // nullptr from the header. _overPanels is left out because overPanels() creates it on demand.
    static const ClassInfo info = ClassInfo::of<EffectKit, Object>("board_view.effects.EffectKit")
                                      .inject(&EffectKit::layers)
                                      .inject(&EffectKit::lollipopLayer)
                                      .inject(&EffectKit::stones)
                                      .inject(&EffectKit::grid)
                                      .inject(&EffectKit::ice)
                                      .inject(&EffectKit::columns)
                                      .inject(&EffectKit::fieldWrapper)
                                      .inject(&EffectKit::flights)
                                      .inject(&EffectKit::bossFlights)
                                      .inject(&EffectKit::startBoosters)
                                      .inject(&EffectKit::platformGlow)
                                      .inject(&EffectKit::field)
                                      .inject(&EffectKit::judge)
                                      .inject(&EffectKit::times)
                                      .inject(&EffectKit::character)
                                      .inject(&EffectKit::_ui)
                                      .inject(&EffectKit::_sounds)
                                      .inject(&EffectKit::_scores)
                                      .inject(&EffectKit::_look)
                                      .preDestroy(&EffectKit::dispose);
    return info;
}

void EffectKit::dispose() {
    // Steps scheduled with after() have the kit as their target, so this cancels those still
    // waiting before the stones and explosions they refer to are gone.
    tween::Tweens::killTweensOf(this);
    // The sprite hangs in a layer of the hosting screen, which outlives the level, so it has to be
    // taken out here. It is null if overPanels() never had to create it.
    if (_overPanels) {
        _overPanels->removeFromParent(true);
    }
}

EffectKit::Clip EffectKit::showExplosion(match3::Position cell, std::string_view assetId, int depth) {
    return showExplosion(*layers->stoneEffects, cell, assetId, depth);
}

EffectKit::Clip EffectKit::showExplosion(EffectMovedLayer& layer, match3::Position cell, std::string_view assetId,
                                         int depth, bool removeView) {
    const auto clip = make<EffectAnimation>(assetId);
    clip->setPosition(CellsLayer::getPoint(cell.x, cell.y));
    // The position comes from the coordinates, not from the cell, so a clip beyond the board still
    // shows. The cell is just the key under which getListView finds the clip later.
    layer.addView(field->getCell(cell.x, cell.y), clip, depth, removeView);
    return clip;
}

EffectKit::Clip EffectKit::showEffect(std::string_view assetId, Point point, int depth) {
    const auto clip = make<EffectAnimation>(assetId);
    clip->setPosition(point);
    // Added straight to the container, without addView: getListView doesn't report this clip, so
    // it isn't carried along with a cell.
    layers->stoneEffects->addChildAt(clip, depth);
    return clip;
}

EffectKit::Clip EffectKit::showExplosionClip(std::string_view assetId, int depth) {
    return showExplosionClip(*layers->stoneEffects, assetId, depth);
}

EffectKit::Clip EffectKit::showExplosionClip(display::DisplayObjectContainer& layer, std::string_view assetId,
                                             int depth) {
    // As a loop the clip gets no completion handler. The caller must clean it or call
    // destroyAfter, or it stays until its layer goes.
    const auto clip = make<EffectAnimation>(assetId, true);
    layer.addChildAt(clip, depth);
    return clip;
}

// Falls back to overStoneEffects when the screen offers no layer. The sprite is made at the first
// call and again whenever it is no longer a child of the screen's current layer, so ask for the
// container each time instead of keeping the reference.
display::DisplayObjectContainer& EffectKit::overPanels() {
    display::DisplayObjectContainer* const layer = _ui->accrualEffectsLayer();
    if (!layer) {
        return *layers->overStoneEffects;
    }
    if (!_overPanels || _overPanels->parent() != layer) {
        _overPanels = make<display::Sprite>();
        layer->addChildAt(_overPanels, 1);  // just over the hero who hands things to the player
    }
    return *_overPanels;
}

Point EffectKit::toOverPanels(Point point) {
    // Goes by way of global coordinates, because the two containers lie in different branches of
    // the display tree. This works for the fallback layer too.
    return overPanels().globalToLocal(layers->stoneEffects->localToGlobal(point));
}

void EffectKit::playSound(std::string_view id) const {
    // An empty id stands for an effect without a sound.
    if (!id.empty()) {
        _sounds->playSound(std::string(id));
    }
}

int EffectKit::comboCount() const {
    return _scores->getCombo();
}

const ExplodeForces& EffectKit::forces() const {
    return _look->forces;
}

}  // namespace game::board_view
