/*
 * Fills the one registry engine::components, first with the engine's own components and then with
 * those of each feature folder, and registers the text icons last.
 */
#include "app/startup/Views.h"

#include "ads/game/register.h"
#include "engine/register.h"
#include "lobby/register.h"
#include "shell/register.h"
#include "shell/utils/TextIcons.h"
#include "social/register.h"
#include "store/register.h"
#include "table/register.h"
#include "web_api/register.h"

void RegisterViews() {
    engine::RegisterEngine(engine::components);
    Tessaro::RegisterShell(engine::components);
    Tessaro::RegisterAds(engine::components);
    Tessaro::RegisterLobby(engine::components);
    Tessaro::RegisterSocial(engine::components);
    Tessaro::RegisterStore(engine::components);
    Tessaro::RegisterTable(engine::components);
    Tessaro::RegisterWebApi(engine::components);
    // Icons take no registry argument, as they are registered apart from the components.
    Tessaro::TextIcons::Register();
}
