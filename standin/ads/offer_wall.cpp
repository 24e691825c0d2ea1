/*
 * Acts as the offer wall's SDK: the client sets a listener, connects, creates placements by name,
 * requests content and shows it. A placement becomes ready through RequestContent and
 * SendLateContent, and showing it uses that readiness up. Pressing an offer marks it done and
 * raises Earned, from which TellBackend can carry the reward to the backend as a signed form.
 * Without a listener, notifications are dropped.
 */
#include "standin/ads/offer_wall.h"

#include "engine/assets/deployment.h"
#include "engine/net/http.h"
#include "shell/utils/Util.h"
#include "standin/wire/digests.h"

namespace standin {

namespace {

struct PracticeOffer {
    const char* row;
    std::int64_t chips, diamonds;
};
// Each row has both amounts, but one placement pays only one of them.
constexpr PracticeOffer PracticeOffers[] = {{"Survey", 5'000, 5}, {"Puzzle", 20'000, 20}, {"Recipe", 2'500, 2}};

}    // namespace

OfferWall::OfferWall(OfferWallScript script) : script(script) {
    _native.AddClass("Tapjoy",
                     {
                         {"setListener", [this](engine::NativeLink listener) { _listener = std::move(listener); }},
                         {"connect", [this](const std::string&) { Connect(); }},
                         {"isConnected", [this] { return _isConnected; }},
                         {"setUserId", [this](const std::string& userId) { SetUserId(userId); }},
                         {"createPlacement", [this](const std::string& name) { return CreatePlacement(name); }},
                     });
}

void OfferWall::Connect() {
    // No notification is sent, and _isConnected keeps its earlier value.
    if (script.connection == OfferWallScript::Connection::NeverAnswers) return;
    _isConnected = script.connection == OfferWallScript::Connection::Succeeds;
    Notify(_isConnected ? "onConnectSuccess" : "onConnectFailure");
}

void OfferWall::SetUserId(const std::string& userId) {
    if (script.refusesUserId) return Notify("onSetUserIdFailure", std::string("refused"));
    _userId = userId;
    Notify("onSetUserIdSuccess");
}

// A second placement of the same name replaces the first in the map, and later notifications carry
// the new link. Readiness belongs to the name, so it passes to the new object.
engine::NativeLink OfferWall::CreatePlacement(const std::string& name) {
    return _placements[name] = _native.Make({
               {"name", [name] { return name; }},
               {"isContentReady", [this, name] { return _readyPlacements.contains(name); }},
               {"requestContent", [this, name] { RequestContent(name); }},
               {"showContent", [this, name] { ShowContent(name); }},
           });
}

void OfferWall::RequestContent(const std::string& name) {
    _latePlacements.insert(name);
    if (script.hasContent) SendLateContent();
}

void OfferWall::SendLateContent() {
    // The exchange empties the set before the walk, so a request is answered once. Two requests
    // for one name before that count as one.
    for (const std::string& name : std::exchange(_latePlacements, {})) {
        _readyPlacements.insert(name);
        Notify("onContentReady", _placements.at(name));
    }
}

void OfferWall::ShowContent(const std::string& name) {
    // erase returns 0 for a placement that isn't ready, and nothing is shown. Otherwise the
    // readiness is spent, and the next show needs a new request.
    if (!_readyPlacements.erase(name)) return;
    _screen = std::make_unique<PracticeScreen>("PracticeWall");
    _screen->TakeBackKey();
    _screen->OnPress("SafeArea/Close", [this, name] {
        _screen.reset();
        Notify("onContentDismiss", _placements.at(name));
    });
    // Only this name pays chips; every other one pays diamonds. "Survey" thus earns 5000 chips and
    // 0 diamonds here, and 0 chips and 5 diamonds elsewhere.
    const bool paysChips = name == "ChipsOfferWall";
    for (const auto& [row, chips, diamonds] : PracticeOffers)
        OfferRow(name, std::string("Offers/") + row, {_userId, paysChips ? chips : 0, paysChips ? 0 : diamonds});
    Notify("onContentShow", _placements.at(name));
}

void OfferWall::OfferRow(const std::string& name, const std::string& row, const Reward& reward) {
    using Tessaro::Util::Localized, Tessaro::Util::NumberToString;
    _screen->SetText(row + "/Reward", reward.chips > 0
                                          ? Localized("practice_wall_chips", NumberToString(reward.chips))
                                          : Localized("practice_wall_diamonds", NumberToString(reward.diamonds)));
    // For user "7" this gives "7/ChipsOfferWall/Offers/Survey", so the same row can still be done
    // by another player or in another placement.
    const std::string offer = reward.userId + "/" + name + "/" + row;
    const auto showState = [this, row, offer] {
        _screen->At(row + "/Complete").SetActive(!_doneOffers.contains(offer));
        _screen->At(row + "/Done").SetActive(_doneOffers.contains(offer));
    };
    showState();
    // The offer is marked done and its button hidden before Earned is raised, so subscribers
    // already find it finished.
    _screen->OnPress(row + "/Complete", [this, offer, reward, showState] {
        _doneOffers.insert(offer);
        showState();
        Earned.Raise(reward);
    });
}

void TellBackend(const OfferWall::Reward& reward) {
    const std::string chips = std::to_string(reward.chips), diamonds = std::to_string(reward.diamonds);
    const std::string key = engine::DeploymentValue("TapJoySdkKey");
    engine::HttpRequest request("POST", engine::DeploymentValue("ProdWebServerBaseUrl") + "/tapjoy/reward");
    request.AllowPlainHttp();
    // The hash covers user, chips, diamonds and key in this order, such as "7/5000/0/" followed by
    // the key. RewardOffer rebuilds the same text, so the two must change together.
    request.SetForm({{"user", reward.userId},
                     {"chips", chips},
                     {"diamonds", diamonds},
                     {"hash", Md5Hex(reward.userId + "/" + chips + "/" + diamonds + "/" + key)}});
    engine::ReportIfFails(request.Send());
}

}    // namespace standin
