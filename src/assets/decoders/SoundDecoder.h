#pragma once

#include <map>
#include <vector>

#include "assets/decoders/ResourceDecoderBase.h"
#include "platform/tween/Tween.h"

namespace game::assets {

/// Decodes single sounds and sound archives. A sound in an archive is decoded on first use, and freed after it has been
/// unused for a while.
class SoundDecoder : public ResourceDecoderBase {
public:
    static constexpr double SECONDS_TO_KEEP = 300;

    using SoundsByArchive = std::map<std::string, std::vector<std::string>, std::less<>>;

    /// Takes the extension of the sound files, and the sounds to decode as soon as their archive is loaded and to keep.
    SoundDecoder(std::string_view soundsFormat, SoundsByArchive warmUpList);

    void decode(const Value& item, const std::string& libId) override;

    /// To be called before each use of a sound. Afterwards AssetManager has the sound, if any archive contains it.
    void useSound(const std::string& id);
    /// Unloads a single sound, or an archive with all its sounds.
    void clearSoundLib(std::string_view archive);

private:
    /// A sound in an archive, decoded or only listed.
    struct Sound {
        std::string archive;
        tween::Tween unloading = {};
    };

    void decodeSoundsPack(const Value& item, const std::string& libId);
    void decodeSingleSound(const std::string& id, const Sound& sound);
    void unloadSoundByTimeout(const std::string& id);
    static void unload(const std::string& id);

    std::string _extension;
    SoundsByArchive _warmUpList;
    std::map<std::string, Ref<IAssetWrapper>, std::less<>> _archives;
    std::map<std::string, Sound, std::less<>> _sounds;
};

}  // namespace game::assets
