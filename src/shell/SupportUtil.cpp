/*
 * Lets the Repository, if there is one, add its data before the line with the log's type is
 * written.
 */
#include "shell/SupportUtil.h"

#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "shell/Repository.h"

namespace game::shell {

void SupportUtil::sendLog(std::string_view type) {
    if (Repository* repository = Repository::getInstance()) {
        repository->additionalDataToLog();
    }
    Cc::log(fmt::format("Send log:{}", type));
    notBuiltYet("logs for the server");
}

}  // namespace game::shell
