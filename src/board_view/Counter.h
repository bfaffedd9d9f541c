#pragma once

namespace game::board_view {

/// A number that several views count up and down together.
class Counter {
public:
    void increment() { ++_value; }
    void decrement() { --_value; }
    int value() const { return _value; }
    void reset(int value = 0) { _value = value; }

private:
    int _value = 0;
};

}  // namespace game::board_view
