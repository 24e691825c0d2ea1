#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/device/program.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace {

namespace files = engine::files;
using testing::AllOf, testing::HasSubstr, testing::Not;

class Programs : public testing::Test {
protected:
    // In the test's own folder, far from the assets.
    engine::ProgramResult Run(const std::string& program, std::vector<std::string> arguments) const {
        arguments.insert(arguments.begin(), {"--chdir", folder.Path(), program});
        return engine::RunProgram("env", arguments);
    }

    // Whether the program, or one of our libraries that it loads, has such a name in it.
    bool Holds(const std::string& program, const char* name) const {
        std::vector<std::string> parts{program};
        std::istringstream loaded(engine::RunProgram("ldd", {program}).output);
        for (std::string word; loaded >> word;)
            if (word.starts_with(build.string())) parts.push_back(word);
        parts.insert(parts.begin(), {"-qF", name});
        return engine::RunProgram("grep", parts).exitCode == 0;
    }

    const tests::TemporaryDirectory folder;
    const std::filesystem::path build = std::filesystem::canonical("/proc/self/exe").parent_path();
    const std::string okey = build / "okey", okeyDev = build / "okey_dev";
    const std::string checkout = std::filesystem::current_path();
};

TEST_F(Programs, EachBenchmarkRunsOnce) {
    const auto result = engine::RunProgram(build / "benchmarks", {"--once"});
    EXPECT_EQ(result.exitCode, 0) << result.output << result.errors;
}

TEST_F(Programs, TheClientHoldsNoStandInScenarioOrSample) {
    for (const char* name : {"N7standin", "N13dev_scenarios", "AddSamples"}) {    // as the linker writes them
        EXPECT_TRUE(Holds(okeyDev, name)) << name;
        EXPECT_FALSE(Holds(okey, name)) << name;
    }
}

TEST_F(Programs, LoadOnlyWhatTheyNeedAndNothingFromTheFolderOfTheirStart) {
    const auto header = [](const std::string& program) {
        return engine::RunProgram("readelf", {"-d", program}).output;
    };
    const auto hasAnEmptyPlace = testing::ContainsRegex("path: \\[(:|[^]]*(::|:\\]))");    // which means that folder
    for (const std::string& program : {okey, okeyDev})
        EXPECT_THAT(header(program), AllOf(HasSubstr("(NEEDED)"), Not(hasAnEmptyPlace))) << program;
    EXPECT_THAT(header(okey), Not(HasSubstr("[libwebsockets")));
}

