#pragma once
#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core_runtime/storage/PlatformPreferences.h"
#include "payments/purchaser/InAppPurchaser.h"
#include "sdk_services/common/ServiceClient.h"
#include "standin/store/google_play.h"
#include "tests/support/fakes/kit_track_service.h"
#include "tests/support/fakes/purchase_server.h"
#include "tests/support/scene_fixture.h"

namespace tests {

using namespace Vantor::Payments::IAP;
using namespace Vantor::Payments::IAP::Impl;
using Lines = std::vector<std::string>;
using Outcome = standin::GooglePlay::Outcome;
using Channel = standin::GooglePlay::Channel;

// The real purchaser on real files, with a host that finishes what is completed and writes down every event.
class PurchaserTest : public SceneTest {
public:
    // The engine's store, which tells when it has written its file.
    struct WatchedPreferences : Vantor::Core::PlatformUtil::PlatformPreferences {
        std::function<void()> onSave;
        void SaveAndFlush() override {
            PlatformPreferences::SaveAndFlush();
            if (onSave) onSave();
        }
    };

    PurchaserTest();
    ~PurchaserTest() override;

    void UseStore(Store kind);    // one that the settings would never choose by themselves
    PurchaserParts Parts() const;
    void Start();    // and wait for the store's prices
    void Listen();
    void Kill();    // the process ends, and the next one finds only the files
    void SignIn();
    engine::Task<PlainResult> Buy(const std::string& productId = "chips");
    void BuyWith(Outcome outcome);
    std::string BuyAndCopyAnswer();    // of the store, which is on its way
    void WaitThroughRetries(int tries);
    Lines Heard();    // the events of the next second, and those before it that weren't asked for

    std::vector<PassthroughData> Records() const;
    Lines Counted(const std::string& event, const std::vector<const char*>& keys) const;    // the values, joined by "/"

    const std::shared_ptr<fakes::PurchaseServer> server = std::make_shared<fakes::PurchaseServer>();
    const std::shared_ptr<fakes::Catalog> catalog = std::make_shared<fakes::Catalog>();
    const std::shared_ptr<fakes::KitTrackService> track = std::make_shared<fakes::KitTrackService>();
    const std::shared_ptr<WatchedPreferences> preferences = std::make_shared<WatchedPreferences>();
    std::shared_ptr<InAppPurchaseSettings> settings = InAppPurchaseSettings::Builder().Build();
    std::shared_ptr<ServiceClientBase> client;
    std::optional<standin::GooglePlay> store;
    std::shared_ptr<InAppPurchaser> purchaser;

    bool finishes = true;
    Lines events, logTexts;
    std::vector<PurchaseCompleteEventArgs> completions;
    engine::Subscriptions subscriptions;
};

}    // namespace tests
