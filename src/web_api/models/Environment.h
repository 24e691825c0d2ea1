#pragma once

namespace Tessaro::Web {

// Which backend the client talks to.
enum class Environment { Dev = 0, Production = 1 };

}    // namespace Tessaro::Web
