/*
 * Collects the bindings of a class, of its bases and of its element classes into one map from full
 * element path to fields. The constructor walks the classes recursively, and overrides gathered on
 * the way change the paths and types of bindings read later. getInjector() caches the finished map
 * for each class.
 */
#include "ui/templates/UIConstructorInjector.h"

namespace game::ui {

const UIConstructorInjector& UIConstructorInjector::getInjector(const ClassInfo& uiClass) {
    // Derived from the code alone, so it may outlive a restart.
    static std::map<const ClassInfo*, UIConstructorInjector> cache;
    return cache.try_emplace(&uiClass, uiClass).first->second;
}

std::span<const UIConstructorInjectionPoint> UIConstructorInjector::getInjections(std::string_view path) const {
    const auto points = _injectionPoints.find(path);
    return points == _injectionPoints.end() ? std::span<const UIConstructorInjectionPoint>() : points->second;
}

void UIConstructorInjector::analizeInjections(const ClassInfo& uiClass, const std::string& ownerPath) {
    _overridePaths.insert(uiClass.pathOverrides().begin(), uiClass.pathOverrides().end());
    for (const auto& [path, elementClass] : uiClass.classOverrides()) {
        _overrideClass.insert_or_assign(path, elementClass);
    }
    const std::string prefix = ownerPath.empty() ? "" : ownerPath + ".";
    for (const ClassInfo::Binding& binding : uiClass.bindings()) {
        // A binding "title" of the owner "panel" gets the path "panel.title". The path override is
        // looked up by the binding's own path, the class override by the full one.
        const std::string path = prefix + getCorrectPath(binding.path);
        const auto overridden = _overrideClass.find(path);
        const ClassInfo::ElementClass elementClass =
            overridden == _overrideClass.end() ? binding.elementClass : overridden->second;
        analizeInjections(elementClass.info(), path);
        // Keeps an address inside uiClass.bindings(), so that list must outlive the injector.
        _injectionPoints[path].push_back({ownerPath, &binding, elementClass});
    }
    if (uiClass.base()) {
        analizeInjections(*uiClass.base(), ownerPath);
    }
}

/// Where several overrides lie above the path, the nearest one counts.
std::string UIConstructorInjector::getCorrectPath(std::string_view path) const {
    // "a.b.c" is tried whole, then as "a.b", then as "a". If "a" is overridden by "x", the result
    // is "x.b.c".
    for (size_t end = path.size(); end != 0 && end != std::string_view::npos; end = path.rfind('.', end - 1)) {
        if (const auto instead = _overridePaths.find(path.substr(0, end)); instead != _overridePaths.end()) {
            return std::string(instead->second).append(path.substr(end));
        }
    }
    return std::string(path);
}

}  // namespace game::ui
