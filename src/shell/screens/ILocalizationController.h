/*
 * Adds no calls to IDisposable: it is a type of its own by which the service can be held and
 * disposed.
 */
#pragma once
#include "shell/locator/IServiceLocator.h"

namespace Tessaro {

struct ILocalizationController : IDisposable {};

}    // namespace Tessaro
