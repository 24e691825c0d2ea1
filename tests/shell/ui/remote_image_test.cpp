#include "shell/register.h"
#include "shell/ui/DefaultFace.h"
#include "shell/ui/RemoteSpriteImage.h"
#include "shell/ui/RemoteUiImage.h"
#include "tests/engine/ui/ui_fixture.h"
#include "tests/support/fakes/log_lines.h"
#include "tests/support/peer.h"
#include "tests/support/wait.h"

namespace engine {

// For failed expectations, which would only print a pointer's address.
static void PrintTo(const Texture& texture, std::ostream* out) {
    *out << texture.Name() << ", " << texture.Width() << " x " << texture.Height();
}
static void PrintTo(const Sprite& sprite, std::ostream* out) { PrintTo(*sprite.GetTexture(), out); }

}    // namespace engine

namespace Tessaro {
namespace {

using engine::Node, engine::RawImage;

constexpr const char* Rows = R"(
    <node><ImageCacheLoader/>
        <node name="Screen"><Canvas/>
            <node name="One"><RawImage texture="icons/person"/><RemoteUiImage image="One"/></node>
            <node name="Two"><RawImage texture="icons/person"/><RemoteUiImage image="Two"/></node>
        </node>
        <node name="Seat" scale="2 2"><SpriteRenderer sprite="icons/person"/>
            <RemoteSpriteImage spriteRenderer="Seat"/></node>
    </node>)";

// Pictures come from a server on this machine. The path says what it sends: a width, "broken" or "missing".
class RemoteImages : public tests::UiTest {
protected:
    RemoteImages() {
        RegisterShell(engine::components);
        _root = &Load(Rows);
        _loader = _root->Get<ImageCacheLoader>();
        _default = Shown("Screen/One");
        EXPECT_TRUE(_default);
    }

    ~RemoteImages() override { _answers = true; }

    RemoteImage& Image(const char* path) { return *_root->Find(path)->Get<RemoteImage>(); }
    TexturePtr Shown(const char* path) { return _root->Find(path)->Get<RawImage>()->GetTexture(); }
    std::string Url(const std::string& path) { return _peer.Address("/" + path); }
    static bool Until(const std::function<bool()>& done) {
        return tests::WaitUntil(done, [] { engine::StepFrame(0); });
    }
    bool IsCached(const std::string& url) {
        const bool isCached = _loader->GetCachedTexture(url) != nullptr;
        _loader->RemoveImage(url);
        return isCached;
    }
    void Crowd() {    // as many other pictures as there is room for, in use
        for (std::size_t i = 0; i < ImageCacheLoader::TextureMemoryCacheLimit; ++i)
            _loader->CacheTexture("other" + std::to_string(i), engine::Texture::Blank(1, 1));
    }

