#include "dev_scenarios/register.h"

#include "dev_scenarios/ads_menu/PeloraUIImpressionDataManager.h"
#include "dev_scenarios/ads_menu/PeloraUIManager.h"
#include "dev_scenarios/ads_menu/PeloraUIPrivacyDataManager.h"
#include "dev_scenarios/ads_menu/PeloraUISettingsManager.h"
#include "dev_scenarios/ads_menu/PeloraUIVersionLabel.h"
#include "dev_scenarios/ads_menu/SafeAreaPanel.h"
#include "dev_scenarios/ads_menu/UIDialogManager.h"
#include "dev_scenarios/ads_menu/UIToastManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUIBannerManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUICustomContentManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUIDAPManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUIInterstitialManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUIPrestitialManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUIRewardedManager.h"
#include "dev_scenarios/ads_menu/panels/PeloraUIRewardedMultipleAdSlotManager.h"
#include "dev_scenarios/harness/ViewGeneratorTest.h"
#include "dev_scenarios/tester/GameTester.h"

namespace dev_scenarios {

void RegisterDeveloperViews(engine::ComponentCatalogue& catalogue) {
    catalogue.Add<Tessaro::Engine::Common::Tester::GameTester>("GameTester");
    catalogue.Add<Tessaro::Test::PlayMode::PlayModeExtensions::ViewGeneratorTest>("ViewGeneratorTest");

    using namespace Vantor::Ads::Engine::DebugMenu;
    catalogue.Add<AdSlotUI>("AdSlotUI");
    catalogue.Add<BrandedHud>("BrandedHud");
    catalogue.Add<PeloraCell>("PeloraCell");
    catalogue.Add<PeloraCellList>("PeloraCellList");
    catalogue.Add<PeloraManager>("PeloraManager");
    catalogue.Add<PeloraUIBannerManager>("PeloraUIBannerManager");
    catalogue.Add<PeloraUICustomContentManager>("PeloraUICustomContentManager");
    catalogue.Add<PeloraUIDAPManager>("PeloraUIDAPManager");
    catalogue.Add<PeloraUIImpressionDataManager>("PeloraUIImpressionDataManager");
    catalogue.Add<PeloraUIInterstitialManager>("PeloraUIInterstitialManager");
    catalogue.Add<PeloraUIManager>("PeloraUIManager");
    catalogue.Add<PeloraUIPrestitialManager>("PeloraUIPrestitialManager");
    catalogue.Add<PeloraUIPrivacyDataManager>("PeloraUIPrivacyDataManager");
    catalogue.Add<PeloraUIRewardedManager>("PeloraUIRewardedManager");
    catalogue.Add<PeloraUIRewardedMultipleAdSlotManager>("PeloraUIRewardedMultipleAdSlotManager");
    catalogue.Add<PeloraUISettingsManager>("PeloraUISettingsManager");
    catalogue.Add<PeloraUIVersionLabel>("PeloraUIVersionLabel");
    catalogue.Add<SafeAreaPanel>("SafeAreaPanel");
    catalogue.Add<UIDialogManager>("UIDialogManager");
    catalogue.Add<UIToastManager>("UIToastManager");
}

}    // namespace dev_scenarios
