/*
 * Reads JSON texts into record types and checks what comes back: the values, the text written
 * again or the message of an error. A record names its members in one Describe function, which
 * reading and writing both go through, so a text that is read and written again tests both. The
 * strict reader throws FormatError for what doesn't fit. The lenient one, used in the last test,
 * empties the nearest holder that may be empty and reports that on the console.
 */
#include "engine/json/json.h"

#include <gtest/gtest.h>

#include "engine/base/console.h"
#include "engine/base/errors.h"
#include "engine/base/value.h"
#include "engine/json/json_text.h"
#include "engine/json/lenient_json.h"

namespace engine {
namespace {

enum class TableState { Open, Started };
const EnumNames& NamesOf(TableState) {
    static const EnumNames names =
        MakeEnumNames<TableState>({{TableState::Open, "OPEN"}, {TableState::Started, "GAME_STARTED"}});
    return names;
}

enum class Relation { None, AtLeast = 5 };
// Handed to the field itself, so Sign is written as its sign and not as a number: 5 is read as
// AtLeast and comes out as ">=".
const EnumNames& RelationSigns() {
    static const EnumNames signs = MakeEnumNames<Relation>({{Relation::AtLeast, ">="}});
    return signs;
}

struct Player {
    std::string Name;
    std::int32_t Level = -1;
    void Describe(JsonFields& f) {
        f("name", Name);
        // Level may be absent, and then stays -1, but a null is an error here, while a null name
        // is passed over.
        f.Needed("level", Level);
    }
};

struct Answer {
    virtual ~Answer() = default;
    std::int64_t Id = 7;
    bool IsDouble = false;
    virtual void Describe(JsonFields& f) {
        f("id", Id);
        f("isDouble", IsDouble);
    }
};

struct Table : Answer {
    std::optional<std::string> Note;
    float Rate = 0.5f;
    TableState State = TableState::Open;
    Relation Sign = Relation::None;
    DateTime Created, Until;
    Player Owner;
    std::vector<std::shared_ptr<Player>> Seats;
    std::vector<std::int32_t> Ports;
    JsonMap<std::int64_t> Prizes;
    std::optional<Player> Guest, Rules, OldRules;
    Value Campaign;
    void Describe(JsonFields& f) override {
        // Members are written in the order of these calls, and Whole begins with the two of the
        // base.
        Answer::Describe(f);
        f("note", Note);
        f("rate", Rate);
        // The last argument is what an unknown state becomes: "unheard of" and even a record are
        // read as Started, which is written as 1.
        f("state", State, TableState::Started);
        f("sign", Sign, RelationSigns());
        f.Milliseconds("created", Created);
        f("until", Until);
        f("owner", Owner);
        f("seats", Seats);
        f("ports", Ports);
        f("prizes", Prizes);
        f("guest", Guest);
        // The leading space belongs to the name. " rules" and "rules" are two members, and
        // trimming names would mix them up.
        f(" rules", Rules);
        f("rules", OldRules);
        f("campaign", Campaign);
    }
};

// Compared byte for byte, so it has to stand as the writer writes it: members in the order of
// Describe, and 1.0 and 2.0 with their fraction. The id is 2^53 + 1, which a double can't hold.
// Prizes 7 and 1, and b before a, would show up any sorting of keys.
const char* const Whole =
    R"({"id":9007199254740993,"isDouble":true,"note":"çay \"☕\"","rate":1.0,"state":1,"sign":">=","created":1700000000123,)"
    R"("until":"2024-02-29T12:30:00.5Z","owner":{"name":"Ayşe","level":3},"seats":[{"name":"Can","level":-1},null],"ports":[1,2],)"
    R"("prizes":{"7":100,"1":5},"guest":null," rules":{"name":"new","level":0},"rules":{"name":"old","level":0},)"
    R"("campaign":{"b":[1,2.0,null,true],"a":{}}})";

TEST(JsonRecord, IsReadAndWrittenByOneFunction) {
    const auto table = ReadJson<Table>(Whole);
    EXPECT_EQ(table.Id, 9007199254740993);
    EXPECT_EQ(table.Created.ToUtc().ToText("yyyy-MM-dd HH:mm:ss.fff"), "2023-11-14 22:13:20.123");
    EXPECT_EQ(table.Seats.at(1), nullptr);
    EXPECT_EQ(table.Rules->Name, "new");
    EXPECT_EQ(WriteJson(table), Whole);
    EXPECT_EQ(WriteJson(ReadJson<Value>(Whole)), Whole);    // and as data that nobody described
    // Names match whatever their case: "Owner" and "Level" reach owner and level.
    const ValueMap data{{"ID", 5}, {"Owner", ValueMap{{"Level", 2}}}};
    EXPECT_EQ(ReadJson<Table>(WriteJson(data)).Owner.Level, 2);
}

// What a table's members read from a text, as they are written again.
TEST(JsonRecord, TakesWhatServersSend) {
    // Writes the table, reads that as plain data and picks one member. The member has to be in the
    // written text even when it is null, as guest is.
    const auto tables = [](const char* member, const char* text) {
        const auto written = ReadJson<ValueMap>(WriteJson(ReadJson<Table>(text)));
        return WriteJson(*written.Find(member));
    };
    // A null or absent id keeps its default, 7, and an empty text stands for no record or an empty
    // list. A number read as a text keeps its spelling, 12.50. Half a surrogate pair becomes
    // U+FFFD, while both halves together give one character.
    const struct {
        const char *member, *text, *written;
    } cases[] = {
        {"id", "{}", "7"},
        {"id", R"({"ID":1,"extra":{"id":[2]},"more":[[{}]]})", "1"},
        {"id", R"({"id":null})", "7"},
        {"id", R"({"id":" 12 "})", "12"},
        {"id", R"({"id":3.0})", "3"},
        {"isDouble", R"({"isDouble":1})", "true"},
        {"isDouble", R"({"isDouble":"False"})", "false"},
        {"note", R"({"note":12.50})", R"("12.50")"},
        {"note", R"({"note":""})", R"("")"},
        {"rate", R"({"rate":"0.25"})", "0.25"},
        {"state", R"({"state":"game_started"})", "1"},
        {"state", R"({"state":"unheard of"})", "1"},
        {"state", R"({"state":{"a":[]}})", "1"},
        {"sign", R"({"sign":5})", R"(">=")"},
        {"owner", R"({"owner":null})", R"({"name":"","level":-1})"},
        {"guest", R"({"guest":{}})", R"({"name":"","level":-1})"},
        {"guest", R"({"guest":""})", "null"},
        {"seats", R"({"seats":""})", "[]"},
        {"prizes", R"({"prizes":[]})", "{}"},
        {"campaign", R"({"campaign":"text"})", R"("text")"},
        {"note", R"({"note":"cut \ud83d, whole \ud83d\ude00"})", "\"cut \uFFFD, whole 😀\""},
        {"note", "{\n\t'note': 'it\\'s \"new\"\nline',\n\t'guest': ''\n}", R"("it's \"new\"\nline")"},
    };
    for (const auto& [member, text, written] : cases) EXPECT_EQ(tables(member, text), written) << text;

    EXPECT_EQ(ReadJson<std::string>("-1"), "-1");    // answers that are no records
    EXPECT_EQ(ReadJson<std::vector<Player>>(R"([{"level":4}])").at(0).Level, 4);
    EXPECT_FALSE(ReadJson<std::shared_ptr<Player>>("null"));
}

// A link may hold any byte, and one wrong byte makes all that is sent with it invalid.
TEST(JsonText, BytesThatAreNoUtf8AreReplaced) {
    const auto written = [](JsonEscaping escaping) {
        std::string json;
        // In turn: a byte UTF-8 doesn't use, a whole letter, the first two bytes of a three-byte
        // character, a real U+FFFD and a line break. The cut character gives one replacement, not
        // two.
        AppendJsonText(json, "a\xFFğ\xE2\x82\uFFFD\n", escaping);
        return json;
    };
    EXPECT_EQ(written(JsonEscaping::Controls), "\"a\uFFFDğ\uFFFD\uFFFD\\n\"");
    EXPECT_EQ(written(JsonEscaping::AllButAscii), R"("a\ufffd\u011f\ufffd\ufffd\n")");
}

TEST(JsonRecord, WhatDoesntFitIsOneError) {
    // Bytes count from 1, and a text that ends too soon breaks one past its end: the first has 8
    // bytes and breaks at 9. The error names the innermost member with a name, so an item that is
    // a list is reported as "seats". The numbers pass their limits by one: 2^63 and 2^31.
    const std::pair<std::string, const char*> cases[] = {
        {R"({"id":1,)", "The JSON text is broken at byte 9"},
        {"", "The JSON text is broken at byte 1"},
        {"{'id':1", "The JSON text is broken at byte 2"},
        {"\"open", "The JSON text is broken at byte 6"},
        {R"({"id":1} x)", "The JSON text is broken at byte 10"},
        {"[]", "The JSON text is a list, not a record"},
        {R"({"id":"secret"})", "\"id\" is a text, not a whole number of 64 bits"},
        {R"({"id":1.5})", "\"id\" is a fraction or too large a number, not a whole number of 64 bits"},
        {R"({"id":9223372036854775808})", "\"id\" is a fraction or too large a number, not a whole number of 64 bits"},
        {R"({"seats":[{"level":2147483648}]})", "\"level\" is too large a number, not a whole number of 32 bits"},
        {R"({"seats":[[]]})", "\"seats\" is a list, not a record"},
        {R"({"ports":[true]})", "\"ports\" is a flag, not a whole number of 32 bits"},
        {R"({"prizes":[1]})", "\"prizes\" is a list, not a map"},
        {R"({"note":{}})", "\"note\" is a record, not a text"},
        {R"({"sign":"=>"})", "\"sign\" is a text, not one of its names"},
        {"{\"campaign\":" + std::string(1'000'000, '['), "The JSON text is nested too deeply"},
    };
    for (const auto& [text, message] : cases) {
        try {
            ReadJson<Table>(text);
            ADD_FAILURE() << text;
        } catch (const FormatError& error) { EXPECT_STREQ(error.what(), message) << text.substr(0, 50); }
    }
}

struct Menu {
    std::vector<std::shared_ptr<Table>> Tables;
    JsonMap<std::optional<std::int64_t>> Days;
    std::optional<Table> Offer;
    void Describe(JsonFields& f) {
        f("tables", Tables);
        f("days", Days);
        f("offer", Offer);
    }
};

TEST(JsonRecord, WhatMayBeAbsentIsLeftOutWhenItDoesntFit) {
    std::string reason;
    // Lines are joined without a break, so a row with several reasons expects them back to back,
    // in the order of the text.
    const auto onLine = console.Written.Subscribe([&](const ConsoleLine& line) { reason += line.text; });
    // In the second row one seat becomes null and its table stays. In the third, owner is a plain
    // Player and ports holds plain numbers, neither of which can be empty, so the error climbs
    // until it empties the whole table. Places in a list count from 1, as in tables/1/seats/2, and
    // entries of a map go by their key.
    const struct {
        const char *broken, *whole, *reason;
    } cases[] = {
        {R"({"tables":[{"id":1},{"id":"","seats":[{}]},{"id":3}]})", R"({"tables":[{"id":1},null,{"id":3}]})",
         R"(tables/2 is left out: "id" is a text, not a whole number of 64 bits)"},
        {R"({"tables":[{"seats":[{},{"level":[[1],{}],"name":"a"},{"level":2}],"id":4}]})",
         R"({"tables":[{"seats":[{},null,{"level":2}],"id":4}]})",
         R"(tables/1/seats/2 is left out: "level" is a list, not a whole number of 32 bits)"},
        {R"({"tables":[{"owner":{"level":{"a":{}}},"ports":[1]},{"ports":[1,"",2]},{"prizes":[{"a":1}],"id":5},{}]})",
         R"({"tables":[null,null,null,{}]})",
         R"(tables/1 is left out: "level" is a record, not a whole number of 32 bits)"
         R"(tables/2 is left out: "ports" is a text, not a whole number of 32 bits)"
         R"(tables/3 is left out: "prizes" is a list, not a map)"},
        {R"({"days":{"1":5,"2":"","3":9223372036854775808,"4":null,"5":6},"offer":{"guest":{"level":""},"id":2}})",
         R"({"days":{"1":5,"2":null,"3":null,"4":null,"5":6},"offer":{"id":2}})",
         R"(days/2 is left out: "days" is a text, not a whole number of 64 bits)"
         R"(days/3 is left out: "days" is a fraction or too large a number, not a whole number of 64 bits)"
         R"(offer/guest is left out: "level" is a text, not a whole number of 32 bits)"},
        {R"({"tables":[{"seats":[{"name":null},{"level":null},{"level":2}]}]})",
         R"({"tables":[{"seats":[{},null,{"level":2}]}]})",
         R"(tables/1/seats/2 is left out: "level" is null, not a whole number of 32 bits)"},
        {R"({"offer":7,"days":{"1":1}})", R"({"days":{"1":1}})",
         R"(offer is left out: "offer" is a number, not a record)"},
    };
    for (const auto& row : cases) {
        reason.clear();
        EXPECT_EQ(WriteJson(ReadLenientJson<Menu>(row.broken)), WriteJson(ReadJson<Menu>(row.whole)));
        EXPECT_EQ(reason, row.reason);
        EXPECT_THROW(ReadJson<Menu>(row.broken), FormatError);
    }
    // Neither a list nor a map can be empty in place of a wrong value, and the optional around the
    // whole answer doesn't catch the error either.
    for (const char* text : {R"({"tables":{}})", R"({"days":5})"})
        EXPECT_THROW(ReadLenientJson<std::optional<Menu>>(text), FormatError) << text;
}

}    // namespace
}    // namespace engine
