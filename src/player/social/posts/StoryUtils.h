#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Object.h"

namespace game::player {

/// Hands out its pictures in turn, beginning at a random one.
class StoryLevelCompleteImages {
public:
    explicit StoryLevelCompleteImages(std::vector<std::string> list);

    const std::string& getNextImage();

private:
    std::vector<std::string> _list;
    size_t _index;
};

/// Composes stories from the texts of the domain "story", and publishes them through the SocialApi.
class StoryUtils : public Object {
public:
    static StoryUtils& getInstance();

    void levelComplete(int level, int score, bool bonus, bool bossLevel);
    /// Without an image name, the location's own picture.
    static void locationComplete(int location, bool bonus, const std::string& locationTitle,
                                 const std::string& forceImageName = {});
    static void newRecipe(const std::string& recipeName, const std::string& image);

    /// The texts for any kind of story. Their ids are "title_unlock_booster_hammer" and "unlock_booster_hammer" for the
    /// action "unlock", the object type "booster" and the sub type "hammer", which may be empty.
    static std::string getTitle(std::string_view action, std::string_view objectType, std::string_view subType = {},
                                const std::vector<std::string>& values = {});
    static std::string getMessage(std::string_view action, std::string_view objectType, std::string_view subType = {},
                                  const std::vector<std::string>& values = {});

    /// The next picture for a won level, which wall posts use too.
    const std::string& getImageLevelComplete(bool bossLevel);
    /// 1234567 gives "1 234 567".
    static std::string addDelimiterToNumber(int number);
    /// Replaces each "{{lang}}" in a picture's path by the code of the current language.
    static std::string localizeImagePath(std::string path);

private:
    StoryLevelCompleteImages _simpleComplete{
        {"levelComplete.jpg", "levelComplete2.jpg", "levelComplete3.jpg", "levelComplete4.jpg"}};
    StoryLevelCompleteImages _bossComplete{std::vector<std::string>{"bossLevelComplete.jpg", "bossLevelComplete2.jpg"}};
};

}  // namespace game::player
