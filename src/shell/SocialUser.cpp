/*
 * Asks T whether firstName is a text id, so ordinary names pass unchanged.
 */
#include "shell/SocialUser.h"

#include "services/text/T.h"

namespace game::shell {

std::string SocialUser::getName() const {
    return services::T::existsId(firstName) ? services::T::text(firstName) : firstName;
}

}  // namespace game::shell
