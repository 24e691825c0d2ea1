/*
 * Decides which appenders get a logger's line. Rules come from text or from code, and GetAppenders
 * applies them in order to build a bit mask, whose bits are indexes into one appender list that
 * all configurations share. The list, the current configuration and the player id sit behind one
 * mutex, which also covers the rules. A mask depends on all of these, so code that keeps one has
 * to ask again after OnConfigChanged.
 */
#include "core_runtime/logging/Config.h"

#include <algorithm>
#include <mutex>

#include "core_runtime/logging/PlatformConsoleAppender.h"
#include "core_runtime/storage/StorageProfiler.h"
#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/base/text.h"
#include "engine/storage/files.h"

namespace Vantor::Core::Sorvel {

namespace {

struct Shared {
    // Guards every Config's rules, too. Recursive, as Current() registers the default appender while it holds it.
    std::recursive_mutex mutex;
    std::vector<std::pair<std::string, std::shared_ptr<IAppender>>> appenders;    // in the order of their indexes
    std::shared_ptr<Config> current;
    std::optional<std::string> playerId;

    // Expects a normalised name and the mutex held; gives end() for an unknown name.
    auto Find(const std::string& name) {
        return std::ranges::find(appenders, name, &decltype(appenders)::value_type::first);
    }
};

Shared& GetShared() {    // loggers may need it before main
    static Shared shared;
    return shared;
}

std::string Normalise(std::string_view name) { return engine::ToLower(engine::Trim(name)); }

std::shared_ptr<Config::LogConfig> ReadRule(const std::string& line) {
    std::size_t start = 0;
    // Moves start behind the first character, which may take several bytes.
    // "|enable|Warn|Payments|console" is then split at "|" into four fields.
    if (!line.empty()) engine::NextCharacter(line, start);
    const std::vector<std::string> fields = engine::Split(std::string_view(line).substr(start), line.substr(0, start));
    // Null tells the constructor to leave the line out, whereas a bad level below rejects the
    // whole configuration.
    if (fields.size() < 4) return nullptr;
    const auto level = engine::EnumValue<LogLevel>(fields[1]);
    if (!level) throw engine::FormatError("\"" + fields[1] + "\" is no log level");
    std::set<std::string> playerIds;
    // Blank ids are dropped, so an empty fifth field leaves the set empty and the rule counts for
    // all players.
    if (fields.size() > 4)
        for (const std::string& id : engine::Split(fields[4], ","))
            if (!engine::Trim(id).empty()) playerIds.emplace(engine::Trim(id));
    // A first field other than "enable", in any case, makes a rule that turns appenders off.
    return std::make_shared<Config::LogConfig>(engine::EqualsIgnoringCase(fields[0], "enable"), *level, fields[2],
                                               engine::Split(fields[3], ","), std::move(playerIds));
}

}    // namespace

Config::LogConfig::LogConfig(bool enable, LogLevel level, const std::string& pattern,
                             const std::vector<std::string>& appenders, std::set<std::string> playerIds, bool safeMode)
    : Enable(enable), Level(level), PlayerIds(std::move(playerIds)), _appenders(Sanitize(appenders)) {
    // The pattern is compiled in the body, not in the initialiser list, so that a failure can
    // still replace the whole object.
    try {
        Pattern.emplace(pattern);
    } catch (const std::exception& exception) {
        if (!safeMode) throw;
        *this = CreateDefault();
        engine::console.Error("Error while creating LogConfig instance: " + std::string(exception.what()) +
                              " Default empty log config was created.");
    }
}

Config::LogConfig Config::LogConfig::CreateDefault() {
    // No character is neither blank nor non-blank, so this pattern can't match.
    return LogConfig(/*enable=*/false, LogLevel::Trace, "[^\\s\\S]", {});
}

std::set<std::string> Config::LogConfig::Sanitize(const std::vector<std::string>& names) {
    std::set<std::string> normalised;
    for (const std::string& name : names) normalised.insert(Normalise(name));
    return normalised;
}

Config::Config(const std::vector<std::string>& lines) {
    for (const std::string& line : lines)
        if (auto rule = ReadRule(line)) _rules.push_back(std::move(rule));
}

LoadConfigResult Config::Load(const std::vector<std::string>& lines) {
    try {
        return LoadConfigResult(std::make_shared<Config>(lines));
    } catch (const std::exception&) { return LoadConfigResult(SorvelLoadError::InvalidFormat); }
}

LoadConfigResult Config::LoadFromFile(const std::string& filename) {
    try {
        namespace StorageProfiler = Util::Storage::Profiling::StorageProfiler;
        // Tested on its own, so that a missing file is told apart from one that can't be read.
        if (!engine::files::FileExists(filename)) return LoadConfigResult(SorvelLoadError::NotFound);
        const std::vector<std::string> lines = engine::files::ReadLines(filename);
        if (StorageProfiler::IsEnabled())
            StorageProfiler::RegisterStorageInputTransfer(filename, engine::files::GetInfo(filename).length);
        // Load catches its own exceptions and reports InvalidFormat; the catch below is left with
        // failures around the file.
        return Load(lines);
    } catch (const std::exception&) { return LoadConfigResult(SorvelLoadError::Unknown); }
}

std::vector<Config::Rule> Config::LogConfigs() const {
    std::lock_guard lock(GetShared().mutex);
    // A copy, so the caller can walk it without the lock; the rules themselves are still shared.
    return _rules;
}

bool Config::AddLogConfig(const Rule& rule) {
    {
        std::lock_guard lock(GetShared().mutex);
        // Compares pointers, so a second rule object with the same content is accepted.
        if (!rule || std::ranges::count(_rules, rule)) return false;
        _rules.push_back(rule);
    }
    // Raised after the block has let go of the mutex, so that listeners don't run under a lock
    // taken here.
    RaiseConfigChanged();
    return true;
}

bool Config::RemoveLogConfig(const Rule& rule) {
    {
        std::lock_guard lock(GetShared().mutex);
        if (std::erase(_rules, rule) == 0) return false;
    }
    RaiseConfigChanged();
    return true;
}

std::uint32_t Config::GetAppenders(const std::string& name, LogLevel level) const {
    if (name.empty()) return 0;
    Shared& shared = GetShared();
    std::lock_guard lock(shared.mutex);
    std::uint32_t mask = 0;
    for (const Rule& rule : _rules) {
        // A rule for certain players is skipped as long as no player id is set.
        if (!rule->PlayerIds.empty() && !(shared.playerId && rule->PlayerIds.contains(*shared.playerId))) continue;
        if (rule->Enable ? level < rule->Level : level > rule->Level) continue;
        if (!rule->Pattern || !rule->Pattern->Matches(name)) continue;
        // Names in the rule without a registered appender have no effect until one is registered.
        for (std::size_t i = 0; i < shared.appenders.size(); ++i) {
            if (!rule->Appenders().contains(shared.appenders[i].first)) continue;
            // MaxAppenders keeps i at 30 or below, so the shift stays within the 32 bits.
            const std::uint32_t bit = std::uint32_t{1} << i;
            // If one rule turns on appenders 0 and 1 and a later one turns off 1, the mask goes
            // from 3 to 1.
            mask = rule->Enable ? mask | bit : mask & ~bit;
        }
    }
    return mask;
}

std::shared_ptr<Config> Config::Current() {
    Shared& shared = GetShared();
    std::lock_guard lock(shared.mutex);
    if (!shared.current) {
        const auto everything =
            std::make_shared<LogConfig>(/*enable=*/true, LogLevel::Info, ".*", std::vector<std::string>{"console"});
        // Set before the appender is registered: that can raise OnConfigChanged, and a listener
        // that calls Current() must find a configuration instead of building another.
        shared.current = std::make_shared<Config>(std::vector{everything});
        RegisterDefaultAppender();
    }
    return shared.current;
}

void Config::SetCurrent(std::shared_ptr<Config> config) {
    Shared& shared = GetShared();
    {
        std::lock_guard lock(shared.mutex);
        // After a null config, the next Current() builds the default one.
        shared.current = std::move(config);
        if (shared.appenders.empty()) RegisterDefaultAppender();
    }
    RaiseConfigChanged();
}

std::optional<std::string> Config::PlayerId() {
    std::lock_guard lock(GetShared().mutex);
    return GetShared().playerId;
}

void Config::SetPlayerId(std::optional<std::string> id) {
    {
        std::lock_guard lock(GetShared().mutex);
        GetShared().playerId = std::move(id);
    }
    // Rules can depend on the player, so masks worked out before may no longer hold.
    RaiseConfigChanged();
}

bool Config::RegisterAppender(const std::string& key, std::shared_ptr<IAppender> appender) {
    if (key.empty() || !appender) return false;
    // Subclasses of ConsoleAppender are replaced as well.
    if (std::dynamic_pointer_cast<ConsoleAppender>(appender)) appender = CreatePlatformConsoleAppenderIfAvailable();
    Shared& shared = GetShared();
    {
        std::lock_guard lock(shared.mutex);
        if (shared.appenders.size() == MaxAppenders) return false;
        const std::string name = Normalise(key);
        if (const auto known = shared.Find(name); known != shared.appenders.end()) {
            // The index stays the same, so existing masks still hold and no event is raised.
            known->second = std::move(appender);
            return true;
        }
        // Added at the end, which leaves the indexes of the others as they are.
        shared.appenders.emplace_back(name, std::move(appender));
    }
    RaiseConfigChanged();
    return true;
}

bool Config::UnRegisterAppender(const std::string& key) {
    Shared& shared = GetShared();
    {
        std::lock_guard lock(shared.mutex);
        const auto known = shared.Find(Normalise(key));
        if (known == shared.appenders.end()) return false;
        shared.appenders.erase(known);
    }
    // With "console" at 0 and another appender at 1, removing "console" moves the other to bit 0,
    // so older masks would pick the wrong one.
    RaiseConfigChanged();
    return true;
}

void Config::ClearAppenders() {
    std::lock_guard lock(GetShared().mutex);
    GetShared().appenders.clear();
}

std::shared_ptr<IAppender> Config::GetAppender(int index) {
    Shared& shared = GetShared();
    std::lock_guard lock(shared.mutex);
    // An index from an older mask can lie beyond the list once appenders were removed; it gives
    // null.
    return index >= 0 && std::cmp_less(index, shared.appenders.size()) ? shared.appenders[index].second : nullptr;
}

void Config::CompileAppenders(std::vector<std::shared_ptr<IAppender>>& list) {
    std::lock_guard lock(GetShared().mutex);
    // Copies the pointers, so the caller can use the appenders after the lock is gone, even if
    // they are unregistered meanwhile.
    for (const auto& [name, appender] : GetShared().appenders) list.push_back(appender);
}

void Config::RegisterDefaultAppender() { RegisterAppender("console", CreatePlatformConsoleAppenderIfAvailable()); }

std::shared_ptr<IAppender> Config::CreatePlatformConsoleAppenderIfAvailable() {
    return std::make_shared<PlatformConsoleAppender>();
}

}    // namespace Vantor::Core::Sorvel
