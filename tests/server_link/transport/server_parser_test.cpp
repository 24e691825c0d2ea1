/*
 * Checks the message parsers against stored vectors and against a stream whose frame never ends. A
 * vector case builds its parser from the vector's own key, passes bytes through it and compares
 * the texts that come out. The vector tests skip themselves when frames.json yields nothing; the
 * last test needs no vectors.
 */
#include "engine/base/text.h"
#include "server_link/transport/ServerParser.h"
#include "tests/support/vectors.h"

using namespace Tessaro;
using tests::Vectors;

namespace {

using Texts = std::vector<std::string>;

// A character becomes one byte by its code point, so "ÿ", two bytes in UTF-8, gives the single
// byte 255. NextCharacter moves `at` on, which is why the loop header has no step.
engine::Bytes BytesOf(const std::string& characters) {
    engine::Bytes bytes;
    for (std::size_t at = 0; at < characters.size();)
        bytes.push_back(static_cast<std::uint8_t>(engine::NextCharacter(characters, at)));
    return bytes;
}

EncryptedParser ParserFor(const nlohmann::json& vector) { return {64, vector["key"].get<std::string>()}; }

}    // namespace

TEST(VectorsFrames, AreWrittenAndRead) {
    if (Vectors("frames.json").empty()) GTEST_SKIP();
    for (const auto& vector : Vectors("frames.json", "frame")) {
        auto parser = ParserFor(vector);
        const std::string text = vector["text"];
        const engine::Bytes frame = parser.EncodeData(text);
        // The encoded frame carries a closing zero that the vector leaves out.
        EXPECT_EQ(engine::ToText(frame), vector["frame"].get<std::string>() + '\0') << vector;
        EXPECT_EQ(parser.ParseData(frame), Texts{text}) << vector;
    }
}

TEST(VectorsFrames, ComeInAnyPieces) {
    if (Vectors("frames.json").empty()) GTEST_SKIP();
    for (const auto& vector : Vectors("frames.json", "stream")) {
        // Both parsers live through the whole stream, because a frame may begin in one chunk and
        // end in a later one.
        auto parser = ParserFor(vector), slowParser = ParserFor(vector);
        Texts all, slow;
        for (std::size_t i = 0; i < vector["chunks"].size(); ++i) {
            const engine::Bytes chunk = BytesOf(vector["chunks"][i]);
            const Texts texts = parser.ParseData(chunk);
            EXPECT_EQ(texts, vector["texts"][i].get<Texts>()) << vector;
            all.insert(all.end(), texts.begin(), texts.end());
            for (const std::uint8_t byte : chunk)
                for (const std::string& text : slowParser.ParseData({byte})) slow.push_back(text);
        }
        EXPECT_EQ(slow, all) << vector;
    }
}

TEST(VectorsFrames, BrokenOnesSpoilNoOthers) {
    if (Vectors("frames.json").empty()) GTEST_SKIP();
    for (const auto& vector : Vectors("frames.json", "broken frame")) {
        auto parser = ParserFor(vector);
        engine::Bytes chunk = parser.EncodeData("before");
        const auto add = [&](const engine::Bytes& bytes) { chunk.insert(chunk.end(), bytes.begin(), bytes.end()); };
        add(BytesOf(vector["frame"]));
        // This zero ends the broken frame; without it the bytes of "after" would run on into it.
        add({0});
        add(parser.EncodeData("after"));
        EXPECT_EQ(parser.ParseData(chunk), (Texts{"before", "after"})) << vector;
    }
}

TEST(ServerParser, StopsAtAFrameWithoutEnd) {
    RawParser parser(64);
    const engine::Bytes much(1 << 20, 'A');
    // Eight pieces of 1 MiB are still accepted. The next piece tips the parser over, and then even
    // the finished frames "B" and "C" are withheld until ClearBuffer.
    for (int i = 0; i < 8; ++i) EXPECT_TRUE(parser.ParseData(much).empty());
    EXPECT_FALSE(parser.IsOverfull());
    EXPECT_TRUE(parser.ParseData({'A', 0, 'B', 0}).empty());
    EXPECT_TRUE(parser.IsOverfull());
    EXPECT_TRUE(parser.ParseData({'C', 0}).empty());
    parser.ClearBuffer();
    EXPECT_EQ(parser.ParseData(parser.EncodeData("D")), Texts{"D"});
}
