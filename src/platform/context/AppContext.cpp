#include "platform/context/AppContext.h"

#include "platform/base/Log.h"

namespace game::context {

namespace {

/// The last one is the current one.
std::vector<AppContext*> livingContexts;

}  // namespace

AppContext::AppContext() {
    livingContexts.push_back(this);
    _current = this;
}

AppContext::~AppContext() {
    teardown();
}

AppContext& AppContext::current() {
    return _current ? *_current : throw std::logic_error("no game is running");
}

void AppContext::teardown() {
    for (size_t i = _members.size(); i-- > 0;) {
        const Ref<Object> member = _members[i].object;
        log::contained(member->className(), [&] { member->dispose(); });
    }
    injector().teardown();
    while (!_members.empty()) {
        // Taken out first: a destructor may look up other members, and must not find this one.
        const Member member = std::move(_members.back());
        _members.pop_back();
        for (const size_t slot : member.slots) {
            _slots[slot] = nullptr;
        }
    }
    std::erase(livingContexts, this);
    _current = livingContexts.empty() ? nullptr : livingContexts.back();
}

std::logic_error AppContext::missing(const std::type_info& type) {
    return std::logic_error(shortClassName(type) + " is no member of the application's context");
}

}  // namespace game::context
