#include "app/startup/Views.h"

#include "ads/game/register.h"
#include "engine/audio/register.h"
#include "engine/input/register.h"
#include "engine/motion/register.h"
#include "engine/render/register.h"
#include "engine/ui/register.h"
#include "lobby/register.h"
#include "shell/register.h"
#include "shell/utils/TextIcons.h"
#include "social/register.h"
#include "store/register.h"
#include "table/register.h"
#include "web_api/register.h"

void RegisterViews() {
    engine::RegisterAudio(engine::components);
    engine::RegisterMotion(engine::components);
    engine::RegisterRender(engine::components);
    engine::RegisterInput(engine::components);
    engine::RegisterUi(engine::components);
    Tessaro::RegisterShell(engine::components);
    Tessaro::RegisterAds(engine::components);
    Tessaro::RegisterLobby(engine::components);
    Tessaro::RegisterSocial(engine::components);
    Tessaro::RegisterStore(engine::components);
    Tessaro::RegisterTable(engine::components);
    Tessaro::RegisterWebApi(engine::components);
    Tessaro::TextIcons::Register();
}
