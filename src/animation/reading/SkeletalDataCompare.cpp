/*
 * Walks two skeletons in step and throws at the first pair of values that differ. The overloads of
 * fieldsOf() list the fields of each struct, and cv() calls itself for these fields, for the items
 * of lists and maps and for the contents of optionals, until it reaches values that can be
 * compared and printed. A field that isn't listed in fieldsOf() isn't compared.
 */
#include "animation/reading/SkeletalDataCompare.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::animation {

namespace {

// The overloads return tuples of references, so the struct must outlive the result. The order of
// the fields decides which difference is reported first.
auto fieldsOf(const Point& p) {
    return std::tie(p.x, p.y);
}
auto fieldsOf(const Matrix& m) {
    return std::tie(m.a, m.b, m.c, m.d, m.tx, m.ty);
}
auto fieldsOf(const BoneTransform& t) {
    return std::tie(t.scaleX, t.scaleY, t.skewX, t.skewY, t.x, t.y);
}
auto fieldsOf(const ColorTransformLite& c) {
    return std::tie(c.alphaMultiplier, c.redMultiplier, c.greenMultiplier, c.blueMultiplier);
}
auto fieldsOf(const BoneData& b) {
    return std::tie(b.name, b.inheritRotation, b.inheritScale, b.parent, b.transform);
}
auto fieldsOf(const DisplayData& d) {
    return std::tie(d.name, d.isArmature, d.transformMatrix, d.pivot);
}
auto fieldsOf(const SlotData& s) {
    return std::tie(s.blendMode, s.name, s.parent, s.zOrder, s.displays);
}
auto fieldsOf(const SkinData& s) {
    return std::tie(s.name, s.slots);
}
auto fieldsOf(const KeyFrame& f) {
    return std::tie(f.duration, f.tweenEasing, f.colorEasing, f.tweenRotate, f.action, f.event, f.position,
                    f.scaleOffset, f.pivot, f.transform, f.displayIndex, f.color);
}
auto fieldsOf(const BoneTimeline& t) {
    return std::tie(t.name, t.scale, t.offset, t.frames);
}
auto fieldsOf(const AnimationData& a) {
    return std::tie(a.name, a.fadeTime, a.duration, a.frameRate, a.playTimes, a.scale, a.timelines);
}
auto fieldsOf(const ArmatureData& a) {
    return std::tie(a.name, a.bones, a.skins, a.animations);
}
auto fieldsOf(const SkeletalData& s) {
    return std::tie(s.name, s.armatures);
}

template <class T>
constexpr bool IS_LIST = false;
// Only vectors count as lists. A string has a size and an index too, but must reach the last
// branch of cv() to be printed whole.
template <class T>
constexpr bool IS_LIST<std::vector<T>> = true;

template <class T>
void cv(const T& a, const T& b) {
    if constexpr (requires { fieldsOf(a); }) {
        const auto ofA = fieldsOf(a);
        const auto ofB = fieldsOf(b);
        [&]<size_t... I>(std::index_sequence<I...>) {
            (cv(std::get<I>(ofA), std::get<I>(ofB)), ...);
        }(std::make_index_sequence<std::tuple_size_v<decltype(ofA)>>());
    } else if constexpr (requires { a.begin()->second; }) {
        // The sizes come first, because the loop only watches the end of a: with fewer entries in
        // b, j would run past its end.
        cv(a.size(), b.size());
        for (auto i = a.begin(), j = b.begin(); i != a.end(); ++i, ++j) {
            cv(i->second, j->second);
        }
    } else if constexpr (requires { a.has_value(); }) {
        // An unset optional counts as the default value, so it equals one that is set to that
        // default.
        cv(a.value_or(typename T::value_type()), b.value_or(typename T::value_type()));
    } else if constexpr (IS_LIST<T>) {
        cv(a.size(), b.size());
        for (size_t i = 0; i < a.size(); ++i) {
            cv(a[i], b[i]);
        }
    } else if (a != b && !(a != a && b != b)) {  // NOLINT(misc-redundant-expression): two NaN count as equal
        throw std::runtime_error(fmt::format("{} != {}", a, b));
    }
}

}  // namespace

void SkeletalDataCompare::compare(const SkeletalData& a, const SkeletalData& b) {
    cv(a, b);
}

}  // namespace game::animation
