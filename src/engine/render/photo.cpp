#include "engine/render/photo.h"

#include <algorithm>

#include "engine/async/pool.h"
#include "engine/render/raster.h"

namespace engine {
namespace {

// None is shown larger than a few hundred pixels, but a cache full of photos of 4096 x 4096 would take 8 GB.
void ShrinkPhoto(Texture::Picture& picture) {
    constexpr float largestSide = 1024;
    const float factor = largestSide / std::max(picture.size.x, picture.size.y);
    const auto smaller = [factor](float side) { return std::max(1, static_cast<int>(side * factor)); };
    if (factor < 1) picture.SetOriginal(picture.Make(smaller(picture.size.x), smaller(picture.size.y)));
}

}    // namespace

Task<std::shared_ptr<Texture>> UnpackPhoto(const Bytes& bytes, std::string name, const CancellationToken& unwanted) {
    static Task<> last = Task<>::Done();
    const TaskSource<std::shared_ptr<Texture>> source;
    const TaskSource<> end;    // what the next photo waits for; unlike `source` it holds no picture
    const auto unpack = [source, end, unwanted, name = std::move(name), bytes = std::make_shared<Bytes>(bytes)] {
        try {
            if (unwanted.IsCancelled()) throw TaskCancelled();
            const auto photo = Texture::FromBytes(*bytes, name);
            ShrinkPhoto(photo->GetPicture());
            source.SetResult(photo);
        } catch (const TaskCancelled&) { source.SetCancelled(); } catch (...) {
            source.SetError(std::current_exception());
        }
        end.SetResult();
    };
    WhenDoneOnPool(std::exchange(last, end.Task()), unpack);
    return source.Task();
}

}    // namespace engine
