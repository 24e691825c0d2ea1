#include "sdk_services/common/Identifiers.h"

#include "core_runtime/results/MultiPreconditions.h"
#include "core_runtime/util/StringUtil.h"

namespace Vantor::Orvik::Services::Common {

namespace Preconditions = Core::ErrorHandling::Preconditions;

static constexpr std::string_view keshCheck = "kesh > 0", pidCheck = "pid > 0";

static std::int64_t CheckedId(std::int64_t id, std::string_view check) {
    return Preconditions::True(id > 0, check) ? id : 0;
}

static std::int64_t ParsedId(std::string_view text, std::string_view check) {
    std::int64_t id = 0;
    const bool isNumber = Core::Util::StringUtil::TryParseInvariant(text, id);
    return Preconditions::True(isNumber, "unable to parse '{0}' as long", text) ? CheckedId(id, check) : 0;
}

Snid NoSnid() { return Snid(0, ""); }

Kesh::Kesh(std::int64_t kesh) { _value = CheckedId(kesh, keshCheck); }
Kesh::Kesh(std::string_view text) { _value = ParsedId(text, keshCheck); }
Pid::Pid(std::int64_t pid) { _value = CheckedId(pid, pidCheck); }
Pid::Pid(std::string_view text) { _value = ParsedId(text, pidCheck); }

Snuid::Snuid(std::string_view snuid) {
    Core::ErrorHandling::MultiPreconditions checks;
    checks.NotNullOrEmpty(snuid);
    checks.False(snuid == "0", "'0' is invalid Snuid");
    checks.False(snuid == "1", "'1' is invalid Snuid");
    if (checks.IsSuccessful()) _snuid = snuid;
}

}    // namespace Vantor::Orvik::Services::Common
