// The single entry point for loading the game's libraries.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "assets/CoreLoadLibrary.h"
#include "assets/CoreResourceLoader.h"
#include "assets/decoders/ArchiveDecoder.h"
#include "assets/decoders/GraphicsFactoryDecoder.h"
#include "assets/decoders/SoundDecoder.h"
#include "platform/context/AppContext.h"
#include "services/sound/ISoundLibrary.h"

namespace game::assets {

/// Loads what every game needs: its common libraries, texts and music. The only instance is a CoreLoader.
///
/// The operations queue what they name; the loader has to be started once. It dispatches "complete" when all is loaded
/// that was queued until then, and then this object does too.
class CoreLoaderBase : public events::EventDispatcher, public services::ISoundLibrary {
public:
    // Libraries by name.
    static constexpr const char* DIALOGS = "sceneryLibs/allDialogScenery.zip";
    static constexpr const char* DIALOGS_ATLAS = "DIALOG_ATLAS";
    static constexpr const char* UI = "sceneryLibs/gameFieldUI.zip";
    static constexpr const char* UI_ATLAS = "UI_ATLAS";
    static constexpr const char* FONTS = "sceneryLibs/fonts.zip";

    static constexpr const char* SOUNDS_ROOT = "sound/";
    static constexpr const char* SOUNDS_FORMAT = "mp3";

    /// The readers of font archives and of screen template archives.
    ArchiveDecoder::Reader fontsReader;
    ArchiveDecoder::Reader templatesReader;

    /// Null while no loader exists.
    static CoreLoaderBase* getInstance() { return context::AppContext::find<CoreLoaderBase>(); }

    void construct() override;

    const Ref<CoreResourceLoader>& loader() const { return _loader; }
    const Ref<GraphicsFactoryDecoder>& graphicsFactoryDecoder() const { return _graphicsFactoryDecoder; }

    /// The path of a named library; any other id is taken to be a path already.
    std::string getLibraryUrl(std::string_view id) const;
    void addLibraryUrl(const std::string& id, const CoreLoadLibrary& library) { _libraries[id] = library.url(); }

    /// Loads the libraries that all screens need, unless they are already loaded.
    virtual void loadCommonData();
    bool commonCoreReady() const { return _commonCoreReady; }

    /// Loads the version file and starts the loader: everything else depends on the versions.
    void loadVersions();

    bool isNeedLoadLanguage() const;
    void loadLanguage();

    void addMusicSound(const std::string& id);
    void loadMusic(const std::string& id, Delegate<void()> loaded) override;
    void unloadMusic(const std::string& id) override { _soundDecoder->clearSoundLib(id); }
    void useSound(const std::string& id) override { _soundDecoder->useSound(id); }
    Ref<services::SoundExt> getSound(const std::string& id) override;

    static std::string getRelativeMusicPath(std::string_view id);
    static std::string getRelativeJinglePath(std::string_view id);
    static std::string getRelativeEffectPath(std::string_view id);

protected:
    /// Must be called before anything is loaded. Language changes are announced on the dispatcher; the list names the
    /// sounds that are kept decoded.
    void createDecoders(events::EventDispatcher& eventDispatcher, SoundDecoder::SoundsByArchive warmUpList);

    /// Queues a library by its name, or by its path.
    void load(const std::string& id, const Ref<IResourceDecoder>& decoder);
    void loadSounds(const std::string& archive);
    /// Sets the flag when all is loaded that is queued now.
    void setWhenLoaded(bool& flag);

    Ref<SoundDecoder> _soundDecoder;

private:
    void onLoaded(events::Event& event);
    void readFonts(const Ref<IAssetWrapper>& archive, const std::string& libId);
    void readTemplates(const Ref<IAssetWrapper>& archive, const std::string& libId);

    Ref<CoreResourceLoader> _loader;
    Ref<IResourceDecoder> _languageDecoder;
    Ref<ArchiveDecoder> _fontsDecoder;
    Ref<ArchiveDecoder> _uiTemplateDecoder;
    Ref<GraphicsFactoryDecoder> _graphicsFactoryDecoder;
    std::map<std::string, std::string, std::less<>> _libraries;
    std::vector<std::function<void()>> _whenLoaded;
    bool _commonCoreReady = false;
};

}  // namespace game::assets
