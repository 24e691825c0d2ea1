#include <nettle/base64.h>
#include <nettle/des.h>

#include <cstring>

#include "engine/json/json.h"
#include "server_link/messaging/ResponseFactory.h"
#include "server_link/messaging/ServerCommands.h"
#include "server_link/responses/MembershipResponses.h"
#include "server_link/responses/PlayResponses.h"
#include "server_link/transport/ServerParser.h"
#include "tests/benchmarks/figure.h"

namespace {

using namespace Tessaro;

constexpr char Key[] = "71036140";
constexpr std::size_t ChunkSize = 65536;

// What a table hears: moves, and now and then somebody who sits down.
const engine::Bytes& Stream() {
    static const engine::Bytes stream = [] {
        const std::string move =
            R"({"command":4008,"command_name":"SERVER_THROW_TILE","error_code":0,"tile":{"command":0,"tileId":93},)"
            R"("isAutoMove":true,"nextUser":-1,"gameId":3776319})";
        const std::string join =
            R"({"command":2009,"command_name":"CLIENT_TABLE_USER_JOINED","error_code":0,"player":{"uid":700000017,)"
            R"("name":"Ayşe Gül","userType":0,"status":0,"statusVisibility":1,"userStats":{"trnJC":0,"trnWC":0,)"
            R"("trnWCChip":0,"trnWCDiamond":0,"dailyBonusAbuseCount":0},"crownVisibility":true,"level":10,)"
            R"("chips":1250000,"bingoCurrency":0,"diamonds":0,"levelGroup":"Ace","exp":10,"last_seen":0,)"
            R"("create_date":0,"position":1,"giftId":0,"goingDouble":false}})";
        EncryptedParser parser(ChunkSize, Key);
        engine::Bytes frames;
        for (int i = 0; i < 1000; ++i) {
            const engine::Bytes frame = parser.EncodeData(i % 5 == 0 ? join : move);
            frames.insert(frames.end(), frame.begin(), frame.end());
        }
        return frames;
    }();
    return stream;
}

void Decode(benchmark::State& state) {
    std::vector<engine::Bytes> chunks;
    for (std::size_t at = 0; at < Stream().size(); at += ChunkSize)
        chunks.emplace_back(Stream().begin() + at, Stream().begin() + std::min(at + ChunkSize, Stream().size()));
    EncryptedParser parser(ChunkSize, Key);
    std::int64_t count = 0;
    for (auto _ : state) {
        for (const engine::Bytes& chunk : chunks)
            for (const std::string& message : parser.ParseData(chunk)) {
                if (ResponseFactory::GetCommandId(message) == ServerCommands::ThrowTile)
                    benchmark::DoNotOptimize(engine::ReadJson<ThrowTileResponse>(message));
                else benchmark::DoNotOptimize(engine::ReadJson<PlayerJoinTableResponse>(message));
                ++count;
            }
    }
    if (count != 1000 * state.iterations()) state.SkipWithError("some messages are lost");
}

void DecodeBare(benchmark::State& state) {
    des_ctx key;
    des_set_key(&key, reinterpret_cast<const std::uint8_t*>(Key));
    engine::Bytes secret(ChunkSize), plain(ChunkSize);
    for (auto _ : state) {
        const char* const end = reinterpret_cast<const char*>(Stream().data() + Stream().size());
        for (const char* at = reinterpret_cast<const char*>(Stream().data()); at < end;) {
            const std::size_t size = std::strlen(at);
            base64_decode_ctx base64;
            base64_decode_init(&base64);
            std::size_t length = secret.size();
            base64_decode_update(&base64, &length, secret.data(), size, at);
            des_decrypt(&key, length, plain.data(), secret.data());
            benchmark::DoNotOptimize(plain.data());
            at += size + 1;
        }
    }
}

const benchmarks::Figure figures[] = {{"frames-to-records", 2.5, Decode, DecodeBare}};

}    // namespace
