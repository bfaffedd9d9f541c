#include "platform/base/secrets.h"

#include <algorithm>
#include <cctype>

namespace game {

namespace {

constexpr std::string_view MASK = "***";

/// A name is secret if it ends with one of these, in upper or lower case: "userToken", "access_token".
constexpr std::string_view SECRET_NAMES[] = {"token",   "secretkey",          "gamekey", "zarakey", "appsflyerkey",
                                             "api_key", "analyticsamplitude", "receipt"};

bool isOfName(unsigned char letter) {
    return std::isalnum(letter) || letter == '_';
}

bool namesSecret(std::string_view name) {
    return std::ranges::any_of(SECRET_NAMES, [name](std::string_view ending) {
        return name.size() >= ending.size() &&
               std::ranges::equal(name.substr(name.size() - ending.size()), ending,
                                  [](unsigned char letter, char wanted) { return std::tolower(letter) == wanted; });
    });
}

/// The length of the quote with which the text begins, including the backslashes before it; 0 if there is none. JSON
/// that is nested in other JSON texts has more backslashes.
size_t quoteLength(std::string_view text) {
    const size_t backslashes = std::min(text.find_first_not_of('\\'), text.size());
    return backslashes < text.size() && text[backslashes] == '"' ? backslashes + 1 : 0;
}

/// The length of a quoted text up to its closing quote. `opening` is the length of the quote that opened it.
size_t quotedLength(std::string_view text, size_t opening) {
    constexpr std::string_view MARKS = "\\\"";
    for (size_t at = text.find_first_of(MARKS); at != std::string_view::npos; at = text.find_first_of(MARKS, at)) {
        const size_t end = std::min(text.find_first_not_of('\\', at), text.size());
        if (end < text.size() && text[end] == '"' && end + 1 - at <= opening) {
            return at;
        }
        at = end + 1;
    }
    return text.size();
}

struct Secret {
    size_t begin = 0;
    size_t length = 0;
};

/// The secret value that follows a separator. Empty if the name before the separator isn't that of a secret.
Secret findSecret(std::string_view text, size_t separator) {
    std::string_view name = text.substr(0, separator);
    const bool isQuoted = name.ends_with('"');
    name = name.substr(0, name.find_last_not_of("\"\\") + 1);
    const auto begin = std::find_if_not(name.rbegin(), name.rend(), isOfName).base();
    const bool isJson = text[separator] == ':';
    if (isJson != isQuoted || !namesSecret({begin, name.end()})) {
        return {};
    }
    size_t value = separator + 1;
    while (isJson && value < text.size() && text[value] == ' ') {
        ++value;
    }
    const std::string_view rest = text.substr(value);
    if (const size_t quote = quoteLength(rest); quote > 0) {
        return {value + quote, quotedLength(rest.substr(quote), quote)};
    }
    return {value, std::min(rest.find_first_of("&,;}] \t\r\n\"'\\"), rest.size())};
}

}  // namespace

std::string maskSecrets(std::string_view text) {
    std::string masked;
    size_t copied = 0;
    for (size_t at = text.find_first_of("=:"); at != std::string_view::npos; at = text.find_first_of("=:", at + 1)) {
        const Secret secret = findSecret(text, at);
        if (secret.length > 0) {
            masked.append(text, copied, secret.begin - copied);
            masked.append(MASK);
            at = copied = secret.begin + secret.length;
        }
    }
    return masked.append(text, copied);
}

}  // namespace game
