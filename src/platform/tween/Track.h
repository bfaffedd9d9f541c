// Animations that run in parallel on one time axis.
#pragma once

#include <vector>

#include "platform/tween/Animation.h"

namespace game::tween {

/// Advancing a track advances all its animations. They begin and end in chronological order. At equal times ends come
/// first, so that one tween can go on from where another ended; then the order is that of joining. Animations added
/// meanwhile wait for the next advance.
class Track {
public:
    void add(const Ref<Animation>& animation, double startedAt);

    void forwardTo(double time, Events events);
    void backTo(double time);
    void rewind();

    double time() const { return _time; }
    bool hasAnyOfUse() const;
    size_t size() const { return _entries.size(); }

    void killAll();
    /// Releases the animations that left the track. Must not be called while the track advances.
    void sweep();

private:
    struct Entry {
        Ref<Animation> animation;
        uint64_t ticket;

        bool isValid() const { return animation->ticket == ticket; }
    };
    struct Moment {
        int64_t microseconds;
        bool isBeginning;
        size_t entry;

        friend auto operator<=>(const Moment&, const Moment&) = default;
    };

    void advance(size_t entry, double time, Events events, std::vector<Moment>& moments);

    std::vector<Entry> _entries;
    std::vector<Entry> _gone;
    std::vector<Moment> _moments;
    double _time = 0;
};

}  // namespace game::tween
