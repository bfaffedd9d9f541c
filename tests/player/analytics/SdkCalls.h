#pragma once

#include <string>
#include <vector>

#include "player/stand_in/StandInScript.h"

namespace game::test {

using Lines = std::vector<std::string>;

/// Reads the journal of the running game's stand-in for the analytics SDKs, from the moment when it is made.
class SdkCalls {
public:
    static player::StandInScript& script();
    /// The parameters of the named events of this type that Amplitude's SDK has got since the game started.
    static std::vector<Value> namedEvents(std::string_view type);

    /// The calls since the last take() whose names begin with the prefix. Each line has the rest of the name, if there
    /// is one, and the arguments, with blanks between them.
    Lines take(std::string_view prefix = {});

private:
    size_t _taken = script().journal().size();
};

}  // namespace game::test
