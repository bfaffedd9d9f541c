#pragma once

#include <stdexcept>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "platform/context/Injector.h"
#include "platform/events/EventDispatcher.h"

namespace game::context {

/// Parts of one thing, such as the player's record, that are known by their classes. Once an injector has wired the
/// container, the modules too are wired and can be asked for from it, also by each other. `Module` may be a plain
/// interface; only the modules that are Objects are wired.
template <class Module>
class ModuleContainer : public events::EventDispatcher {
public:
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<ModuleContainer, events::EventDispatcher>("context.ModuleContainer")
                                          .inject(&ModuleContainer::_injector)
                                          .postConstruct(&ModuleContainer::injectModules);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    template <class T>
    bool hasModule() const {
        return _modules.contains(typeid(T));
    }
    /// Null if there is no such module.
    template <class T>
    Ref<T> getModule() const {
        const auto found = _modules.find(typeid(T));
        return found == _modules.end() ? nullptr : std::static_pointer_cast<T>(found->second);
    }

    /// Throws std::logic_error if a module of this class was already added.
    template <class T>
    void addModule(const Ref<T>& module) {
        putModule<T>(module);
    }
    /// The same under a class that is named, such as a base of the module's own.
    template <class T>
    void putModule(const std::type_identity_t<Ref<T>>& module) {
        if (!_modules.emplace(typeid(T), module).second) {
            throw std::logic_error("Module " + shortClassName(typeid(T)) + " already exists");
        }
        _modulesArr.push_back({module, [](Injector& injector, const Ref<Module>& mapped) {
                                   injector.map<T>().toValue(std::static_pointer_cast<T>(mapped));
                               }});
    }
    /// Sets or replaces the module that getModule() finds. The modules that the container works with stay as they are.
    template <class T>
    void putUpdateModule(const std::type_identity_t<Ref<T>>& module) {
        _modules[typeid(T)] = module;
    }

    /// Without an injector it does nothing.
    void injectModules() {
        if (!_injector) {
            return;
        }
        std::vector<Ref<Object>> objects;
        for (const Entry& entry : _modulesArr) {
            entry.map(*_injector, entry.module);
            if (const Ref<Object> object = std::dynamic_pointer_cast<Object>(entry.module)) {
                objects.push_back(object);
            }
        }
        _injector->injectInto(objects);
    }

protected:
    /// Visits the modules in the order in which they were added.
    template <class Visit>
    void forEachModule(Visit visit) const {
        for (const Entry& entry : _modulesArr) {
            visit(*entry.module);
        }
    }
    /// Asks the modules in the order of adding until one answers true, a pointer or an optional that is not empty.
    template <class Ask, class Answer = std::invoke_result_t<Ask, Module&>>
    Answer firstAnswer(Ask ask) const {
        for (const Entry& entry : _modulesArr) {
            if (Answer answer = ask(*entry.module)) {
                return answer;
            }
        }
        return {};
    }

private:
    struct Entry {
        Ref<Module> module;
        void (*map)(Injector& injector, const Ref<Module>& module);
    };

    Injector* _injector = nullptr;
    std::unordered_map<std::type_index, Ref<Module>> _modules;
    std::vector<Entry> _modulesArr;
};

}  // namespace game::context