    Node* _root;
    ImageCacheLoader* _loader;
    TexturePtr _default;
    std::atomic<int> _asked = 0;
    std::atomic<bool> _answers = true;

private:
    tests::Peer _peer{[this](tests::PeerConnection& connection) {
        for (std::string request; !(request = connection.ReadRequest()).empty();) {
            ++_asked;
            while (!_answers) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            const std::string path = request.substr(5, request.find_first_of(" ?", 5) - 5);
            if (path == "missing") {
                connection.Answer("404 Not Found");
                continue;
            }
            if (path == "broken") {
                connection.Answer("200 OK", "<html>Hoş geldin</html>");
                continue;
            }
            const engine::Bytes png = engine::Texture::Blank(std::stoi(path), 50)->ToPng();
            connection.Answer("200 OK", {reinterpret_cast<const char*>(png.data()), png.size()});
        }
    }};
};

TEST_F(RemoteImages, OneDownloadServesAllWhoShowIt) {
    Image("Screen/One").SetImageUrl(Url("10"));
    Image("Screen/Two").SetImageUrl(Url("10"));
    EXPECT_EQ(Shown("Screen/One"), _default);
    ASSERT_TRUE(Until([&] { return Shown("Screen/Two") != _default; }));
    EXPECT_EQ(Shown("Screen/One"), Shown("Screen/Two"));
    EXPECT_EQ(Shown("Screen/One")->Width(), 10);

    Image("Screen/One").SetImageUrl("");
    EXPECT_EQ(Shown("Screen/One"), _default);
    Image("Screen/One").SetImageUrl(Url("10"));
    EXPECT_EQ(Shown("Screen/One"), Shown("Screen/Two"));    // within the call
    EXPECT_EQ(_asked, 1);
}

TEST_F(RemoteImages, TheLastAddressCounts) {
    _answers = false;
    Image("Screen/One").SetImageUrl(Url("10"));
    ASSERT_TRUE(Until([&] { return _asked == 1; }));
    Image("Screen/One").SetImageUrl(Url("20"));
    Image("Screen/Two").SetImageUrlWithIndex(Url("30"), 5);
    Image("Screen/Two").SetImageUrlWithIndex(Url("40"), 6);
    _answers = true;
    ASSERT_TRUE(Until([&] { return Shown("Screen/One") != _default && Shown("Screen/Two") != _default; }));
    EXPECT_EQ(Shown("Screen/One")->Width(), 20);
    EXPECT_EQ(Shown("Screen/Two")->Width(), 40);

    Node& screen = *_root->Find("Screen");
    screen.SetActive(false);
    Image("Screen/One").SetImageUrl(Url("40"));
    EXPECT_EQ(Shown("Screen/One")->Width(), 20);    // waits until it is seen
    screen.SetActive(true);
    EXPECT_EQ(Shown("Screen/One")->Width(), 40);
}

TEST_F(RemoteImages, WhatCannotBeShownLeavesThePictureThatWasThereAndIsLogged) {
    const auto log = fakes::LogLines::Listen();
    for (const char* path : {"missing", "broken"}) {
        bool failed = false;
        const std::string url = Url(path), withToken = url + "?token=SECRET";
        Image("Screen/One").SetImageUrl(withToken);
        _loader->GetTextureForUrl(withToken, {}, [&] { failed = true; });
        ASSERT_TRUE(Until([&] { return failed; })) << path;
        EXPECT_EQ(Shown("Screen/One"), _default);
        EXPECT_THAT(log->lines.back(), testing::StartsWith("Error: Error loading texture " + url + "\n"));
        EXPECT_THAT(log->lines.back(), testing::Not(testing::HasSubstr("SECRET")));
    }
    Logger::SetLogger(nullptr);
    EXPECT_EQ(_asked, 2);
}

TEST_F(RemoteImages, PicturesStayWhileTheyAreInUse) {
    Image("Screen/One").SetImageUrl(Url("10"));
    ASSERT_TRUE(Until([&] { return Shown("Screen/One") != _default; }));
    for (int i = 0; i < 3; ++i) {    // each takes the picture again, and gives back the last one
        _root->Find("Screen")->SetActive(false);
        _root->Find("Screen")->SetActive(true);
    }
    Crowd();
    EXPECT_TRUE(IsCached(Url("10")));
    _root->Find("Screen/One")->DestroyNow();
    EXPECT_TRUE(IsCached(Url("10")));    // until the room is needed
    _loader->CacheTexture("one more", engine::Texture::Blank(1, 1));
    EXPECT_FALSE(IsCached(Url("10")));
    EXPECT_TRUE(IsCached("other0"));
}

TEST_F(RemoteImages, PicturesOfAnySizeFillTheSeat) {
    const auto& sprite = *_root->Find("Seat")->Get<engine::SpriteRenderer>();
    const engine::SpritePtr initial = sprite.GetSprite();
    Image("Seat").SetImageUrl(Url("424"));
    ASSERT_TRUE(Until([&] { return sprite.GetSprite() != initial; }));
    EXPECT_EQ(_root->Find("Seat")->LocalScale(), engine::Vec3(1, 2 * 212 / 50.f, 0));
    Image("Seat").SetImageUrl("");
    EXPECT_EQ(sprite.GetSprite(), initial);
    EXPECT_EQ(_root->Find("Seat")->LocalScale().XY(), (engine::Vec2{2, 2}));
}

TEST_F(RemoteImages, AViewMayGoWhileItsPictureIsLoading) {
    _answers = false;
    Image("Seat").SetImageUrl(Url("10"));
    ASSERT_TRUE(Until([&] { return _asked == 1; }));
    _root->Find("Seat")->Destroy();
    engine::StepFrame(0);
    _answers = true;
    Image("Screen/One").SetImageUrl(Url("10"));
    EXPECT_TRUE(Until([&] { return Shown("Screen/One") != _default; }));
}

TEST_F(RemoteImages, OthersMayComeAndGoInEachFrameOfALoad) {
    int waiting = 0, served = 0, late = 0;
    ASSERT_TRUE(Until([&] {
        if (served > 0) return true;
        ++waiting;
        _loader->GetTextureForUrl(Url("10"), [&](const TexturePtr&) { ++served; }, {});
        _loader->StopRoutine(_loader->GetTextureForUrl(Url("10"), [&](const TexturePtr&) { ++late; }, {}));
        return false;
    }));
    EXPECT_EQ(served, waiting);
    EXPECT_EQ(_asked, 1);

    std::set<int> gone;    // requests that were stopped, each a little later than the one before
    for (int frames = 0; served == waiting; frames += 1 + frames / 8) {
        const auto serve = [&, frames](const TexturePtr&) { ++(gone.contains(frames) ? late : served); };
        const engine::RoutineId load = _loader->GetTextureForUrl(Url(std::to_string(20 + frames)), serve, {});
        for (int i = 0; i < frames; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            engine::StepFrame(0);
        }
        _loader->StopRoutine(load);
        gone.insert(frames);
    }
    EXPECT_EQ(late, 0);
}

TEST(DefaultFace, ExistsForEveryId) {
    EXPECT_EQ(DefaultFace(INT64_MIN), DefaultFace(-2));
    EXPECT_EQ(DefaultFace(INT64_MAX), DefaultFace(1));
}

}    // namespace
}    // namespace Tessaro
