#pragma once
#include "core_runtime/container/Orvik.h"

namespace Vantor::Core::Util {

// The dispatcher with its heartbeat, preferences, and the application's lifecycle.
class OrvikDependencyCoreUtil : public Orvik::Dependency<> {
public:
    void Init(Orvik::Builder& builder) override;
};

// The same services on the main thread, with preferences that last.
class OrvikDependencyCoreUtilPlatform : public Orvik::Dependency<OrvikDependencyCoreUtil> {
public:
    void Init(Orvik::Builder& builder) override;
};

}    // namespace Vantor::Core::Util
