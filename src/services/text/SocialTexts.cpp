/*
 * Fetches a text from the domain "socialTexts" and removes numeric character references before the
 * parameters are filled in, so those in the parameters stay.
 */
#include "services/text/SocialTexts.h"

#include "platform/util/StringUtils.h"
#include "services/text/T.h"

namespace game::services {

namespace {

std::string withoutNumberedCharacters(std::string_view text) {
    constexpr std::string_view START = "&#";
    std::string kept;
    for (size_t at = text.find(START); at != std::string_view::npos; at = text.find(START)) {
        const size_t end = text.find_first_not_of("0123456789", at + START.size());
        // Needs at least one digit and a closing semicolon: "a&#9829;b" becomes "ab", while of
        // "&#;" the first two characters are kept and the search goes on behind them.
        const bool isOne = end != std::string_view::npos && text[end] == ';' && end > at + START.size();
        kept += text.substr(0, isOne ? at : at + START.size());
        text.remove_prefix(isOne ? end + 1 : at + START.size());
    }
    return kept.append(text);
}

}  // namespace

std::string SocialTexts::getText(std::string_view network, std::string_view id,
                                 const std::vector<std::string>& params) {
    const std::string text = T::domainText("socialTexts", id);
    return StringUtils::format(network == "VK" ? text : withoutNumberedCharacters(text), params);
}

}  // namespace game::services
