#include "lessons/lessonText.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::lessons {

std::string lessonText(int group, std::string_view name) {
    using services::T;
    constexpr const char* TEXT_DOMAIN = "tutorial";
    const auto getTextId = [name](int ofGroup, bool mobile) {
        std::string id = fmt::format("group{}_{}{}", ofGroup, name, mobile ? "_mobile" : "");
        Cc::logch("TutorialText", id);
        return id;
    };
    for (const bool mobile : {shell::ApplicationConfig::getInstance().isMobile(), false}) {
        if (const std::string id = getTextId(group, mobile); T::existsId(T::createIdForDomain(TEXT_DOMAIN, id))) {
            return T::domainText(TEXT_DOMAIN, id);
        }
    }
    return T::domainText(TEXT_DOMAIN, getTextId(0, false));
}

}  // namespace game::lessons
