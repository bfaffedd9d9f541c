#pragma once

#include <map>
#include <string>

#include "assets/libraries/IAssetWrapper.h"
#include "platform/context/AppContext.h"
#include "ui/templates/TemplateData.h"

namespace game::ui {

/// The libraries of templates. Each template is parsed once, when it is first asked for.
class UITemplateManager : public Object {
public:
    static UITemplateManager& getInstance() { return context::AppContext::getOrAdd<UITemplateManager>(); }

    /// Throws std::logic_error for a name that is taken.
    void registerTemplateLibAsset(const Ref<assets::IAssetWrapper>& wrapper, const std::string& libName);
    bool hasLib(std::string_view libName) const { return _libraries.contains(libName); }

    /// The name may lack its ".json". Throws when the library or the file is missing, or the file is no template.
    Ref<const TemplateData> getTemplateData(std::string_view libName, std::string_view templateName);

    // These take the whole name of a file.
    std::string getTemplateJson(std::string_view libName, std::string_view templateName);
    bool hasTemplateJson(std::string_view libName, std::string_view templateName);
    /// Empty for a library that isn't registered.
    std::vector<std::string> getTemplateLibFilesList(std::string_view libName);

private:
    struct Library {
        Ref<assets::IAssetWrapper> files;
        std::map<std::string, Ref<const TemplateData>> templates;
    };

    Library& library(std::string_view libName);

    std::map<std::string, Library, std::less<>> _libraries;
};

}  // namespace game::ui
