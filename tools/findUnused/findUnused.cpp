/*
 * Finds unused declarations by following mentions from the few names that the language itself
 * uses. Search holds the declarations not reached so far; one that turns out to be used leaves the
 * list, and the names it mentions count from then on. This runs twice: first without the kept
 * entries, to see which of them are still needed, then with them, and the errors come from what is
 * left. Names are matched as bare words, and they point into the sources, which have to outlive
 * the search.
 */
#include "tools/findUnused/findUnused.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <map>
#include <set>
#include <unordered_set>

#include "tools/findUnused/Declaration.h"

namespace game::tools {

namespace {

using NameSet = std::set<std::string, std::less<>>;
using Words = std::unordered_set<std::string_view>;

/// By the way it is written, like MOST_TRIES.
bool isConstant(std::string_view name) {
    // Digits and underscores pass as well.
    return std::ranges::none_of(name, [](char letter) { return letter >= 'a' && letter <= 'z'; });
}

struct Found {
    const Source* source;
    Declaration declaration;

    // Has the form of the kept entries, so that the two can be compared.
    std::string fullName() const {
        const std::string name(declaration.name);
        return declaration.isMember() ? fmt::format("{}::{}", declaration.className, name) : name;
    }
};

/// Starts with everything as unused, and takes away what turns out to be used.
class Search {
public:
    explicit Search(std::span<const Source> sources) {
        for (const Source& source : sources) {
            for (Declaration& declaration : readDeclarations(source.text)) {
                // Constants outside of classes get in too; isUsed() only looks up the owners of
                // members here.
                if (!declaration.isFunction && !declaration.isMember()) {
                    _types.insert(declaration.name);
                }
                _unused.push_back({&source, std::move(declaration)});
            }
        }
    }

    void follow() {
        // One pass isn't enough, as a name can be noted after its declaration was passed over.
        // With a, b and main in this order, where main uses b and b uses a, the passes remove
        // main, then b, then a.
        for (size_t before = 0; before != _unused.size();) {
            before = _unused.size();
            std::erase_if(_unused, [this](const Found& each) { return takeIfUsed(each.declaration); });
        }
    }

    void keep(const NameSet& names) {
        for (const Found& each : _unused) {
            if (names.contains(each.fullName()) || names.contains(each.declaration.className)) {
                // The class has to count as used too, or isUsed() would still refuse its member.
                // Only the next follow() takes these off the list, with all that they mention.
                use({each.declaration.name, true});
                use({each.declaration.className, false});
            }
        }
    }

    NameSet names() const {
        NameSet names;
        std::ranges::transform(_unused, std::inserter(names, names.end()), &Found::fullName);
        return names;
    }

    /// Variable fields, constructors and all members of an unused class go with the class.
    std::vector<std::string> errors(const NameSet& unusedClasses) const {
        std::map<std::string, std::string> places;  // a header follows its source, and so it is what is named
        for (const Found& each : _unused) {
            const Declaration& declaration = each.declaration;
            const bool isOwnWord =
                (declaration.isFunction && declaration.name != declaration.className) || isConstant(declaration.name);
            if (!declaration.isMember() || (isOwnWord && !unusedClasses.contains(declaration.className))) {
                places[each.fullName()] = fmt::format("{}:{}", each.source->path, declaration.line);
            }
        }
        std::vector<std::string> errors;
        for (const auto& [name, place] : places) {
            errors.push_back(fmt::format("{}: error: nothing uses {}", place, name));
        }
        return errors;
    }

private:
    bool takeIfUsed(const Declaration& declaration) {
        if (!isUsed(declaration)) {
            return false;
        }
        std::ranges::for_each(declaration.uses, [this](const NameUse& name) { use(name); });
        return true;
    }

    bool isUsed(const Declaration& declaration) const {
        if (!declaration.isMember()) {
            return _used.contains(declaration.name);
        }
        const std::string_view owner = declaration.className;
        // A class that the sources don't declare can't be judged, so it counts as used.
        const bool isOwnerUsed = !_types.contains(owner) || _used.contains(owner);
        if (!isOwnerUsed || declaration.name == owner) {
            return isOwnerUsed;
        }
        // A member function needs a call, as a mere mention may be a variable of the same name. A
        // variable field goes with its class, while a constant has to be mentioned.
        return declaration.isFunction ? _called.contains(declaration.name)
                                      : !isConstant(declaration.name) || _used.contains(declaration.name);
    }

    void use(const NameUse& name) {
        _used.insert(name.name);
        if (name.isCall) {
            _called.insert(name.name);
        }
    }

    std::vector<Found> _unused;
    Words _types;
    // The language itself calls these.
    Words _used{"main", "operator", "begin", "end"};
    // Members are set up in the order of their declaration, so _used has to stand before this
    // copy.
    Words _called = _used;
};

}  // namespace

Unused findUnused(std::span<const Source> sources, std::span<const Kept> kept) {
    Search search(sources);
    search.follow();
    const NameSet unused = search.names();
    Unused result;
    NameSet keptNames;
    for (const Kept& each : kept) {
        keptNames.insert(each.name);
        // Compared with the result from before keep(), which makes the entries themselves count as
        // used.
        if (!unused.contains(each.name)) {
            result.neededNoMore.push_back(&each);
        }
    }
    search.keep(keptNames);
    search.follow();
    result.found = search.errors(unused);
    return result;
}

}  // namespace game::tools
