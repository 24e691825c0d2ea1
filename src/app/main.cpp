#include "app/program/ClientProgram.h"
#include "app/startup/MainScene.h"

using namespace Tessaro;

static constexpr const char* Usage = "okey [ADDRESS]          the client, as if opened by a link to ADDRESS\n";

static void RunClient(Arguments& arguments) {
    ClientOptions options;
    while (!arguments.AtEnd()) options.Read(arguments.NextOption(), arguments);
    PrepareClient(options);
    if (!UseOwnProfile(options)) return;
    OpenClientWindow(options);
    StartClient();
    RunClientWindow(options);
}

int main(int count, char** words) { return RunMain(count, words, Usage, RunClient); }
