/*
 * Composes stories about finished levels, finished locations and new recipes, and posts them
 * through SocialApi at once. Each text is looked up in the "story" domain by a key put together
 * from the occasion, and is translated before the story is sent. Pictures of finished levels come
 * from two rotating lists, one for boss levels and one for the others, whose positions last as
 * long as the StoryUtils instance.
 */
#include "player/social/posts/StoryUtils.h"

#include <fmt/format.h>

#include "platform/base/Utf8.h"
#include "platform/base/random.h"
#include "platform/context/AppContext.h"
#include "player/social/SocialApi.h"
#include "services/text/T.h"

namespace game::player {

using services::T;

namespace {

std::string storyText(const std::string& key, const std::optional<T::Params>& values = {}) {
    return T::domainText("story", key, values);
}

// "complete" and "level" give "complete_level"; with the subtype "boss" they give
// "complete_level_boss".
std::string storyKey(std::string_view action, std::string_view objectType, std::string_view subType) {
    return fmt::format("{}_{}{}{}", action, objectType, subType.empty() ? "" : "_", subType);
}

void celebrate(const char* objectType, std::string title, std::string message, std::string image, const char* ref) {
    SocialApi::getInstance().postStory({.action = "games.celebrate",
                                        .objectType = objectType,
                                        .title = std::move(title),
                                        .message = std::move(message),
                                        .image = std::move(image),
                                        .postingRef = ref,
                                        .explicitly = true});
}

}  // namespace

// Starts at a random picture. The list must not be empty, since both the random range and the
// remainder in getNextImage() need at least one entry. The index is computed from the member,
// because the parameter has been moved from by then.
StoryLevelCompleteImages::StoryLevelCompleteImages(std::vector<std::string> list)
    : _list(std::move(list)), _index(randomInt(0, static_cast<int>(_list.size()) - 1)) {}

// Returns the current picture and moves on, wrapping at the end: three pictures starting at index
// 2 come as 2, 0, 1.
const std::string& StoryLevelCompleteImages::getNextImage() {
    return _list[std::exchange(_index, (_index + 1) % _list.size())];
}

StoryUtils& StoryUtils::getInstance() {
    return context::AppContext::getOrAdd<StoryUtils>();
}

std::string StoryUtils::getTitle(std::string_view action, std::string_view objectType, std::string_view subType,
                                 const std::vector<std::string>& values) {
    return storyText("title_" + storyKey(action, objectType, subType), values);
}

std::string StoryUtils::getMessage(std::string_view action, std::string_view objectType, std::string_view subType,
                                   const std::vector<std::string>& values) {
    return storyText(storyKey(action, objectType, subType), values);
}

const std::string& StoryUtils::getImageLevelComplete(bool bossLevel) {
    return (bossLevel ? _bossComplete : _simpleComplete).getNextImage();
}

// Puts a space between groups of three digits, working from the right so that the positions still
// to come don't shift: 1234567 becomes "1234 567", then "1 234 567". The minus sign isn't counted
// as a digit, so -123 stays whole and -1234 becomes "-1 234".
std::string StoryUtils::addDelimiterToNumber(int number) {
    std::string text = std::to_string(number);
    const size_t firstDigit = number < 0 ? 1 : 0;
    for (size_t end = text.size(); end > firstDigit + 3; end -= 3) {
        text.insert(end - 3, " ");
    }
    return text;
}

std::string StoryUtils::localizeImagePath(std::string path) {
    constexpr std::string_view MARK = "{{lang}}";
    const std::string lang = utf8::lowerCase(T::currentLang().value_or(""));
    // The search goes on behind the inserted language, so replaced text isn't scanned again. If no
    // language is set, the marks are simply removed.
    for (size_t at = path.find(MARK); at != std::string::npos; at = path.find(MARK, at + lang.size())) {
        path.replace(at, MARK.size(), lang);
    }
    return path;
}

// A boss level changes the title and the picture but not the message: in a bonus location the keys
// are "title_complete_bonus_boss_level" and "complete_bonus_level".
void StoryUtils::levelComplete(int level, int score, bool bonus, bool bossLevel) {
    const T::Params values{std::to_string(level), addDelimiterToNumber(score)};
    const std::string kind = bonus ? "complete_bonus_" : "complete_";
    celebrate("level", storyText("title_" + kind + (bossLevel ? "boss_level" : "level"), values),
              storyText(kind + "level", values), getImageLevelComplete(bossLevel), "st_level");
}

void StoryUtils::locationComplete(int location, bool bonus, const std::string& locationTitle,
                                  const std::string& forceImageName) {
    std::string key = bonus ? "complete_bonus_location" : "complete_location";
    // A location may have texts of its own. If "title_complete_location12" exists, location 12
    // uses that title and the message "complete_location12". Only the title is looked up, so the
    // two must be added together.
    if (T::existsId(T::createIdForDomain("story", fmt::format("title_{}{}", key, location)))) {
        key += std::to_string(location);
    }
    celebrate("location", storyText("title_" + key),
              storyText(key, T::Params{locationTitle, T::domainText("common", "game_name")}),
              forceImageName.empty() ? fmt::format("location_{}.jpg", location) : forceImageName, "st_location");
}

void StoryUtils::newRecipe(const std::string& recipeName, const std::string& image) {
    const T::Params values{recipeName};
    celebrate("recipe", storyText("title_new_recipe", values), storyText("text_new_recipe", values),
              localizeImagePath(image), "st_location");
}

}  // namespace game::player
