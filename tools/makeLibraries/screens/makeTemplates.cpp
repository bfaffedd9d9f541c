/*
 * Reads all sources and then compiles each wanted template to a JSON file, once or for both
 * orientations. Reading has to be finished before compileAll(), because a template may use
 * components and pictures from files that come later. The two results of a template with "both"
 * are also compared with each other. All templates share one record of names, so no output file
 * replaces another.
 */
#include "tools/makeLibraries/screens/makeTemplates.h"

#include <fmt/format.h>

#include "platform/base/Json.h"
#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/screens/Components.h"
#include "tools/makeLibraries/screens/writeTemplate.h"

namespace game::tools {

namespace {

struct Variant {
    const char* suffix;
    Orientation orientation;
    Point canvas;
};

constexpr Variant LANDSCAPE{"_landscape", Orientation::Landscape, {1280, 800}};
constexpr Variant PORTRAIT{"_portrait", Orientation::Portrait, {860, 1360}};
/// For templates without variants. Its canvas is what the two others have in common, so that such a template is shown
/// at about their scale in either orientation.
constexpr Variant UNIVERSAL{"", Orientation::Landscape, {860, 800}};

/// The game keeps the objects of the paths that both orientations have, and an image that is kept keeps its picture.
void checkTurning(const Element& source, const Value& landscape, const Value& portrait) {
    // Compares each pair of layers on one level. A layer that only one orientation has is fine,
    // and so is one pinned to different sides, as the side's code is part of its instanceName.
    for (const Value& wide : landscape["layers"].items()) {
        for (const Value& tall : portrait["layers"].items()) {
            const std::string& name = wide["instanceName"].asString();
            if (name.empty() || name != tall["instanceName"].asString()) {
                continue;
            }
            if (wide["type"] != tall["type"] || wide["textureName"] != tall["textureName"]) {
                source.fail(fmt::format("\"{}\" must have the same kind and picture in both orientations", name));
            }
            // Goes down only below a shared name, so what is compared has the same path in both.
            checkTurning(source, wide, tall);
        }
    }
}

class TemplateCompiler {
public:
    void read(const fs::path& file, bool isWanted) {
        if (Symbols::isSource(file)) {
            _pictures.merge(Symbols::shapesIn(file));
            return;
        }
        for (const Line& line : readLines(file)) {
            Element element = Element::read(line, file);
            if (element.kind == "component") {
                // Kept from any source, whereas templates are kept only from wanted ones.
                _components.add(element);
            } else if ((element.kind != "screen" && element.kind != "item") || element.name.empty()) {
                element.fail("a line that is not indented is `screen NAME`, `item NAME` or `component NAME`");
            } else if (isWanted) {
                _templates.push_back(std::move(element));
            }
        }
    }

    FileMap compileAll() {
        for (const Element& source : _templates) {
            if (source.has("both")) {
                checkTurning(source, compile(source, LANDSCAPE), compile(source, PORTRAIT));
            } else {
                compile(source, UNIVERSAL);
            }
        }
        // Gives the files away, so this can be called only once.
        return std::move(_files);
    }

private:
    Value compile(const Element& source, const Variant& variant) {
        const std::string name = source.name + variant.suffix;
        // Compares the names of the files, suffix included: "menu" with both orientations collides
        // with a template that is itself called "menu_portrait".
        if (const auto [other, isNew] = _places.emplace(name, source.place); !isNew) {
            source.fail(fmt::format("the template {} is also at {}", name, other->second));
        }
        try {
            Element root = _components.expand(source, variant.orientation);
            if (root.kind == "screen") {
                // emplace() leaves a width or height that the source gives. An item gets no
                // canvas.
                root.attributes.emplace("width", fmt::to_string(variant.canvas.x));
                root.attributes.emplace("height", fmt::to_string(variant.canvas.y));
            }
            // The boxes point into `root`, which therefore has to live until the template is
            // written.
            Value json = writeTemplate(Box::layOut(root, _pictures), _pictures);
            _files[name + ".json"] = toBytes(writeJson(json));
            return json;
        } catch (const std::runtime_error& error) {
            // A component may fail in one orientation only, so the message also tells which
            // template was being compiled.
            throw std::runtime_error(fmt::format("{} (template {})", error.what(), name));
        }
    }

    Symbols::Shapes _pictures;
    Components _components;
    std::vector<Element> _templates;
    std::map<std::string, std::string> _places;
    FileMap _files;
};

}  // namespace

FileMap makeTemplates(const fs::path& library, const std::vector<fs::path>& sources) {
    TemplateCompiler compiler;
    for (const fs::path& file : sources) {
        // The slash keeps a neighbour out: "art/menu2/a.screen" is not below "art/menu".
        compiler.read(file, file.string().starts_with(library.string() + "/"));
    }
    return compiler.compileAll();
}

}  // namespace game::tools
