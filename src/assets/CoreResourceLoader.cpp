/*
 * Queues libraries and pictures on three sources, local storage, embedded resources and the
 * network, and feeds what arrives to decoders. The adding methods lead to addLibWithParams, where
 * chooseSource picks a source and queue attaches listeners to the item. A loaded item goes through
 * onItemComplete to its decoders and perhaps into storage. A failed one goes through onItemFailed
 * to tryAnotherSource, which queues it elsewhere, notes it in _errorItems or marks the loader as
 * damaged. Whenever a source or a slow decoder completes, onAllComplete checks whether everything
 * is finished, then dispatches COMPLETE or arranges a retry.
 */
#include "assets/CoreResourceLoader.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>
#include <stdexcept>

#include "assets/LoadedBytes.h"
#include "assets/ResourceLoaders.h"
#include "assets/ResourcesConfig.h"
#include "assets/isAnotherArchive.h"
#include "assets/sources/NativeEmbedLoader.h"
#include "assets/sources/NativeLocalLoader.h"
#include "assets/sources/NativeNetworkLoaderCS.h"
#include "assets/sources/NetworkLoadingItem.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Tasks.h"
#include "platform/util/Cc.h"
#include "platform/util/tryTo.h"
#include "services/device/InternetExtension.h"
#include "services/text/ErrorT.h"

