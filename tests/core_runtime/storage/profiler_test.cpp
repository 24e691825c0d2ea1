#include <gmock/gmock.h>

#include "core_runtime/json/Json.h"
#include "core_runtime/storage/FileUtil.h"
#include "core_runtime/storage/NetworkProfiler.h"
#include "core_runtime/storage/StorageProfiler.h"
#include "tests/support/temporary_directory.h"

namespace Vantor::Core {
namespace {

using namespace Util::Storage::Profiling;
using namespace Net::Profiling;
using testing::ElementsAre;

class Profilers : public testing::Test {
protected:
    ~Profilers() override {
        StorageProfiler::Dispose();
        NetworkProfiler::Dispose();
    }

    static std::vector<std::string> WithoutDates(std::vector<engine::ValueMap> records) {
        std::vector<std::string> texts;
        for (engine::ValueMap& record : records) {
            EXPECT_EQ(record.begin()->first, "dateTime");
            record.Remove("dateTime");
            texts.push_back(JsonUtil::Json::Serialize(record));
        }
        return texts;
    }

    StorageScopeManager& storage = StorageScopeManager::StorageScopeManagerInstance();
};

TEST_F(Profilers, AreOffSoFileWorkLeavesNoTrace) {
    const tests::TemporaryDirectory directory;
    Util::FileUtil::WriteAllBytes(directory / "file", {1, 2, 3});
    EXPECT_EQ(StorageProfiler::GetStorageProfilingResult().ToString(),
              "\nStorage Profiling Results:\nTotal: output=0 bytes (0 transfers), input=0 bytes (0 transfers), "
              "output_average=0 bytes, input_average=0 bytes\n------------\nStorage transfer per places in code:\n"
              "\n------------\nStorage transfer per files:\n\n");
}

TEST_F(Profilers, CountByFileAndByTheInnermostScopeOfTheThread) {
    const std::string caller = StorageScopeManager::GetMethodId("Jobs", "Load");
    {
        const StorageScope outer("start", "1");
        for (const std::uint64_t size : {10, 1}) {
            const StorageScope inner("jobs", "2");
            storage.RegisterStorageInputTransfer("/a/../b", size, caller);
        }
        storage.RegisterStorageInputTransfer("/b", 2, caller);
        std::thread([&] { storage.RegisterStorageOutputTransfer("/b", 5, caller); }).join();
        storage.RegisterStorageInputTransfer("", 100, caller);
    }
    EXPECT_FALSE(StorageScope::IsStorageScope());
    const ProfilerState saved = StorageProfiler::SaveState();
    storage.RegisterStorageInputTransfer("/c", 100, caller);
    StorageProfiler::SetState(saved);

    const auto result = StorageProfiler::GetStorageProfilingResult();
    EXPECT_EQ(StorageProfilingResult::PrintTransferInfo(result.GetStorageScopeInfo("start")->TransferInfo),
              "output=0 bytes (0 transfers), input=2 bytes (1 transfers), output_average=0 bytes, "
              "input_average=2 bytes");
    EXPECT_THAT(result.ToString(), testing::ContainsRegex("\nPlace: \"jobs\" [^\n]*input=11 [^\n]*, calls=2\n"));
    EXPECT_THAT(WithoutDates(result.GetSummary("run")),
                ElementsAre(R"({"runId":"run","profilingType":"storageProfiling","file":"/b","inputBytesTotal":13,)"
                            R"("inputBytesMin":1,"inputBytesMax":10,"inputBytesMean":4.33333,"inputBytesMedian":2,)"
                            R"("outputBytesTotal":5,"outputBytesMin":5,"outputBytesMax":5,"outputBytesMean":5,)"
                            R"("outputBytesMedian":5,"inputTransfers":3,"outputTransfers":1,)"
                            R"("fileCallers":["Jobs/Load"]})",
                            R"({"runId":"run","profilingType":"storageProfilingSummary","inputBytesSummary":13,)"
                            R"("outputBytesSummary":5,"inputTransfersSummary":3,"outputTransfersSummary":1})"));
}

TEST_F(Profilers, NameAddressesOnlyInTheExtendedSummaryAndWithoutTheirQueries) {
    NetworkScopeManager::NetworkScopeManagerInstance().RegisterNetworkOutgoingTransfer("https://x/a?pin=1", 7, "A/B");
    const auto result = NetworkProfiler::GetNetworkProfilingResult();
    const std::string totals = R"({"runId":"run","profilingType":"webSummary","incomingBytesSummary":0,)"
                               R"("outgoingBytesSummary":7,"incomingTransfersSummary":0,"outgoingTransfersSummary":1})";
    EXPECT_THAT(WithoutDates(result.GetSummary("run", "web", /*extended=*/false)), ElementsAre(totals));
    EXPECT_THAT(WithoutDates(result.GetSummary("run", "web", /*extended=*/true)),
                ElementsAre(testing::StartsWith(R"({"runId":"run","url":"https://x/a","profilingType":"web",)"
                                                R"("incomingBytesTotal":0,"incomingBytesMin":0,)"),
                            totals));
}

TEST_F(Profilers, RoundTheirFigures) {
    EXPECT_EQ(StorageProfilingResult::GetMedianOfUlongs({1, 2, 3, 10}), 2.5);
    const std::pair<double, double> cases[] = {{123456.7, 123457}, {0, 0}, {-1234565, -1234560}, {1.0 / 3, 0.333333}};
    for (const auto& [number, rounded] : cases)
        EXPECT_EQ(StorageProfilingResult::RoundToSignificantDigits(number, 6), rounded);
}

}    // namespace
}    // namespace Vantor::Core
