#include "app/SupportUtil.h"

#include "app/Repository.h"
#include "platform/base/Log.h"
#include "services/Cc.h"

namespace game::app {

// Lets the repository, if there is one, add its data before the line with the log's type is
// written.
void SupportUtil::sendLog(std::string_view type) {
    if (Repository* repository = Repository::getInstance()) {
        repository->additionalDataToLog();
    }
    services::Cc::log(fmt::format("Send log:{}", type));
    notBuiltYet("logs for the server");
}

}  // namespace game::app
