#pragma once
#include <string>

namespace Tessaro::Web {

// Which backend the client talks to.
enum class Environment { Dev = 0, Production = 1 };

struct EnvironmentExtension {
    static std::string BaseUrl(Environment environment);    // without a "/" at its end
};

}    // namespace Tessaro::Web
