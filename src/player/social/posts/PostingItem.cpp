/*
 * Renders a posting's tree of texts, either in the player's language or as a language-free form
 * such as key(Ann)(120).
 */
#include "player/social/posts/PostingItem.h"

#include "services/text/T.h"

namespace game::player {

std::string PostingTranslation::text() const {
    if (isLiteral) {
        return textKey;
    }
    services::T::Params texts;
    // Parameters are rendered first, and each may be a text id with parameters of its own.
    for (const PostingTranslation& param : params) {
        texts.push_back(param.text());
    }
    return texts.empty() ? services::T::text(textKey) : services::T::text(textKey, texts);
}

std::string PostingTranslation::encoded() const {
    std::string form = textKey;
    for (const PostingTranslation& param : params) {
        form += "(" + param.encoded() + ")";
    }
    return form;
}

}  // namespace game::player