TEST_F(Programs, AWrongDeploymentIsOneLineAndExitCodeTwo) {
    const struct {
        const char *content, *reason;
    } cases[] = {
        {R"({"RemoteCdnUrl": "https://cdn.test", "RemoteCdn": "x"})", "unknown member RemoteCdn\n"},
        {R"({"ProdWebServerBaseUrl": "game.test"})", "must begin with https://\n"},
        {R"({"ProdWebServerBaseUrl": "https://game.test/"})", "can't end with a /\n"},
        {R"({"ServicesBaseUrl": "https://kit.test"})", "must end with a /\n"},
        {R"({"ServicesBaseUrl": "http://kit.test/"})", "must begin with https://\n"},
        {R"({"AndroidStoreUrl": "http://127.0.0.1.test/okey"})", "must begin with https://\n"},
        {R"({"PaymentsAssetHost": "https://shop.test"})", "can't begin with https://\n"},
        {R"({"RemoteCdnUrl": )", "own.json"},
        {R"(["RemoteCdnUrl"])", "own.json"},
        {"", "own.json"},
        {nullptr, "own.json"},    // no file
    };
    for (const auto& [content, reason] : cases) {
        if (content) files::WriteText(folder / "own.json", content);
        else files::DeleteFile(folder / "own.json");
        const auto result = Run(okey, {"--deployment", "own.json", "--profile", "profile"});
        EXPECT_EQ(result.exitCode, 2) << result.errors;
        EXPECT_THAT(result.errors, HasSubstr(reason));
        EXPECT_EQ(std::ranges::count(result.errors, '\n'), 1) << result.errors;
    }
}

TEST_F(Programs, TheInstalledClientReadsTheInstalledAssets) {
    ASSERT_EQ(Run("cmake", {"--install", build, "--prefix", folder / "usr"}).exitCode, 0);
    EXPECT_TRUE(files::FileExists(folder / "usr/share/okey/assets/views/shell/MainScene.xml"));
    files::WriteText(folder / "usr/share/okey/assets/resources/deployment.json", R"({"OnlyInstalled": ""})");
    files::WriteText(folder / "own.json", R"({"OnlyInstalled": "x", "RemoteCdnUrl": "x"})");
    EXPECT_THAT(Run(folder / "usr/bin/okey", {"--deployment", "own.json"}).errors, HasSubstr("member RemoteCdnUrl"));
}

TEST_F(Programs, NoPackageIsMadeForServersThatNobodyCanReach) {
    const struct {
        const char *content, *reason;
    } cases[] = {
        {R"({"RemoteCdnUrl": "https://cdn.test"})", "ProdWebServerBaseUrl"},
        {R"({"ProdWebServerBaseUrl": ""})", "ProdWebServerBaseUrl"},
        {R"({"ProdWebServerBaseUrl": "https://game.test", "EncryptionKey": "7103614"})", "EncryptionKey"},
        {R"({"ProdWebServerBaseUrl": "https://game.test", "AndroidStoreUrl": ""})", "AndroidStoreUrl"},
    };
    for (const auto& [content, reason] : cases) {
        files::WriteText(folder / "own.json", content);
        const auto result = Run(okey, {"--deployment", "own.json", "--write-deployment", "deployment.json"});
        EXPECT_EQ(result.exitCode, 2);
        EXPECT_THAT(result.errors, testing::StartsWith(reason));
    }
}

TEST_F(Programs, NoPackageIsMadeWhoseVersionTheClientOrAptReadsOtherwise) {
    const std::string program = folder / "bin/okey", assets = folder / "share/okey/assets/",
                      resources = assets + "resources/";
    for (const std::string& path : {std::string(folder / "bin"), resources, assets + "views"})
        std::filesystem::create_directories(path);
    std::filesystem::copy_file(okey, program);
    std::filesystem::copy_file(checkout + "/assets/resources/deployment.json", resources + "deployment.json");
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "https://game.test"})");
    const struct {
        const char *build, *read;    // null: it is made
    } cases[] = {
        {R"({"BuildVersion": "1.10.0", "BuildNumber": "12"})", nullptr},
        {R"({"BuildVersion": "1.1.1", "BuildNumber": "12",})", R"("" and 0)"},
        {R"({"BuildVersion": "v1.1.1", "BuildNumber": "12"})", R"("v1.1.1" and 12)"},
        {R"({"BuildVersion": "1.1.1b", "BuildNumber": "12"})", R"("1.1.1b" and 12)"},
        {R"({"BuildVersion": "1.1.1 ", "BuildNumber": "12"})", R"("1.1.1 " and 12)"},
        {R"({"BuildVersion": "1.1.1", "BuildNumber": "12b"})", R"("1.1.1" and 0)"},
    };
    for (const auto& [build, read] : cases) {
        files::WriteText(resources + "buildConfig.json", build);
        const auto result = Run(program, {"--deployment", "own.json", "--write-deployment", "deployment.json"});
        EXPECT_EQ(result.exitCode, read ? 2 : 0) << build;
        EXPECT_THAT(result.errors, HasSubstr(read ? read : "players get it: AndroidStoreUrl,")) << build;
    }
}

// As ./package does, but in a moment, and with only one of the libraries' packages.
constexpr char InstalledPackage[] = R"(
    set -e
    export BUILD=$1 DEPLOYMENT=$PWD/deployment.json LIBRARIES=libc6
    "$BUILD/okey" --deployment own.json --write-deployment deployment.json
    cpack --config "$2/tools/cmake/package.cmake" -B . -D CPACK_DEBIAN_COMPRESSION_TYPE=none
    dpkg-deb -x okey_*.deb player
    find player -type f -printf '%f\n' | grep -E 'standin|dev_|test' || true)";

TEST_F(Programs, ThePackagedClientEndsWithAWordWhenSomethingIsMissing) {
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "http://127.0.0.1:1"})");
    const auto made = Run("bash", {"-c", InstalledPackage, "bash", build, checkout});
    ASSERT_EQ(made.exitCode, 0) << made.output << made.errors;
    EXPECT_THAT(made.output, testing::EndsWith("generated.\n"));    // no file for developers follows

    const std::string assets = folder / "player/usr/share/okey/assets/";
    EXPECT_THAT(files::ReadText(assets + "resources/deployment.json"), HasSubstr("http://127.0.0.1:1"));
    constexpr char picture[] = "/usr/share/icons/hicolor/128x128/apps/okey.png";    // in the list of installed programs
    EXPECT_THAT(files::ReadText(folder / "player/usr/share/swcatalog/xml/okey.xml"), HasSubstr(picture));
    EXPECT_TRUE(files::FileExists(std::string(folder / "player") + picture));
    const struct {
        const char *missing, *reason;
    } cases[] = {
        {"texts/web_api.txt", "\nLoginView.xml:"},
        {"views/web_api/LoginView.xml", "there is no view LoginView\n"},
        {"resources/deployment.json", "the client failed to start: deployment.json has no "},
        {"views/shell/MainScene.xml", "MainScene.xml: "},
        {"views", "the assets are missing from "},
    };
    for (const auto& [missing, reason] : cases) {
        std::filesystem::remove_all(assets + missing);
        const auto result = Run("timeout", {"100", folder / "player/usr/bin/okey", "--profile", "profile"});
        EXPECT_EQ(result.exitCode, 1) << missing;
        EXPECT_THAT(result.errors, HasSubstr(reason));
    }
}

constexpr char ReplacedProgram[] = R"(
    mkdir -p bin share/okey
    ln -s "$2/assets" share/okey
    cp "$1" bin/okey
    exec 3<bin/okey
    rm bin/okey
    exec /proc/self/fd/3 --deployment own.json --write-deployment deployment.json)";

TEST_F(Programs, TheClientStartsWhileAPackagePutsANewerOneInItsPlace) {
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "https://game.test"})");
    const auto result = Run("bash", {"-c", ReplacedProgram, "bash", okey, checkout});
    EXPECT_EQ(result.exitCode, 0) << result.errors;
}

TEST_F(Programs, TheDevelopersOneRunsFromAnyFolderAndStoresInItsProfile) {
    files::WriteText(folder / "own.json",
                     R"({"ProdWebServerBaseUrl": "http://127.0.0.1:1", "LogCollectorUrl": "http://127.0.0.1:1",
        "ServicesBaseUrl": "http://127.0.0.1:1/"})");
    const auto result = Run(okeyDev, {"--deployment", "own.json", "--profile", "profile", "--seed", "1", "--size",
                                      "320x180", "--screenshot", "login.png"});
    EXPECT_EQ(result.exitCode, 0) << result.errors;
    std::ofstream(folder / "another");
    const auto rights = [&](const char* file) { return std::filesystem::status(folder / file).permissions(); };
    EXPECT_EQ(rights("login.png"), rights("another"));    // the picture is for others, too
    EXPECT_EQ(rights("profile/playerData.dot"), std::filesystem::perms(0600));
    EXPECT_THAT(Run(okeyDev, {"--view", "NoSuch"}).errors, HasSubstr("\nLevelUp\n"));
}

