/*
 * Parses template files on first request and hands out the shared result afterwards.
 * getTemplateData() completes the file name, looks in the library's cache and, on a miss, reads
 * the text through getTemplateJson(), which first checks that the file exists. A library has to be
 * registered before its templates are asked for: library() is the common lookup, and it throws for
 * an unknown name.
 */
#include "ui/templates/UITemplateManager.h"

#include <fmt/format.h>

#include <stdexcept>

#include "platform/base/Json.h"

namespace game::ui {

void UITemplateManager::registerTemplateLibAsset(const Ref<assets::IAssetWrapper>& wrapper,
                                                 const std::string& libName) {
    // When the name is taken, emplace changes nothing, so the first library keeps its files and
    // its parsed templates.
    if (!_libraries.emplace(libName, Library{wrapper, {}}).second) {
        throw std::logic_error("Multiple registration of same lib with name " + libName);
    }
}

UITemplateManager::Library& UITemplateManager::library(std::string_view libName) {
    const auto found = _libraries.find(libName);
    if (found == _libraries.end()) {
        throw std::runtime_error(fmt::format("No lib with name {} was registred", libName));
    }
    return found->second;
}

Ref<const TemplateData> UITemplateManager::getTemplateData(std::string_view libName, std::string_view templateName) {
    std::string fileName(templateName);
    // The cache key carries the extension, so "Panel" and "Panel.json" share one entry.
    if (fileName.find(".json") == std::string::npos) {
        fileName += ".json";
    }
    // This inserts a null entry for a new name, filled in below through the reference. If reading
    // or parsing throws, the entry stays null and the next request tries again.
    Ref<const TemplateData>& data = library(libName).templates[fileName];
    if (!data) {
        std::string reason;
        const std::optional<Value> json = readJson(getTemplateJson(libName, fileName), &reason);
        if (!json) {
            throw std::invalid_argument(fmt::format("The template {} is no JSON: {}", fileName, reason));
        }
        data = std::make_shared<TemplateData>(fileName, *json);
    }
    return data;
}

std::string UITemplateManager::getTemplateJson(std::string_view libName, std::string_view templateName) {
    if (!hasTemplateJson(libName, templateName)) {
        throw std::runtime_error(fmt::format("Library {} doesn't have template with name {}", libName, templateName));
    }
    return library(libName).files->getText(templateName);
}

bool UITemplateManager::hasTemplateJson(std::string_view libName, std::string_view templateName) {
    return library(libName).files->hasFile(templateName);
}

std::vector<std::string> UITemplateManager::getTemplateLibFilesList(std::string_view libName) {
    // Asking hasLib() first avoids the throw in library().
    return hasLib(libName) ? library(libName).files->getFileList() : std::vector<std::string>();
}

}  // namespace game::ui
