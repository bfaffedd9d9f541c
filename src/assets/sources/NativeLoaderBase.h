#pragma once

#include <string>
#include <vector>

#include "assets/sources/ILoadingItem.h"

namespace game::assets {

/// A queue of files from one kind of source, a few of which load at once. It says "progress" with each step of an item,
/// and "complete" when all are finished, well or not. Finished items stay until they are removed.
class NativeLoaderBase : public events::EventDispatcher {
public:
    static constexpr int NO_LIMIT = -1;

    /// The item that loads this already, or a new one. An item that is finished is told of as such in the next frame.
    Ref<ILoadingItem> addLoadItem(const RequestData& request);

    /// From now on, so many load at once.
    void start(int withConnections);
    /// Those with this id, whatever the limit.
    void loadNow(std::string_view id);

    Ref<ILoadingItem> getLoadingItemByLibId(std::string_view libId) const;
    void removeItemByLibId(std::string_view libId);
    /// What it was loading is dropped, and the next one has its turn.
    void removeItem(const Ref<ILoadingItem>& item);
    /// Without a word to anybody.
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
    bool _isFinished = true;  // and has said so
};

}  // namespace game::assets
