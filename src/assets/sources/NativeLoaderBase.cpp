/*
 * Keeps a list of loading items and starts them in order of arrival while fewer than the allowed
 * number are active. A request enters through addLoadItem, which reuses or creates an item and
 * listens to it; the item's end frees its slot, starts the next one and checks whether all are
 * loaded. COMPLETE goes out once per batch, guarded by _isFinished, which addLoadItem clears
 * again. The limit is zero at first, so until start is called items only wait, unless loadNow
 * picks them.
 */
#include "assets/sources/NativeLoaderBase.h"

#include <algorithm>
#include <climits>
#include <numeric>

#include "platform/engine/Engine.h"
#include "platform/engine/Tasks.h"
#include "platform/util/Cc.h"

namespace game::assets {

Ref<ILoadingItem> NativeLoaderBase::addLoadItem(const RequestData& request) {
    const Ref<ILoadingItem> item = findOrCreateLoadingItem(request);
    _isFinished = false;
    if (item->isLoaded()) {
        // No listeners are added in this branch, so onItemEnd won't run for this request. The task
        // makes the check in its place, after the caller has got the item.
        engine::Engine::current().tasks().start(this, checkInNextFrame());
    } else {
        // With the lowest priority: all other listeners of the item are done when this loader reports that it is
        // complete.
        item->addEventListener(events::Event::COMPLETE, {this, &NativeLoaderBase::onItemEnd}, false, INT_MIN);
        item->addEventListener(events::Event::ERROR, {this, &NativeLoaderBase::onItemEnd});
        item->addEventListener(events::Event::PROGRESS, {this, &NativeLoaderBase::onItemProgress});
    }
    loadNext();
    return item;
}

Ref<ILoadingItem> NativeLoaderBase::findOrCreateLoadingItem(const RequestData& request) {
    const auto isSame = [&](const Ref<ILoadingItem>& item) { return item->requestData().url == request.url; };
    // Only library requests are matched by URL. A request for a server reply gets an item of its
    // own, so two equal ones are both sent.
    const auto known = request.libData ? std::ranges::find_if(_items, isSame) : _items.end();
    if (known != _items.end() && (!(*known)->isLoaded() || (*known)->canServeAgain())) {
        Cc::logch("CoreResourceLoader", "Already has item " + request.url);
        return *known;
    }
    if (known != _items.end()) {
        // The copied Ref keeps the item alive while forget erases the element that known points
        // to.
        forget(Ref<ILoadingItem>(*known));
    }
    return _items.emplace_back(createLoadingItem(request));
}

void NativeLoaderBase::start(int withConnections) {
    // With a limit of 3 and five waiting items, three start and the others follow as slots become
    // free. A lower limit in a later call doesn't stop active items, it only holds back new ones.
    _maxConnections = withConnections == NO_LIMIT ? SIZE_MAX : static_cast<size_t>(withConnections);
    loadNext();
}

void NativeLoaderBase::loadNow(std::string_view id) {
    // Goes through a copy, so that _items may change while items are started.
    const std::vector<Ref<ILoadingItem>> items = _items;
    for (const Ref<ILoadingItem>& item : items) {
        if (item->id == id) {
            loadItem(item);
        }
    }
}

void NativeLoaderBase::loadNext() {
    for (size_t i = 0; i < _items.size() && _activeConnections.size() < _maxConnections; ++i) {
        if (!_items[i]->isLoaded() && !_items[i]->isLoading()) {
            loadItem(_items[i]);
        }
    }
}

void NativeLoaderBase::loadItem(const Ref<ILoadingItem>& item) {
    // The slot is taken before the load starts, so an item that ends at once finds its entry and
    // frees it.
    _activeConnections.push_back(item);
    item->load();
}

void NativeLoaderBase::onItemEnd(events::Event& event) {
    // The slot must be free before loadNext, which would otherwise still count the ended item
    // against the limit.
    std::erase_if(_activeConnections, [&](const Ref<ILoadingItem>& item) { return item.get() == event.target(); });
    loadNext();
    dispatchEvent(events::Event(events::Event::PROGRESS));
    check();
}

void NativeLoaderBase::onItemProgress(events::Event&) {
    dispatchEvent(events::Event(events::Event::PROGRESS));
}

engine::Task NativeLoaderBase::checkInNextFrame() {
    check();
    co_return;
}

void NativeLoaderBase::check() {
    if (!_isFinished && isAllFinished()) {
        // Set before the dispatch: a listener that adds a new item clears the flag again, and that
        // must not be overwritten.
        _isFinished = true;
        dispatchEvent(events::Event(events::Event::COMPLETE));
    }
}

Ref<ILoadingItem> NativeLoaderBase::getLoadingItemByLibId(std::string_view libId) const {
    const auto item = std::ranges::find_if(_items, [&](const Ref<ILoadingItem>& each) {
        return each->requestData().libData && each->requestData().libData->libId == libId;
    });
    return item == _items.end() ? nullptr : *item;
}

void NativeLoaderBase::removeItemByLibId(std::string_view libId) {
    removeItem(getLoadingItemByLibId(libId));
}

void NativeLoaderBase::removeItem(const Ref<ILoadingItem>& item) {
    // An unknown library id arrives here as a null item, which isn't in the list, so nothing
    // happens.
    if (std::ranges::find(_items, item) == _items.end()) {
        return;
    }
    forget(Ref<ILoadingItem>(item));
    loadNext();
    check();
}

void NativeLoaderBase::forget(const Ref<ILoadingItem>& item) {
    std::erase(_activeConnections, item);
    std::erase(_items, item);
    // The listeners go before dispose, so that an event sent during it doesn't reach this loader.
    item->removeEventListener(events::Event::COMPLETE, {this, &NativeLoaderBase::onItemEnd});
    item->removeEventListener(events::Event::ERROR, {this, &NativeLoaderBase::onItemEnd});
    item->removeEventListener(events::Event::PROGRESS, {this, &NativeLoaderBase::onItemProgress});
    item->dispose();
}

void NativeLoaderBase::removeAll() {
    while (!_items.empty()) {
        forget(Ref<ILoadingItem>(_items.back()));
    }
    // Keeps a check that still waits in a task from dispatching COMPLETE for the emptied queue.
    _isFinished = true;
}

bool NativeLoaderBase::isAllFinished() const {
    return std::ranges::all_of(_items, &ILoadingItem::isLoaded, [](const auto& item) -> auto& { return *item; });
}

float NativeLoaderBase::getProgress() const {
    if (_items.empty()) {
        return 1;
    }
    // Items count equally whatever their size: values of 1 and 0.5 give 0.75.
    const float sum = std::accumulate(_items.begin(), _items.end(), 0.0F,
                                      [](float before, const auto& item) { return before + item->percentLoaded(); });
    return sum / static_cast<float>(_items.size());
}

}  // namespace game::assets
