#include <gmock/gmock.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <bit>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/base/date_time.h"
#include "engine/storage/files.h"
#include "shell/prefs/BinaryPrefs.h"
#include "shell/prefs/BinarySerializationBinder.h"
#include "shell/prefs/SavedTypes.h"
#include "social/models/LeaderboardPrefData.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/temporary_directory.h"
#include "tests/support/vectors.h"
#include "web_api/models/SessionModel.h"

using namespace Tessaro;
using engine::DateTime, engine::Value;
using nlohmann::json;
using testing::ElementsAre, testing::StartsWith;
namespace files = engine::files;

namespace {

class Prefs : public testing::Test {
protected:
    ~Prefs() override { Logger::SetLogger(nullptr); }
    BinaryPrefs Open() const { return {_folder.Path(), std::make_shared<EmptyFileSystemSyncer>()}; }

    tests::TemporaryDirectory _folder;
    const std::string file = _folder / BinaryPrefs::FileName;
    const std::shared_ptr<fakes::LogLines> log = fakes::LogLines::Listen();
};
using VectorsPreferences = Prefs;

// A value as the files of expected results write it.
json Told(const Value& value) {
    if (value.IsNone()) return {{"type", "absent"}};
    if (const auto* text = value.Text()) return {{"type", "text"}, {"value", *text}};
    if (const auto* flag = value.As<bool>()) return {{"type", "bool"}, {"value", *flag}};
    if (const auto* number = value.As<std::int32_t>()) return {{"type", "int32"}, {"value", std::to_string(*number)}};
    if (const auto* number = value.As<std::int64_t>()) return {{"type", "int64"}, {"value", std::to_string(*number)}};
    if (const auto* number = value.As<float>()) {
        char hex[9];
        std::snprintf(hex, sizeof hex, "%08x", std::bit_cast<std::uint32_t>(*number));
        return {{"type", "float"}, {"value", hex}};
    }
    if (const auto* date = value.As<DateTime>()) {
        constexpr const char* kinds[] = {"unspecified", "utc", "local"};
        return {{"type", "date-time"},
                {"value", std::to_string(date->Ticks())},
                {"kind", kinds[static_cast<int>(date->Kind())]}};
    }
    if (const auto list = value.List()) {
        json items = json::array();
        for (const Value& item : *list) items.push_back(Told(item));
        return {{"type", "list"}, {"items", items}};
    }
    const engine::GraphObject* object = engine::FindGraphObject(value);
    if (!object || !object->isKnown) return "unknown";
    if (SavedTypes().types.at(object->type).empty())
        return {{"type", "enumeration"}, {"value", std::to_string(object->number)}, {"name", object->type}};
    json members = json::object();
    for (const auto& [name, member] : object->members) members[name] = Told(member);
    return {{"type", "record"}, {"members", members}};
}

json Told(const engine::ValueMap& entries) {
    json list = json::array();
    for (const auto& [key, value] : entries) {
        json entry = Told(value);
        entry["key"] = key;
        list.push_back(std::move(entry));
    }
    return list;
}

// The files of expected results write lists of texts shorter.
json Expected(json entries) {
    for (json& entry : entries)
        if (entry["type"] == "texts") {
            json items = json::array();
            for (const json& text : entry["value"])
                items.push_back(text.is_null() ? Told(Value()) : Told(Value(text.get<std::string>())));
            entry = {{"key", entry["key"]}, {"type", "list"}, {"items", items}};
        }
    return entries;
}

TEST_F(VectorsPreferences, LoadAndAreWrittenBackWhole) {
    const auto folder = tests::VectorFolder() / "preferences";
    if (!files::DirectoryExists(folder)) GTEST_SKIP();
    for (const std::filesystem::path path : files::ListFiles(folder)) {
        if (path.extension() != ".dot") continue;
        const json expected = json::parse(files::ReadText(std::filesystem::path(path).replace_extension(".json")));
        SCOPED_TRACE(path.filename().string() + ": " + expected["rule"].get<std::string>());
        const std::string content = files::ReadText(path);
        files::WriteText(file, content);
        log->lines.clear();
        BinaryPrefs prefs = Open();
        if (expected.value("fails", false)) {
            EXPECT_THAT(log->lines, ElementsAre(StartsWith("Error: [BinaryPrefs]:: ")));
            EXPECT_EQ(files::ReadText(file + ".unreadable"), content);
            continue;
        }
        std::vector<std::string> lines;
        for (const std::string key : expected.value("dropped", json::array()))
            lines.push_back("Info: [BinaryPrefs]::TypeLoadExceptionHolderCleaner:: " + key + " is clean.");
        lines.push_back("Info: [BinaryPrefs] Printing:");
        for (const json& entry : expected["entries"]) lines.back() += "\n" + entry["key"].get<std::string>();
        EXPECT_EQ(log->lines, lines);

        prefs.Save();
        const engine::ValueMap again = engine::ReadObjectGraph(files::ReadText(file), SavedTypes())->entries;
        EXPECT_EQ(Told(again), Expected(expected["entries"]));
    }
}

TEST_F(VectorsPreferences, DatesAreOneWord) {
    if (tests::Vectors("dates.json").empty()) GTEST_SKIP();
    for (const json& vector : tests::Vectors("dates.json", "stored word")) {
        const std::string kind = vector["kind"];
        const DateTime date(std::stoll(vector["ticks"].get<std::string>()), kind == "utc" ? engine::DateKind::Utc
                                                                            : kind == "local"
                                                                                ? engine::DateKind::Local
                                                                                : engine::DateKind::Unspecified);
        const std::uint64_t word = std::stoull(vector["gives"].get<std::string>(), nullptr, 16);
        EXPECT_EQ(engine::ToStoredWord(date), word);
        EXPECT_EQ(engine::FromStoredWord(word), date);
        EXPECT_EQ(engine::FromStoredWord(word).Kind(), date.Kind());
    }
}

// These files hold nothing that could be written in two ways.
TEST_F(Prefs, AFileIsWrittenByteForByteAsOthersWriteIt) {
    for (const char* name : {"empty-1", "kinds-1", "enumerations-1", "many-1", "removed-1", "texts-1"}) {
        const std::string content = files::ReadText("tests/vectors/preferences/" + std::string(name) + ".dot");
        files::WriteText(file, content);
        Open().Save();
        EXPECT_TRUE(files::ReadText(file) == content) << name;
    }
}

TEST_F(Prefs, OutliveTheProgram) {
    const DateTime seen(638448068967891234, engine::DateKind::Utc);
    const std::vector<std::string> blocked{"17", "25"};
    {
        BinaryPrefs prefs = Open();
        EXPECT_EQ(prefs.GetInt("count", 5), 5);
        EXPECT_EQ(prefs.GetString("name"), std::nullopt);
        prefs.SetInt("count", 3);
        prefs.SetLong("chips", 9007199254740993);
        prefs.SetFloat("ratio", 0.1f);
        prefs.SetString("name", "Ayşe");
        prefs.SetString("nothing", std::nullopt);
        prefs.SetBool("rated", true);
        prefs.SetData("seen", seen);
        prefs.SetData("blocked", blocked);
        prefs.SetData("login", LoginType::Facebook);
        prefs.SetData("board", LeaderboardPrefData{42});
        prefs.DeleteKey("count");
        EXPECT_FALSE(prefs.HasKey("count"));
    }
    BinaryPrefs prefs = Open();
    EXPECT_EQ(prefs.GetInt("count"), 3);    // deleting it wasn't saved
    EXPECT_EQ(prefs.GetLong("chips"), 9007199254740993);
    EXPECT_EQ(prefs.GetFloat("ratio"), 0.1f);
    EXPECT_EQ(prefs.GetString("name"), "Ayşe");
    EXPECT_EQ(prefs.GetString("nothing", "other"), std::nullopt);
    EXPECT_TRUE(prefs.GetBool("rated"));
    EXPECT_EQ(prefs.GetData<DateTime>("seen"), seen);
    EXPECT_EQ(prefs.GetData<std::vector<std::string>>("blocked"), blocked);
    EXPECT_EQ(prefs.GetData<LoginType>("login"), LoginType::Facebook);
    EXPECT_EQ(prefs.GetData<std::shared_ptr<LeaderboardPrefData>>("board")->PrevWeekLastSeen, 42);
    EXPECT_THROW(prefs.GetInt("name"), engine::CastError);
    EXPECT_THROW(prefs.GetData<LeaderboardPrefData>("login"), engine::CastError);

    struct stat status;
    ::stat(file.c_str(), &status);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
    prefs.DeleteAll();
    EXPECT_FALSE(Open().HasKey("name"));
}

// Reading the first gives an input/output error. The second leads to itself: nobody can tell what is there.
TEST_F(Prefs, AFileThatCannotBeReadIsLeftAlone) {
    for (const std::string& content : {std::string("/proc/self/mem"), file}) {
        std::filesystem::create_symlink(content, file);
        EXPECT_THROW(Open(), engine::FileError);
        EXPECT_EQ(std::filesystem::read_symlink(file), content);
        std::filesystem::remove(file);
    }
}

TEST_F(Prefs, AKilledWriterLosesNothingThatWasSaved) {
    using Threads = std::filesystem::directory_iterator;
    for (int round = 0; round < 20; ++round) {
        // Another thread's locks would never be free in the forked process, also those of one that is just ending.
        while (std::distance(Threads("/proc/self/task"), Threads()) > 1) {}
        int saved[2];
        ASSERT_EQ(::pipe(saved), 0);
        const pid_t writer = ::fork();
        if (writer == 0) {
            BinaryPrefs prefs = Open();
            for (int count = prefs.GetInt("count") + 1;; ++count) {
                prefs.SetInt("count", count);
                if (::write(saved[1], &count, sizeof count) < 0) ::_exit(1);
            }
        }
        ::close(saved[1]);
        int last = 0;
        for (int reads = 0; reads < 3; ++reads) ASSERT_EQ(::read(saved[0], &last, sizeof last), ssize_t(sizeof last));
        ::usleep(97 * round);
        ::kill(writer, SIGKILL);
        ::waitpid(writer, nullptr, 0);
        while (::read(saved[0], &last, sizeof last) > 0) {}
        ::close(saved[0]);
        ASSERT_GE(Open().GetInt("count"), last);
    }
    Open().SetInt("count", 0);
    while (!files::FinishFlushes()) {}
    EXPECT_THAT(files::ListFiles(_folder.Path()), ElementsAre(file));
}

TEST_F(Prefs, AValueThatTheFileCannotHoldIsRefusedAlone) {
    enum class Unlisted { One };
    BinaryPrefs prefs = Open();
    prefs.SetData("odd", Unlisted::One);
    EXPECT_THAT(log->lines, ElementsAre(StartsWith("Error: [BinaryPrefs]::Store: odd is refused")));
    EXPECT_FALSE(prefs.HasKey("odd"));
    prefs.SetInt("count", 1);
    EXPECT_EQ(Open().GetInt("count"), 1);
}

TEST_F(Prefs, WhatAKilledWriterLeftIsSweptAtTheFirstSave) {
    for (const char* ending : {".saving-a1B2c3", ".saving-in0use", ".backup"})
        files::WriteText(file + ending, "secret");
    const auto inUse = files::Open(file + ".saving-in0use", engine::FileMode::Open, engine::FileAccess::Write,
                                   engine::FileSharing::None);
    Open().SetInt("count", 1);
    while (!files::FinishFlushes()) {}
    EXPECT_THAT(files::ListFiles(_folder.Path()), ElementsAre(file, file + ".backup", file + ".saving-in0use"));
}

TEST_F(Prefs, WhatCannotBeSavedStaysInMemory) {
    BinaryPrefs prefs = Open();
    prefs.SetInt("count", 1);
    log->lines.clear();

    ::signal(SIGXFSZ, SIG_IGN);    // as on a full disk
    rlimit before;
    ::getrlimit(RLIMIT_FSIZE, &before);
    const rlimit little{100, before.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &little);
    prefs.SetInt("count", 2);
    ::setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_THAT(log->lines, ElementsAre(StartsWith("Error: [BinaryPrefs]::Save: ")));
    EXPECT_EQ(prefs.GetInt("count"), 2);
    EXPECT_EQ(Open().GetInt("count"), 1);

    log->lines.clear();
    files::DeleteDirectory(_folder.Path(), /*recursive=*/true);
    prefs.SetInt("count", 3);
    prefs.SetInt("count", 4);
    EXPECT_THAT(log->lines, ElementsAre()) << "told already";
    EXPECT_EQ(prefs.GetInt("count"), 4);
    files::CreateDirectory(_folder.Path());
    prefs.SetInt("count", 5);
    EXPECT_EQ(Open().GetInt("count"), 5);
}

TEST_F(Prefs, AFolderInThePlaceOfTheFileIsPutAside) {
    files::CreateDirectory(file);
    files::WriteText(file + "/note", "kept");
    BinaryPrefs prefs = Open();
    prefs.SetString("first", "a text");
    EXPECT_EQ(Open().GetString("first"), "a text");
    EXPECT_EQ(files::ReadText(file + ".unreadable/note"), "kept");

    log->lines.clear();
    EXPECT_TRUE(prefs.GetReadableData("first", true));
    EXPECT_THAT(log->lines, ElementsAre(StartsWith("Error: first is left out: ")));
}

TEST_F(Prefs, AFileWithoutAnObjectIsNotWorthALine) {
    const std::string emptyMap = files::ReadText("tests/vectors/preferences/empty-1.dot");
    constexpr std::size_t headerLength = 17;
    files::WriteText(file, emptyMap.substr(0, headerLength) + emptyMap.back());    // and the mark of the end
    Open();
    EXPECT_THAT(log->lines, ElementsAre());
    files::WriteText(file, emptyMap);
    Open();
    EXPECT_THAT(log->lines, ElementsAre("Info: [BinaryPrefs] Printing:"));
}

// A file that is cut off is refused; one with a wrong byte may load, in bounded time and memory.
TEST_F(Prefs, DamagedFilesDoNoHarm) {
    const std::string whole = files::ReadText("tests/vectors/preferences/records-1.dot");
    const auto read = [](const std::string& bytes) {
        try {
            engine::ReadObjectGraph(bytes, SavedTypes());
            return true;
        } catch (const engine::FormatError&) { return false; }
    };
    for (std::size_t place = 0; place < whole.size(); place += 3) {
        EXPECT_FALSE(place % 4 == 0 && read(whole.substr(0, place)));
        std::string damaged = whole;
        damaged[place] = '\x7f';
        read(damaged);
    }
}

TEST_F(Prefs, TypesAreFoundByNameOnlyInTheList) {
    const BinarySerializationBinder binder;
    EXPECT_EQ(binder.BindToType("Game, Version=0.0.0.0", "Price").size(), 2u);
    EXPECT_THROW(binder.BindToType("System", "Process"), engine::FormatError);
    EXPECT_EQ(log->lines.back(),
              "Error: [BinarySerializationBinder]:: Type Process from assembly System could not be bound.");
}

}    // namespace
