#pragma once
#include <optional>
#include <string>
#include <string_view>

// Texts that must not be stored in the clear. They are encrypted under a random key, kept in a private file in the data
// directory. Where that can't be written, the key lasts as long as the process. Main thread only.
namespace engine::secrets {

std::string Seal(std::string_view text);
// A text that was never sealed comes back as it is. None when it is damaged, or its key is gone.
std::optional<std::string> Unseal(std::string_view stored);

// An id that only who has the key can work out: always the same for one purpose.
std::string DeriveId(std::string_view purpose);

}    // namespace engine::secrets
