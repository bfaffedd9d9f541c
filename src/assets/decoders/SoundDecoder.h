#pragma once

#include <map>
#include <vector>

#include "assets/decoders/ResourceDecoderBase.h"
#include "platform/tween/Tween.h"

namespace game::assets {

/// For single sounds, and for archives of them. A sound of an archive is unpacked when it is first used, and given back
/// when nobody has used it for a while.
class SoundDecoder : public ResourceDecoderBase {
public:
    static constexpr double SECONDS_TO_KEEP = 300;

    using SoundsByArchive = std::map<std::string, std::vector<std::string>, std::less<>>;

    /// The extension of the sounds' files, and what is unpacked as soon as its archive has come, and kept.
    SoundDecoder(std::string_view soundsFormat, SoundsByArchive warmUpList);

    void decode(const Value& item, const std::string& libId) override;

    /// To be called before each use of a sound. Then the asset manager has it, if any archive does.
    void useSound(const std::string& id);
    /// Ends a single sound, or an archive with all its sounds.
    void clearSoundLib(std::string_view archive);

private:
    /// A sound in an archive. One that isn't unpacked is only known.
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
