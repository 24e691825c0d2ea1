#pragma once
#include <memory>
#include <string>

#include "engine/base/bytes.h"
#include "engine/base/math.h"

namespace engine {

// A picture. An SVG stays a drawing and is rasterised at the size it is shown in. Main thread only; pixels are shared
// by whoever holds the texture and freed with the last.
class Texture {
public:
    // These throw std::runtime_error with the reason for what is broken, oversized or something else.
    static std::shared_ptr<Texture> FromBytes(const Bytes& bytes, std::string name);    // a JPEG or PNG; any thread
    // An SVG, only of our own: hostile ones can crash the library that draws them.
    static std::shared_ptr<Texture> FromDrawing(const Bytes& bytes, std::string name);
    static std::shared_ptr<Texture> FromFile(const std::string& path);    // any of the three, of our own
    static std::shared_ptr<Texture> Blank(int width, int height, Color color = {});
    static constexpr int LargestSide = 8192;

    const std::string& Name() const;
    int Width() const;    // in its own pixels
    int Height() const;
    Vec2 Size() const;                  // the same, exact: a drawing may measure 183.7
    Color Pixel(int x, int y) const;    // from the lower left
    void SetPixel(int x, int y, Color color);
    void CopyFrom(const Texture& other);    // its size too
    Bytes ToPng() const;
    Bytes ToJpeg(int quality) const;

    ~Texture();
    struct Picture;    // what the painter draws
    Picture& GetPicture() const { return *_picture; }

private:
    explicit Texture(std::unique_ptr<Picture> picture);
    std::unique_ptr<Picture> _picture;
};

}    // namespace engine
