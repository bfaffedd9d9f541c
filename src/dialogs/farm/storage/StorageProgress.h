#pragma once

#include "ui/elements/UIProgressBar.h"

namespace game::dialogs {

/// The bar of the storage's places, from green to red. Its template is the component `storageProgress`. After each
/// build it shows the storage as it is.
class StorageProgress : public ui::UIProgressBarMultiColor {
public:
    /// "12 / 50"
    static std::string countText();
    void update(bool animated);

private:
    void onUIInitialized() override;
    void onTemplateChanged() override {
        UIProgressBarMultiColor::onTemplateChanged();
        update(false);
    }
};

}  // namespace game::dialogs
