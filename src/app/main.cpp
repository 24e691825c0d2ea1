#include <algorithm>
#include <cstdio>

#include "app/program/ClientProgram.h"
#include "app/startup/MainScene.h"
#include "engine/assets/deployment.h"
#include "engine/base/format.h"
#include "engine/base/regex.h"
#include "engine/base/text.h"
#include "server_link/models/BuildInfo.h"
#include "shell/utils/Constants.h"

using namespace Tessaro;

static constexpr const char* Usage =
    R"(okey [ADDRESS]          the client, as if opened by a link to ADDRESS
    --write-deployment FILE    only writes what it goes by there, for a package, after a look at it
)";

// The secrets that everybody can read in the example, and the pages to which the client leads players.
static constexpr std::string_view MustChange[] = {"EncryptionKey", "LoginSalt", "AndroidStoreUrl", "CorvaneTosUrl",
                                                  "CustomerServiceUrl"};

static void ListUnchanged(const std::vector<std::string>& names) {
    std::vector<std::string> urgent, rest;
    for (const std::string& name : names)
        (std::ranges::find(MustChange, name) == std::end(MustChange) ? rest : urgent).push_back(name);
    if (!urgent.empty())
        std::fprintf(stderr, "Change these before players get it: %s\n", engine::Join(urgent, ", ").c_str());
    if (!rest.empty()) std::fprintf(stderr, "Still as in the example, too: %s\n", engine::Join(rest, ", ").c_str());
}

// apt and the servers compare versions, and agree only on numbers with dots.
static void CheckBuild() {
    static const engine::Regex numbers(R"(^\d+(\.\d+)*\z)");
    if (!numbers.Matches(BuildInfo::Version()) || BuildInfo::BuildNumber() <= 0)
        throw UsageError(engine::Format("buildConfig.json needs a BuildVersion like \"1.2.3\" and a BuildNumber like "
                                        "\"45\", but the client reads \"{0}\" and {1} in it",
                                        BuildInfo::Version(), BuildInfo::BuildNumber()));
}

// Fails for settings with which players couldn't sign in or update, or their friends follow an invitation.
static void WriteDeployment(const std::string& file) {
    constexpr std::size_t keySize = 8;
    CheckBuild();
    if (Constants::EncryptionKey().size() != keySize) throw UsageError("EncryptionKey must have 8 characters");
    if (Constants::ProdWebServerBaseUrl().empty())
        throw UsageError("ProdWebServerBaseUrl, where players sign in, can't be empty");
    if (Constants::AndroidStoreUrl().empty())
        throw UsageError("AndroidStoreUrl, where invitations lead, can't be empty");
    const std::vector<std::string> unchanged = engine::SaveDeployment(file);
    if (std::ranges::find(unchanged, "ProdWebServerBaseUrl") != unchanged.end())
        throw UsageError("ProdWebServerBaseUrl, where players sign in, is still the example's");
    ListUnchanged(unchanged);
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
