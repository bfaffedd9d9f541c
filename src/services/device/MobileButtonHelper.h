#pragma once

#include <initializer_list>

namespace game::services {

/// Something that may have a use for a phone's Back button, or for Escape.
class IEscapeButtonUser {
public:
    virtual ~IEscapeButtonUser() = default;

    /// Returns whether it used it.
    virtual bool onEscapeButtonClicked() = 0;
};

struct MobileButtonHelper {
    MobileButtonHelper() = delete;

    /// Asks one after another until the first that uses it: the dialogs, then the running state. Null for who isn't
    /// there.
    static void escapeButtonClicked(std::initializer_list<IEscapeButtonUser*> users);
};

}  // namespace game::services
