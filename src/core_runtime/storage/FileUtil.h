#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core_runtime/results/Result.h"
#include "engine/base/bytes.h"

namespace Vantor::Core::Util::FileUtil {

// The action gets every file in the folder and below whose path has the regular expression in it.
Result<std::string> RecurseFiles(const std::string& folderPath, std::optional<std::string_view> pattern,
                                 const std::function<void(const std::string&)>& action);

engine::Bytes ReadAllBytes(const std::string& path);
void WriteAllBytes(const std::string& path, const engine::Bytes& bytes);

}    // namespace Vantor::Core::Util::FileUtil