// The client is asked to quit once the server has heard the awaited message, and the server when the client has ended.
// The client's sound device takes a quarter of an hour for a moment's sound, as one whose server hangs.
constexpr char AgainstStandIn[] = R"(
    export SDL_AUDIODRIVER=disk SDL_DISKAUDIOFILE=/dev/null SDL_DISKAUDIODELAY=900000
    exec 3< <(exec "$1" --calm --port 0 --print --write-deployment world.json </dev/null)
    server=$!
    read -r -u 3 listening
    SDL_VIDEODRIVER=dummy timeout --foreground 200 \
        "$2" --deployment world.json --profile profile --script steps --size 320x180 &
    client=$!
    { grep -qF "$3" && echo heard && kill $client; cat >/dev/null; } <&3 &
    wait $client
    code=$?
    kill $server
    exit $code)";

TEST_F(Programs, TheClientSignsInAtTheStandInProgramAndQuitsCleanly) {
    constexpr char askedByHomeScreen[] = R"("command":1060)";    // last week's winners
    files::WriteText(folder / "steps", "click LegalView/Terms/Popup/Action\nclick Ways/Guest\n");
    const auto result = Run("bash", {"-c", AgainstStandIn, "bash", build / "standin", okey, askedByHomeScreen});
    EXPECT_EQ(result.exitCode, 0) << result.errors;
    EXPECT_THAT(result.output, HasSubstr("heard"));
}

