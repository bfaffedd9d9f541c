/*
 * Puts up a scaffold around a building piece by piece, and takes it down again. create() lays the
 * border and adds the decorations by phase; popUp() moves a shared delay on, so that animated
 * pieces appear in turn. finished() gives the pieces their final look once, and
 * playDestroyAnimation() lets them fall before destroyScaffold() removes them. Controller and
 * pieces hold each other until that last step releases them.
 */
#include "farm/field/scaffolds/DiderScaffoldController.h"

#include <fmt/format.h>

#include <cmath>

#include "display/tree/tweenProperties.h"
#include "farm/field/BuilderState.h"
#include "farm/field/scaffolds/DiderScaffoldExtraBuilding.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"

namespace game::farm {

namespace {

// For ropes, a post is "ropeFenceSingle", one tile along x "ropeFenceHalfLTR", and two tiles
// "ropeFenceLTR_" with a random variant; other types have no variants.
std::string borderArmature(const ScaffoldType& type, int size, bool isByX, bool reversed) {
    const char* const direction = isByX ? (reversed ? "RTL" : "LTR") : (reversed ? "BTT" : "TTB");
    if (size < 2) {
        return size == 0 ? fmt::format("{}Single", type.border) : fmt::format("{}Half{}", type.border, direction);
    }
    return fmt::format("{}{}{}", type.border, direction, type.isRopes() ? fmt::format("_{}", randomInt(1, 2)) : "");
}

}  // namespace

void DiderScaffoldController::create(bool animate) {
    const Ref<BuildingBase> building = target();
    if (!_type.border.empty()) {
        for (const BorderPathItem& side : building->getUpgradeFencePath()) {
            createSide(side, animate);
        }
    }
    createExtraItemForPhase(BuildPhase::All, animate);
    // When the work is already over, finished(false) also cancels the pop-ups that still wait,
    // since it starts another animation on each piece.
    if (building->isJobFinished()) {
        finished(false);
    } else {
        createExtraItemForPhase(BuildPhase::Start, animate);
    }
    // Has to follow the pass for BuildPhase::All, which records when the last cloth appears; the
    // building starts to fade at that moment.
    if (_type.cover == ScaffoldType::Cover::FromStart) {
        hideTargetBuildsing(animate, _lastClothDelay);
    }
}

/// Covers the side from its start with pieces of two tiles, and then of one.
void DiderScaffoldController::createSide(const BorderPathItem& side, bool animate) {
    constexpr float ROUNDING_SLACK = 0.001F;
    if (!side.to) {
        if (_type.isRopes()) {
            createBorderAt(side.from, 0, false, false, animate);
        }
        return;
    }
    const bool isByX = side.to->x != side.from.x;
    const float length = isByX ? side.to->x - side.from.x : side.to->y - side.from.y;
    const bool reversed = length < 0;
    int covered = 0;
    // A length of 5 gets pieces of 2 at 0 and 2, and one of 1 at 4. The shift gives a piece's end
    // with the lower coordinate, so a reversed length of 3 has them at -2 and -3. The slack keeps
    // a rounded length such as 2.9999998 from losing its last piece.
    for (const int size : {2, 1}) {
        for (; static_cast<float>(covered + size) <= std::abs(length) + ROUNDING_SLACK; covered += size) {
            const auto shift = static_cast<float>(reversed ? -covered - size : covered);
            createBorderAt(side.from + (isByX ? Point{shift, 0} : Point{0, shift}), size, isByX, reversed, animate);
        }
    }
}

void DiderScaffoldController::createBorderAt(Point offset, int size, bool isByX, bool reversed, bool animate) {
    const auto info = std::make_shared<BuildingDO>(Value::map({{"name", "tempFence"}}));
    info->lib = "metaCommon";
    info->arm = borderArmature(_type, size, isByX, reversed);
    info->w = isByX ? static_cast<float>(size) : 0;
    info->l = isByX ? 0 : static_cast<float>(size);
    const auto piece = make<Piece>(target()->builderField()->state().factory().createFakeData(*info), info);
    piece->clickable = false;
    if (size > 0) {
        piece->isoDX = isByX ? 0.1F : 0;
        piece->isoDY = isByX ? 0 : -0.1F;
    }
    addPiece(piece, offset);
    if (animate) {
        popUp(*piece);
    }
}

void DiderScaffoldController::createExtraItemForPhase(BuildPhase phase, bool animate) {
    const Ref<BuildingBase> building = target();
    for (const ExtraItem& item : building->getUpgradeExtraItems()) {
        if (item.phase != phase) {
            continue;
        }
        const auto piece = make<Piece>(building->builderField()->state().factory().createFakeData(*item.info));
        piece->sortPriority = item.sortPriority;
        addPiece(piece, {item.x, item.y});
        // Taken before popUp() moves _maxDelay on, so it is the moment at which this cloth itself
        // starts.
        if (item.info->tag == "cloth") {
            _lastClothDelay = _maxDelay;
        }
        // These pieces appear together and at once, outside the queue of popUp().
        if (phase == BuildPhase::Finish) {
            piece->playAnimation(animate ? "create" : "finishIdle", animate ? "finishIdle" : nullptr);
        } else if (animate) {
            popUp(*piece);
        }
    }
}

void DiderScaffoldController::addPiece(const Ref<Piece>& piece, Point offset) {
    const Ref<BuildingBase> building = target();
    piece->setIsoPosition(building->isoX + offset.x, building->isoY + offset.y, 0);
    // Piece and controller now own each other; the piece's dispose() breaks the ring.
    piece->setScaffold(refTo(this));
    building->builderField()->addObject(piece);
    _pieces.push_back(piece);
}

void DiderScaffoldController::popUp(Piece& piece) {
    constexpr double INTERVAL = 0.2;
    // "empty" hides the wait and has to come first, because playAnimation() cancels a call that is
    // still waiting. The first piece starts at 0, the next at 0.2, then 0.4.
    piece.playAnimation("empty");
    piece.playAnimation("create", "idle", _maxDelay);
    _maxDelay += INTERVAL;
}

void DiderScaffoldController::finished(bool animate) {
    if (std::exchange(_isFinished, true)) {
        return;
    }
    // Runs before the Finish pieces join the list, or "finish" would replace their "create".
    for (const Ref<Piece>& piece : _pieces) {
        piece->playAnimation(animate ? "finish" : "finishIdle");
    }
    createExtraItemForPhase(BuildPhase::Finish, animate);
    if (_type.cover == ScaffoldType::Cover::WhenFinished) {
        hideTargetBuildsing(animate, 0);
    }
}

void DiderScaffoldController::hideTargetBuildsing(bool animate, double delay) const {
    if (animate) {
        tween::to(target(), 0.3, {{display::ALPHA, 0}}).delay(delay);
    } else {
        target()->setAlpha(0);
    }
}

void DiderScaffoldController::playDestroyAnimation(const Delegate<void()>& onFinish) {
    constexpr double UNCOVERED_AFTER = 0.3;
    constexpr double GONE_AFTER = 1;
    tween::Delayed::call(GONE_AFTER, this, &DiderScaffoldController::destroyScaffold);
    for (const Ref<Piece>& piece : _pieces) {
        piece->playAnimation("destroy");
    }
    if (_type.isRopes()) {
        onFinish();
    } else {
        tween::Delayed::call(UNCOVERED_AFTER, onFinish);
    }
}

void DiderScaffoldController::destroyScaffold() {
    // Disposing the pieces drops their references to this object, perhaps the last ones; without
    // this one it could be destroyed inside the loop.
    const Ref<DiderScaffoldController> keptAlive = refTo(this);
    for (const Ref<Piece>& piece : std::exchange(_pieces, {})) {
        if (BuilderField* const field = piece->builderField()) {
            field->removeObject(*piece);
        }
        piece->dispose();
    }
}

}  // namespace game::farm
