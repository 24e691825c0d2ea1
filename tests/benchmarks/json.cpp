/*
 * Times JSON reading and writing on two generated texts, one wide and one deeply nested, with
 * nlohmann/json as the reference. One way goes straight between text and the records Player, Table
 * and Answer, whose Describe methods tie keys to members; the others go through a generic value or
 * a reader. The timing templates take the function that returns the text as their argument, so
 * both sides of a figure start from the same characters. Each text is built on the first call and
 * kept until the program ends.
 */
#include "core_runtime/json/Json.h"

#include <nlohmann/json.hpp>

#include "core_runtime/json/JsonReader.h"
#include "engine/json/json.h"
#include "tests/benchmarks/figure.h"

namespace {

using namespace Vantor::Core::JsonUtil;

// A crowded room: about 200 KB.
const std::string& TableList() {
    // The lambda runs on the first call alone; later calls in a timing loop merely hand out the
    // same string.
    static const std::string text = [] {
        auto tables = nlohmann::json::array();
        for (int i = 0; i < 420; ++i) {
            auto players = nlohmann::json::array();
            for (int seat = 0; seat < 4; ++seat) {
                // Empty seats wander from table to table: table 0 lacks seat 0, table 1 is full
                // (sums 1 to 4), table 2 lacks seat 3. So the readers meet null in the midst of
                // objects.
                if ((i + seat) % 5 == 0) players.push_back(nullptr);
                else
                    players.push_back({{"uid", std::to_string(700'000'000 + i * 4 + seat)},
                                       {"name", "Ayşe Gül " + std::to_string(i)},
                                       {"chips", 1'250'000ll * i},
                                       {"diamonds", i},
                                       {"level", seat + 3},
                                       {"statusVisibility", 1},
                                       {"status", seat}});
            }
            tables.push_back({{"tableId", 91'000 + i},
                              {"bet", 5000},
                              {"safe", 20'000},
                              {"state", i % 2 ? "OPEN" : "GAME_STARTED"},
                              {"dealer", 700'000'000 + i},
                              {"remainingSeconds", 17},
                              {"isDouble", i % 7 == 0},
                              {"players", players}});
        }
        return nlohmann::json({{"command", 1005}, {"error_code", 0}, {"userCount", 1400}, {"tableList", tables}})
            .dump();
    }();
    return text;
}

const std::string& DeepMessage() {
    static const std::string text = [] {
        nlohmann::json message = {{"id", 7}, {"ratio", 0.25}};
        // Each round wraps the message so far as the first of three items, which adds an object
        // and an array. After 16 rounds the innermost object lies 33 levels deep, counting itself,
        // and the outermost has level 15.
        for (int depth = 0; depth < 16; ++depth)
            message = {{"level", depth}, {"name", "katman"}, {"items", {message, nullptr, true}}};
        return message.dump();
    }();
    return text;
}

struct Player {
    std::string Uid, Name;
    std::int64_t Chips = 0, Diamonds = 0;
    std::int32_t Level = 0, Status = 0;
    // The text gives this as the number 1, not as true.
    bool StatusVisibility = false;
    // Members are named differently from the keys, so this is where a change of a key in TableList
    // has to be followed. ReadRecords and WriteRecords both depend on it.
    void Describe(engine::JsonFields& f) {
        f("uid", Uid);
        f("name", Name);
        f("chips", Chips);
        f("diamonds", Diamonds);
        f("level", Level);
        f("statusVisibility", StatusVisibility);
        f("status", Status);
    }
};
struct Table {
    std::int64_t Id = 0, Bet = 0, Safe = 0, Dealer = 0;
    std::int32_t RemainingSeconds = 0;
    std::string State;
    bool IsDouble = false;
    // The index is the seat, so a null has to keep its place; hence the optional.
    std::vector<std::optional<Player>> Players;
    void Describe(engine::JsonFields& f) {
        f("tableId", Id);
        f("bet", Bet);
        f("safe", Safe);
        f("state", State);
        f("dealer", Dealer);
        f("remainingSeconds", RemainingSeconds);
        f("isDouble", IsDouble);
        f("players", Players);
    }
};
struct Answer {
    std::int32_t Command = 0, ErrorCode = 0, UserCount = 0;
    std::vector<Table> Tables;
    void Describe(engine::JsonFields& f) {
        f("command", Command);
        f("error_code", ErrorCode);
        f("userCount", UserCount);
        f("tableList", Tables);
    }
};

// DoNotOptimize keeps the compiler from dropping a result that nobody uses. The parsed value is a
// temporary, so freeing it is part of the time.
template <auto& Text> void ParseTheirs(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(Text()));
}
template <auto& Text> void Parse(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Json::Deserialize(Text()));
}
template <auto& Text> void Read(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(JsonReader(Text()).ReadObject());
}
template <auto& Text> void WriteTheirs(benchmark::State& state) {
    // Parsed before the loop, so that the writing alone is timed.
    const auto value = nlohmann::json::parse(Text());
    for (auto _ : state) benchmark::DoNotOptimize(value.dump());
}
template <auto& Text> void Write(benchmark::State& state) {
    const auto value = Json::Deserialize(Text());
    for (auto _ : state) benchmark::DoNotOptimize(Json::Serialize(value));
}

void ReadRecords(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(engine::ReadJson<Answer>(TableList()));
}
void WriteRecords(benchmark::State& state) {
    // Filled from the same text that the reference parses, so both sides write the same tables.
    const auto answer = engine::ReadJson<Answer>(TableList());
    for (auto _ : state) benchmark::DoNotOptimize(engine::WriteJson(answer));
}

// With a limit of 1 our side may take as long as the reference, but no longer: 2 ms against 4 ms
// is 0.5 and passes.
const benchmarks::Figure figures[] = {
    {"json-records-read-table-list", 1, ReadRecords, ParseTheirs<TableList>},
    {"json-records-write-table-list", 1, WriteRecords, WriteTheirs<TableList>},
    {"json-parse-table-list", 1, Parse<TableList>, ParseTheirs<TableList>},
    {"json-parse-deep-message", 1, Parse<DeepMessage>, ParseTheirs<DeepMessage>},
    {"json-read-table-list", 1, Read<TableList>, ParseTheirs<TableList>},
    {"json-read-deep-message", 1, Read<DeepMessage>, ParseTheirs<DeepMessage>},
    {"json-write-table-list", 1, Write<TableList>, WriteTheirs<TableList>},
    {"json-write-deep-message", 1, Write<DeepMessage>, WriteTheirs<DeepMessage>},
};

}    // namespace
