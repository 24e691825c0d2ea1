#include "tracking/model/TrackResults.h"

#include <bit>

namespace Vantor::Orvik::Services::Track {

const engine::EnumNames& NamesOf(LogBatchCallError) {
    using enum LogBatchCallError;
    static const auto names =
        engine::MakeEnumNames<LogBatchCallError>({{Unknown, "Unknown"}, {InternalError, "InternalError"}});
    return names;
}

std::int32_t AnalyticsFlowResponse::GetHashCode() const {
    const auto flow = static_cast<std::uint32_t>(AnalyticsFlow ? std::hash<std::string>()(*AnalyticsFlow) : 0);
    return static_cast<std::int32_t>(std::rotl(flow, 2) ^ std::rotl(std::uint32_t{IsSandbox}, 2));
}

std::string AnalyticsFlowResponse::ToString() const {
    const std::string flow = AnalyticsFlow ? "AnalyticsFlow = " + *AnalyticsFlow + ", " : "";
    return flow + "IsSandbox = " + (IsSandbox ? "True" : "False");
}

}    // namespace Vantor::Orvik::Services::Track
