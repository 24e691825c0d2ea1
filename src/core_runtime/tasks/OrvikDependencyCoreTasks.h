#pragma once
#include "core_runtime/dispatch/OrvikDependencyCoreUtil.h"

namespace Vantor::Core::Tasks {

// Makes delays and time-outs end on the container's dispatcher, as long as that lives.
class OrvikDependencyCoreTasks : public Orvik::Dependency<Util::OrvikDependencyCoreUtil> {
public:
    void Init(Orvik::Builder& builder) override;
};

}    // namespace Vantor::Core::Tasks
