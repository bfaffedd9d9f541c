/*
 * Moves animations along one time axis. forwardTo() moves those in mid-run directly and puts those
 * that begin or end into a heap, which is then worked off in order of time. An entry counts only
 * while its ticket matches its animation's, so adding an animation again makes its older entry
 * stale. Stale entries keep their place, since running loops hold indices, until sweep() drops
 * them.
 */
#include "platform/tween/Track.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <ranges>

#include "platform/base/Numbers.h"

namespace game::tween {

namespace {

// Starts at 1, because Tween::play() takes ticket 0 for an animation that was never added.
uint64_t nextTicket() {
    static uint64_t last = 0;
    return ++last;
}

}  // namespace

void Track::add(const Ref<Animation>& animation, double startedAt) {
    animation->startedAt = startedAt;
    animation->ticket = nextTicket();
    _entries.push_back({animation, animation->ticket});
}

void Track::forwardTo(double time, Events events) {
    // Set before any callback runs, so what a callback starts on this track counts from the new
    // time.
    _time = time;
    // Taken out of the member, because callbacks may move this very track, which then uses a list of its own.
    std::vector<Moment> moments = std::exchange(_moments, {});
    moments.clear();
    // Callbacks may append entries; those lie beyond this count and wait. Entries are reached by
    // index, since appending may reallocate the vector.
    const size_t count = _entries.size();
    for (size_t entry = 0; entry < count; ++entry) {
        advance(entry, time, events, moments);
    }
    while (!moments.empty()) {
        // std::greater puts the earliest moment on top. At equal times false sorts before true, so
        // ends precede beginnings, and then the lower index wins.
        std::ranges::pop_heap(moments, std::greater{});
        const size_t entry = moments.back().entry;
        moments.pop_back();
        Animation& animation = *_entries[entry].animation;
        // A callback of an earlier moment may have killed or restarted it.
        if (!_entries[entry].isValid() || !animation.isAtWork()) {
            continue;
        }
        if (animation.phase() == Animation::Phase::Waiting) {
            animation.begin(events);
            // It may also end by this time: advancing to 1.0, one that begins at 0.2 and lasts 0.3
            // gets a second moment at 0.5, before another's beginning at 0.6.
            advance(entry, time, events, moments);
        } else {
            animation.moveTo(time - animation.beginsAt(), events);
        }
    }
    _moments = std::move(moments);
}

/// Advances an animation that neither begins nor ends by this time; those that do are added to `moments`, which sorts
/// them by time.
void Track::advance(size_t entry, double time, Events events, std::vector<Moment>& moments) {
    Animation& animation = *_entries[entry].animation;
    if (!_entries[entry].isValid() || !animation.isAtWork()) {
        return;
    }
    const bool waits = animation.phase() == Animation::Phase::Waiting;
    const double next = waits ? animation.beginsAt() : animation.endsAt();
    if (next <= time + ROUNDING) {
        // Whole microseconds make times equal that differ only by floating-point error, such as
        // 0.1 + 0.2 and 0.3; otherwise the rule for ties would not apply.
        moments.push_back({toInt64(std::round(next * 1e6)), waits, entry});
        std::ranges::push_heap(moments, std::greater{});
    } else if (!waits) {
        animation.moveTo(time - animation.beginsAt(), events);
    }
}

void Track::backTo(double time) {
    _time = time;
    // In reverse, so that where several animations changed the same property, the one added first
    // writes last and its value stays.
    for (const Entry& entry : _entries | std::views::reverse) {
        Animation& animation = *entry.animation;
        if (!entry.isValid() || animation.phase() == Animation::Phase::Waiting) {
            continue;
        }
        if (animation.beginsAt() > time) {
            animation.rewind();
        } else if (animation.endsAt() > time + ROUNDING) {
            animation.moveTo(time - animation.beginsAt(), Events::Silent);
        }
    }
}

void Track::rewind() {
    _time = 0;
    for (const Entry& entry : _entries | std::views::reverse) {
        if (entry.isValid()) {
            entry.animation->rewind();
        }
    }
}

bool Track::hasAnyOfUse() const {
    return std::ranges::any_of(_entries,
                               [](const Entry& entry) { return entry.isValid() && entry.animation->isOfUse(); });
}

void Track::killAll() {
    const size_t count = _entries.size();
    for (size_t entry = 0; entry < count; ++entry) {
        // A copy, because the kill may lead to changes in _entries.
        const Ref<Animation> animation = _entries[entry].animation;
        if (_entries[entry].isValid()) {
            animation->kill();
        }
    }
}

void Track::sweep() {
    size_t kept = 0;
    for (Entry& entry : _entries) {
        if (entry.isValid()) {
            // Swapping destroys nothing, so no destructor runs during the loop. Valid entries keep
            // their order: a, stale, b becomes a, b, stale.
            std::swap(_entries[kept++], entry);
        }
    }
    // Taken out of the member, because what these entries destroy may call this method again.
    std::vector<Entry> gone = std::exchange(_gone, {});
    std::ranges::move(_entries.begin() + static_cast<ptrdiff_t>(kept), _entries.end(), std::back_inserter(gone));
    _entries.resize(kept);
    // Destroys the stale animations only now that _entries is consistent again.
    gone.clear();
    _gone = std::move(gone);
}

}  // namespace game::tween
