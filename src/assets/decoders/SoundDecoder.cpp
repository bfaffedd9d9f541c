/*
 * Fills AssetManager with sounds: single ones as they arrive, those of an archive at first only as
 * a list. The archive stays open in _archives while _sounds maps its sound ids to it, so that
 * useSound() can decode on demand. A sound decoded that way gets a timer that unloads it, while
 * one decoded from the warm-up list has none and stays until its archive is cleared.
 */
#include "assets/decoders/SoundDecoder.h"

#include "assets/libraries/AssetManager.h"
#include "platform/tween/Delayed.h"
#include "platform/util/tryTo.h"

namespace game::assets {

SoundDecoder::SoundDecoder(std::string_view soundsFormat, SoundsByArchive warmUpList)
    : _extension("." + std::string(soundsFormat)), _warmUpList(std::move(warmUpList)) {}

void SoundDecoder::decode(const Value& item, const std::string& libId) {
    if (const auto sound = item.asObject<services::SoundExt>()) {
        AssetManager::addSound(libId, sound);
    } else {
        decodeSoundsPack(item, libId);
    }
}

void SoundDecoder::decodeSoundsPack(const Value& item, const std::string& libId) {
    const Ref<IAssetWrapper> archive = getAssetWrapper(item);
    // An earlier archive of this name goes first, with its sounds and timers. An unusable item has
    // thrown by now, so it doesn't cost the old archive.
    clearSoundLib(libId);
    _archives[libId] = archive;
    for (const std::string& file : archive->getFileList()) {
        if (file.ends_with(_extension)) {
            // With the extension ".ogg", the file "click.ogg" is listed as "click".
            _sounds[file.substr(0, file.size() - _extension.size())] = {libId};
        }
    }
    for (const std::string& id : _warmUpList[libId]) {
        if (const auto sound = _sounds.find(id); sound != _sounds.end()) {
            decodeSingleSound(id, sound->second);
        }
    }
}

void SoundDecoder::decodeSingleSound(const std::string& id, const Sound& sound) {
    tryTo("use the sound " + id,
          [&] { AssetManager::addSound(id, _archives.at(sound.archive)->getSound(id + _extension)); });
}

void SoundDecoder::useSound(const std::string& id) {
    const auto found = _sounds.find(id);
    if (found == _sounds.end()) {
        return;
    }
    Sound& sound = found->second;
    // Decoded but without a timer means warmed up; starting a timer would unload such a sound.
    const bool isKept = AssetManager::getSound(id) && !sound.unloading;
    if (isKept) {
        return;
    }
    if (!AssetManager::getSound(id)) {
        decodeSingleSound(id, sound);
    }
    // Only the last use counts: after uses at 0 and 200 seconds, the sound is unloaded at 500.
    sound.unloading.kill();
    sound.unloading = tween::Delayed::call(SECONDS_TO_KEEP, this, [this, id] { unloadSoundByTimeout(id); });
}

void SoundDecoder::unloadSoundByTimeout(const std::string& id) {
    _sounds[id].unloading = {};
    unload(id);
}

void SoundDecoder::unload(const std::string& id) {
    if (const Ref<services::SoundExt> sound = AssetManager::getSound(id)) {
        AssetManager::removeSound(id);
        sound->dispose();
    }
}

void SoundDecoder::clearSoundLib(std::string_view archive) {
    const auto known = _archives.find(archive);
    if (known == _archives.end()) {
        if (!_sounds.contains(archive)) {  // a jingle from an archive is unloaded together with the archive
            unload(std::string(archive));
        }
        return;
    }
    for (auto sound = _sounds.begin(); sound != _sounds.end();) {
        if (sound->second.archive == archive) {
            // A timer left running would later unload a sound of the same name from a newer
            // archive.
            sound->second.unloading.kill();
            unload(sound->first);
            sound = _sounds.erase(sound);
        } else {
            ++sound;
        }
    }
    known->second->dispose();
    _archives.erase(known);
}

}  // namespace game::assets
