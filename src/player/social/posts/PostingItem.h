#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game::player {

/// The text of a wall post. It is translated only when it is needed, so it can also be sent without a language.
struct PostingTranslation {
    /// A parameter that is not translated: a name or a number.
    static PostingTranslation literal(std::string text) { return {std::move(text), {}, true}; }
    static PostingTranslation literal(int64_t number) { return literal(std::to_string(number)); }

    /// The text in the player's language.
    std::string text() const;
    /// The text for the server that renders shared stories: the key, then each parameter in parentheses.
    std::string encoded() const;

    std::string textKey;
    std::vector<PostingTranslation> params = {};
    bool isLiteral = false;
};

struct PostingItem {
    PostingTranslation message;
    /// The full address of the picture.
    std::string attachments;
};

/// A post that tells of something the player has done. Its texts are translated already.
struct Story {
    std::string action;
    std::string objectType;
    std::string title;
    std::string message;
    /// A full address, or the name of a file under "misc/posts/".
    std::string image;
    std::string postingRef;
    bool explicitly = false;
};

}  // namespace game::player
