#include "app/program/ClientProgram.h"

#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <optional>
#include <stdexcept>
#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "app/startup/Steps.h"
#include "app/startup/Views.h"
#include "engine/assets/deployment.h"
#include "engine/assets/home_folder.h"
#include "engine/async/main_thread.h"
#include "engine/async/pool.h"
#include "engine/base/errors.h"
#include "engine/device/application.h"
#include "engine/device/crash_note.h"
#include "engine/device/device.h"
#include "engine/device/message_box.h"
#include "engine/device/phone.h"
#include "engine/device/program.h"
#include "engine/frame.h"
#include "engine/input/script.h"
#include "engine/render/surface.h"
#include "engine/scene/scenes.h"
#include "engine/storage/files.h"
#include "engine/storage/folder_claim.h"
#include "engine/texts/texts.h"
#include "server_link/models/BuildInfo.h"
#include "shell/logging/ILoggingSystem.h"
#include "shell/utils/Util.h"

namespace Tessaro {

static constexpr const char* ClientOptionsHelp =
    R"(    --deployment FILE   addresses, ids and keys, over those of assets/resources/deployment.json
    --profile FOLDER    for all that the client stores
    --script FILE       does with the pointer what the file says (src/engine/input/script.h)
    --size 2400x1080    of the window or the picture
)";
static engine::FolderClaim profileClaim;
static bool showsFailureInBox = false, ownsProfile = false;

// Why the profile can't be used. To install the game again, as after other failures, wouldn't help the player.
struct ProfileError : std::runtime_error {
    ProfileError(const std::string& reason, std::string advice)
        : std::runtime_error(reason), advice(std::move(advice)) {}
    std::string advice;
};

static void ReadSize(const std::string& text, int& width, int& height) {
    char rest;
    if (std::sscanf(text.c_str(), "%5dx%5d%c", &width, &height, &rest) != 2 || std::min(width, height) < 1 ||
        std::max(width, height) > engine::Texture::LargestSide)
        throw UsageError("a size reads as 1920x1080");
}

void ClientOptions::Read(const std::string& option, Arguments& arguments) {
    if (option == "--deployment") deployment = arguments.Path();
    else if (option == "--profile") profile = arguments.Path();
    else if (option == "--script") script = arguments.Path();
    else if (option == "--size") ReadSize(arguments.Value(), width, height);
    else if (option.starts_with("-") || !address.empty()) throw UsageError("unknown: " + option + "; see --help");
    else address = option;
}

// If the display is lost, its library calls exit() in the middle of a frame. That destroys thread-local objects first:
// this one then ends the process, before globals are destroyed that the client still uses.
struct ExitGuard {
    bool mayExit = false;
    ~ExitGuard() {
        if (!mayExit) std::_Exit(EXIT_FAILURE);
    }
};

// Where stdin, stdout or stderr is closed, the first file or socket would take its number, and get what is printed.
static void OpenStandardFiles() {
    int file;
    do file = ::open("/dev/null", O_RDWR);
    while (file >= 0 && file <= STDERR_FILENO);
    ::close(file);
}

void ShowFailureInBox() { showsFailureInBox = true; }

static std::string TextForPlayer(const std::exception& error) {
    if (const auto* known = dynamic_cast<const ProfileError*>(&error)) return known->advice;
    std::string advice = engine::texts.TextOrEmpty("client_cannot_run");
    if (advice.empty()) advice = "Okey çalışamıyor. Oyunu yeniden kurmayı dene.";    // the texts are what is missing
    return advice + "\n\n" + error.what();
}

// The exception being handled. It may have come before the client made its log.
static void LogFailure() {
    if (!Logger::GetLogger() && ownsProfile) StartLog(engine::files::DataDirectory());
    const engine::ErrorDetails error = engine::Describe(std::current_exception());
    Logger::Error("[RunMain]: ended by {0}\n{1}", engine::ToText(error), error.trace);
    if (const auto log = Logger::GetLogger()) log->Terminate();    // writes it now, as what follows may hang
}

