/*
 * Turns the match's view actions into calls on the stones' wrappers. initialise() registers the
 * handlers, which look up wrappers in the stone layer and, except for creation and falls, pass
 * over stones that have none. A shuffle is spread over two actions: shuffle() sends the stones
 * flying between two clips, and shuffleBack() updates them and sends them home, using the upper
 * clip that shuffle() remembered.
 */
#include "board_view/stones/StoneViews.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/SpecialDropLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/FieldTable.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/GameTimeline.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

using match3::GameStone;

const ClassInfo& StoneViews::info() {
    // initialise() is registered to run after construction because it uses _views, which is null
    // until it has been injected.
    static const ClassInfo info = ClassInfo::of<StoneViews, Object>("board_view.stones.StoneViews")
                                      .inject(&StoneViews::_views)
                                      .inject(&StoneViews::_table)
                                      .inject(&StoneViews::_timeline)
                                      .inject(&StoneViews::_fieldWrapper)
                                      .inject(&StoneViews::_stones)
                                      .inject(&StoneViews::_specialDrops)
                                      .inject(&StoneViews::_sounds)
                                      .postConstruct(&StoneViews::initialise);
    return info;
}

void StoneViews::initialise() {
    // add() is given just the object and the method, so it is the parameter type of a handler that
    // ties it to its action.
    _views->add(this, &StoneViews::create);
    _views->add(this, &StoneViews::update);
    _views->add(this, &StoneViews::fall);
    _views->add(this, &StoneViews::shuffle);
    _views->add(this, &StoneViews::shuffleBack);
    _views->add(this, &StoneViews::playAnimation);
    _views->add(this, &StoneViews::playOnceAnimation);
    _views->add(this, &StoneViews::setVisible);
}

void StoneViews::create(const match3::CreateStoneWrapper& action) {
    if (action.stone->isDestroyed()) {
        return;
    }
    // A stone that already has a wrapper keeps it and plays the creation on it; one without a view
    // gives null.
    if (StoneWrapper* const wrapper = _stones->findOrCreate(*action.stone)) {
        wrapper->playCreateAnimation();
    }
}

void StoneViews::update(const match3::UpdateStonesAction& action) {
    for (const GameStone* stone : action.stones) {
        _stones->updateStone(stone);
    }
}

/// Starts a fall. The time that the frame is late is passed on, so that the view doesn't lag behind.
void StoneViews::fall(const match3::FallStoneViewAction& action) {
    _specialDrops->nextFallStone(*action.stone);
    _stones->fallStone(*action.stone, action.movePath, _timeline->frameTimeleft());
}

void StoneViews::shuffle(const match3::ShuffleStartAction& action) {
    const match3::Area& area = _table->activeArea();
    const Point first = CellsLayer::getPoint(area.posX, area.posY);
    // The bounds are exclusive. With posX 0 and boundsX 9, cells 0 and 8 are averaged, which gives
    // the middle of cell 4; with boundsX 8, the centre falls between cells 3 and 4.
    const Point last = CellsLayer::getPoint(area.boundsX - 1, area.boundsY - 1);
    const Point centre = (first + last) * 0.5F;
    const auto showClip = [&](std::string_view id) {
        const auto clip = make<EffectAnimation>(id);
        clip->setPosition(centre);
        _stones->shuffleLayer->addChild(clip);
        return clip;
    };
    _sounds->playSound("shuffle");
    // The order of these three calls is the stacking: each adds to the end of the shuffle layer,
    // so the stones come to lie between the clips.
    showClip("ShuffleBottomAnimation");
    _stones->shuffleStones(action.stones, centre);
    _shuffleClipTop = showClip("ShuffleTopAnimation");
}

/// Gives the stones their new looks while a clip hides them.
void StoneViews::shuffleBack(const match3::ShuffleReverseAction& action) {
    // Goes before returnShuffled(), since an update can move wrappers to their default layers, and
    // returnShuffled() lifts them to the shuffle layer again.
    _fieldWrapper->updateStones();
    _stones->returnShuffled(action.stones);
    // The stones were just added above the clip. It is raised only if it still exists and runs;
    // otherwise there is nothing left to cover them with.
    if (const Ref<EffectAnimation> cloud = _shuffleClipTop.lock(); cloud && cloud->active()) {
        _stones->shuffleLayer->addChild(cloud);  // adds the clip again, above the stones
    }
}

void StoneViews::playAnimation(const match3::PlayAnimationAction& action) {
    if (const StoneWrapper* const wrapper = _stones->getStoneWrapper(action.stone); wrapper && wrapper->view()) {
        wrapper->view()->playAnimation(action.animId);
    }
}

void StoneViews::playOnceAnimation(const match3::PlayOnceAnimationAction& action) {
    for (const GameStone* stone : action.stones) {
        if (StoneWrapper* const wrapper = _stones->getStoneWrapper(stone)) {
            wrapper->playOnceAnimation();
        }
    }
}

void StoneViews::setVisible(const match3::SetVisibleStoneAction& action) {
    if (StoneWrapper* const wrapper = _stones->getStoneWrapper(action.stone); wrapper && wrapper->view()) {
        // This also switches the covers, which aren't children of the wrapper. The second call
        // concerns the stone's own picture, and lasts only until updateGfxVisible() next derives
        // that from the covers.
        wrapper->setVisibleEx(action.visible);
        wrapper->setGfxVisible(action.visible);
    }
}

}  // namespace game::board_view
