#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "assets/sources/NativeLoaderBase.h"

namespace game::assets {

/// A queue of libraries, known by its name. For each it decides whether the copy that came with the game, one that was
/// downloaded earlier or the server's is the right one, keeps what it downloads, and hands what it got to the library's
/// decoders. A copy that is missing or unusable is replaced by another.
///
/// It dispatches "progress" while loading, "complete" when all that was queued is loaded and decoded, and "cancel" when
/// the player gives up a download that failed. It lives until destroy(), or until the application's context ends.
class CoreResourceLoader : public events::EventDispatcher {
public:
    static constexpr int MAX_CONNECTIONS = 5;  ///< for each source

    /// Throws std::logic_error if a loader of this name exists.
    explicit CoreResourceLoader(std::string name);
    void construct() override;
    void dispose() override { destroy(); }

    /// Null if there is no loader of this name.
    static Ref<CoreResourceLoader> getLoader(std::string_view name);
    static void killAllLoaders();

    /// Libraries are identified by their paths on the server.
    void addLib(const std::string& url, const std::string& libId, const Ref<IResourceDecoder>& decoder,
                SourceFlag flag = SourceFlag::Auto);
    void addLibWithParams(const std::string& url, const Ref<ResourceLoadParams>& params);
    /// Queues a picture that is never stored and may fail to load. The URL may be absolute.
    void addPhoto(const std::string& url, const std::string& libId, const Ref<IResourceDecoder>& decoder,
                  bool autoRemoveFromLoader = true);
    /// Queues a picture that is stored like a library. The URL may be absolute.
    void addImage(const std::string& url, const std::string& libId, const Ref<IResourceDecoder>& decoder);

    /// Starts loading; queued items wait until this is called.
    void start();
    void removeAll();
    void removeItem(const Ref<ILoadingItem>& item);
    void removeLib(std::string_view libId);
    /// Destroys the loader and frees its name.
    void destroy();

    float getProgress() const;
    bool isFinished() const;

    const NativeLoaderBase& localLoader() const { return loaderOf(Source::Local); }
    const NativeLoaderBase& embedLoader() const { return loaderOf(Source::Embed); }

private:
    NativeLoaderBase& loaderOf(Source source) const { return *_sources[static_cast<size_t>(source)]; }

    Source chooseSource(const std::string& path, ResourceLoadParams& params) const;
    void queue(Source source, const std::string& path, const Ref<ResourceLoadParams>& params);

    void loadingItem_completeHandler(events::Event& event);
    void loadingItem_errorHandler(events::Event& event);
    void stopListeningTo(ILoadingItem& item);
    void onItemComplete(const Ref<ILoadingItem>& item);
    void onItemFailed(const Ref<ILoadingItem>& item);
    static bool decode(const ILoadingItem& item, const Ref<IResourceDecoder>& decoder);
    static void save(const ILoadingItem& item, std::string_view version);
    void tryAnotherSource(const std::string& path, const Ref<ResourceLoadParams>& params);

    void addDecoderToWaitingList(const Ref<IResourceDecoder>& decoder);
    void decoder_completeHandler(events::Event& event);

    void onProgress(events::Event& event);
    void onSourceComplete(events::Event& event);
    void onAllComplete();
    void onRetry();
    void onCancel();
    engine::Task retryAfterPause();

    struct Failed {
        std::string path;
        Ref<ResourceLoadParams> params;
    };

    std::string _name;
    std::array<Ref<NativeLoaderBase>, 3> _sources;
    std::vector<Failed> _errorItems;
    std::vector<Ref<IResourceDecoder>> _decodersWaitingList;
    bool _isDamaged = false;  ///< a library is unobtainable, so "complete" is never dispatched
    bool _isRetryPlanned = false;
};

}  // namespace game::assets
