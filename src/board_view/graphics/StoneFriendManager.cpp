/*
 * Deals out faces at random without repeating one until it must. The loaded lists stay whole, and
 * reset() copies them to the active lists, from which faces are removed as they are given. Friends
 * go first, then default faces, and faceOf() remembers the choice for each stone until the next
 * reset().
 */
#include "board_view/graphics/StoneFriendManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/random.h"

namespace game::board_view {

namespace {

constexpr int DEFAULT_FACES = 8;
constexpr size_t MOST_FRIENDS = 10;

StoneFriendManager::Face takeAny(std::vector<StoneFriendManager::Face>& faces) {
    if (faces.empty()) {
        return nullptr;
    }
    // The index relies on a random number below 1. With 4 faces, 0.99 gives 3.96 and so index 3,
    // the last one.
    const auto chosen = faces.begin() + static_cast<ptrdiff_t>(randomDouble() * static_cast<double>(faces.size()));
    StoneFriendManager::Face face = *chosen;
    faces.erase(chosen);
    return face;
}

}  // namespace

void StoneFriendManager::initializeDefaultFriends(const std::function<Face(std::string_view)>& getTexture) {
    for (int number = 1; number <= DEFAULT_FACES; ++number) {
        if (Face face = getTexture(fmt::format("friendDefault_{}", number))) {
            _default.push_back(std::move(face));
        }
    }
}

void StoneFriendManager::initializeGameFriends(std::span<const Face> avatars) {
    // A call with no avatars leaves the list empty, so a later call can still fill it.
    if (_friends.empty()) {
        std::ranges::copy(avatars.first(std::min(avatars.size(), MOST_FRIENDS)), std::back_inserter(_friends));
    }
}

void StoneFriendManager::reset() {
    _activeFriends = _friends;
    _activeDefault = _default;
    // The keys are addresses, which stones of the next level could have again.
    _given.clear();
}

StoneFriendManager::Face StoneFriendManager::faceOf(const match3::GameStone& stone) {
    Face& face = _given[&stone];
    // A stone that got null is not settled: the next request tries again.
    return face ? face : face = generateFriend();
}

StoneFriendManager::Face StoneFriendManager::generateFriend() {
    return _activeFriends.empty() ? getDefault() : takeAny(_activeFriends);
}

StoneFriendManager::Face StoneFriendManager::getDefault() {
    if (_activeDefault.empty()) {
        // Default faces start over when all have been given, whereas friends do not return before
        // reset().
        _activeDefault = _default;
    }
    return takeAny(_activeDefault);
}

bool StoneFriendManager::isDefault(const Face& face) const {
    return std::ranges::find(_default, face) != _default.end();
}

}  // namespace game::board_view
