/*
 * Sends the steps of one kind of ad as analytics events that share a counter and a kingdom.
 */
#include "ads/game/pelora/AdTracker.h"

#include "server_link/models/UserModel.h"

namespace Tessaro {

AdTracker::AdTracker(IServiceLocator& locator, std::string kingdom)
    : _trackService(locator.Require<ITrackService>())
    , _userModel(locator.Require<UserModel>())
    , _kingdom(std::move(kingdom)) {}

// A given genus replaces the player's, which is how an impression puts its revenue there. The
// player's is read at each call, so a change shows at once.
void AdTracker::Track(const Step& step) const {
    _trackService->Track({.Counter = "ad_monetization",
                          .Kingdom = _kingdom,
                          .Phylum = step.Phylum,
                          .Class = step.Class,
                          .Family = step.Family,
                          .Genus = step.Genus.value_or(_userModel->Genus()),
                          .Value = step.Value,
                          .Attribute = step.Attribute});
}

}    // namespace Tessaro
