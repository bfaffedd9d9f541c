#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::ui {

/// A field that is to point at an element.
struct UIConstructorInjectionPoint {
    /// The path of the element that has the field; empty for the screen itself.
    std::string ownerPath;
    const ClassInfo::Binding* binding;
    /// The field's type, or what overrideClass() puts in its place.
    ClassInfo::ElementClass customClass;
};

/// All bindings of one screen class (see ClassInfo), by the full paths of their elements.
///
/// The type of a field is the class that its element is built as, and that class's own bindings apply below the
/// element. A class is read before its bases, so its overrides apply to what they declare. overridePath() also moves
/// all paths below the one that it names; of two overrides of a path the first one read counts, of a class the last.
class UIConstructorInjector {
public:
    using Points = std::map<std::string, std::vector<UIConstructorInjectionPoint>, std::less<>>;

    /// Made once for each class.
    static const UIConstructorInjector& getInjector(const ClassInfo& uiClass);

    explicit UIConstructorInjector(const ClassInfo& uiClass) { analizeInjections(uiClass, ""); }

    std::span<const UIConstructorInjectionPoint> getInjections(std::string_view path) const;
    const Points& allInjections() const { return _injectionPoints; }

    std::string getCorrectPath(std::string_view path) const;

private:
    void analizeInjections(const ClassInfo& uiClass, const std::string& ownerPath);

    Points _injectionPoints;
    std::map<std::string_view, std::string_view> _overridePaths;
    std::map<std::string_view, ClassInfo::ElementClass> _overrideClass;
};

}  // namespace game::ui
