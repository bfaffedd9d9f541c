#pragma once

namespace game::dialogs {

/// The modifiers that turn a tap on a stone into a cheat. A member of the application's context only while there is a
/// developer's console.
class ICheatKeys {
public:
    struct Keys {
        bool ctrl = false;
        bool shift = false;
    };

    virtual Keys keys() const = 0;
    virtual void setKeys(Keys keys) = 0;

protected:
    ~ICheatKeys() = default;
};

}  // namespace game::dialogs
