/*
 * Builds a mailto link and passes it to the device to open. Each part is percent-encoded on its
 * own, so that its characters can't be read as the link's separators.
 */
#include "services/device/EMailClient.h"

#include <fmt/format.h>

#include <cctype>

#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"

namespace game::services {

namespace {

std::string percentEncoded(std::string_view text, std::string_view alsoPlain = {}) {
    std::string encoded;
    // Encoding goes byte by byte: a space becomes %20, and a letter that takes two bytes in UTF-8
    // becomes two codes, as é becomes %C3%A9.
    for (const char letter : text) {
        const auto byte = static_cast<unsigned char>(letter);
        // isalnum() depends on the locale, so bytes from 0x80 up are excluded before it is asked.
        const bool isPlain = (byte < 0x80 && std::isalnum(byte)) || letter == '-' || letter == '_' || letter == '.' ||
                             alsoPlain.find(letter) != std::string_view::npos;
        encoded += isPlain ? std::string(1, letter) : fmt::format("%{:02X}", byte);
    }
    return encoded;
}

std::string urlPart(std::string_view prefix, std::string_view text) {
    // An empty text drops its field name too, so the link has no field without a value.
    return text.empty() ? std::string() : std::string(prefix) + percentEncoded(text);
}

}  // namespace

void EMailClient::open(std::string_view email, std::string_view subject, std::string_view body) {
    // The address comes from the server; encoded, it can't add fields such as an attachment to the letter.
    engine::Engine::current().device().browser(fmt::format("mailto:{}?{}{}", percentEncoded(email, "@+"),
                                                           urlPart("subject=", subject), urlPart("&body=", body)));
}

}  // namespace game::services
