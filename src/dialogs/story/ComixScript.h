#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace game::dialogs {

/// How a comic's armature is played: the order of its animations, and what the game adds to its bones.
struct ComixScript {
    struct Scene {
        std::string animation;
        int repeat = 1;
    };
    struct SpeechBox {
        float width;
        float height;
    };

    /// Null for a comic that has no script.
    static const ComixScript* find(std::string_view comixKey);

    std::string comixKey;
    std::vector<Scene> scenes;
    /// Textures of the comic's library. Each is shown in the bone of its name.
    std::vector<std::string> pictures;
    std::string textDomain;
    float fontSize;
    /// For the bones "speakText1", "speakText2" and so on, whose names are also the ids of their texts.
    std::vector<SpeechBox> speeches;
};

}  // namespace game::dialogs
