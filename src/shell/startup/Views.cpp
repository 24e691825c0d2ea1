#include "shell/startup/Views.h"

#include "engine/render/register.h"
#include "engine/ui/register.h"

void RegisterViews() {
    engine::RegisterRender(engine::components);
    engine::RegisterUi(engine::components);
}
