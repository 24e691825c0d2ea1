#include "tests/support/vectors.h"

#include <gtest/gtest.h>

#include "engine/texts/texts.h"
#include "shell/utils/Encryption.h"
#include "shell/utils/Util.h"

namespace Tessaro {
namespace {

using tests::Vectors;
using Vector = nlohmann::json;

std::int64_t Whole(const Vector& value) { return std::stoll(value.get<std::string>()); }

// The files write down what the language of the game was.
class VectorsOfTheGame : public testing::Test {
protected:
    static void SpeakAsIn(const Vector& vector) {
        engine::texts.SetLanguage(vector["culture"].get<std::string>().substr(0, 2));
    }
    void TearDown() override { engine::texts.SetLanguage("tr"); }
};

TEST_F(VectorsOfTheGame, Numbers) {
    if (Vectors("numbers.json").empty()) GTEST_SKIP();
    for (const Vector& vector : Vectors("numbers.json", "chip amount")) {
        SpeakAsIn(vector);
        EXPECT_EQ(Util::ChipFormat(Whole(vector["value"]), vector["dollar"], vector["full"]),
                  vector["gives"].get<std::string>())
            << vector;
    }
    for (const Vector& vector : Vectors("numbers.json", "number text")) {
        SpeakAsIn(vector);
        EXPECT_EQ(Util::NumberToString(Whole(vector["value"]), vector["dot"]), vector["gives"].get<std::string>())
            << vector;
    }
    for (const Vector& vector : Vectors("numbers.json", "short name"))
        EXPECT_EQ(Util::NameFormat(vector["value"].get<std::string>()), vector["gives"].get<std::string>()) << vector;
    for (const Vector& vector : Vectors("numbers.json", "digits")) {
        const std::string text = vector["value"];
        if (vector.contains("error")) EXPECT_ANY_THROW(Util::ConvertToInt(text)) << vector;
        else EXPECT_EQ(Util::ConvertToInt(text), Whole(vector["gives"])) << vector;
    }
}

TEST_F(VectorsOfTheGame, Times) {
    if (Vectors("dates.json").empty()) GTEST_SKIP();
    for (const Vector& vector : Vectors("dates.json", "time left"))
        EXPECT_EQ(Util::FormatDate(Whole(vector["seconds"])), vector["gives"].get<std::string>()) << vector;
    for (const Vector& vector : Vectors("dates.json", "time left parts"))
        EXPECT_EQ(Vector(Util::FormatDateArray(Whole(vector["seconds"]))), vector["gives"]) << vector;
    for (const Vector& vector : Vectors("dates.json", "milliseconds to seconds"))
        EXPECT_EQ(Util::ConvertFromMsToSec(Whole(vector["value"])), Whole(vector["gives"])) << vector;
}

TEST_F(VectorsOfTheGame, Queries) {
    if (Vectors("encoding.json").empty()) GTEST_SKIP();
    for (const Vector& vector : Vectors("encoding.json", "simple query")) {
        const auto values = Util::ParseQueryString(vector["value"].is_null() ? "" : vector["value"].get<std::string>());
        ASSERT_EQ(values.has_value(), !vector["gives"].is_null()) << vector;
        if (!values) continue;
        std::map<std::string, std::string> expected;
        for (const Vector& pair : vector["gives"]) expected[pair[0]] = pair[1];
        EXPECT_EQ(*values, expected) << vector;
    }
}

TEST_F(VectorsOfTheGame, Frames) {
    if (Vectors("frames.json").empty()) GTEST_SKIP();
    for (const Vector& vector : Vectors("frames.json", "frame")) {
        const Encryption encryption(vector["key"].get<std::string>());
        const engine::Bytes text = engine::ToBytes(vector["text"].get<std::string>());
        EXPECT_EQ(engine::ToText(encryption.Encrypt(text, '\0')), vector["frame"].get<std::string>() + '\0') << vector;
        EXPECT_EQ(encryption.Decrypt(encryption.Encrypt(text)), text) << vector;
    }
    for (const Vector& vector : Vectors("frames.json", "broken frame"))
        EXPECT_ANY_THROW(
            Encryption(vector["key"].get<std::string>()).Decrypt(engine::ToBytes(vector["frame"].get<std::string>())))
            << vector;
}

}    // namespace
}    // namespace Tessaro