int RunMain(int count, char** words, const char* usage, const std::function<void(Arguments&)>& run) {
    const std::vector<std::string> given(words + 1, words + count);
    if (given == std::vector<std::string>{"--help"}) {
        std::printf("%s%s", usage, ClientOptionsHelp);
        return 0;
    }
#ifdef __GLIBC__
    ::mallopt(M_MMAP_THRESHOLD, 128 * 1024);    // or it grows, and the memory of large pictures is never given back
#endif
    OpenStandardFiles();
    thread_local ExitGuard exitGuard;
    int exitCode = 0;
    std::string textForPlayer;
    try {
        Arguments arguments(given);
        run(arguments);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        LogFailure();
        exitCode = dynamic_cast<const UsageError*>(&error) ? 2 : 1;
        if (showsFailureInBox) textForPlayer = TextForPlayer(error);
    }
    engine::scenes.Clear();
    engine::mainThread.DropPosted();    // posted actions would never run, and may keep a context alive
    engine::CloseSurface();
    if (!textForPlayer.empty()) engine::ShowMessageBox("Okey", textForPlayer);
    // Threads that still run use the globals, so these must not be destroyed.
    if (!engine::ClosePool() || !engine::files::FinishFlushes()) {
        std::fflush(nullptr);
        std::quick_exit(exitCode);
    }
    exitGuard.mayExit = true;
    return exitCode;
}

// Without what the profile holds the player would be a newcomer.
[[noreturn]] static void FailToRead(const std::string& folder, const engine::FileError& error) {
    const bool isClosed = error.kind == engine::FileError::Kind::Access;
    throw ProfileError(error.what(), isClosed ? Util::Localized("profile_is_closed", folder)
                                              : Util::Localized("profile_is_unreadable") + "\n\n" + error.what());
}

static void SetProfile(const std::string& folder) {
    try {
        engine::files::SetDataDirectory(folder);
    } catch (const engine::FileError& error) { FailToRead(folder, error); }
    engine::KeepCrashNote(engine::files::DataDirectory(), BuildInfo::VersionAndNumber());
}

static void CheckFiles(const std::string& folder) try {
    for (const char* name : {"/secrets.key", "/preferences", "/playerData.dot"})
        if (engine::files::FileExists(folder + name)) engine::files::ReadText(folder + name);
} catch (const engine::FileError& error) { FailToRead(folder, error); }

static void ApplyDeployment(const std::string& file) {
    try {
        engine::OverrideDeployment(file);
    } catch (const std::exception& error) { throw UsageError("--deployment " + file + ": " + error.what()); }
}

void PrepareClient(const ClientOptions& options) {
    engine::EnterHomeFolder();
    if (!options.deployment.empty()) ApplyDeployment(options.deployment);
    if (!options.profile.empty()) SetProfile(options.profile);
    engine::device.productName = "Okey";
    engine::device.productVersion = BuildInfo::Version();
    engine::application.launchAddress = options.address;
    engine::RegisterPhoneClasses();
    RegisterViews();
}

bool UseOwnProfile(const ClientOptions& options, std::string_view program) {
    if (options.profile.empty()) SetProfile(engine::files::UserDirectory(program));
    const std::string profile = engine::files::DataDirectory();
    if (profile.empty()) return true;
    using Outcome = engine::FolderClaim::Outcome;
    const Outcome outcome = profileClaim.Take(profile, options.address);
    if (outcome == Outcome::Unanswered)
        throw ProfileError("another client has the profile, and doesn't answer",
                           Util::Localized("client_does_not_answer"));
    if (outcome == Outcome::Elsewhere)
        throw ProfileError("a client on another screen or computer has the profile",
                           Util::Localized("client_is_elsewhere"));
    if (outcome == Outcome::HandedOver) return false;
    ownsProfile = true;
    CheckFiles(profile);
    return true;
}

void OpenClientWindow(const ClientOptions& options) {
    engine::KeepInstalledFiles();
    engine::OpenWindow("Okey", options.width, options.height, "assets/art/tiles/fake_okey.svg");
}

void RunClientWindow(const ClientOptions& options) {
    std::optional<engine::InputScript> script;
    if (!options.script.empty()) script.emplace(options.script);
    engine::RunWindow([&] {
        // Whoever starts a newer version gets that: it waits for the profile, as its message stays unread.
        while (profileClaim.HasMessage()) {
            if (engine::IsProgramReplaced()) return engine::application.Quit();
            const std::string address = profileClaim.NextMessage().value_or("");
            engine::BringWindowToFront();
            if (!address.empty()) engine::application.OpenDeepLink(address);
        }
        if (script && !script->Step()) script.reset();
    });
    profileClaim.StopListening();
    engine::application.End();
    engine::application.ThrowFailure();
}

}    // namespace Tessaro
