#pragma once

#include <string>

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"

namespace game::widgets {

/// The base of the buttons that are shown for as long as an offer of the server runs. It counts down to the offer's end
/// in "tfTimer", hides itself then, and looks again at every update of the user. Its pictures depend on the offer, and
/// are loaded from the resource server.
class OfferButton : public ui::UIButton {
protected:
    void onUIInitialized() override;
    void onDesrtoying() override;

    virtual bool isOffered() const = 0;
    /// Server time in milliseconds; 0 or less for an offer without end.
    virtual double expires() const = 0;
    /// The path of the pictures, without its end "Up.png" or "Over.png".
    virtual std::string getImagesPath() const = 0;
    /// Called once a second while the offer counts down, and after each update of the user.
    virtual void updateTime(float milliseconds);

    display::TextField* _tfTimer = nullptr;
    DisplayObjectContainer* _iconUp = nullptr;
    DisplayObjectContainer* _iconOver = nullptr;

private:
    void updateUserHandler(events::Event& /*event*/) { updateTime(0); }
    void loadImages();

    std::string _loadedPath;
    Hold _listening;
    Hold _ticking;
};

}  // namespace game::widgets
