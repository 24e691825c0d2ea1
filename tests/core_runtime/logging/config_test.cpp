/*
 * Tests how log messages are routed. Rules, given as text or as objects, make up a Config, which
 * answers a logger name and level with a bit mask; bit n stands for the appender at index n of the
 * registry. A Logger takes its routing from the current Config and passes messages to the
 * appenders chosen. Registry, current Config and player id are static and shared by the tests, so
 * the fixture resets them before and after each one.
 */
#include "core_runtime/logging/Config.h"

#include <gmock/gmock.h>

#include "core_runtime/logging/Log.h"
#include "core_runtime/logging/Logger.h"
#include "engine/base/errors.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace Vantor::Core::Sorvel {

using testing::ElementsAre;

namespace {

struct Lines : AppenderBase {
    explicit Lines(bool fails = false) : fails(fails) {}
    using AppenderBase::WriteMessage;
    void WriteMessage(LogLevel level, const std::string& name, const std::string& message, const std::exception_ptr&,
                      const std::optional<std::string>& trace, engine::DateTime) override {
        if (fails) throw std::runtime_error("expected by the test");
        // The trace is appended without a separator, so a caller that wants a blank before it has
        // to supply one, as " at noon" does below.
        lines.push_back(LevelIndicator(level) + " " + name + " " + message + trace.value_or(""));
    }
    bool UsesStackTrace() const override { return true; }
    bool UsesStackTraceForLevel(LogLevel level) const override { return level == LogLevel::Error; }

    bool fails;
    std::vector<std::string> lines;
};

class SorvelConfig : public testing::Test {
protected:
    SorvelConfig() {
        StartAnew();
        // The subscription is a member and already active when the constructor body runs, so
        // notifications caused by the reset are counted and have to be cleared.
        changes = 0;
    }
    ~SorvelConfig() override {
        StartAnew();
        Config::SetPlayerId({});
    }
    static void StartAnew() {
        Config::SetCurrent(nullptr);
        Config::ClearAppenders();
    }

    // The masks of a logger, from Trace to Error.
    static std::vector<std::uint32_t> Masks(const Config& config, const std::string& name) {
        std::vector<std::uint32_t> masks;
        for (int level = 0; level < 5; ++level)
            masks.push_back(config.GetAppenders(name, static_cast<LogLevel>(level)));
        return masks;
    }

    int changes = 0;
    engine::Subscription onChanged = Config::OnConfigChanged.Subscribe([this] { ++changes; });
};

}    // namespace

TEST_F(SorvelConfig, LaterRulesOverrideEarlierOnes) {
    for (const char* name : {"console", "splunk"}) Config::RegisterAppender(name, std::make_shared<Lines>());
    // The first character of a rule is its separator, so the third rule uses / to have | in its
    // pattern. Level 0 is Trace, case does not matter, and fields after the players are ignored.
    // The last three rules are incomplete and dropped, which leaves 3.
    const Config config({"|enable|Info|.*|Console , splunk", "|disable|Warn|Payments|console",
                         "/ENABLE/0/^Vantor[|]/splunk/7, 12345/ignored", "|enable|Trace|.*", "", "|"});
    EXPECT_EQ(config.LogConfigs().size(), 3u);
    EXPECT_THAT(Masks(config, "Vantor.Lobby"), ElementsAre(0, 0, 3, 3, 3));
    // Console is bit 1 and splunk bit 2. Enabling at Info sets both from Info upwards, giving 3;
    // disabling at Warn works downwards and takes console from Warn and below, so Info and Warn
    // keep 2 and Error keeps 3.
    EXPECT_THAT(Masks(config, "Vantor.Payments.Purchaser"), ElementsAre(0, 0, 2, 2, 3));
    EXPECT_THAT(Masks(config, "Vantor|"), ElementsAre(0, 0, 3, 3, 3));
    Config::SetPlayerId("12345");
    // The same Config now answers differently: the third rule applies to this player and adds
    // splunk from Trace on.
    EXPECT_THAT(Masks(config, "Vantor|"), ElementsAre(2, 2, 3, 3, 3));
    EXPECT_THAT(Masks(config, ""), ElementsAre(0, 0, 0, 0, 0));
}

TEST_F(SorvelConfig, ARuleThatNamesNoPlayerIsForAll) {
    Config::RegisterAppender("console", std::make_shared<Lines>());
    for (const std::string players : {"", " ", " , "}) {
        // Blank entries in the player list do not count as players; otherwise " , " would limit
        // the rule to nobody.
        const Config config(std::vector{"|enable|Info|.*|console|" + players});
        EXPECT_EQ(config.GetAppenders("any", LogLevel::Info), 1u) << players;
    }
}

TEST_F(SorvelConfig, SaysWhyATextCannotBeRead) {
    const tests::TemporaryDirectory directory;
    const std::string file = directory / "rules";
    EXPECT_EQ(Config::LoadFromFile(file).Error, SorvelLoadError::NotFound);
    engine::files::WriteText(file, "|enable|Info|.*|console\n");
    const LoadConfigResult loaded = Config::LoadFromFile(file);
    EXPECT_TRUE(loaded.IsSuccessful);
    EXPECT_EQ(loaded.Error, SorvelLoadError::None);
    EXPECT_EQ(loaded.Config->LogConfigs().size(), 1u);
    // One unreadable level or pattern fails the whole load, although the line before it is good,
    // and no partial Config is handed out.
    for (const char* line : {"|enable|Verbose|.*|console", "|enable|Info|(|console"}) {
        const LoadConfigResult broken = Config::Load({"|enable|Info|.*|console", line});
        EXPECT_FALSE(broken.IsSuccessful || broken.Config);
        EXPECT_EQ(broken.Error, SorvelLoadError::InvalidFormat);
    }
    EXPECT_THROW(Config::LogConfig(/*enable=*/true, LogLevel::Info, "(", {"console"}), engine::FormatError);
    const Config safe({std::make_shared<Config::LogConfig>(
        /*enable=*/true, LogLevel::Info, "(", std::vector<std::string>{"console"}, std::set<std::string>(),
        /*safeMode=*/true)});
    // Registered so that the 0 below comes from the rule, whose bad pattern matches nothing in
    // safe mode, and not from a missing appender.
    Config::RegisterAppender("console", std::make_shared<Lines>());
    EXPECT_EQ(safe.GetAppenders("any", LogLevel::Error), 0u);
}

