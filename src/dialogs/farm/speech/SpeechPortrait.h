#pragma once

#include <string>

#include "player/config/DovizudivGameConstants.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

/// A character in the speech dialog, standing on its origin. It is smaller and darker while it listens.
class SpeechPortrait : public display::Sprite {
public:
    SpeechPortrait(const player::CharacterDO& character, bool isMirrored)
        : _character(character), _isMirrored(isMirrored) {}
    void construct() override;

    const player::CharacterDO& character() const { return _character; }
    /// An empty name is the plain picture. The old picture stays until the new one has arrived.
    void setEmotion(const std::string& emotion);
    /// The first call shows the character, so that a picture without its first emotion is never loaded.
    void setSpeaking(bool isSpeaking, bool animate);

    /// From 0 for a listener to 1 for a speaker.
    float prominence() const { return _prominence; }
    void setProminence(float prominence);

private:
    void loadPicture();
    void onLoaded();

    player::CharacterDO _character;
    bool _isMirrored;
    std::string _emotion;
    float _prominence = 1;
    std::vector<Ref<ui::ImageLoader>> _pictures;  // the wanted one last
};

}  // namespace game::dialogs
