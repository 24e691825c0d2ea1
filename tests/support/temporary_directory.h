#pragma once
#include <stdlib.h>

#include <filesystem>
#include <string>

#include "engine/storage/files.h"

namespace tests {

// A directory of the test's own, gone with all its contents at the end.
class TemporaryDirectory {
public:
    TemporaryDirectory() {
        std::string pattern = (std::filesystem::temp_directory_path() / "test.XXXXXX").string();
        _path = ::mkdtemp(pattern.data());
    }
    ~TemporaryDirectory() {
        if (engine::files::DirectoryExists(_path)) engine::files::DeleteDirectory(_path, /*recursive=*/true);
    }
    TemporaryDirectory(const TemporaryDirectory&) = delete;

    const std::string& Path() const { return _path; }
    std::string operator/(const std::string& name) const { return _path + "/" + name; }

private:
    std::string _path;
};

}    // namespace tests
