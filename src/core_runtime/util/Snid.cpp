#include "core_runtime/util/Snid.h"

#include <map>
#include <mutex>

#include "core_runtime/results/Preconditions.h"

namespace Vantor::Core::Util {

namespace {

struct KnownNames {
    std::mutex mutex;
    std::map<std::int32_t, std::string> names;

    static KnownNames& Get() {    // the constants need it before main
        static KnownNames known;
        return known;
    }
};

}    // namespace

Snid::Snid(std::int32_t value, std::string name) : NamedNumber(value, std::move(name)) {
    KnownNames& known = KnownNames::Get();
    std::lock_guard lock(known.mutex);
    known.names.emplace(value, ToString());
}

Snid Snid::GetOrCreateSnid(std::int32_t value, std::string name) {
    KnownNames& known = KnownNames::Get();
    std::unique_lock lock(known.mutex);
    if (const auto found = known.names.find(value); found != known.names.end()) name = found->second;
    lock.unlock();
    if (!ErrorHandling::Preconditions::NotNullOrEmpty(name,
                                                      "Null or Empty name argument when trying to create new Snid"))
        name = "InvalidSnidName";
    return Snid(value, std::move(name));
}

}    // namespace Vantor::Core::Util
