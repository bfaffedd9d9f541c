#pragma once

#include "assets/CoreLoader.h"

namespace game::assets {

/// Adds the farm's libraries to CoreLoader.
class DovizudivCoreLoader : public CoreLoader {
public:
    /// The library with the farm's armatures.
    static constexpr const char* META_COMMON = "metaCommon";

    /// Throws std::bad_cast unless this class is the application's loader.
    static DovizudivCoreLoader& instance() { return dynamic_cast<DovizudivCoreLoader&>(*getInstance()); }

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void loadCommonData() override;

    void loadMetagameData();
    /// Loads one of the farm's backgrounds.
    void loadMetaBackHD(const std::string& name);

    void loadMetaSound();
    void unloadMetaSound();
    bool metaSoundReady() const { return _metaSoundReady; }

    // Paths of pictures that are loaded individually.

    static std::string getIconUrl(std::string_view icon);
    static std::string getSmallIconUrl(std::string_view icon);
    static std::string getSmallIconLockedUrl(std::string_view icon);
    static std::string getTinyIconUrl(std::string_view icon);
    static std::string getMarketIcon(std::string_view icon);
    static std::string getCollectionIcon(std::string_view icon);
    static std::string getCommonIcon(std::string_view icon);
    static std::string getLootboxIcon(std::string_view icon);
    /// Rewards have icons of their own, which aren't loaded.
    static std::string getTaskIcon(std::string_view icon, bool isOfReward);
    static std::string getBuildingStyleIcon(std::string_view iconName);
    /// Only icons of the type "resource" have sizes: 0 medium, 1 small, 2 tiny.
    static std::string getEntityIcon(std::string_view type, std::string_view icon, int size);

private:
    bool _metaSoundReady = false;
};

}  // namespace game::assets
