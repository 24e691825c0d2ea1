#pragma once
#include "core_runtime/dispatch/OrvikDependencyCoreUtil.h"
#include "core_runtime/tasks/OrvikDependencyCoreTasks.h"

namespace Vantor::Core::Net {

// Web requests, network status and connections; the web client sends nothing.
class OrvikDependencyCoreNet
    : public Orvik::Dependency<Tasks::OrvikDependencyCoreTasks, Util::OrvikDependencyCoreUtil> {
public:
    void Init(Orvik::Builder& builder) override;
};

// The same services, with requests that reach their servers.
class OrvikDependencyCoreNetPlatform : public Orvik::Dependency<Util::OrvikDependencyCoreUtil, OrvikDependencyCoreNet> {
public:
    void Init(Orvik::Builder& builder) override;
};

}    // namespace Vantor::Core::Net
