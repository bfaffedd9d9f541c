// Run-time description of a class: its name, its factory and the fields to inject.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "platform/base/MappingId.h"
#include "platform/base/Object.h"

namespace game {

/// The name of a class without namespaces.
std::string shortClassName(const std::type_info& type);

/// A described class declares
///
///     static const ClassInfo& info();
///     const ClassInfo& classInfo() const override { return info(); }
///
/// and defines info() beside its methods:
///
///     const ClassInfo& BossFlights::info() {
///         static const ClassInfo info = ClassInfo::of<BossFlights, Object>("board_view.panels.BossFlights")
///                                           .inject(&BossFlights::_field)
///                                           .inject(&BossFlights::_spawner, "", ClassInfo::Need::Optional)
///                                           .postConstruct(&BossFlights::initialise)
///                                           .preDestroy(&BossFlights::preDestroy);
///         return info;
///     }
///
/// Fields to inject are plain pointers, for what lives as long as the context, or Refs. An object is given its own
/// class's fields first, then those of its bases; its steps run in the same order. A class that tells nothing is wired
/// as its nearest described base.
///
/// A screen that is built from a template also names the element that each of its fields stands for:
///
///     .bind(&ShopDialog::_close, "PopupCanvas.ButtonClose")
///     .bind(&ShopDialog::_banner, "PopupCanvas.Banner", ClassInfo::Need::Optional)
///     .overridePath("PopupCanvas.tfTitle", "PopupCanvas.Ribbon.tfTitle")
///     .overrideClass<SaleRow>("PopupCanvas.Row")
///
/// ui::UIConstructorInjector tells how these are resolved.
class ClassInfo {
public:
    enum class Need { Required, Optional };

    /// A field that the injector fills with the object mapped for its type and name.
    struct Injection {
        MappingId id;
        Need need;
        /// Whether the field is a Ref, and so can own an object that nobody else keeps alive.
        bool keeps;
        /// The value points at an object of the field's own type.
        std::function<void(Object& owner, const Ref<void>& value)> set;
    };

    /// The class that an element of a template is built as.
    struct ElementClass {
        Ref<Object> (*create)();  ///< null for a class that needs arguments or is abstract
        const ClassInfo& (*info)();

        template <class T>
        static ElementClass of();
    };

    /// A field that points at the element with a template path.
    struct Binding {
        std::string_view path;
        Need need;
        ElementClass elementClass;
        /// Null empties the field. Returns false when the element is not of the field's type.
        std::function<bool(Object& owner, Object* element)> set;
    };

    using PathOverride = std::pair<std::string_view, std::string_view>;
    using ClassOverride = std::pair<std::string_view, ElementClass>;

    using Step = std::function<void(Object&)>;

    template <class T, class Base>
    static ClassInfo of(std::string_view fullName);

    /// The description of Object itself, where every chain of bases ends.
    static const ClassInfo& root();

    template <class Owner, class T>
    ClassInfo&& inject(T* Owner::* field, std::string_view name = {}, Need need = Need::Required) &&;
    template <class Owner, class T>
    ClassInfo&& inject(Ref<T> Owner::* field, std::string_view name = {}, Need need = Need::Required) &&;
    template <class Owner>
    ClassInfo&& postConstruct(void (Owner::*method)()) &&;
    template <class Owner>
    ClassInfo&& preDestroy(void (Owner::*method)()) &&;

    /// Paths are string literals.
    template <class Owner, class T>
    ClassInfo&& bind(T* Owner::* field, std::string_view path, Need need = Need::Required) &&;
    ClassInfo&& overridePath(std::string_view declared, std::string_view instead) && {
        _pathOverrides.emplace_back(declared, instead);
        return std::move(*this);
    }
    template <class T>
    ClassInfo&& overrideClass(std::string_view path) && {
        _classOverrides.emplace_back(path, ElementClass::of<T>());
        return std::move(*this);
    }

