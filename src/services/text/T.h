#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "services/text/DomainTranslator.h"
#include "services/text/Language.h"

namespace game::services {

/// The texts that the player reads, in the current language. A text's key is its domain (the screen, dialog or feature
/// that owns it), "_" and its id. Missing texts show as their keys.
class T {
public:
    T() = delete;

    /// Dispatched by the language loader once the new language is in place.
    static constexpr std::string_view LANG_CHANGED = "lang_changed";

    using Params = std::vector<std::string>;

    /// Loads a language's file. Throws as Language::encode() does; then the language stays as it was.
    static void init(std::string_view data, std::string_view lang);
    /// The code given to the last init(); none before it.
    static const std::optional<std::string>& currentLang();

    /// The parameters replace "$1", "$2" and so on.
    static std::string text(std::string_view id, const std::optional<Params>& formatParams = {});

    /// The domain's own text, or else that of the domain "common" with this id.
    static std::string domainText(std::string_view domain, std::string_view id,
                                  const std::optional<Params>& formatParams = {});

    static std::string createIdForDomain(std::string_view domain, std::string_view id);
    static bool existsId(std::string_view id);
    static DomainTranslator host(std::string_view domain) { return DomainTranslator(domain); }
};

}  // namespace game::services
