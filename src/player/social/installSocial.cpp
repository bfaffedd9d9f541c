#include "player/social/installSocial.h"

#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/UserRepository.h"
#include "player/social/facebook/StandInFacebook.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/mail/MailManager.h"
#include "player/social/odnoklassniki/StandInOdnoklassniki.h"
#include "player/social/posts/Postings.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/social/tops/LevelTopHelper.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

void installSocial(context::AppContext& context) {
    if (!context::AppContext::find<IFacebookSdk>()) {
        context.add<StandInFacebook, IFacebookSdk>();
    }
    if (!context::AppContext::find<IOdnoklassnikiSdk>()) {
        context.add<StandInOdnoklassniki, IOdnoklassnikiSdk>();
    }
    context.add<UserRepository>();
    context.add<SocialNetworkConnectManager>();
    context.add<GiftHelper>();
    context.add<MailManager>();
    context.add<Postings>();
    context.add<GameTopHelper>();
    context.add<LeaderboardTopHelper>();
    context.add<LevelTopHelper>();
    // Comes last, so that the network's client starts with the SDK ports and the services above
    // already in the context.
    SocialApi::getInstance().configure(shell::ApplicationConfig::getInstance().config());
}

}  // namespace game::player
