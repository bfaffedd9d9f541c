/*
 * Gathers the offline player's balances from LocalUserProcessor and M3LocalUserModule at the time
 * of the call, so a grant has to be applied first.
 */
#include "player/commands/localAnswers.h"

#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"

namespace game::player {

Value makeGrantAnswer(bool completed) {
    return Value::map({{"completed", completed},
                       {"currency", LocalUserProcessor::instance().getCurrency()},
                       {"boosters", M3LocalUserModule::instance().getBoosters()},
                       {"lives", M3LocalUserModule::instance().getLives()}});
}

}  // namespace game::player
