#pragma once

#include <initializer_list>

namespace game::services {

/// A handler of a phone's Back button, or of Escape.
class IEscapeButtonUser {
public:
    virtual ~IEscapeButtonUser() = default;

    /// Returns whether it handled the press.
    virtual bool onEscapeButtonClicked() = 0;
};

struct MobileButtonHelper {
    MobileButtonHelper() = delete;

    /// Offers the press to each user in turn until one handles it: the dialogs, then the running state. Null entries
    /// are skipped.
    static void escapeButtonClicked(std::initializer_list<IEscapeButtonUser*> users);
};

}  // namespace game::services
