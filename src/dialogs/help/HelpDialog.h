#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Introduces a mechanic with a moving picture and a sentence. It closes by its button, or when the picture has played
/// three times, and then calls its callback.
class HelpDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void close() override;

private:
    struct Layer {
        Ref<animation::SkeletalAnimationClip> clip;
        std::string_view animation;
    };

    void initialize() override;
    void addLayer(std::string_view library, const std::string& armature, std::string_view animation);
    void play();
    void onPlayComplete();
    void onContinueClick(display::Event& event);
    void finish(std::string_view type);

    /// The mechanic's animation, and a booster's hand over it.
    std::vector<Layer> _layers;
    int _playsLeft = 3;

    DisplayObjectContainer* _block3 = nullptr;
    DisplayObjectContainer* _block5 = nullptr;
    display::TextField* _tfText3 = nullptr;
    display::TextField* _tfText5 = nullptr;
    ui::UIButton* _continue3 = nullptr;
    ui::UIButton* _continue5 = nullptr;
    DisplayObjectContainer* _container = nullptr;
};

}  // namespace game::dialogs