TEST_F(Programs, TheClientDoesNotRunUnseen) {
    // As on a drive without locks, where the client starts all the same.
    files::CreateDirectory(folder / "profile/client.lock");
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "http://127.0.0.1:1"})");
    for (const std::string& program : {okey, okeyDev}) {
        const auto result =
            Run("env", {"-u", "SDL_VIDEODRIVER", "-u", "DISPLAY", "-u", "WAYLAND_DISPLAY", "-u", "XDG_RUNTIME_DIR",
                        "timeout", "100", program, "--deployment", "own.json", "--profile", "profile"});
        EXPECT_EQ(result.exitCode, 1);
        EXPECT_THAT(result.errors, HasSubstr("there is no display"));
        // Only okeyDev has the option.
        EXPECT_EQ(result.errors.find("--auto 1") != std::string::npos, program == okeyDev);
    }
    const std::string logged = Run("grep", {"-rh", "RunMain.*there is no display", "profile"}).output;
    EXPECT_EQ(std::ranges::count(logged, '\n'), 2);
}

TEST_F(Programs, AProfileThatCannotBeReadIsNoNewcomers) {
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "http://127.0.0.1:1"})");
    files::CreateDirectory(folder / "profile");
    for (const std::string name : {"secrets.key", "preferences", "playerData.dot"}) {
        const std::filesystem::path file = folder / "profile/" + name;
        std::filesystem::create_symlink("/proc/self/mem", file);    // an input/output error
        const auto result =
            Run("SDL_VIDEODRIVER=dummy", {"timeout", "100", okey, "--deployment", "own.json", "--profile", "profile"});
        EXPECT_EQ(result.exitCode, 1);
        EXPECT_THAT(result.errors, HasSubstr(name + ": Input/output error"));
        EXPECT_TRUE(std::filesystem::is_symlink(file)) << name;
        std::filesystem::remove(file);
    }
}

// The second client ends by itself, although the first goes on. The first was started with closed standard files, and
// its sound device can't be opened before somebody reads what it plays.
constexpr char TwoOnOneProfile[] = R"(
    export SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy
    export SDL_DISKAUDIOFILE=$PWD/unheard
    mkfifo unheard
    SDL_AUDIODRIVER=disk "$1" --deployment own.json --profile profile --size 320x180 <&- >&- &
    first=$!
    until [ -S profile/client.socket ]; do kill -0 $first || exit 3; sleep 0.05; done
    timeout 200 "$1" --deployment own.json --profile profile okey://join
    code=$?
    kill -0 $first || exit 4
    [[ /proc/$first/fd/0 -ef /dev/null && /proc/$first/fd/1 -ef /dev/null ]] || code=5
    kill $first
    wait $first
    exit $code)";

