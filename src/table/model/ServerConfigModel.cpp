#include "table/model/ServerConfigModel.h"

#include "engine/base/clock.h"

namespace Tessaro {
namespace {
std::int64_t Now() { return engine::clock.UnixMilliseconds(); }
}    // namespace

bool NoEmptySafe::IsAvailableForShow() const { return isActive && Now() < EndTime && _showCount < 1; }

std::int64_t NoEmptySafe::GetRemainingTime() const { return isActive ? (EndTime - Now()) / 1000 : 0; }

void NoEmptySafe::Describe(engine::JsonFields& fields) {
    fields("start", StartTime);
    fields("end", EndTime);
    fields("isActive", isActive);
}

}    // namespace Tessaro
