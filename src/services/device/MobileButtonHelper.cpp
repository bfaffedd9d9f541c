#include "services/device/MobileButtonHelper.h"

#include <algorithm>

#include "platform/util/Cc.h"

namespace game::services {

void MobileButtonHelper::escapeButtonClicked(std::initializer_list<IEscapeButtonUser*> users) {
    Cc::log("Back button click");
    std::ranges::any_of(users, [](IEscapeButtonUser* user) { return user && user->onEscapeButtonClicked(); });
}

}  // namespace game::services
