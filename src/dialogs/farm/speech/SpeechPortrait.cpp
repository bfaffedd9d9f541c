#include "dialogs/farm/speech/SpeechPortrait.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/tween/Tweens.h"

namespace game::dialogs {

void SpeechPortrait::construct() {
    Sprite::construct();
    setName(std::string(_character.name));
    touchable = false;
}

void SpeechPortrait::setEmotion(const std::string& emotion) {
    if (std::exchange(_emotion, emotion) != emotion) {
        loadPicture();
    }
}

void SpeechPortrait::loadPicture() {
    const auto picture = make<ui::ImageLoader>(
        fmt::format("metaGame/icons/actors/{}{}{}.png", _character.name, _emotion.empty() ? "" : "_", _emotion),
        ui::ImageLoaderOptions{.onLoaded = {this, &SpeechPortrait::onLoaded}});
    picture->alignImagePivot("center", "bottom");
    _pictures.push_back(picture);
    addChild(picture);
    onLoaded();  // it may have been there already
}

void SpeechPortrait::onLoaded() {
    while (_pictures.size() > 1 && _pictures.back()->getTexture()) {
        _pictures.front()->removeFromParent(true);
        _pictures.erase(_pictures.begin());
    }
    setProminence(_prominence);
}

void SpeechPortrait::setSpeaking(bool isSpeaking, bool animate) {
    if (_pictures.empty()) {
        loadPicture();
    }
    constexpr auto PROMINENCE = tween::property<&SpeechPortrait::prominence, &SpeechPortrait::setProminence>;
    const float target = isSpeaking ? 1 : 0;
    tween::Tweens::killTweensOf(this);
    if (animate) {
        tween::to(refTo(this), 0.5, {{PROMINENCE, target}});
    } else {
        setProminence(target);
    }
}

void SpeechPortrait::setProminence(float prominence) {
    constexpr float LISTENER_SIZE = 0.7F;
    constexpr float LISTENER_GREY = 0x66;
    _prominence = prominence;
    const float size = std::lerp(LISTENER_SIZE, 1.0F, prominence);
    setScaleX(_isMirrored ? -size : size);
    setScaleY(size);
    const auto grey = static_cast<uint32_t>(std::lround(std::lerp(LISTENER_GREY, 255.0F, prominence)));
    for (const Ref<ui::ImageLoader>& picture : _pictures) {
        picture->getImage().setColor(grey * 0x010101);
    }
}

}  // namespace game::dialogs
