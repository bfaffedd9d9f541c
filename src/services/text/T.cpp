/*
 * Looks up texts in the one CurrentLanguage that the AppContext holds and init() fills. Domain
 * lookups, including those of DomainTranslator, first build a full key and then go through text(),
 * which falls back on the key itself.
 */
#include "services/text/T.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "platform/util/StringUtils.h"

namespace game::services {

namespace {

struct CurrentLanguage : Object {
    std::optional<Language> texts;
    std::optional<std::string> code;
};

/// Empty until the game has loaded a language.
const CurrentLanguage& current() {
    static const CurrentLanguage none;
    const auto* const language = context::AppContext::find<CurrentLanguage>();
    return language ? *language : none;
}

void warnMissing(std::string_view id, const std::optional<T::Params>& params) {
    const bool hasParams = params && !params->empty();
    Cc::warnch("Locale", hasParams ? fmt::format("{}  $$={}", id, fmt::join(*params, " | ")) : std::string(id));
}

}  // namespace

void T::init(std::string_view data, std::string_view lang) {
    auto& language = context::AppContext::getOrAdd<CurrentLanguage>();
    // Goes before the code is set: if parsing throws, texts and code still belong together.
    language.texts = Language::encode(data);
    language.code = lang;
}

const std::optional<std::string>& T::currentLang() {
    return current().code;
}

std::string T::text(std::string_view id, const std::optional<Params>& formatParams) {
    const std::optional<Language>& language = current().texts;
    // Before a language is loaded, no text can be found, so this case gives no warning.
    if (!language) {
        return std::string(id);
    }
    const std::optional<std::string> text = language->getTranslation(id);
    if (!text) {
        warnMissing(id, formatParams);
        return std::string(id);
    }
    // Without parameters the text is returned unformatted, and a "$1" in it stays.
    return formatParams ? StringUtils::format(*text, *formatParams) : *text;
}

std::string T::domainText(std::string_view domain, std::string_view id, const std::optional<Params>& formatParams) {
    const std::string own = createIdForDomain(domain, id);
    const std::string common = createIdForDomain("common", id);
    // For "shop" and "ok", "common_ok" is used only if it exists and "shop_ok" doesn't. If both
    // are missing, the domain's own key is shown and logged.
    return text(!existsId(own) && existsId(common) ? common : own, formatParams);
}

std::string T::createIdForDomain(std::string_view domain, std::string_view id) {
    return fmt::format("{}_{}", domain, id);
}

bool T::existsId(std::string_view id) {
    return current().texts && !current().texts->dict()[id].isNull();
}

std::string DomainTranslator::text(std::string_view id) const {
    return T::domainText(_domain, id);
}

}  // namespace game::services