    const std::string& fullName() const { return _fullName; }
    const ClassInfo* base() const { return _base; }

    /// Creates an instance without arguments; null if the class needs some or is abstract.
    Ref<Object> create() const { return _create ? _create() : nullptr; }

    /// The injected fields of this class alone; those of its bases are reached through base().
    std::span<const Injection> injections() const { return _injections; }
    std::span<const Step> postConstructSteps() const { return _postConstruct; }
    std::span<const Step> preDestroySteps() const { return _preDestroy; }
    std::span<const Binding> bindings() const { return _bindings; }
    std::span<const PathOverride> pathOverrides() const { return _pathOverrides; }
    std::span<const ClassOverride> classOverrides() const { return _classOverrides; }

private:
    std::string _fullName;
    const ClassInfo* _base = nullptr;
    std::function<Ref<Object>()> _create;
    std::vector<Injection> _injections;
    std::vector<Step> _postConstruct;
    std::vector<Step> _preDestroy;
    std::vector<Binding> _bindings;
    std::vector<PathOverride> _pathOverrides;
    std::vector<ClassOverride> _classOverrides;
};

template <class T>
concept Described = requires {
    { T::info() } -> std::same_as<const ClassInfo&>;
};

/// The description of a class by its type; that of its nearest described base where it has none.
template <class T>
const ClassInfo& classInfoOf() {
    if constexpr (Described<T>) {
        return T::info();
    } else {
        return ClassInfo::root();
    }
}

template <class T, class Base>
ClassInfo ClassInfo::of(std::string_view fullName) {
    static_assert(std::is_base_of_v<Base, T>);
    ClassInfo info;
    info._fullName = fullName;
    info._base = &classInfoOf<Base>();
    if constexpr (std::is_default_constructible_v<T>) {
        info._create = [] { return make<T>(); };
    }
    return info;
}

template <class Owner, class T>
ClassInfo&& ClassInfo::inject(T* Owner::* field, std::string_view name, Need need) && {
    const auto set = [field](Object& owner, const Ref<void>& value) {
        static_cast<Owner&>(owner).*field = static_cast<T*>(value.get());
    };
    _injections.push_back({MappingId::of<T>(name), need, false, set});
    return std::move(*this);
}

template <class Owner, class T>
ClassInfo&& ClassInfo::inject(Ref<T> Owner::* field, std::string_view name, Need need) && {
    const auto set = [field](Object& owner, const Ref<void>& value) {
        static_cast<Owner&>(owner).*field = std::static_pointer_cast<T>(value);
    };
    _injections.push_back({MappingId::of<T>(name), need, true, set});
    return std::move(*this);
}

template <class Owner>
ClassInfo&& ClassInfo::postConstruct(void (Owner::*method)()) && {
    _postConstruct.push_back([method](Object& object) { (static_cast<Owner&>(object).*method)(); });
    return std::move(*this);
}

template <class Owner>
ClassInfo&& ClassInfo::preDestroy(void (Owner::*method)()) && {
    _preDestroy.push_back([method](Object& object) { (static_cast<Owner&>(object).*method)(); });
    return std::move(*this);
}

template <class T>
ClassInfo::ElementClass ClassInfo::ElementClass::of() {
    ElementClass elementClass{nullptr, &classInfoOf<T>};
    if constexpr (std::is_default_constructible_v<T>) {
        elementClass.create = []() -> Ref<Object> { return make<T>(); };
    }
    return elementClass;
}

template <class Owner, class T>
ClassInfo&& ClassInfo::bind(T* Owner::* field, std::string_view path, Need need) && {
    const auto set = [field](Object& owner, Object* element) {
        return (dynamic_cast<Owner&>(owner).*field = dynamic_cast<T*>(element)) || !element;
    };
    _bindings.push_back({path, need, ElementClass::of<T>(), set});
    return std::move(*this);
}

}  // namespace game
