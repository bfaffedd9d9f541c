// What the tests and the fuzzers of replies and of saved files share: each function feeds one input to a whole player,
// and returns what went wrong; an empty text when nothing did.
#pragma once

#include "tests/player/session/ConnectedPlayer.h"

namespace game::test {

/// The commands whose replies replace or change the most.
inline constexpr const char* FUZZED_COMMANDS[] = {"user.get",  "mail.take",   "user.sync",
                                                  "sync.time", "config.game", "mobile.login"};

/// A reply that the command accepts, as the text of a whole batch.
std::string goodReply(std::string_view command);

/// Answers the command with the text. A reply that is refused must change nothing, one that is accepted must leave a
/// whole player, and none may throw.
std::string tryReply(ConnectedPlayer& game, std::string_view command, const std::string& text, bool isSigned);

/// The saved player's files.
inline constexpr const char* FUZZED_FILES[] = {"user.get#data", "user.get#levels"};

/// Replaces a saved file, and starts the game again. That must not throw. Unless the content is intact by its hash, the
/// player must be the one of before, and the damaged file must be kept.
std::string trySavedFile(HeadlessPlayer& game, std::string_view key, const std::string& content);

}  // namespace game::test
