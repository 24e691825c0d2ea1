#include "engine/assets/sprite_atlas.h"

#include <filesystem>
#include <utility>

#include "engine/base/console.h"
#include "engine/storage/files.h"

namespace engine {

SpriteAtlas::SpriteAtlas(const std::string& folder) {
    for (const std::string& file : files::ListFiles(folder)) _pictures[std::filesystem::path(file).stem()].file = file;
}

SpritePtr SpriteAtlas::Find(std::string_view name) const {
    const auto found = _pictures.find(name);
    if (found == _pictures.end()) return nullptr;
    Picture& picture = found->second;
    if (const std::string file = std::exchange(picture.file, {}); !file.empty()) try {
            const std::shared_ptr<const Texture> texture = Texture::FromFile(file);
            picture.sprite =
                std::make_shared<Sprite>(found->first, texture, Rect{0, 0, texture->Size().x, texture->Size().y});
        } catch (const std::runtime_error& error) { console.Error(error.what()); }
    return picture.sprite;
}

}    // namespace engine
