/*
 * Draws one kind of cover on a stone, at a level that may lag behind the stone's own. update()
 * settles the level and the armature's name, and updateView() then fetches the armature and plays
 * or freezes it. To peel off a layer, the caller lowers the level with dectementLevel() and then
 * calls update(). Sand can also play a creation animation, which hands over to the normal one when
 * it completes.
 */
#include "board_view/gfx/StoneBlockerGfx.h"

#include <fmt/format.h>

#include "match3/board/GameStone.h"

namespace game::board_view {

using match3::GameStone;

namespace {

struct Look {
    int GameStone::* level;
    /// The name of the armature. With the level appended, it is also the animation's name.
    std::string_view figure;
    StoneSubLayer layer;
    bool isMoving = false;
};

const Look& lookOf(Blocker kind) {
    static constexpr Look LOOKS[] = {
        {&GameStone::sandLevel, "sandLvl", StoneSubLayer::Sand},
        {&GameStone::netLevel, "netLvl", StoneSubLayer::Net},
        {&GameStone::amberLevel, "iceCubeLvl", StoneSubLayer::Amber},
        {&GameStone::inkElementLevel, "inkElementLvl", StoneSubLayer::Ink, true},
    };
    // The enum value is the index, so the rows must keep the order of Blocker: Sand, Net, Amber,
    // Ink.
    return LOOKS[static_cast<int>(kind)];
}

/// The armature for a cover. The last layer of ink has variants that leave room for a mark or a tall craft piece.
std::string_view gfxName(Blocker kind, int level, const GameStone& stone) {
    if (kind == Blocker::Ink && level == 1 && stone.mark) {
        return "inkElementMark";
    }
    if (kind == Blocker::Ink && level == 1 && stone.countsAs() == match3::StoneType::CRAFT && stone.getLevel() > 1) {
        return "inkElementCraft";
    }
    return lookOf(kind).figure;
}

}  // namespace

int getBlockerLevel(const GameStone& stone, Blocker kind) {
    return stone.*lookOf(kind).level;
}

void StoneBlockerGfx::dispose() {
    _armature.returnToPool();
    Sprite::dispose();
}

StoneSubLayer StoneBlockerGfx::layer() const {
    return lookOf(_kind).layer;
}

std::string StoneBlockerGfx::animationName() const {
    // Sand at level 2 gives "sandLvl2". The ink variants differ from the figure in the table, so
    // they get an empty name.
    return _gfxName == lookOf(_kind).figure ? fmt::format("{}{}", _gfxName, _level) : "";
}

void StoneBlockerGfx::update(const GameStone& stone) {
    const int newLevel = std::max(_level, getBlockerLevel(stone, _kind));
    // If the view shows 3 and the stone is already at 1, one dectementLevel() makes _level 2, and
    // the maximum stays 2. _level then equals newLevel, so only the comparison with _gfxLevel
    // reveals that the picture is out of date.
    if (newLevel != _level || newLevel != _gfxLevel) {
        _gfxName = gfxName(_kind, newLevel, stone);
        updateView(newLevel);
    }
}

void StoneBlockerGfx::updateView(int newLevel) {
    _level = _gfxLevel = newLevel;
    _playSandCreateAnimation = false;
    if (newLevel < 1) {
        _armature.returnToPool();
        return;
    }
    _armature.renew(_gfxName, *this);
    if (lookOf(_kind).isMoving) {
        _armature.play(animationName());
    } else {
        _armature.show(animationName());
    }
}

void StoneBlockerGfx::playCreateAnimation(const GameStone& stone) {
    // A second call while the sand is still being blown in leaves the running animation alone.
    if (_kind != Blocker::Sand || _playSandCreateAnimation) {
        return;
    }
    // Comes first because it may fetch the armature, and because updateView() clears the flag that
    // is set next.
    update(stone);
    // Without an armature, or if play() returns 0, the flag stays false and no callback is
    // registered.
    _playSandCreateAnimation = _armature && _armature.play(fmt::format("sandCreateLvl{}", _level)) > 0;
    if (_playSandCreateAnimation) {
        _armature.onComplete({this, &StoneBlockerGfx::sandCreateAnimationCallback});
    }
}

void StoneBlockerGfx::sandCreateAnimationCallback() {
    _playSandCreateAnimation = false;
    _armature.play(animationName());
}

void StoneBlockerGfx::playActiveAnimation() {
    if (_kind == Blocker::Sand && _armature) {
        _armature.play(fmt::format("sandLvl{}Active", _level));
    }
}

Ref<StoneBlockerGfx> StoneBlockerGfx::clone() const {
    const auto copy = make<StoneBlockerGfx>(_kind);
    // updateView() builds the animation's name from this, so it must be set first. The copy gets
    // the level being shown, not one that was lowered but not yet updated.
    copy->_gfxName = _gfxName;
    copy->updateView(_gfxLevel);
    return copy;
}

}  // namespace game::board_view
