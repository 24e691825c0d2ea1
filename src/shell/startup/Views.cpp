#include "shell/startup/Views.h"

#include "engine/audio/register.h"
#include "engine/input/register.h"
#include "engine/motion/register.h"
#include "engine/render/register.h"
#include "engine/ui/register.h"
#include "lobby/register.h"
#include "shell/register.h"
#include "shell/samples.h"
#include "social/register.h"
#include "store/register.h"
#include "store/samples.h"
#include "table/chat/samples.h"
#include "table/register.h"
#include "table/samples.h"
#include "table/screen/samples.h"

void RegisterViews() {
    engine::RegisterAudio(engine::components);
    engine::RegisterMotion(engine::components);
    engine::RegisterRender(engine::components);
    engine::RegisterInput(engine::components);
    engine::RegisterUi(engine::components);
    Tessaro::RegisterShell(engine::components);
    Tessaro::RegisterLobby(engine::components);
    Tessaro::RegisterSocial(engine::components);
    Tessaro::RegisterStore(engine::components);
    Tessaro::RegisterTable(engine::components);
    Tessaro::AddSeatAndChatSamples(engine::viewSamples);
    Tessaro::AddShellSamples(engine::viewSamples);
    Tessaro::AddStoreSamples(engine::viewSamples);
    Tessaro::AddTableSamples(engine::viewSamples);
    Tessaro::AddTableScreenSamples(engine::viewSamples);
}
