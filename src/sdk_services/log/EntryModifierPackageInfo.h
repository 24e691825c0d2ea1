#pragma once
#include <string>
#include <utility>

#include "sdk_services/log/LogServiceAppender.h"

namespace Vantor::Orvik::Services::Log {

// Says in an entry which package its logger belongs to.
class EntryModifierPackageInfo : public LogServiceAppender::IEntryModifier {
public:
    static constexpr const char *PackageNameKey = "PackageName", *PackageVersionKey = "PackageVersion";

    void Modify(engine::ValueMap& entry) const override;
};

// Thread-safe.
namespace LogNameToPackageInfoCache {

// The name and version of the innermost package that the logger's name lies in; both empty without one.
std::pair<std::string, std::string> GetInfo(const std::string& logName);
void Flush();

}    // namespace LogNameToPackageInfoCache

}    // namespace Vantor::Orvik::Services::Log
