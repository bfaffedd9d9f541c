/*
 * Computes each draw from the seed, the checksum of the user id and the bounds, then moves the
 * seed on by one, so repeating a sequence needs the same calls in the same order.
 */
#include "net/RandomGaneratorSynchronized.h"

#include <fmt/format.h>
#include <zlib.h>

#include <algorithm>

#include "platform/util/Cc.h"

namespace game::net {

namespace {

// The server's generator uses the same constants.
constexpr uint32_t SEED_FACTOR = 611953;
constexpr uint32_t SEED_OFFSET = 49297;
constexpr uint32_t POSITIVE_MASK = 0x7FFFFFFF;

}  // namespace

void RandomGaneratorSynchronized::setUserIdString(std::string_view userId) {
    _strUserId = userId;
    _intUserId = userIdAsStringToInt(userId);
}

int RandomGaneratorSynchronized::randomInInterval(int min, int max) {
    const auto seed = static_cast<uint32_t>(_seed);
    // Unsigned arithmetic wraps where int would overflow. Seed 1 and user id 0 mix to 661250, so
    // the interval 1 to 6 gives 1 + 661250 % 6 = 3.
    const uint32_t mixed = (seed * (static_cast<uint32_t>(_intUserId) + SEED_FACTOR) + SEED_OFFSET) & POSITIVE_MASK;
    // The width is counted in 64 bits because that of the full int range needs 33; raising it to 1
    // avoids division by zero.
    const auto result = static_cast<int>(min + mixed % std::max<int64_t>(int64_t{max} - min + 1, 1));
    Cc::logch("RandomGanerator", fmt::format("min: {}, max: {}, intUserId: {}, seed: {}, result: {}", min, max,
                                             _intUserId, _seed, result));
    _seed = static_cast<int>(seed + 1);
    return result;
}

int RandomGaneratorSynchronized::userIdAsStringToInt(std::string_view userId) {
    return static_cast<int>(crc32_z(0, reinterpret_cast<const Bytef*>(userId.data()), userId.size()));
}

}  // namespace game::net
