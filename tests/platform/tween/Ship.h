// An object with properties to tween.
#pragma once

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::tween {

class Ship : public Object {
public:
    float x() const { return _x; }
    void setX(float x) { _x = x; }
    int crew() const { return _crew; }
    void setCrew(int crew) { _crew = crew; }

    void land() { log += "landed "; }
    void load(int count, const std::string& what) { log += fmt::format("{} {} ", count, what); }

    std::string log;

private:
    float _x = 0;
    int _crew = 0;
};

inline constexpr auto X = property<&Ship::x, &Ship::setX>;
inline constexpr auto CREW = property<&Ship::crew, &Ship::setCrew>;

class TweenTest : public testing::Test {
protected:
    ~TweenTest() override { Tweens::killAll(); }

    /// A callback that notes a word in the ship's log.
    Callback note(std::string word) {
        return Callback::closure(ship.get(), [this, word] { ship->log += word + ' '; });
    }

    Ref<Ship> ship = make<Ship>();
};

}  // namespace game::tween
