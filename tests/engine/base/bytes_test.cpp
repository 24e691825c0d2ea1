/*
 * Holds digests, Base64 and DES to fixed answers, short ones in the code and encrypted frames from
 * frames.json.
 */
#include "engine/base/bytes.h"

#include <gtest/gtest.h>

#include "tests/support/vectors.h"

namespace engine {
namespace {

TEST(Bytes, HaveTheKnownDigests) {
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(HmacSha256("Jefe", "what do ya want for nothing?"),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
}

TEST(Bytes, TravelAsBase64) {
    // The last pair reaches the end of the alphabet: the bits of fb ff split into 62, 63 and 60,
    // which are +, / and 8.
    const std::pair<const char*, const char*> cases[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xfb\xff", "+/8="}};
    for (const auto& [plain, text] : cases) {
        EXPECT_EQ(ToBase64(ToBytes(plain)), text);
        EXPECT_EQ(FromBase64(text), ToBytes(plain));
    }
    // Decoding is strict: missing or misplaced padding, white space and the URL alphabet's "-"
    // give an empty result, not a partial one.
    for (const char* broken : {"Zg", "Zg=", "Zg==Zg==", "Zm 9v===", "Zm9\n", "Zm9-", "====", "Z==="})
        EXPECT_FALSE(FromBase64(broken)) << broken;
}

TEST(Bytes, AreEncryptedAsTheServerExpects) {
    for (const auto& vector : tests::Vectors("frames.json", "frame")) {
        const Bytes key = ToBytes(vector["key"].get<std::string>()), plain = ToBytes(vector["text"].get<std::string>());
        EXPECT_EQ(ToBase64(EncryptDes(plain, key)), vector["frame"].get<std::string>()) << vector;
        EXPECT_EQ(DecryptDes(*FromBase64(vector["frame"].get<std::string>()), key), plain) << vector;
    }
    for (const auto& vector : tests::Vectors("frames.json", "broken frame")) {
        const auto secret = FromBase64(vector["frame"].get<std::string>());
        // A broken frame may fail as Base64 or only in decryption; the && keeps an empty secret
        // from being dereferenced.
        EXPECT_FALSE(secret && DecryptDes(*secret, ToBytes(vector["key"].get<std::string>()))) << vector;
    }
}

}    // namespace
}    // namespace engine
