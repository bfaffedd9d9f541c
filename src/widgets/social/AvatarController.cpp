/*
 * Places up to three avatar holders on a vertical bar by score. Holder i belongs to entry i of the
 * top list, and each change of the list or the maximum recomputes the heights and then separates
 * holders that coincide. Friends already dropped are remembered by id, so that later updates leave
 * them out.
 */
#include "widgets/social/AvatarController.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "display/tree/tweenProperties.h"
#include "platform/base/Numbers.h"

namespace game::widgets {

void AvatarController::construct() {
    Sprite::construct();
    for (Ref<AvatarHolder>& holder : _avatars) {
        holder = make<AvatarHolder>(AvatarHolder::Type::Horizontal);
        holder->setY(static_cast<float>(_minY));
        addChild(holder);
    }
}

void AvatarController::setMaxScores(int maxScores) {
    _maxScores = maxScores;
    updateAvatarsPosition();
}

void AvatarController::setTopList(std::vector<Entry> topList) {
    _topList = std::move(topList);
    // The stored list is empty by now, so shownCount is 0 and later drops don't touch the holders
    // left on screen.
    if (_topList.empty()) {
        return;
    }
    _removed.clear();
    // Hides all three first, so holders beyond a shorter list don't keep showing earlier friends.
    setAvatarsVisible(false);
    for (size_t i = 0; i < shownCount(); ++i) {
        // A drop may still be running and would go on moving and fading the holder under its new
        // friend; a finished one has left its alpha at 0.
        tween::Tweens::killTweensOf(_avatars[i].get());
        _avatars[i]->setVisible(true);
        _avatars[i]->setAlpha(1);
        _avatars[i]->setAvatar(_topList[i].userId, _topList[i].photo);
    }
    updateAvatarsPosition();
}

void AvatarController::setAvatarsVisible(bool visible) {
    for (const Ref<AvatarHolder>& holder : _avatars) {
        holder->setVisible(visible);
    }
}

void AvatarController::dropAvatars(int scores) {
    constexpr double DROP_SECONDS = 1;
    for (size_t i = 0; i < shownCount(); ++i) {
        // An equal score stays. The insert succeeds once per friend, so repeated calls with a
        // rising score don't restart the drop.
        if (_topList[i].scores < scores && _removed.insert(_topList[i].userId).second) {
            _avatars[i]->moveTo(_avatars[i]->x(), static_cast<float>(_minY), DROP_SECONDS);
            tween::to(_avatars[i], DROP_SECONDS, {{display::ALPHA, 0}});
        }
    }
}

int AvatarController::getY(int scores) const {
    // With top 10 and length 200 the bottom is 210: 50 of 100 points gives 110, and 150 of 100 is
    // held at 10. Without a maximum, everyone stands at the top.
    const double share = _maxScores > 0 ? static_cast<double>(scores) / _maxScores : 1;
    return std::max(toInt(_minY - share * _barLength), _minY - _barLength);
}

void AvatarController::updateAvatarsPosition() {
    for (size_t i = 0; i < shownCount(); ++i) {
        if (!_removed.contains(_topList[i].userId)) {
            _avatars[i]->setY(static_cast<float>(getY(_topList[i].scores)));
        }
    }
    positionCheck();
}

/// Moves holders down until no two are at the same height.
void AvatarController::positionCheck() {
    constexpr float STEP = 5;
    for (bool hasMoved = true; std::exchange(hasMoved, false);) {
        // The last holder yields first, so the best friend keeps the truest height. Three at 100
        // become 100, 105, 105 after one pass and 100, 105, 110 after the next; a pass without a
        // move ends the loop.
        for (const Ref<AvatarHolder>& holder : _avatars | std::views::reverse) {
            const auto isCovered = [&](const Ref<AvatarHolder>& other) {
                return other != holder && std::abs(other->y() - holder->y()) <= 1;
            };
            if (std::ranges::any_of(_avatars, isCovered)) {
                holder->setY(holder->y() + STEP);
                hasMoved = true;
            }
        }
    }
}

}  // namespace game::widgets
