/*
 * Rebuilds a decoration's clip when the style in a building's record changes. DiderDecorView
 * compares its own record on each tick, while DiderFakeDecorView compares that of its target, also
 * when the target or a record changes. Both keep a copy of the style, taken before initView()
 * runs, from which the armature and animation names are chosen.
 */
#include "farm/field/views/decorViews.h"

#include "farm/field/objects/BuildingBase.h"

namespace game::farm {

namespace {

using Style = std::optional<BuildingStyle>;

/// Copies the wanted style, and returns whether that has changed `applied`. Every reply makes new records, so styles
/// are compared by value.
bool takeStyle(Style& applied, const Style& wanted) {
    // Two absent styles count as equal, an absent and a present one as different; values are
    // compared only when both are there.
    if (applied.has_value() == wanted.has_value() && (!wanted || applied->value == wanted->value)) {
        return false;
    }
    applied = wanted;
    return true;
}

const std::string& armatureOfStyle(const Style& style, const BuildingDO& own) {
    // The literal "{arm}" stands for the building's own armature, as does having no style.
    return style && style->artArm != "{arm}" ? style->artArm : own.arm;
}

}  // namespace

// Starting with the record's style keeps the first tick from rebuilding an unchanged clip.
DiderDecorView::DiderDecorView(BuildingBase& decor)
    : AnimationClipObjectView(decor), _currentStyleApplied(decor.data().params.style) {}

void DiderDecorView::tick() {
    if (takeStyle(_currentStyleApplied, _bld.data().params.style)) {
        initView();
    }
}

std::string DiderDecorView::getInitArmName() const {
    return armatureOfStyle(_currentStyleApplied, _bld.info());
}

std::string DiderDecorView::getInitAnimName() const {
    return _currentStyleApplied ? _currentStyleApplied->artFrame : _bld.info().frame;
}

void DiderFakeDecorView::tick() {
    const Ref<BuildingBase> decor = getTarget();
    // Without a decoration as target, the style copied last stays in use.
    if (decor && decor->isDecor() && takeStyle(_currentStyleApplied, decor->data().params.style)) {
        AnimationClipObjectView::initView();  // only the clip: the target stays
    }
}

std::string DiderFakeDecorView::getInitArmName() const {
    return armatureOfStyle(_currentStyleApplied, _bld.info());
}

std::string DiderFakeDecorView::getInitAnimName() const {
    return _currentStyleApplied ? _currentStyleApplied->artFrame : _bld.info().frame;
}

}  // namespace game::farm
