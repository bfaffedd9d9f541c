#pragma once

#include <string>
#include <vector>

#include "assets/sources/ILoadingItem.h"

namespace game::assets {

/// A queue of files from one kind of source, a few of which load at once. It dispatches "progress" with each step of an
/// item, and "complete" when all are finished, successfully or not. Finished items stay until they are removed.
class NativeLoaderBase : public events::EventDispatcher {
public:
    static constexpr int NO_LIMIT = -1;

    /// Returns the item that already loads this request, or a new one. A finished item reports its completion in the
    /// next frame.
    Ref<ILoadingItem> addLoadItem(const RequestData& request);

    /// Starts loading, with at most this many items at once.
    void start(int withConnections);
    /// Starts the items with this id at once, ignoring the connection limit.
    void loadNow(std::string_view id);

    Ref<ILoadingItem> getLoadingItemByLibId(std::string_view libId) const;
    void removeItemByLibId(std::string_view libId);
    /// Cancels the item and starts the next one.
    void removeItem(const Ref<ILoadingItem>& item);
    /// Removes all items without dispatching any event.
    void removeAll();

    bool isAllFinished() const;
    bool isLoading() const { return !isAllFinished(); }
    float getProgress() const;

    virtual bool hasLib(std::string_view libId) const = 0;
    virtual std::string getLibVersion(std::string_view libId) const = 0;

protected:
    virtual Ref<ILoadingItem> createLoadingItem(const RequestData& request) const = 0;

private:
    Ref<ILoadingItem> findOrCreateLoadingItem(const RequestData& request);
    void forget(const Ref<ILoadingItem>& item);
    void onItemEnd(events::Event& event);
    void onItemProgress(events::Event& event);
    engine::Task checkInNextFrame();
    void loadNext();
    void loadItem(const Ref<ILoadingItem>& item);
    void check();

    std::vector<Ref<ILoadingItem>> _items;
    std::vector<Ref<ILoadingItem>> _activeConnections;
    size_t _maxConnections = 0;
    bool _isFinished = true;  // and "complete" was dispatched
};

}  // namespace game::assets
