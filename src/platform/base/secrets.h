// Keeps tokens, keys and receipts out of logs.
#pragma once

#include <string>
#include <string_view>

namespace game {

/// The text with "***" for the values of tokens, keys and receipts, in web addresses and forms ("?token=***&a=1") and
/// in JSON, also where that is a text within JSON.
std::string maskSecrets(std::string_view text);

}  // namespace game
