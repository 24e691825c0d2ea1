/*
 * Checks how pictures are read, written and refused, and how sprites and the camera measure the
 * world. PhotoPixels draws one pattern, which MakePng and MakeJpeg pack into files in memory and
 * AllKindsOfPhotos gathers under names that tell their settings. The photo tests read these whole,
 * cut short or changed, and Failure turns the outcome into a text in which a test can look for the
 * reason. Drawings go through files in a temporary folder, and what is said about them is caught
 * from the console. Files count rows from the top, textures from the bottom.
 */
#include "engine/render/texture.h"

#include <gmock/gmock.h>
#include <png.h>
#include <turbojpeg.h>
#include <zlib.h>

#include <filesystem>
#include <random>

#include "engine/async/pool.h"
#include "engine/base/console.h"
#include "engine/render/camera.h"
#include "engine/render/photo.h"
#include "engine/render/sprite.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

namespace engine {
namespace {

using testing::AnyOf, testing::HasSubstr;

Bytes BytesOf(const std::string& text) { return {text.begin(), text.end()}; }

// Gives "none" when the reader succeeds, else the message, which is expected to begin with the
// name "photo". It catches std::runtime_error and what derives from it; another exception, such as
// std::bad_alloc, gets through and fails the calling test.
std::string Failure(const Bytes& bytes,
                    std::shared_ptr<Texture> (*read)(const Bytes&, std::string) = Texture::FromBytes) {
    try {
        read(bytes, "photo");
        return "none";
    } catch (const std::runtime_error& error) { return error.what(); }
}

// The same picture in all kinds of files: black and white squares.
constexpr int PhotoWidth = 40, PhotoHeight = 24;

// Squares of 8 pixels make 5 columns and 3 rows. The top row is white in columns 0 and 3, the next
// in 1 and 4, the last in 2, so a picture that is mirrored or upside down doesn't match. JPEG
// blocks are 8 pixels wide as well, so each block of brightness has a single value and loses
// little.
bool IsWhite(int x, int y) { return (x / 8 + 2 * (y / 8)) % 3 == 0; }

// The inner loop counts down, so the last alphaBytes bytes of a pixel get the highest value
// whatever the square's colour, which makes it opaque. With 4 bytes per pixel and 2 of alpha,
// bytes 4 and 3 hold the grey, bytes 2 and 1 the alpha.
Bytes PhotoPixels(int bytesPerPixel, int alphaBytes, int most) {
    Bytes pixels;
    for (int y = 0; y < PhotoHeight; y++)
        for (int x = 0; x < PhotoWidth; x++)
            for (int byte = bytesPerPixel; byte > 0; byte--)
                pixels.push_back(static_cast<std::uint8_t>(byte <= alphaBytes || IsWhite(x, y) ? most : 0));
    return pixels;
}

Bytes MakePng(int type, int depth, int interlace) {
    Bytes bytes;
    // libpng takes a plain function, so the lambda captures nothing and finds the vector through
    // the pointer given to png_set_write_fn.
    const auto write = [](png_structp png, std::uint8_t* data, std::size_t count) {
        auto& bytes = *static_cast<Bytes*>(png_get_io_ptr(png));
        bytes.insert(bytes.end(), data, data + count);
    };
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png_create_info_struct(png);
    png_set_write_fn(png, &bytes, write, nullptr);
    png_set_IHDR(png, info, PhotoWidth, PhotoHeight, depth, type, interlace, 0, 0);
    // Entry 0 is black and the others white, so the same numbers work for palettes and for grey.
    // At depth 2 there are 4 entries, and a white pixel is number 3.
    std::vector<png_color> palette(1 << std::min(depth, 8), {255, 255, 255});
    palette[0] = {};
    if (type == PNG_COLOR_TYPE_PALETTE) png_set_PLTE(png, info, palette.data(), static_cast<int>(palette.size()));
    png_write_info(png, info);
    // PhotoPixels gives a whole byte to a pixel even at depths 1, 2 and 4; with this, libpng packs
    // them together while it writes.
    png_set_packing(png);
    const int channelBytes = depth == 16 ? 2 : 1, pixelBytes = png_get_channels(png, info) * channelBytes;
    // The highest value is 1 at depth 1 and 255 at depth 8. At depth 16 both bytes are 255, which
    // is 65535 in either byte order.
    Bytes pixels =
        PhotoPixels(pixelBytes, type & PNG_COLOR_MASK_ALPHA ? channelBytes : 0, (1 << std::min(depth, 8)) - 1);
    std::vector<std::uint8_t*> rows;
    // The rows point into pixels, which must keep its size until the image is written.
    for (int y = 0; y < PhotoHeight; y++) rows.push_back(&pixels[std::size_t(y) * PhotoWidth * pixelBytes]);
    png_write_image(png, rows.data());
    png_write_end(png, info);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

// Packs the pattern in the given pixel format, CMYK included, at quality 95. The 0 after the width
// means rows without gaps. Because data starts as null, TurboJPEG allocates the buffer itself, and
// it has to go back through tjFree once it is copied.
Bytes MakeJpeg(int format, int sampling, int flags) {
    const std::unique_ptr<void, int (*)(tjhandle)> encoder(tjInitCompress(), tjDestroy);
    const Bytes pixels = PhotoPixels(tjPixelSize[format], 0, 255);
    std::uint8_t* data = nullptr;
    unsigned long size = 0;
    EXPECT_EQ(tjCompress2(encoder.get(), pixels.data(), PhotoWidth, 0, PhotoHeight, format, &data, &size, sampling, 95,
                          flags),
              0);
    const Bytes bytes(data, data + size);
    tjFree(data);
    return bytes;
}

std::map<std::string, Bytes> AllKindsOfPhotos() {
    std::map<std::string, Bytes> photos;
    // PNG allows grey at all five depths, a palette up to 8 bits, and the other types at 8 and 16.
    // That makes 15 pairs, or 30 files with and without interlacing. The key holds all three
    // settings, for a key used twice would replace a photo.
    for (const int depth : {1, 2, 4, 8, 16})
        for (const int type : {PNG_COLOR_TYPE_GRAY, PNG_COLOR_TYPE_PALETTE, PNG_COLOR_TYPE_GRAY_ALPHA,
                               PNG_COLOR_TYPE_RGB, PNG_COLOR_TYPE_RGB_ALPHA})
            for (const int interlace : {PNG_INTERLACE_NONE, PNG_INTERLACE_ADAM7})
                if (type == PNG_COLOR_TYPE_GRAY || (type == PNG_COLOR_TYPE_PALETTE ? depth < 16 : depth >= 8))
                    photos["PNG " + testing::PrintToString(std::tuple(type, depth, interlace))] =
                        MakePng(type, depth, interlace);
    for (const int flags : {0, TJFLAG_PROGRESSIVE})
        for (const int sampling : {TJSAMP_GRAY, TJSAMP_444, TJSAMP_420, TJSAMP_411})
            photos["JPEG " + testing::PrintToString(std::pair(sampling, flags))] = MakeJpeg(TJPF_RGB, sampling, flags);
    return photos;
}

// Gives a changed PNG valid checksums.
void FixChecksums(Bytes& png) {
    // PNG stores its numbers with the highest byte first.
    const auto number = [&](std::size_t at) {
        return std::uint32_t(png[at]) << 24 | png[at + 1] << 16 | png[at + 2] << 8 | png[at + 3];
    };
    // After the 8 bytes of the signature, each chunk is a length, a type, the data and a checksum
    // over type and data. For a header of 13 bytes the sum covers the 17 bytes from 12 on and goes
    // to 29, so the next chunk begins at 33. A chunk that claims more than the file holds ends the
    // work, and the loop's condition keeps that subtraction from going below zero.
    for (std::size_t at = 8; at + 12 <= png.size();) {
        const std::size_t length = number(at);
        if (length > png.size() - at - 12) return;
        const auto sum = crc32(0, &png[at + 4], static_cast<uInt>(length + 4));
        at += length + 8;
        for (const int shift : {24, 16, 8, 0}) png[at++] = static_cast<std::uint8_t>(sum >> shift);
    }
}

TEST(Texture, ShowsEveryKindOfPhoto) {
    for (const auto& [kind, bytes] : AllKindsOfPhotos()) {
        const auto photo = Texture::FromBytes(bytes, kind);
        ASSERT_EQ(photo->Size(), (Vec2{PhotoWidth, PhotoHeight})) << kind;
        // Counting first gives one failure for each kind of photo instead of thousands for single
        // channels.
        int wrong = 0;
        for (int y = 0; y < PhotoHeight; y++)
            for (int x = 0; x < PhotoWidth; x++) {
                // The top row of the file is the texture's highest, so y is turned round.
                const Color color = photo->Pixel(x, PhotoHeight - 1 - y);
                const float wanted = IsWhite(x, y) ? 1 : 0;
                // The tolerance, about 12 steps of 255, is for what JPEG loses. Alpha has to be
                // exact.
                for (const float channel : {color.r, color.g, color.b}) wrong += std::abs(channel - wanted) > 0.05f;
                wrong += color.a != 1;
            }
        EXPECT_EQ(wrong, 0) << kind;
    }
}

TEST(Texture, SurvivesWhatIsLeftOfAPhoto) {
    auto photos = AllKindsOfPhotos();
    photos["CMYK"] = MakeJpeg(TJPF_CMYK, TJSAMP_444, 0);    // whole ones are refused, too
    // The fixed seed repeats the same damage in each run, so a failure can be found again.
    std::mt19937 random(1);
    const auto chance = [&](std::size_t below) { return random() % below; };
    testing::internal::CaptureStderr();
    int shown = 0, refused = 0;
    // Both outcomes are fine here. What fails the test is a crash, an exception of another kind or
    // output on stderr.
    const auto read = [&](const Bytes& bytes) { ++(Failure(bytes) == "none" ? shown : refused); };
    for (const auto& [kind, bytes] : photos) {
        // The cuts begin with an empty file and go on in steps of 1 to 5 bytes.
        for (std::size_t size = 0; size < bytes.size(); size += 1 + chance(5))
            read({bytes.begin(), bytes.begin() + size});
        for (int i = 0; i < 300; i++) {
            Bytes changed = bytes;
            for (std::size_t times = 1 + chance(3); times > 0; times--)
                changed[chance(changed.size())] = static_cast<std::uint8_t>(random());
            // With a wrong checksum, a changed chunk could be turned down before its contents are
            // looked at. The first byte is taken from the whole photo, as the change may have hit
            // it.
            if (bytes[0] == 0x89) FixChecksums(changed);
            read(changed);
        }
    }
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");    // or strangers' photos could fill the log
    // Both counts have to be high, or the damage would be too weak or too strong to try the
    // readers.
    EXPECT_GT(shown, 500);
    EXPECT_GT(refused, 500);
}

TEST(Texture, ComesBackFromItsOwnFiles) {
    const auto picture = Texture::Blank(3, 2, {1, 0, 0, 1});
    picture->SetPixel(2, 0, {0, 0.4f, 1, 0.6f});
    picture->SetPixel(0, 1, {0, 0, 0, 0});
    const auto png = Texture::FromBytes(picture->ToPng(), "a");
    ASSERT_EQ(std::pair(png->Width(), png->Height()), std::pair(3, 2));
    // PNG loses nothing, so the pixels must be equal, also the half and the fully transparent one.
    // The checks below allow 0.005, a little more than one step of 1/255, against the colours that
    // were set.
    for (int y = 0; y < 2; y++)
        for (int x = 0; x < 3; x++) EXPECT_EQ(png->Pixel(x, y), picture->Pixel(x, y)) << x << " " << y;
    const Color color = png->Pixel(2, 0);
    EXPECT_NEAR(color.g, 0.4f, 0.005f);
    EXPECT_NEAR(color.a, 0.6f, 0.005f);

    const auto jpeg = Texture::FromBytes(Texture::Blank(40, 20, {0, 0, 1, 1})->ToJpeg(10), "b");
    EXPECT_EQ(jpeg->Width(), 40);
    EXPECT_GT(jpeg->Pixel(5, 5).b, 0.9f);
}

TEST(Texture, RefusesWhatIsNoPictureAndSaysWhy) {
    // The start is completed with a rectangle and a closing tag, so a case needs to hold just what
    // is wrong with it. An unclosed start runs into the rectangle and is broken XML.
    const auto svg = [](const std::string& start) {
        return Failure(BytesOf(start + "<rect width='9' height='9'/></svg>"), Texture::FromDrawing);
    };
    Bytes png = Texture::Blank(64, 64)->ToPng();
    Bytes huge = png;
    // The width fills bytes 16 to 19, so a 1 in byte 17 adds 65536 to the 64. The checksum is then
    // renewed, so that the size is the reason for the refusal. The copy was taken before png is
    // cut in half.
    huge[17] = 1;    // 65600 wide
    FixChecksums(huge);
    png.resize(png.size() / 2);
    Bytes jpeg = Texture::Blank(640, 640)->ToJpeg(90);
    jpeg.resize(100);
    EXPECT_THAT(Failure({}), HasSubstr("photo: "));
    // Photos come from strangers, maybe hostile ones.
    EXPECT_THAT(Failure(BytesOf("<svg width='9' height='9'></svg>")), HasSubstr("no JPEG or PNG"));
    EXPECT_THAT(svg("<svg width='3'"), HasSubstr("broken"));
    EXPECT_THAT(svg("<svg>"), HasSubstr("no size"));
    EXPECT_THAT(svg("<svg width='1e9' height='20'>"), HasSubstr("too large"));
    EXPECT_THAT(svg("<svg width='9' height='9' viewBox='0 0 9'>"), HasSubstr("viewBox"));
    EXPECT_THAT(svg("<svg width='9' height='9'><svg width='5' height='5'/>"), HasSubstr("be drawn"));
    EXPECT_THAT(Failure(huge), HasSubstr("too large"));
    EXPECT_THAT(Failure(png), HasSubstr("broken"));
    EXPECT_THAT(Failure(jpeg), HasSubstr("photo: "));
}

TEST(Texture, TellsWhatItLeavesOutOfADrawing) {
    // Each drawing stands beside the faults expected for it, in the order of the document: a tag
    // alone when the whole element is left out, or a tag with the property that is. An empty text
    // means that nothing may be said, as for hidden elements, empty ones and properties with their
    // default value.
    const struct {
        std::string drawing, faults;
    } cases[] = {
        {"<g id='a' clip-path='url(#c)'><text id='b'><tspan id='c'>Okey</tspan></text></g><use id='d' href='#a'/>",
         R"(<g id="a">'s clip-path, <text id="b">, <use id="d">)"},
        {"<image id='a'/><svg:path id='b'/><style id='c'>.d{fill:red}</style>",
         R"(<image id="a">, <svg:path id="b">, <style id="c">)"},
        {"<path id='a' style='fill:red;filter:url(#f)'/><g id='b' style='mix-blend-mode: multiply'/>",
         R"(<path id="a">'s filter, <g id="b">'s mix-blend-mode)"},
        {"<path id='a' fill='url(#b)'/><defs><linearGradient id='b'/><pattern id='c'/></defs><g fill='url(#b)'/>"
         "<path id='d' style='stroke:url(#c)'/>",
         R"(<path id="a">'s fill, <path id="d">'s stroke)"},    // a gradient must come before its use
        {"<linearGradient id='a' spreadMethod='pad'/><radialGradient id='b' spreadMethod='reflect'/>"
         "<path fill='url(#a)'/><path id='c' fill='url(#b)'/>",
         R"(<path id="c">'s fill)"},
        {"<path id='a' style='stroke:red;paint-order:stroke fill markers'/><path style='paint-order:stroke'/>"
         "<g opacity='0.5'><g><path id='b' style='opacity:1'/></g></g>",
         R"(<path id="a">'s paint-order, <path id="b">'s opacity)"},
        {"<g style='fill:red;display:none'><text>Okey</text></g><text display='none'>Okey</text><text><tspan/></text>"
         "<defs><clipPath><use/></clipPath></defs><style/><title>Okey</title><metadata><a/></metadata><notes:grid/>"
         "<g style='opacity:1;filter:none;mix-blend-mode:normal'><path opacity='0.5' clip-path='none'/></g>",
         ""},
    };
    const tests::TemporaryDirectory folder;
    const std::string path = folder / "logo.svg";
    std::string said;
    // Lines are joined without a gap, so a second message would spoil the comparison in expect as
    // well.
    const Subscription onLine = console.Written.Subscribe([&](const ConsoleLine& line) { said += line.text; });
    const auto expect = [&](const std::string& size, const std::string& drawing, const std::string& faults) {
        files::WriteText(path, "<svg viewBox='0 0 9 9' " + size + ">" + drawing + "</svg>");
        said.clear();
        Texture::FromFile(path);
        EXPECT_EQ(said, faults.empty() ? ""
                                       : path + " isn't shown as it was drawn, because of " + faults +
                                             ". assets/art/README.md says what works.");
    };
    // Plain numbers and px are accepted as sizes. The next call shows that mm and % are reported,
    // while the viewBox is still there to give a size.
    for (const auto& [drawing, faults] : cases) expect("width='9px' height='9.5'", drawing, faults);
    expect("width='9mm' height='100%'", "", R"(width="9mm", height="100%")");

    // The PNG is empty, for its name beside logo.svg is enough to cause the message.
    files::WriteText(folder / "logo.png", "");
    said.clear();
    Texture::FromFile(path);
    EXPECT_THAT(said, HasSubstr(path + " and " + folder / "logo.png" + " are one picture"));
}

TEST(Texture, OfTheGameAreShownAsTheyWereDrawn) {
    // Whatever is written to the console while the art loads counts as a failure.
    const Subscription onLine = console.Written.Subscribe([](const ConsoleLine& line) { ADD_FAILURE() << line.text; });
    // The path is relative, so the tests have to run in the folder that holds assets. The try is
    // inside the loop, so one broken picture doesn't hide the others.
    for (const auto& file : std::filesystem::recursive_directory_iterator("assets/art")) try {
            const std::string ending = file.path().extension();
            if (ending == ".svg" || ending == ".png" || ending == ".jpg") Texture::FromFile(file.path());
        } catch (const std::runtime_error& error) { ADD_FAILURE() << error.what(); }
}

TEST(Texture, RefusesPhotosThatAreTraps) {
    using namespace std::string_literals;
    const std::string png = ToText(MakePng(PNG_COLOR_TYPE_RGB, 8, PNG_INTERLACE_NONE));
    // The header chunk takes 25 bytes: length, type, 13 of data and the checksum. In hugeHeader
    // both sides are 0x7530, which is 30000, and "sums" keeps the place for the checksum. The s
    // after the literals keeps their zero bytes, at which a plain C string would end.
    const std::string start = png.substr(0, 8), header = png.substr(8, 25),
                      hugeHeader = "\0\0\0\rIHDR\0\0\x75\x30\0\0\x75\x30\x08\2\0\0\0sums"s;
    // The last chunk promises 9 bytes of text that don't follow.
    EXPECT_THAT(Failure(BytesOf(start + header + "\0\0\0\x09tEXt"s)), HasSubstr("ends too early"));

    // Both files name a small size where a reader may look for it, but are huge.
    Bytes behindAnother = BytesOf(start + "\0\0\0\x08unKn\0\0\0\x08\0\0\0\x08sums"s + hugeHeader + png.substr(33));
    // The unknown chunk in front puts 8 and 8 at bytes 16 to 23, where width and height are in an
    // ordinary PNG. With valid checksums, the file has to be refused for its real size or for the
    // header's wrong place.
    FixChecksums(behindAnother);
    EXPECT_THAT(Failure(behindAnother), AnyOf(HasSubstr("too large"), HasSubstr("IHDR")));
    // Makes a frame header, which names the size: 2 bytes of marker and 17 that its length counts,
    // with the side used for both height and width.
    const auto frame = [](const std::string& side) {
        return "\xFF\xC0\0\x11\x08"s + side + side + "\3\1\x11\0\2\x11\0\3\x11\0"s;
    };
    // FF 01 has no length, and FF FE is a comment.
    std::string jpeg = "\xFF\xD8\xFF\1" + frame("\x75\x30") + "\xFF\xFE\xFF\xF0";
    // A reader that expects a length after FF 01 takes the next bytes, FF C0, for it and goes on
    // at 4 + 0xFFC0. The frame of 8 x 8 is put right there.
    jpeg.resize(4 + 0xFFC0);
    jpeg += frame("\0\x08"s);
    // The comment's length stands at byte 25 and counts itself, so the comment ends at 25 +
    // 0xFFF0. The small frame lies inside it and doesn't count.
    jpeg.resize(25 + 0xFFF0);
    EXPECT_THAT(Failure(BytesOf(jpeg + "\xFF\xDA\0\x0C\3\1\0\2\0\3\0\0\x3F\0"s)),
                HasSubstr("too large: 30000 x 30000"));

    std::string scans = ToText(MakeJpeg(TJPF_RGB, TJSAMP_444, TJFLAG_PROGRESSIVE));
    // Takes off the end marker, so that more scans can follow. The last one is repeated 500 times,
    // which asks for much work with few bytes, and the marker is put back at the end.
    scans.resize(scans.size() - 2);
    const std::string last = scans.substr(scans.rfind("\xFF\xDA"));
    for (int i = 0; i < 500; i++) scans += last;
    EXPECT_THAT(Failure(BytesOf(scans + "\xFF\xD9")), HasSubstr("500 scans"));
}

TEST(Texture, StrangersPhotosAreUnpackedOnThePool) {
    const CancellationSource unwanted;
    // Cancelled before the photo is handed over, so its task must end as cancelled, though its
    // empty bytes are the same as those of the broken one.
    unwanted.Cancel();
    const auto large = UnpackPhoto(Texture::Blank(2048, 8, {1, 0, 0, 1})->ToPng(), "large");
    const auto broken = UnpackPhoto({}, "broken"), gone = UnpackPhoto({}, "gone", unwanted.Token());
    const auto small = UnpackPhoto(MakePng(PNG_COLOR_TYPE_GRAY, 1, PNG_INTERLACE_NONE), "small");
    ASSERT_TRUE(Wait(small, TimeSpan::FromMinutes(1)));    // in order, so the others are done
    EXPECT_EQ(small.Result()->Size(), (Vec2{PhotoWidth, PhotoHeight}));
    // 2048 x 8 comes out halved, with 1024 as the longer side, and the check of the far corner
    // shows that the colour is kept up to the edge.
    EXPECT_EQ(large.Result()->Size(), (Vec2{1024, 4}));
    EXPECT_EQ(large.Result()->Pixel(1023, 3), (Color{1, 0, 0, 1}));
    // The error of a photo is kept in its task and thrown when the result is asked for.
    EXPECT_THROW(broken.Result(), std::runtime_error);
    EXPECT_EQ(gone.Status(), TaskStatus::Cancelled);
}

TEST(Sprite, IsFoundByNameWithItsSizeAndBorders) {
    const SpritePtr tile = GetSprite("tiles/red_05");
    EXPECT_FLOAT_EQ(tile->Size().x, 1.360f);    // the table's layout relies on it
    EXPECT_FLOAT_EQ(tile->Size().y, 1.837f);
    EXPECT_EQ(GetSprite("ui/popup_frame")->GetBorders().top, 120);
    // The same name gives the same object again, not an equal copy.
    EXPECT_EQ(GetSprite("tiles/red_05"), tile);
    EXPECT_THROW(GetSprite("tiles/red_14"), std::runtime_error);
    // A name with .. is refused even though the path leads back to a folder called art.
    EXPECT_THROW(GetSprite("../art/tiles/red_05"), std::runtime_error);
}

TEST(Camera, ShowsTheSameWidthUpToTwoToOne) {
    struct Case {
        Vec2 screen;
        float width, height;
    };
    // Up to 2:1 the width stays 13.333 and the height follows: 13.333 * 768 / 1024 = 10. On a
    // wider screen the height stays 6.667 and the width grows: 6.667 * 2400 / 1080 = 14.815.
    for (const auto& [screen, width, height] :
         {Case{{1920, 1080}, 13.333f, 7.5f}, Case{{1024, 768}, 13.333f, 10}, Case{{2160, 1080}, 13.333f, 6.667f},
          Case{{2400, 1080}, 14.815f, 6.667f}}) {
        Camera camera;
        camera.FitScreen(screen);
        EXPECT_NEAR(camera.Visible().width, width, 0.001f) << screen.x;
        EXPECT_NEAR(camera.Visible().height, height, 0.001f) << screen.x;
        // The middle of the screen is the world's origin, and a point taken to the world and back
        // must return to its place.
        EXPECT_EQ(camera.ToWorld(screen * 0.5f), Vec2());
        const Vec2 corner = camera.ToScreen(camera.ToWorld({10, 20}));
        EXPECT_NEAR(corner.x, 10, 0.01f);
        EXPECT_NEAR(corner.y, 20, 0.01f);
    }
}

}    // namespace
}    // namespace engine
