/*
 * Adds to the whole-client fixture the paths of the message popup and the two roots of the lobby,
 * which tests pass to narrow a search.
 */
#pragma once
#include "server_link/models/UserModel.h"
#include "shell/utils/Util.h"
#include "tests/support/client/whole_client_fixture.h"

namespace tests {

using namespace Tessaro;
using Util::Localized;

class HomeTest : public WholeClientTest {
protected:
    static constexpr char Message[] = "BasicPopupView/Popup/Message/Text";
    static constexpr char Left[] = "BasicPopupView/Popup/Buttons/Left", Right[] = "BasicPopupView/Popup/Buttons/Right";

    // Looked up anew at each call, since a change of screen can replace the node.
    static const Node* Home() { return &TheOnly("MainView"); }
    static const Node* Hud() { return &TheOnly("HudView"); }
};

}    // namespace tests
