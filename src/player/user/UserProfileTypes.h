#pragma once

namespace game::player {

/// Classifies the payer types that the server assigns. A type may belong to none of the classes.
struct UserProfileTypes {
    UserProfileTypes() = delete;

    static constexpr bool isWhale(int type) { return type == 221 || type == 222 || type == 223; }
    /// Type 222 is a whale but doesn't count as a payer.
    static constexpr bool isPayed(int type) { return (type >= 211 && type <= 213) || type == 221 || type == 223; }
    static constexpr bool isNotPayed(int type) {
        return type == 1 || type == 31 || type == 32 || isActiveNotPayed(type);
    }
    static constexpr bool isActiveNotPayed(int type) { return type == 41 || type == 42; }
};

}  // namespace game::player
