/*
 * Declares the steps for the log, preferences, crash reports, timing, screens and audio. Steps.h
 * declares the same functions, so a changed signature must be changed in both.
 */
#pragma once
#include "engine/base/event.h"
#include "shell/locator/IServiceLocator.h"

// The steps of the start that build the shell's services.
namespace Tessaro {

void CreateLogger(IServiceLocator& locator);
// Call after CreateLogger: it may log the uid of the last sign-in.
void CreatePreferences(IServiceLocator& locator);
void CreateTimingManager(IServiceLocator& locator);
[[nodiscard]] engine::Subscription CreateCrashReportService(IServiceLocator& locator);    // to the log
void CreateLocalizationController(IServiceLocator& locator);
void SetApplicationEventHandler(IServiceLocator& locator);
void CreateTransitionManager(IServiceLocator& locator);
void CreateEventExecutor(IServiceLocator& locator);
void CreateThreadDispatcher(IServiceLocator& locator);
void CreateFpsLogger(IServiceLocator& locator);
void CreateAudioController(IServiceLocator& locator);
void CreateAutoDisplayService(IServiceLocator& locator);

}    // namespace Tessaro
