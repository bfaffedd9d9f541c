#pragma once

#include <optional>

#include "assets/ResourcesConfig.h"
#include "services/text/CountyHelper.h"
#include "shell/config/PlatformInfo.h"

namespace game::shell {

/// The start parameters: what the server sent about the player and the game at the last login, or what came with the
/// game. Where one is missing, texts are empty, numbers 0 and flags off.
class ApplicationConfig : public assets::ResourcesConfig {
public:
    static ApplicationConfig& getInstance() { return static_cast<ApplicationConfig&>(ResourcesConfig::getInstance()); }

    /// Replaces all parameters. Throws std::invalid_argument, after applying them, for an unknown "appType".
    void init(const Value& config);
    /// The run type that start parameters are for: a name in PlatformInfo, unless they are damaged.
    static std::string runTypeOf(const Value& parameters);
    /// The raw parameters, shared with code that looks up its own.
    const Value& config() const override { return _config; }

    const Value& getParameter(std::string_view name) const { return _config[name]; }
    /// True for the boolean true and for the text "true", in any letter case.
    bool getBoolParameter(std::string_view name) const { return isTrue(getParameter(name)); }
    void updateParameterValue(std::string_view name, const Value& newValue);

    /// Keeps an administrator out of the leaderboard's rewards, unless the preference was set by hand.
    void disableLiderboardRawardForAdmins() const;

    // What kind of game this is.

    bool isMobile() const override { return PlatformInfo::getAppType() == PlatformInfo::MOBILE; }
    bool isCanvas() const { return PlatformInfo::getAppType() == PlatformInfo::CANVAS; }
    bool isMobileCanvas() const { return PlatformInfo::getAppType() == PlatformInfo::MOBILE_CANVAS; }
    bool isMobileOrMobileCanvas() const { return isMobile() || isMobileCanvas(); }
    bool supportsPortrait = true;  ///< whether screens may use their portrait templates
    bool isAdmin() const { return getParameter("admin") == 1; }
    bool isEditor() const { return getParameter("isEditor") == 1; }
    std::string appName() const { return parameter("appName"); }
    std::string mode() const;  ///< the environment, such as "QA"

    /// The id under which the device's preferences are stored; nullopt if the server sent none.
    std::optional<std::string> appId() const;

    // The server.

    std::string apiHost() const { return parameter("apiHost"); }
    std::string token() const { return parameter("token"); }
    std::string version() const { return parameter("version"); }
    std::string staticVersion() const { return parameter("staticVersion"); }
    std::string serverVersion() const;  ///< "unknown" where it is missing
    bool forceUpdate() const { return getBoolParameter("forceUpdate"); }
    int actualBundleVersion() const;  ///< 1 where it is missing
    int seed() const { return number("seed"); }

    // The player.

    std::string userId() const { return parameter("userId"); }
    bool isRealUserId() const { return !userId().empty(); }
    std::string socialId() const { return parameter("socialId"); }
    void setSocialId(std::string_view id);
    /// The game account that the next start logs in to.
    void setAccount(std::string_view token, std::string_view network, std::string_view socialId);
    bool isSyncedWithFB() const { return !socialId().empty(); }
    bool sound() const { return getBoolParameter("sound"); }
    bool music() const { return getBoolParameter("music"); }
    bool firstSession() const { return getBoolParameter("firstSession"); }
    bool isPayedUser() const { return getBoolParameter("pu"); }
    bool appInstalled() const { return getBoolParameter("appInstalled"); }
    int played() const { return number("played"); }

    /// The player's A/B test group.
    int testAB() const { return configuredTestAB.value_or(number("testAB")); }
    std::optional<int> configuredTestAB;  ///< from the game's own configuration; overrides the parameter

    bool canChangeLanguage() const { return true; }
    std::string serverLang() const { return getParameter("lang").toText(); }
    /// Also saves the language for the next start, and loads its texts.
    void setServerLang(std::string_view lang);

    // Where the player came from.

    std::string referrer() const { return parameter("ref"); }
    std::string adCampaign() const { return parameter("ad_campaign"); }
    std::string network() const { return parameter("network"); }
    bool fromAppCenter() const { return getParameter("fb_source") == "appcenter"; }
    bool isSocialNetworkAllowed(std::string_view code) const;
    bool isSocialNetworkFacebookAllowedOnly() const;
    /// Decided by the player's country, or the device's language.
    bool isSNGCountry() const { return services::CountyHelper::isSNGCountry(parameter("userCountryCode")); }

    // What is offered.

    bool autostartLevelFromPreloader() const { return getBoolParameter("autostartLevelFromPreloader"); }
    int metaMapLoadPriority() const { return number("metaMapLoadPriority"); }
    int disableAutoStartPopup() const { return number("disableAutoStartPopup"); }
    bool statusOffer() const { return getBoolParameter("statusOffer"); }
    bool forceSD() const { return getBoolParameter("forceSD"); }
    bool isAdVideoEnabled() const { return getBoolParameter("advideoBanner"); }
    bool isAdPreFailVideoEnabled() const { return getBoolParameter("adPreFailVideoBanner"); }
    int cbBoosterAdLimitCount() const { return number("cbBoosterAdLimitCount"); }
    int cbBoosterAdViewedCount() const { return number("cbBoosterAdViewedCount"); }
    bool showPolicyDialog() const { return getBoolParameter("showPolicyDialog"); }
    int policyVersion() const { return number("policyVersion"); }
    /// Other games, by their names; null where there are none.
    Value relativeGames() const;

    bool hasAppStore() const { return getBoolParameter("adappStoreDownloadBanner"); }
    bool hasAmazon() const { return getBoolParameter("adamazonDownloadBanner"); }
    bool hasGooglePlay() const { return getBoolParameter("adgooglePlayDownloadBanner"); }
    bool hasMobileVersion() const { return hasAppStore() || hasAmazon() || hasGooglePlay(); }

    // Pages and addresses.

    std::string resources() const { return parameter("resources"); }
    std::string billingIconsUrl() const { return parameter("billingIconsUrl"); }
    std::string internalAnalyticsUrl() const { return parameter("internalAnalyticsUrl"); }
    std::string storyUrl() const { return parameter("storyUrl"); }
    std::string supportEmail() const { return parameter("supportEmail"); }
    std::string communityUrl() const { return parameter("communityUrl"); }
    std::string helpUrl() const { return parameter("helpUrl"); }
    std::string rateUrl() const { return parameter("rateUrl"); }
    std::string gameUrl() const;
    std::string privacyUrl() const { return parameter("privacyUrl"); }
    std::string termsUrl() const { return parameter("termsUrl"); }

    // Keys of the analytics.

    std::string analyticsSecretKey() const { return parameter("analyticsSecretKey"); }
    std::string analyticsGameKey() const { return parameter("analyticsGameKey"); }

private:
    static bool isTrue(const Value& parameter);
    int number(std::string_view name) const;

    Value _config;
};

}  // namespace game::shell
