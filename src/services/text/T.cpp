#include "services/text/T.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "platform/util/StringUtils.h"

namespace game::services {

namespace {

std::optional<Language> language;
std::optional<std::string> languageCode;

void warnMissing(std::string_view id, const std::optional<T::Params>& params) {
    const bool hasParams = params && !params->empty();
    Cc::warnch("Locale", hasParams ? fmt::format("{}  $$={}", id, fmt::join(*params, " | ")) : std::string(id));
}

}  // namespace

void T::init(std::string_view data, std::string_view lang) {
    language = Language::encode(data);
    languageCode = lang;
}

const std::optional<std::string>& T::currentLang() {
    return languageCode;
}

std::string T::text(std::string_view id, const std::optional<Params>& formatParams) {
    if (!language) {
        return std::string(id);
    }
    const std::optional<std::string> text = language->getTranslation(id);
    if (!text) {
        warnMissing(id, formatParams);
        return std::string(id);
    }
    return formatParams ? StringUtils::format(*text, *formatParams) : *text;
}

std::string T::domainText(std::string_view domain, std::string_view id, const std::optional<Params>& formatParams) {
    const std::string own = createIdForDomain(domain, id);
    const std::string common = createIdForDomain("common", id);
    return text(!existsId(own) && existsId(common) ? common : own, formatParams);
}

std::string T::createIdForDomain(std::string_view domain, std::string_view id) {
    return fmt::format("{}_{}", domain, id);
}

bool T::existsId(std::string_view id) {
    return language && !language->dict()[id].isNull();
}

std::string DomainTranslator::text(std::string_view id) const {
    return T::domainText(_domain, id);
}

}  // namespace game::services