namespace game::assets {

namespace {

constexpr std::string_view CHANNEL = "CoreResourceLoader";
constexpr double SECONDS_TO_RETRY = 5;

auto& loaders() {
    return ResourceLoaders::getInstance().byName;
}

// The names must stand in the order of the values of Source, which serve as indexes here just as
// they do in _sources and in FOUND.
std::string_view nameOf(Source source) {
    constexpr std::string_view NAMES[] = {"local storage", "embed resources", "network"};
    return NAMES[static_cast<size_t>(source)];
}

// Pictures ignore errors, so onItemFailed drops them instead of trying another source. An address
// counts as absolute if "http:" or "https:" occurs in it at any position; addressOf then uses it
// unchanged.
Ref<ResourceLoadParams> paramsOfPicture(const std::string& url, const std::string& libId,
                                        const Ref<IResourceDecoder>& decoder) {
    const auto params = std::make_shared<ResourceLoadParams>();
    params->type = NetworkLoadingType::Image;
    params->libId = libId;
    params->skipUrlConstruct = url.find("http:") != std::string::npos || url.find("https:") != std::string::npos;
    params->ignoreErrors = true;
    params->autoRemoveItemFromLoader = true;
    params->addDecoder(decoder);
    return params;
}

std::string addressOf(const std::string& path, const ResourceLoadParams& params) {
    const ResourcesConfig& config = ResourcesConfig::getInstance();
    if (params.skipUrlConstruct) {
        return path;
    }
    return path == ResourcesConfig::VERSIONS_PATH ? config.getFullPathVersionsJson(path) : config.getFullPath(path);
}

/// Whether an update of the game has brought another version of the library since it was downloaded. Versions are
/// digests, which don't tell by themselves which one is newer.
bool isDownloadOutdated(const std::string& path) {
    // A download is saved together with the version that was embedded at that time. If that was
    // "a" and the game now embeds "b", the download is outdated; if the game embeds no copy, it
    // never is.
    const ResourcesConfig& config = ResourcesConfig::getInstance();
    return config.embedResources.hasLib(path) &&
           config.localResources.getPackedVersion(path) != config.embedResources.getVersion(path);
}

}  // namespace

// Loaders by name.

CoreResourceLoader::CoreResourceLoader(std::string name)
    : _name(std::move(name)),
      _sources{make<NativeLocalLoader>(), make<NativeEmbedLoader>(), make<NativeNetworkLoaderCS>()} {
    // Only checks the name; construct() registers it. The member is tested because the parameter
    // has been moved from by now.
    if (loaders().contains(_name)) {
        throw std::logic_error(fmt::format("Loader with name {} already exits", _name));
    }
}

void CoreResourceLoader::construct() {
    for (const Ref<NativeLoaderBase>& source : _sources) {
        source->addEventListener(events::Event::COMPLETE, {this, &CoreResourceLoader::onSourceComplete});
        source->addEventListener(events::Event::PROGRESS, {this, &CoreResourceLoader::onProgress});
    }
    // The registry's reference keeps the loader alive until destroy() erases it. The constructor
    // can't do this, as no owning reference to the object exists while it runs.
    loaders()[_name] = refTo(this);
}

Ref<CoreResourceLoader> CoreResourceLoader::getLoader(std::string_view name) {
    if (!context::AppContext::find<ResourceLoaders>()) {
        return nullptr;  // none was made yet, or the context has ended
    }
    const auto found = loaders().find(name);
    return found == loaders().end() ? nullptr : found->second;
}

void CoreResourceLoader::killAllLoaders() {
    while (!loaders().empty()) {
        // destroy() erases the loader's entry, which invalidates the iterator and brings the loop
        // to its end, so each round starts from begin() again. The extra reference keeps the
        // loader alive during the call.
        Ref<CoreResourceLoader>(loaders().begin()->second)->destroy();
    }
}

void CoreResourceLoader::destroy() {
    // The local reference keeps this object alive after erase() has dropped the registry's one. A
    // second call finds no entry, or another loader under the name, and does nothing; dispose()
    // can therefore follow an explicit destroy().
    const Ref<CoreResourceLoader> keptMeanwhile = getLoader(_name);
    if (keptMeanwhile.get() != this) {
        return;
    }
    removeAll();
    _errorItems.clear();  // so that a planned retry finds nothing to load
    loaders().erase(_name);
}

// The queue's items.

void CoreResourceLoader::addLib(const std::string& url, const std::string& libId, const Ref<IResourceDecoder>& decoder,
                                SourceFlag flag) {
    const auto params = std::make_shared<ResourceLoadParams>();
    params->libId = libId;
    params->flag = flag;
    params->addDecoder(decoder);
    addLibWithParams(url, params);
}

void CoreResourceLoader::addImage(const std::string& url, const std::string& libId,
                                  const Ref<IResourceDecoder>& decoder) {
    addLibWithParams(url, paramsOfPicture(url, libId, decoder));
}

void CoreResourceLoader::addPhoto(const std::string& url, const std::string& libId,
                                  const Ref<IResourceDecoder>& decoder, bool autoRemoveFromLoader) {
    const Ref<ResourceLoadParams> params = paramsOfPicture(url, libId, decoder);
    params->dontSaveToLocal = true;
    params->autoRemoveItemFromLoader = autoRemoveFromLoader;
    addLibWithParams(url, params);
}

void CoreResourceLoader::addLibWithParams(const std::string& url, const Ref<ResourceLoadParams>& given) {
    const auto params = std::make_shared<ResourceLoadParams>(*given);  // loading changes them
    const bool wantsNetwork =
        params->flag == SourceFlag::ForceNetwork || params->flag == SourceFlag::NetworkCheckVersion;
    // Without a connection the two network flags give way to Auto, so that a stored or embedded
    // copy gets its chance. Auto can still end at the network if there is neither.
    if (wantsNetwork && !services::InternetExtension::isConnectionAvaliable()) {
        params->flag = SourceFlag::Auto;
    }
    queue(chooseSource(url, *params), url, params);
}

// Picks the source for the first attempt; later ones are up to tryAnotherSource. It may change the
// flag in the parameters, which is why it has to be given the loader's own copy of them.
Source CoreResourceLoader::chooseSource(const std::string& path, ResourceLoadParams& params) const {
    const std::string current = ResourcesConfig::getInstance().versionsFactory.getFileVersion(path);
    const bool isOffline = !services::InternetExtension::isConnectionAvaliable();
    const bool isOutdated = isOffline && isDownloadOutdated(path);
    const auto has = [&](Source source) { return loaderOf(source).hasLib(path); };
    // Without a connection the list of versions may be as old as the download.
    const auto isCurrent = [&](Source source) {
        return has(source) && loaderOf(source).getLibVersion(path) == current &&
               (source != Source::Local || !isOutdated);
    };
    if (params.flag == SourceFlag::ForceEmbed && !has(Source::Embed)) {
        Cc::warnch(CHANNEL, fmt::format("Embed loader doesn't have {} lib, but you are trying to loat it with "
                                        "FORCE_EMBED flag. Try to load with AUTO flag",
                                        path));
        params.flag = SourceFlag::Auto;
    }
    switch (params.flag) {
        case SourceFlag::ForceNetwork:
            return Source::Network;
        case SourceFlag::ForceEmbed:
            return Source::Embed;
        case SourceFlag::ForceLocal:
            if (!has(Source::Local)) {
                Cc::warnch(CHANNEL, fmt::format("Local loader doesn't have {} lib, but you are trying to loat it with "
                                                "FORCE_LOCAL flag",
                                                path));
            }
            return Source::Local;
        case SourceFlag::NetworkCheckVersion:
            // The embedded copy is preferred when both match. If the current version is "c", the
            // embedded one "a" and the download "c", the result is Local; if the download is "b",
            // it is Network.
            if (isCurrent(Source::Embed) || isCurrent(Source::Local)) {
                Cc::logch(CHANNEL, fmt::format("Lib version {} match saved ({}), load from {} storage", path, current,
                                               isCurrent(Source::Embed) ? "embed" : "local"));
                return isCurrent(Source::Embed) ? Source::Embed : Source::Local;
            }
            Cc::logch(CHANNEL,
                      fmt::format("Lib version {} doesn't match saved ({}) or embed ({}) != {}, load from network",
                                  path, localLoader().getLibVersion(path), embedLoader().getLibVersion(path), current));
            return Source::Network;
        case SourceFlag::Auto:
            break;
    }
    // Auto prefers a download of the current version. Offline, a download of another version is
    // still used unless it is outdated or the embedded copy is current. Otherwise the embedded
    // copy is taken whatever its version. With "c" current, "b" downloaded and "a" embedded, the
    // result is Embed online, but Local offline if the download isn't outdated.
    if (isCurrent(Source::Local) || (isOffline && has(Source::Local) && !isOutdated && !isCurrent(Source::Embed))) {
        return Source::Local;
    }
    return has(Source::Embed) ? Source::Embed : Source::Network;
}

// Hands the request to a source and arranges for the outcome to reach onItemComplete or
// onItemFailed. It serves first attempts as well as those of tryAnotherSource.
void CoreResourceLoader::queue(Source source, const std::string& path, const Ref<ResourceLoadParams>& params) {
    RequestData request{.url = addressOf(path, *params), .localUrl = path, .libData = params};
    if (path == ResourcesConfig::VERSIONS_PATH) {
        request.timeLimit = NetworkLoadingItem::REPLY_TIMEOUT;
    }
    const Ref<ILoadingItem> item = loaderOf(source).addLoadItem(request);
    // Loops over a copy, because the item's parameters may be the very object passed here, and
    // adding to a vector during the iteration could invalidate its iterators.
    for (const Ref<IResourceDecoder>& decoder : std::vector(params->decoders)) {
        item->requestData().libData->addDecoder(decoder);
    }
    // An item that is loaded already is handled at once and gets no listeners.
    if (item->isLoaded()) {
        onItemComplete(item);
        return;
    }
    item->addEventListener(events::Event::COMPLETE, {this, &CoreResourceLoader::loadingItem_completeHandler});
    // With the highest priority, so that this runs before the loader's own listener, which might report that all is
    // finished.
    item->addEventListener(events::Event::ERROR, {this, &CoreResourceLoader::loadingItem_errorHandler}, false, INT_MAX);
}

// What was loaded, or wasn't.

void CoreResourceLoader::loadingItem_completeHandler(events::Event& event) {
    // The reference keeps the item alive while it is handled, even when removeItem drops it from
    // the sources.
    const Ref<ILoadingItem> item = refTo(static_cast<ILoadingItem*>(event.target()));
    stopListeningTo(*item);
    onItemComplete(item);
}

void CoreResourceLoader::loadingItem_errorHandler(events::Event& event) {
    const Ref<ILoadingItem> item = refTo(static_cast<ILoadingItem*>(event.target()));
    stopListeningTo(*item);
    onItemFailed(item);
}

// Both listeners go whichever event came, so that one attempt isn't handled as a success and a
// failure.
void CoreResourceLoader::stopListeningTo(ILoadingItem& item) {
    item.removeEventListener(events::Event::COMPLETE, {this, &CoreResourceLoader::loadingItem_completeHandler});
    item.removeEventListener(events::Event::ERROR, {this, &CoreResourceLoader::loadingItem_errorHandler});
}

/// Decodes a loaded item. A download is only saved after it has been decoded without an error.
void CoreResourceLoader::onItemComplete(const Ref<ILoadingItem>& item) {
    const Ref<ResourceLoadParams> params = item->requestData().libData;
    if (isAnotherArchive(*item)) {
        onItemFailed(item);
        return;
    }
    // Read before the decoders run, so that a decoder that changes the list of versions has no
    // influence on the version this file is saved under.
    const std::string version =
        ResourcesConfig::getInstance().versionsFactory.getFileVersion(item->requestData().localUrl);
    // The list is emptied first and then gets back only the decoders that failed. If the second of
    // three fails, the next source serves that one alone, and the other two don't receive the
    // library twice.
    const std::vector<Ref<IResourceDecoder>> decoders = std::exchange(params->decoders, {});
    for (const Ref<IResourceDecoder>& decoder : decoders) {
        if (decode(*item, decoder)) {
            addDecoderToWaitingList(decoder);
        } else {
            params->addDecoder(decoder);
        }
    }
    if (!params->decoders.empty()) {
        ResourceLoaders::getInstance().onDecoderError();
        onItemFailed(item);
        return;
    }
    if (!params->dontSaveToLocal && ResourcesConfig::getInstance().isMobile()) {
        save(*item, version);
    }
    if (params->autoRemoveItemFromLoader) {
        removeItem(item);
    }
}

bool CoreResourceLoader::decode(const ILoadingItem& item, const Ref<IResourceDecoder>& decoder) {
    const RequestData& request = item.requestData();
    return tryTo("use " + request.localUrl, [&] { decoder->decode(item.content(), request.libData->libId); });
}

void CoreResourceLoader::save(const ILoadingItem& item, std::string_view version) {
    if (const Ref<LoadedBytes> bytes = item.rawContent()) {
        const std::string& path = item.requestData().localUrl;
        ResourcesConfig& config = ResourcesConfig::getInstance();
        Cc::logch(CHANNEL, fmt::format("Save {} to local storage", path));
        // The embedded version is stored as well, for the comparison in isDownloadOutdated. The
        // result of tryTo is ignored: the item counts as loaded even if it couldn't be saved.
        tryTo("save " + path, [&] {
            config.localResources.saveOrUpdateFile(path, bytes->value, version, config.embedResources.getVersion(path));
        });
    }
}

void CoreResourceLoader::onItemFailed(const Ref<ILoadingItem>& item) {
    const std::string& path = item->requestData().localUrl;
    const Ref<ResourceLoadParams> params = item->requestData().libData;
    // The remaining decoders are told of each failed attempt, even if another source is tried
    // next, so a call of failed() doesn't mean that the library won't arrive.
    for (const Ref<IResourceDecoder>& decoder : std::vector(params->decoders)) {
        decoder->failed(params->libId);
    }
    // A stored copy that can't be used is deleted, so that it isn't chosen again the next time the
    // library is requested.
    if (item->source() == Source::Local) {
        ResourcesConfig::getInstance().localResources.removeFile(path);
    }
    if (params->ignoreErrors) {
        Cc::warnch(CHANNEL, fmt::format("Can't load network item {} Item has ignoreErrors flag. Skipping", path));
    } else {
        Cc::errorch(CHANNEL, fmt::format("Can't load item {} from {}", path, nameOf(item->source())));
        // The source has to be noted before the next one is looked for, or the same source could
        // be chosen again. The failed item is removed only after its replacement has been queued.
        params->failedSources.insert(item->source());
        tryAnotherSource(path, params);
    }
    removeItem(item);
}

// Each failure adds to failedSources, so at most three sources are tried before a retry clears the
// set. If the network fails and there is no download, the embedded copy is next.
void CoreResourceLoader::tryAnotherSource(const std::string& path, const Ref<ResourceLoadParams>& params) {
    constexpr std::string_view FOUND[] = {"exists at local storage, load item from one",
                                          "exists at embed resources, load item from ones",
                                          "may be in the network, load item from there"};
    std::array sources{Source::Local, Source::Embed, Source::Network};
    // An outdated download comes after the embedded copy, but still before the network.
    if (isDownloadOutdated(path)) {
        std::swap(sources[0], sources[1]);
    }
    for (const Source source : sources) {
        if (!params->failedSources.contains(source) && loaderOf(source).hasLib(path)) {
            Cc::logch(CHANNEL, fmt::format("Item {} {}", path, FOUND[static_cast<size_t>(source)]));
            queue(source, path, params);
            return;
        }
    }
    // Nothing is left to try now. The item waits for a retry if the embedded copy neither failed
    // nor is lost; otherwise the loader is damaged, and onAllComplete does nothing until
    // removeAll() resets the flag.
    if (!params->failedSources.contains(Source::Embed) && !ResourcesConfig::getInstance().embedResources.isLost(path)) {
        _errorItems.push_back({path, params});
        return;
    }
    _isDamaged = true;
    const std::string description =
        fmt::format("Critical ! Can't load embed item {}. {}", path, services::ErrorT::DAMAGED_MARK);
    Cc::errorch(CHANNEL, description);
    ResourceLoaders::getInstance().onFatalError(description);
}

// Decoders that take their time.

void CoreResourceLoader::addDecoderToWaitingList(const Ref<IResourceDecoder>& decoder) {
    // A decoder that has completed already isn't waited for, as its event may have passed and
    // would then hold up isFinished() forever.
    if (!decoder->isInstantCompletion() && !decoder->isCompleted()) {
        decoder->getEventDispatcher()->addEventListener(events::Event::COMPLETE,
                                                        {this, &CoreResourceLoader::decoder_completeHandler});
        _decodersWaitingList.push_back(decoder);
    }
}

void CoreResourceLoader::decoder_completeHandler(events::Event& event) {
    const auto isDone = [&](const Ref<IResourceDecoder>& decoder) {
        return decoder->getEventDispatcher() == event.target() && decoder->isCompleted();
    };
    // Checks isCompleted() too, as the event alone doesn't prove that the decoder is done. All
    // entries of a decoder that was listed several times leave together.
    if (std::erase_if(_decodersWaitingList, isDone) > 0) {
        event.target()->removeEventListener(events::Event::COMPLETE,
                                            {this, &CoreResourceLoader::decoder_completeHandler});
        onAllComplete();
    }
}

// The queue as a whole.

void CoreResourceLoader::start() {
    // The limit applies to each source, so up to 15 items can be loading at once.
    for (const Source source : {Source::Network, Source::Embed, Source::Local}) {
        loaderOf(source).start(MAX_CONNECTIONS);
    }
}

void CoreResourceLoader::removeAll() {
    for (const Ref<NativeLoaderBase>& source : _sources) {
        source->removeAll();
    }
    // A decoder that completes after this finds no entry in the list and doesn't lead to
    // onAllComplete(). Items that wait for a retry stay in _errorItems; destroy() clears those
    // itself.
    _decodersWaitingList.clear();
    _isDamaged = false;
}

void CoreResourceLoader::removeItem(const Ref<ILoadingItem>& item) {
    for (const Ref<NativeLoaderBase>& source : _sources) {
        source->removeItem(item);
    }
}

void CoreResourceLoader::removeLib(std::string_view libId) {
    for (const Ref<NativeLoaderBase>& source : _sources) {
        source->removeItemByLibId(libId);
    }
    // Without this, a retry would bring the removed library back.
    std::erase_if(_errorItems, [&](const Failed& item) { return item.params->libId == libId; });
}

float CoreResourceLoader::getProgress() const {
    float sum = 0;
    int count = 0;
    for (const Ref<NativeLoaderBase>& source : _sources) {
        if (source->isLoading()) {
            sum += source->getProgress();
            ++count;
        }
    }
    return count == 0 ? 1 : sum / static_cast<float>(count);
}

// Items in _errorItems don't count as unfinished here, so onAllComplete has to look at them
// separately.
bool CoreResourceLoader::isFinished() const {
    return _decodersWaitingList.empty() &&
           std::ranges::all_of(_sources, [](const Ref<NativeLoaderBase>& source) { return source->isAllFinished(); });
}

void CoreResourceLoader::onProgress(events::Event&) {
    dispatchEvent(events::Event(events::Event::PROGRESS));
}

void CoreResourceLoader::onSourceComplete(events::Event&) {
    onAllComplete();
}

// Sources and decoders finish in any order, and each of them calls this; calls that come while
// something is still pending return at once.
void CoreResourceLoader::onAllComplete() {
    if (!isFinished() || _isDamaged) {
        return;
    }
    Cc::logch(CHANNEL, "All complete");
    const auto& askToRetry = ResourceLoaders::getInstance().askToRetry;
    if (_errorItems.empty()) {
        dispatchEvent(events::Event(events::Event::COMPLETE));
    } else if (askToRetry.isAlive()) {
        askToRetry({this, &CoreResourceLoader::onRetry}, {this, &CoreResourceLoader::onCancel});
    } else if (!std::exchange(_isRetryPlanned, true)) {
        engine::Engine::current().tasks().start(this, retryAfterPause());
    }
}

engine::Task CoreResourceLoader::retryAfterPause() {
    co_await engine::seconds(SECONDS_TO_RETRY);
    // Reset before the retry, so that items failing again can plan the next one.
    _isRetryPlanned = false;
    onRetry();
}

void CoreResourceLoader::onRetry() {
    // The list is taken out first, because queuing an item can fail at once and add it to
    // _errorItems again. With failedSources cleared, each source may be tried anew.
    const std::vector<Failed> failed = std::exchange(_errorItems, {});
    Cc::logch(CHANNEL, fmt::format("Retry of loading {} items", failed.size()));
    for (const Failed& item : failed) {
        item.params->failedSources.clear();
        addLibWithParams(item.path, item.params);
    }
}

void CoreResourceLoader::onCancel() {
    Cc::logch(CHANNEL, "Cancel loading");
    // Cleared first, so that listeners to CANCEL which queue something new don't meet the
    // abandoned items again.
    _errorItems.clear();
    dispatchEvent(events::Event(events::Event::CANCEL));
}

}  // namespace game::assets
