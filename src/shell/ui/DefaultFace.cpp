#include "shell/ui/DefaultFace.h"

#include <array>

#include "shell/ui/RemoteImage.h"

namespace Tessaro {

engine::SpritePtr DefaultFace(std::int64_t userId) {
    constexpr std::array faces{"ui/avatar_6", "ui/avatar_5", "ui/avatar_3",
                               "ui/avatar_1", "ui/avatar_2", "ui/avatar_4"};
    constexpr auto count = static_cast<std::int64_t>(faces.size());
    const std::int64_t place = userId > 0 ? (userId - 1) % count : -(userId % count);
    return engine::GetSprite(faces[static_cast<std::size_t>(place)]);
}

void ShowPlayerPicture(RemoteImage& image, std::int64_t userId, const std::string& url) {
    image.SetDefaultPicture(DefaultFace(userId));
    image.ResetTexture();
    image.SetImageUrl(userId > 0 ? url : "");
}

}    // namespace Tessaro
