#pragma once
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "core_runtime/logging/AppenderBase.h"
#include "engine/base/event.h"
#include "engine/base/regex.h"

namespace Vantor::Core::Sorvel {

struct LoadConfigResult;

// Which appenders take the lines of which loggers: rules in order, where a later one overrides an earlier one. All
// configurations share the appenders. Thread-safe.
class Config {
public:
    static constexpr std::size_t MaxAppenders = 31;

    // Turns appenders on from its level upwards, or off from its level downwards, for all loggers whose names match.
    class LogConfig {
    public:
        // Throws FormatError for a broken pattern; in safe mode it says so on the console and becomes the default rule.
        LogConfig(bool enable, LogLevel level, const std::string& pattern, const std::vector<std::string>& appenders,
                  std::set<std::string> playerIds = {}, bool safeMode = false);
        static LogConfig CreateDefault();    // matches nothing

        const std::set<std::string>& Appenders() const { return _appenders; }
        static std::set<std::string> Sanitize(const std::vector<std::string>& names);    // lower case, trimmed

        bool Enable;
        LogLevel Level;
        std::optional<engine::Regex> Pattern;    // without one the rule matches nothing
        std::set<std::string> PlayerIds;         // for these players alone, unless it is empty

    private:
        std::set<std::string> _appenders;
    };
    using Rule = std::shared_ptr<LogConfig>;

    explicit Config(std::vector<Rule> rules = {}) : _rules(std::move(rules)) {}

    // One rule a line, its first character the separator: "|enable|Warn|Payments|console,splunk|player,player".
    // Lines with too few fields are left out; a broken level or pattern throws FormatError.
    explicit Config(const std::vector<std::string>& lines);
    static LoadConfigResult Load(const std::vector<std::string>& lines);
    static LoadConfigResult LoadFromFile(const std::string& filename);

    std::vector<Rule> LogConfigs() const;
    bool AddLogConfig(const Rule& rule);
    bool RemoveLogConfig(const Rule& rule);
    std::uint32_t GetAppenders(const std::string& name, LogLevel level) const;    // bit i is the appender at index i

    static std::shared_ptr<Config> Current();    // at first everything from Info on goes to "console"
    static void SetCurrent(std::shared_ptr<Config> config);
    static std::optional<std::string> PlayerId();
    static void SetPlayerId(std::optional<std::string> id);

    // Names count in lower case, without blanks around them. A known name gets the new appender. The platform's own
    // console takes the place of a ConsoleAppender.
    static bool RegisterAppender(const std::string& key, std::shared_ptr<IAppender> appender);
    static bool UnRegisterAppender(const std::string& key);    // those after it move down by one index
    static void ClearAppenders();
    static std::shared_ptr<IAppender> GetAppender(int index);
    static void CompileAppenders(std::vector<std::shared_ptr<IAppender>>& list);    // adds all
    static void RegisterDefaultAppender();
    static std::shared_ptr<IAppender> CreatePlatformConsoleAppenderIfAvailable();    // never null

    inline static engine::SharedEvent<> OnConfigChanged;
    static void RaiseConfigChanged() { OnConfigChanged.RaiseGuarded(); }

private:
    std::vector<Rule> _rules;
};

enum class SorvelLoadError : std::int32_t { None = 1, Unknown = -1, NotFound = -2, InvalidFormat = -3 };

struct LoadConfigResult {
    explicit LoadConfigResult(std::shared_ptr<Sorvel::Config> config) : IsSuccessful(true), Config(std::move(config)) {}
    explicit LoadConfigResult(SorvelLoadError error) : Error(error) {}

    bool IsSuccessful = false;
    SorvelLoadError Error = SorvelLoadError::None;
    std::shared_ptr<Sorvel::Config> Config;
};

}    // namespace Vantor::Core::Sorvel
