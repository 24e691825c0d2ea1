#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A folder's files as they were when this was made, whatever has taken their place since. They are mapped, not read, so
// it is quick and takes no memory. But nobody may write into them: a package puts new files in the place of old ones.
class KeptFolder {
public:
    explicit KeptFolder(const std::string& folder);    // throws std::system_error

    const std::string_view* Find(const std::string& path) const;    // a file's content; null when there is none
    bool HasFolder(const std::string& path) const;                  // empty ones don't count
    std::vector<std::string> List(const std::string& folder, bool directories) const;    // direct children, by name

    // From now on files:: lists and reads that folder from here, where a path begins with its name as it was given to
    // the constructor. Null ends that. Any thread.
    static void Use(std::shared_ptr<const KeptFolder> folder);
    static std::shared_ptr<const KeptFolder> Holding(const std::string& path);    // null: the disk holds it

private:
    class Mapping {
    public:
        explicit Mapping(const std::string& path);
        Mapping(const Mapping&) = delete;
        ~Mapping();
        std::string_view content;
    };

    void MapFiles();

    const std::string _folder;
    std::map<std::string, Mapping> _files;    // by path
};

}    // namespace engine