TEST_F(SorvelConfig, KeepsAppendersDense) {
    std::vector<std::shared_ptr<Lines>> appenders;
    for (int i = 0; i < 32; ++i) {
        appenders.push_back(std::make_shared<Lines>());
        EXPECT_EQ(Config::RegisterAppender("a" + std::to_string(i), appenders[i]), i < 31);
    }
    EXPECT_EQ(changes, 31);
    EXPECT_EQ(Config::GetAppender(30), appenders[30]);
    for (int outside : {-1, 31}) EXPECT_FALSE(Config::GetAppender(outside));
    EXPECT_TRUE(Config::UnRegisterAppender(" A0 "));
    EXPECT_FALSE(Config::UnRegisterAppender("a0"));
    // Removal moves the later appenders down by one, so a mask obtained before it would now point
    // to the wrong ones.
    EXPECT_EQ(Config::GetAppender(0), appenders[1]);
    EXPECT_EQ(changes, 32);
    EXPECT_TRUE(Config::RegisterAppender(" A1", appenders[31]));
    EXPECT_EQ(Config::GetAppender(0), appenders[31]);
    // Registering a known name replaces the appender in place. Indices stay as they were, and no
    // change is announced.
    EXPECT_EQ(changes, 32);
    EXPECT_FALSE(Config::RegisterAppender("", appenders[0]) || Config::RegisterAppender("none", nullptr));
}

TEST_F(SorvelConfig, RoutesEverythingToTheConsoleAtFirst) {
    const auto first = Config::Current();
    EXPECT_THAT(Masks(*first, "any"), ElementsAre(0, 0, 1, 1, 1));
    const auto rule =
        std::make_shared<Config::LogConfig>(/*enable=*/false, LogLevel::Error, "", std::vector<std::string>{"console"});
    changes = 0;
    EXPECT_TRUE(first->AddLogConfig(rule));
    // Adding the same rule twice or a null is refused without a notification, so the count below
    // is 2: one addition and one removal.
    EXPECT_FALSE(first->AddLogConfig(rule) || first->AddLogConfig(nullptr));
    EXPECT_EQ(first->GetAppenders("any", LogLevel::Error), 0u);
    EXPECT_TRUE(first->RemoveLogConfig(rule));
    EXPECT_FALSE(first->RemoveLogConfig(rule));
    EXPECT_EQ(changes, 2);
}

TEST_F(SorvelConfig, LoggersWriteOnlyWhenRouted) {
    const auto lines = std::make_shared<Lines>();
    // Listed first in the rule and throws on each message; the other appender must still receive
    // its line.
    Config::RegisterAppender("broken", std::make_shared<Lines>(true));
    Config::RegisterAppender("lines", lines);
    Config::SetCurrent(std::make_shared<Config>(std::vector<std::string>{"|enable|Warn|Shop|broken,lines"}));

    Logger logger("Kit.Shop");
    EXPECT_FALSE(logger.IsEnabled(LogLevel::Error));
    logger.ConfigureAppenders();
    EXPECT_TRUE(logger.IsEnabled(LogLevel::Warn));
    EXPECT_FALSE(logger.IsEnabled(LogLevel::Info) || logger.IsEnabled(static_cast<LogLevel>(5)));
    EXPECT_TRUE(logger.ShouldGenerateStackTrace(LogLevel::Error));
    EXPECT_FALSE(logger.ShouldGenerateStackTrace(LogLevel::Warn));

    LoggerBase& silent = logger;
    // Neither of these two messages arrives, although Error is routed. WriteMessageToAppenders
    // does reach the appenders, and it checks the level itself: Info is dropped, Warn written.
    silent.Error("nothing of {0}", "this");
    silent.Log(LogLevel::Error, /*exception=*/nullptr, "nor this", {});
    for (const LogLevel level : {LogLevel::Info, LogLevel::Warn})
        logger.WriteMessageToAppenders(level, "Kit.Shop", "closed", /*exception=*/nullptr, " at noon", {});
    EXPECT_THAT(lines->lines, ElementsAre("WARN Kit.Shop closed at noon"));
}

TEST(LoggerFactory, NamesAClassesLoggerOnce) {
    struct Named : LoggerFactoryBase {
        std::unique_ptr<LoggerBase> ForName(const std::string& name) override {
            return names.push_back(name), std::make_unique<Logger>(name);
        }
        std::vector<std::string> names;
    };
    static const auto factory = std::make_shared<Named>();    // the logger it makes stays until the process ends
    LoggerFactory::SetInstance(factory);
    EXPECT_EQ(Log<Config>::Instance(), Log<Config>::Instance());
    EXPECT_THAT(factory->names, ElementsAre("Vantor.Core.Sorvel.Config"));
    LoggerFactory::Dispose();
    EXPECT_NE(LoggerFactory::Instance(), factory);
    // The factory makes a new logger on each call; keeping a single one per class is the work of
    // Log.
    EXPECT_NE(LoggerFactory::Instance()->ForName("a"), LoggerFactory::Instance()->ForName("a"));
}

}    // namespace Vantor::Core::Sorvel
