#include <algorithm>
#include <cstdio>

#include "app/program/ClientProgram.h"
#include "app/startup/MainScene.h"
#include "engine/assets/deployment.h"
#include "engine/base/text.h"
#include "engine/net/reachability.h"
#include "shell/utils/Constants.h"

using namespace Tessaro;

static constexpr const char* Usage =
    R"(okey [ADDRESS]          the client, as if opened by a link to ADDRESS
    --write-deployment FILE    only writes what it goes by there, for a package, after a look at it
)";

// Fails for settings with which players couldn't sign in, or their friends follow an invitation.
static void WriteDeployment(const std::string& file) {
    constexpr std::size_t keySize = 8;
    if (Constants::EncryptionKey().size() != keySize) throw UsageError("EncryptionKey must have 8 characters");
    if (const auto url = Constants::ProdWebServerBaseUrl(); !url.starts_with("https://") && !engine::IsLoopbackUrl(url))
        throw UsageError("ProdWebServerBaseUrl, where players sign in, must begin with https://");
    if (Constants::AndroidStoreUrl().empty())
        throw UsageError("AndroidStoreUrl, where invitations lead, can't be empty");
    const std::vector<std::string> unchanged = engine::SaveDeployment(file);
    if (std::ranges::find(unchanged, "ProdWebServerBaseUrl") != unchanged.end())
        throw UsageError("ProdWebServerBaseUrl, where players sign in, is still the example's");
    if (!unchanged.empty())
        std::fprintf(stderr, "Still as in the example: %s\n", engine::Join(unchanged, ", ").c_str());
}

static void RunClient(Arguments& arguments) {
    ClientOptions options;
    std::string deploymentFile;
    while (!arguments.AtEnd())
        if (const std::string& option = arguments.NextOption(); option == "--write-deployment")
            deploymentFile = arguments.Path();
        else options.Read(option, arguments);
    if (deploymentFile.empty()) ShowFailureInBox();
    PrepareClient(options);
    if (!deploymentFile.empty()) return WriteDeployment(deploymentFile);
    if (!UseOwnProfile(options)) return;
    OpenClientWindow(options);
    StartClient();
    RunClientWindow(options);
}

int main(int count, char** words) { return RunMain(count, words, Usage, RunClient); }
