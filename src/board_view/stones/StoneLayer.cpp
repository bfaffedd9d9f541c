#include "board_view/stones/StoneLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/FallAnimator.h"
#include "display/tree/TweenProperties.h"
#include "match3/board/GameField.h"
#include "match3/board/GameStone.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/Random.h"
#include "services/Cc.h"

namespace game::board_view {

using match3::GameStone;
using match3::StoneType;
using tween::Ease;

namespace {

constexpr float SHUFFLE_TIME = 1.3F;
constexpr float SHUFFLE_SCATTER = 0.2F;
constexpr float SHUFFLE_SCALE = 0.8F;
constexpr float SHUFFLE_BACK_TIME = 0.5F;

}  // namespace

const ClassInfo& StoneLayer::info() {
    static const ClassInfo info = ClassInfo::of<StoneLayer, Object>("board_view.stones.StoneLayer")
                                      .inject(&StoneLayer::_views)
                                      .inject(&StoneLayer::_field)
                                      .inject(&StoneLayer::_timeline)
                                      .postConstruct(&StoneLayer::initialise)
                                      .preDestroy(&StoneLayer::dispose);
    return info;
}

void StoneLayer::initialise() {
    _views->add(this, &StoneLayer::fall);
    _views->add(this, &StoneLayer::updateStones);
    _views->add(this, &StoneLayer::shuffle);
    _views->add(this, &StoneLayer::shuffleBack);
}

void StoneLayer::fall(const match3::FallStoneViewAction& action) {
    fallStone(*action.stone, action.movePath, _timeline->frameTimeleft());
}

void StoneLayer::updateStones(const match3::UpdateStonesAction& action) {
    for (const GameStone* stone : action.stones) {
        updateStone(stone);
    }
}

void StoneLayer::shuffle(const match3::ShuffleStartAction& action) {
    shuffleStones(action.stones, _field->fieldTable()->getAreaRect().center() * CellsLayer::CELL);
}

void StoneLayer::shuffleBack(const match3::ShuffleReverseAction& action) {
    returnShuffled(action.stones);
}

StoneLayer::StoneLayer() {
    for (const Layer& layer : {bottomLayer, middleLayer, topLayer, shuffleLayer}) {
        layer->touchable = false;
    }
}

void StoneLayer::dispose() {
    for (const auto& [stone, wrapper] : std::exchange(_stones, {})) {
        wrapper->removeFromParent(true);
    }
}

StoneWrapper* StoneLayer::findOrCreate(const GameStone& stone) {
    if (StoneWrapper* const known = getStoneWrapper(&stone)) {
        return known;
    }
    if (stone.countsAs() == StoneType::EMPTY && stone.getBlockersLevel() == 0) {
        return nullptr;
    }
    const auto wrapper = make<StoneWrapper>(stone, *this);
    getDefaultLayer(*wrapper).addChild(wrapper);
    return (_stones[&stone] = wrapper).get();
}

StoneWrapper* StoneLayer::getStoneWrapper(const GameStone* stone) const {
    const auto found = _stones.find(stone);
    return found == _stones.end() ? nullptr : found->second.get();
}

void StoneLayer::updateStone(const GameStone* stone) {
    if (StoneWrapper* const wrapper = getStoneWrapper(stone)) {
        wrapper->update();
    }
}

void StoneLayer::fallStone(const GameStone& stone, const std::vector<match3::PathItem>& path, float advanceTime) {
    if (path.empty()) {
        services::Cc::error(fmt::format("FallStones path.length - 0, {}", stone.debugInfoString()));
        return;
    }
    StoneWrapper* wrapper = getStoneWrapper(&stone);
    if (!wrapper) {
        wrapper = findOrCreate(stone);
        if (!wrapper) {
            services::Cc::error(fmt::format("FallStones wrapper - null, {}", stone.debugInfoString()));
            return;
        }
        wrapper->setPosition(CellsLayer::getPoint(path.front().posX, path.front().posY));
        wrapper->setVisible(path.front().visible);
    }
    auto* const running = dynamic_cast<FallAnimator*>(wrapper->currentAnimator());
    if (running && stone.spawnIteration > 1) {
        running->continueFall(path);
        return;
    }
    const auto fall = make<FallAnimator>(*wrapper, path, advanceTime);
    wrapper->setCurrentAnimator(fall);
    fall->play();
}

float StoneLayer::explodeStone(const GameStone& stone) {
    const Ref<StoneWrapper> wrapper = refTo(getStoneWrapper(&stone));
    if (!wrapper) {
        return stone.countsAs()->unlockFallDelay;
    }
    if (wrapper->view() && wrapper->view()->explodeOnTopLayer()) {
        wrapperToTop(*wrapper);
    }
    if (stone.isDestroyed()) {
        _stones.erase(&stone);  // what is still to be seen of it goes by itself
    }
    return wrapper->explode();
}

void StoneLayer::shuffleStones(std::span<GameStone* const> stones, Point centre) {
    for (const GameStone* stone : stones) {
        if (StoneWrapper* const wrapper = getStoneWrapper(stone)) {
            moveTo(*wrapper, *shuffleLayer);
            wrapper->setCurrentAnimator(nullptr);
            tween::to(wrapper, SHUFFLE_TIME / 2,
                      {{display::X, centre.x}, {display::Y, centre.y}, {display::SCALE, SHUFFLE_SCALE}})
                .delay(randomDouble() * SHUFFLE_SCATTER)
                .ease(Ease::QuadInOut);
        }
    }
}

void StoneLayer::returnShuffled(std::span<GameStone* const> stones) {
    for (const GameStone* stone : stones) {
        if (StoneWrapper* const wrapper = getStoneWrapper(stone)) {
            wrapper->update();
            const Point home = CellsLayer::getPoint(stone->posX(), stone->posY());
            tween::to(wrapper, SHUFFLE_BACK_TIME, {{display::X, home.x}, {display::Y, home.y}, {display::SCALE, 1}})
                .onComplete(wrapper, [this, wrapper] { wrapperToDefault(*wrapper); });
        }
    }
}

void StoneLayer::moveTo(StoneWrapper& wrapper, display::BaseLayer& layer) {
    if (wrapper.parent() && wrapper.parent() != &layer) {
        layer.addChild(refTo(&wrapper));
    }
}

display::BaseLayer& StoneLayer::getDefaultLayer(const StoneWrapper& wrapper) const {
    switch (wrapper.view() ? wrapper.view()->defaultLayer() : StoneSubLayer::Middle) {
        case StoneSubLayer::Bottom:
            return *bottomLayer;
        case StoneSubLayer::Top:
            return *topLayer;
        default:
            return *middleLayer;
    }
}

}  // namespace game::board_view