TEST_F(Programs, AProfileHasOneClient) {
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "http://127.0.0.1:1"})");
    const auto result = Run("bash", {"-c", TwoOnOneProfile, "bash", okey});
    EXPECT_EQ(result.exitCode, 0) << result.errors;
}

// The client is installed, and plays, with all its files in its memory. Then a new program takes the old one's place.
constexpr char ANewVersion[] = R"(
    export SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy
    cmake --install "$1" --prefix usr >&2 || exit 3
    start() { exec usr/bin/okey --deployment own.json --profile profile --size 320x180; }
    start &
    old=$!
    ours() { find $PWD/usr/share/okey/assets -type f | sort; }
    until diff -q <(ours) <(grep -o '/[^ ]*share/okey/assets/.*' /proc/$old/maps | sort); do
        kill -0 $old || exit 4
        sleep 0.05
    done >/dev/null
    cp usr/bin/okey new && mv new usr/bin/okey
    start &
    new=$!
    wait $old || exit 5
    # Until it has a handler for SIGTERM, the 15th signal.
    until (((0x$(sed -n 's/^SigCgt:\s*//p' /proc/$new/status) >> 14) & 1)); do kill -0 $new || exit 6; sleep 0.05; done
    kill $new
    wait $new)";

TEST_F(Programs, ANewVersionTakesThePlaceOfTheOneThatPlays) {
    files::WriteText(folder / "own.json", R"({"ProdWebServerBaseUrl": "http://127.0.0.1:1"})");
    const auto result = Run("timeout", {"300", "bash", "-c", ANewVersion, "bash", build});
    EXPECT_EQ(result.exitCode, 0) << result.errors;
}

// A checkout like ours, but for its program: a script that needs no compiler.
constexpr char SmallCheckout[] = R"(
    set -e
    mkdir -p first/tools first/src first/standin first/tests
    cp "$1"/tools/{build.sh,packages.txt} first/tools
    cp "$1/play" first
    echo 'cmake_minimum_required(VERSION 3.25)
        project(small NONE)
        add_custom_command(OUTPUT okey_dev DEPENDS src/main
            COMMAND install "${CMAKE_SOURCE_DIR}/src/main" okey_dev)
        add_custom_target(all_of_it DEPENDS okey_dev)' >first/CMakeLists.txt
    printf '#!/bin/sh\nexit 3' >first/src/main
    play() { "$@" || echo "$1 returns $?"; }
    play first/play
    cp -a first second
    printf '#!/bin/sh\nexit 4' >second/src/main
    play second/play
    mv second third
    ln -s third/play link
    touch -d '+2 hours' third/CMakeLists.txt
    play ./link
    readlink third/build/compile_commands.json
    mkdir bin    # of another system
    ln -s /usr/bin/* bin
    rm bin/{dpkg,apt}*
    echo "an editor's own" >own
    mv own third/build/compile_commands.json
    PATH=$PWD/bin play ./link
    cat third/build/compile_commands.json)";

TEST_F(Programs, ACheckoutThatWasCopiedOrMovedPlaysWhatItHolds) {
    const auto result = Run("bash", {"-c", SmallCheckout, "bash", checkout});
    EXPECT_EQ(result.output,
              "first/play returns 3\nsecond/play returns 4\n./link returns 4\nrelease/compile_commands.json\n"
              "./link returns 4\nan editor's own\n")
        << result.errors;
}

// The whole of ./package in a checkout whose program is any small one.
constexpr char TwoReleases[] = R"(
    set -e
    mkdir -p small/{tools/cmake,assets/{art,resources},src,standin,tests}
    cp "$1/package" small
    cp "$1"/tools/{build.sh,packages.txt} small/tools
    cp "$1/tools/cmake/package.cmake" small/tools/cmake
    echo 'cmake_minimum_required(VERSION 3.25)
        project(okey NONE)
        add_custom_target(okey COMMAND cp /bin/true okey)
        install(PROGRAMS ${CMAKE_BINARY_DIR}/okey DESTINATION bin)' >small/CMakeLists.txt
    echo '{"type": {"package": "fonts-own"}}' >small/assets/art/palette.json
    echo '{}' >own.json
    for version in 1.9.0 1.10.0 1.10.0 1.9.1; do
        echo "{\"BuildVersion\": \"$version\"}" >small/assets/resources/buildConfig.json
        small/package own.json 2>&1 | grep -oE '^okey_[0-9.]+|package of version [0-9.]+'
    done
    dpkg --field okey_1.9.1*.deb Depends | grep -o fonts-own)";

TEST_F(Programs, APackageBringsThePalettesFontAndSaysWhenServersTakeItForAnOldOne) {
    const auto result = Run("bash", {"-c", TwoReleases, "bash", checkout});
    EXPECT_EQ(result.output, "okey_1.9.0\n"
                             "okey_1.10.0\n"
                             "okey_1.10.0\npackage of version 1.10.0\n"
                             "okey_1.9.1\npackage of version 1.10.0\n"
                             "fonts-own\n")
        << result.errors;
}

// A stand-in for a program of tests, on a disk that takes a few hundred bytes of each file.
constexpr char RunOfTests[] = R"(
    set -euo pipefail
    source "$1/tools/run-tests.sh"
    jobs_of() { echo 1; }
    mkdir -p build/release
    cat >build/release/test_it <<<"#!/bin/bash
        mark() { printf '\n\036%s\n' \"\$*\"; }
        [ -z \"\$4\" ] || { mark end 0; exit; }
        $2"
    chmod +x build/release/test_it
    echo 'test_it -3600000' >build/release/times    # the clock was set back during the last run
    PATH=$PWD:$PATH
    trap '' XFSZ
    ulimit -f 1
    run_tests build/release '' 1 <<<'test_it 1')";

TEST_F(Programs, ATestThatIsNotKnownToHavePassedHasFailed) {
    const struct {
        const char *program, *end;
    } cases[] = {
        {"mark suite A; mark test A.a; mark passed A.a; mark end 1", "1 passed, 0 failed\n"},
        {"mark suite A; mark test A.a; mark passed A.a; mark end 2", "\n  test_it\n1 passed, 1 failed\n"},
        {"mark suite A; mark test A.a; mark passed A.a; mark end 1; exit 23", "\n  test_it\n1 passed, 1 failed\n"},
        {"mark suite A; mark test A.a; exit 0", "\n  A.a in test_it\n0 passed, 1 failed\n"},
        {"mark suite A; mark failed A; mark end 0", "\n  A in test_it\n0 passed, 1 failed\n"},
        {"printf %2000s; mark suite A; mark test A.a; mark failed A.a; mark end 1",
         "\n  test_it\n0 passed, 1 failed\n"},
        {"kill -KILL $PPID", "\n  test_it, which was not run to its end\n0 passed, 1 failed\n"},
        {"printf '#!/bin/sh\nrm awk; kill -KILL $$' >awk; chmod +x awk; mark end 0",    // awk reads the log
         "\n  test_it, whose results were lost\n0 passed, 1 failed\n"},
    };
    for (const auto& [program, end] : cases) {
        const auto result = Run("bash", {"-c", RunOfTests, "bash", checkout, program});
        EXPECT_THAT(result.output, testing::EndsWith(end)) << program << result.errors;
        EXPECT_EQ(result.exitCode != 0, std::string_view(end) != cases[0].end);
    }
}

}    // namespace
