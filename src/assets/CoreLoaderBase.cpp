/*
 * Owns the main resource loader and queues what the screens share: fonts, atlases, templates,
 * texts and sounds. A library's id is turned into its URL and queued with the decoder for its
 * content. Apart from loadVersions(), queueing starts nothing; the caller does that. When the
 * loader is done, the steps in _whenLoaded run, and then the event goes on to this object's own
 * listeners. createDecoders() must run before the loads that use its decoders.
 */
#include "assets/CoreLoaderBase.h"

#include <fmt/format.h>

#include "assets/ResourcesConfig.h"
#include "assets/decoders/LanguageDecoder.h"
#include "assets/decoders/VersionDecoder.h"
#include "assets/libraries/AssetManager.h"
#include "platform/base/Log.h"
#include "services/text/T.h"

namespace game::assets {

void CoreLoaderBase::construct() {
    _loader = make<CoreResourceLoader>("CORE_LOADER");
    _loader->addEventListener(events::Event::COMPLETE, {this, &CoreLoaderBase::onLoaded});
    addLibraryUrl(UI_ATLAS, {"sceneryLibs/uiAtlas{postfix}.zip", !ResourcesConfig::getInstance().isMobile()});
    addLibraryUrl(DIALOGS_ATLAS, {"sceneryLibs/dialogAtlas{postfix}.zip", !ResourcesConfig::getInstance().isMobile()});
}

void CoreLoaderBase::createDecoders(events::EventDispatcher& eventDispatcher,
                                    SoundDecoder::SoundsByArchive warmUpList) {
    _languageDecoder = make<LanguageDecoder>(eventDispatcher);
    _fontsDecoder = make<ArchiveDecoder>(ArchiveDecoder::Reader(this, &CoreLoaderBase::readFonts));
    _uiTemplateDecoder = make<ArchiveDecoder>(ArchiveDecoder::Reader(this, &CoreLoaderBase::readTemplates));
    _graphicsFactoryDecoder = make<GraphicsFactoryDecoder>();
    _soundDecoder = make<SoundDecoder>(SOUNDS_FORMAT, std::move(warmUpList));
}

// The decoder calls this method instead of holding fontsReader itself, so fontsReader can still be
// set after createDecoders(), as long as no archive has arrived. The same goes for the templates.
void CoreLoaderBase::readFonts(const Ref<IAssetWrapper>& archive, const std::string& libId) {
    fontsReader(archive, libId);
}

void CoreLoaderBase::readTemplates(const Ref<IAssetWrapper>& archive, const std::string& libId) {
    templatesReader(archive, libId);
}

// Libraries.

std::string CoreLoaderBase::getLibraryUrl(std::string_view id) const {
    const auto known = _libraries.find(id);
    // An id without an entry is taken as the URL itself.
    return known == _libraries.end() ? std::string(id) : known->second;
}

void CoreLoaderBase::load(const std::string& id, const Ref<IResourceDecoder>& decoder) {
    _loader->addLib(getLibraryUrl(id), id, decoder);
}

void CoreLoaderBase::loadSounds(const std::string& archive) {
    // The id leaves out SOUNDS_ROOT; CoreLoader clears its archives by this shorter name.
    _loader->addLib(SOUNDS_ROOT + archive, archive, _soundDecoder);
}

/// The steps are taken out first: a listener may queue new ones, which belong to the next load.
void CoreLoaderBase::onLoaded(events::Event& event) {
    for (const auto& step : std::exchange(_whenLoaded, {})) {
        step();
    }
    // Comes last, so that listeners already see the flags that the steps have set. AppBase tells
    // by such a flag which round has ended.
    dispatchEvent(event);
}

void CoreLoaderBase::setWhenLoaded(bool& flag) {
    // The step keeps a reference, so the flag must live until the load is done. A member of this
    // loader does; a local variable wouldn't.
    _whenLoaded.push_back([&flag] { flag = true; });
}

void CoreLoaderBase::loadCommonData() {
    if (_commonCoreReady) {
        return;
    }
    load(FONTS, _fontsDecoder);
    load(UI_ATLAS, _graphicsFactoryDecoder);
    load(DIALOGS_ATLAS, _graphicsFactoryDecoder);
    load(DIALOGS, _uiTemplateDecoder);
    load(UI, _uiTemplateDecoder);
    // The flag waits for the whole queue, not just for these five libraries.
    setWhenLoaded(_commonCoreReady);
}

void CoreLoaderBase::loadVersions() {
    const std::string path(ResourcesConfig::VERSIONS_PATH);
    _loader->addLib(path, path, make<VersionDecoder>(), SourceFlag::ForceNetwork);
    // Started here, because the versions are loaded alone: AppBase queues the rest only after they
    // have arrived.
    _loader->start();
}

// Texts.

bool CoreLoaderBase::isNeedLoadLanguage() const {
    return services::T::currentLang() != ResourcesConfig::getInstance().parameter("lang");
}

void CoreLoaderBase::loadLanguage() {
    const std::string language = ResourcesConfig::getInstance().parameter("lang");
    // The language is also the id, so "en" is loaded from "locale/en.zip".
    _loader->addLib(fmt::format("locale/{}.zip", language), language, _languageDecoder,
                    SourceFlag::NetworkCheckVersion);
}

// Sounds.

void CoreLoaderBase::addMusicSound(const std::string& id) {
    const auto params = std::make_shared<ResourceLoadParams>();
    params->libId = id;
    params->flag = SourceFlag::ForceEmbed;
    params->ignoreErrors = true;
    params->addDecoder(_soundDecoder);
    _loader->addLibWithParams(getRelativeMusicPath(id), params);
}

void CoreLoaderBase::loadMusic(const std::string& id, Delegate<void()> loaded) {
    // Runs when the whole queue is done, which may be later than the arrival of this piece. It is
    // stored before the load is queued, so it can't come too late for it.
    _whenLoaded.push_back(std::move(loaded));
    addMusicSound(id);
}

Ref<services::SoundExt> CoreLoaderBase::getSound(const std::string& id) {
    return AssetManager::getSound(id);
}

std::string CoreLoaderBase::getRelativeMusicPath(std::string_view id) {
    // The format is appended here, so the id must come without an extension.
    return fmt::format("{}{}.{}", SOUNDS_ROOT, id, SOUNDS_FORMAT);
}

std::string CoreLoaderBase::getRelativeJinglePath(std::string_view id) {
    return fmt::format("{}jingles/{}.{}", SOUNDS_ROOT, id, SOUNDS_FORMAT);
}

std::string CoreLoaderBase::getRelativeEffectPath(std::string_view id) {
    return fmt::format("{}effects/{}.{}", SOUNDS_ROOT, id, SOUNDS_FORMAT);
}

}  // namespace game::assets
