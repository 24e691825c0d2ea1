#pragma once
#include <map>
#include <string>
#include <string_view>

#include "engine/render/sprite.h"

namespace engine {

// The pictures of one folder, by their names without extension. They are freed together, with the atlas.
class SpriteAtlas {
public:
    explicit SpriteAtlas(const std::string& folder);    // throws FileError

    SpritePtr Find(std::string_view name) const;    // none when it is missing or broken

private:
    struct Picture {
        std::string file;    // "" once it was read
        SpritePtr sprite;
    };
    mutable std::map<std::string, Picture, std::less<>> _pictures;
};

}    // namespace engine
