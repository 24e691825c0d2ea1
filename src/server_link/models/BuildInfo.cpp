#include "server_link/models/BuildInfo.h"

#include "engine/assets/assets.h"
#include "engine/base/format.h"
#include "engine/base/number_text.h"

namespace Tessaro {

BuildData BuildData::Read(const std::optional<std::string>& text) {
    if (text) try {
            return engine::ReadJson<BuildData>(*text);
        } catch (const std::exception&) {}
    return {};
}

int BuildData::Number() const {
    int number = 0;
    engine::TryParseNumber(BuildNumber, engine::NumberStyle::Whole, number);
    return number;
}

const BuildData& BuildInfo::Data() {
    static const BuildData data = BuildData::Read(engine::FindTextResource(BuildData::ResourceName));
    return data;
}

std::string BuildInfo::VersionAndNumber() { return engine::Format("v{0}({1})", Version(), BuildNumber()); }

}    // namespace Tessaro
