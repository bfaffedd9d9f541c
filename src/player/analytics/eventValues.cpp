/*
 * Shapes replay text, lives and floats into parameter values that several reports share.
 */
#include "player/analytics/eventValues.h"

#include <fmt/format.h>

#include "platform/base/Numbers.h"
#include "player/user/M3User.h"

namespace game::player {

void addReplayPieces(Value& params, std::string_view replay) {
    constexpr size_t pieceLength = 1000;
    // An empty replay sets nothing. 2500 bytes give pieces of 1000, 1000 and 500; exactly 2000
    // give two, with no empty third.
    for (size_t index = 0; index * pieceLength < replay.size(); ++index) {
        params.set(fmt::format("Replay_{}", index + 1), replay.substr(index * pieceLength, pieceLength));
    }
}

std::string livesText() {
    const UserLives& lives = M3User::instance().lives();
    return lives.hasUnlimitedLife() ? "unlim" : std::to_string(lives.lives());
}

double decimalValue(float number) {
    return parseNumber(fmt::format("{}", number)).value_or(0);
}

}  // namespace game::player
