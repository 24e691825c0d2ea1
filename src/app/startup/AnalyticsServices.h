#pragma once
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build what counts and reports.
namespace Tessaro {

void CreateLocalTracker(IServiceLocator& locator);
void CreateSumoLogicService(IServiceLocator& locator);
void CreateAnalyticsService(IServiceLocator& locator);
void CreateMarketingAnalyticsService(IServiceLocator& locator);

}    // namespace Tessaro
