#pragma once

#include "tools/Lines.h"
#include "tools/makeLibraries/motion/Motion.h"

namespace game::tools {

/// Many of one picture, thrown in all directions. Each is a part of its own.
///
///     spray scrap x4 frames 3 18 from 14 reach 70 fall 44 turn 300 scale 1 0.7 towards -90 180
///
/// It begins so far from the middle, gets so far away, is pulled down and turned. "towards" narrows it: a direction,
/// and how many degrees wide.
class Spray {
public:
    explicit Spray(Words& words);

    /// Animations share these parts, as only one is played at a time.
    void addTo(Armature& armature, Animation& animation) const;

private:
    Track fly(const std::string& part, int index) const;
    Key keyAt(int frame, int last, double angle, double reach, double chance) const;

    std::string _picture;
    int _count = 1;
    double _frames[2] = {0, 15};
    double _from[1] = {0};
    double _reach[1] = {60};
    double _fall[1] = {0};
    double _turn[1] = {0};
    double _scale[2] = {1, 0.3};
    double _towards[2] = {0, 360};
};

}  // namespace game::tools
