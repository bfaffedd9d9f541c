/*
 * Looks codes up in two fixed lists by exact comparison, and applies this to the device's
 * language, a given country and the language of the game's texts.
 */
#include "services/text/CountyHelper.h"

#include <algorithm>

#include "services/device/NativeAppHelper.h"
#include "services/text/T.h"

namespace game::services {

namespace {

constexpr std::string_view LANGUAGES[] = {"az", "hy", "be", "ka", "kk", "ky", "ru", "tg", "tk", "uz", "uk"};
constexpr std::string_view COUNTRIES[] = {"AZ", "AM", "BY", "GE", "KZ", "KG", "MD", "RU", "TM", "TJ", "UZ", "UA"};

}  // namespace

bool CountyHelper::isSNGLanguage(std::string_view lang) {
    return std::ranges::find(LANGUAGES, lang) != std::end(LANGUAGES);
}

bool CountyHelper::isSNGCountryCode(std::string_view code) {
    return std::ranges::find(COUNTRIES, code) != std::end(COUNTRIES);
}

bool CountyHelper::isSNGCountry(const std::optional<std::string>& code) {
    // A device set to "ru" decides alone, even with the country "DE"; an unknown country counts as
    // no match.
    return isSNGLanguage(NativeAppHelper::getDeviceLang()) || (code && isSNGCountryCode(*code));
}

bool CountyHelper::isCurrentSNGLanguage() {
    return T::currentLang() && isSNGLanguage(*T::currentLang());
}

}  // namespace game::services
