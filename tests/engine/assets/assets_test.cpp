/*
 * Checks how assets and view instances are loaded, shared, released and reported when they fail.
 * The fixture writes a few views, pictures and a catalogue into a temporary folder, points the
 * engine at them and takes the clock in hand, so that StepFrame brings loads to their end at a
 * known moment. Failures are seen twice, as the exception of a task's result and as the console
 * lines that the fixture collects. The last test goes without the fixture and reads the game's own
 * assets.
 */
#include "engine/assets/assets.h"

#include <gmock/gmock.h>

#include "engine/assets/catalogue.h"
#include "engine/assets/remote_content.h"
#include "engine/base/clock.h"
#include "engine/base/console.h"
#include "engine/frame.h"
#include "engine/scene/scenes.h"
#include "engine/scene/view_file.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::StartsWith;

namespace {

struct Clip {
    void Describe(Fields& fields) { fields.Value("name", name); }
    std::string name;
};
class Sounds : public Component {
public:
    void Describe(Fields& fields) override { fields.Records("sound", sounds); }
    void OnCreated() override { ++created; }
    std::vector<Clip> sounds;
    // Shared by all instances, so the fixture sets it back to 0 before each test. It tells nodes
    // that came to life from those that were merely loaded.
    static inline int created = 0;
};

class Assets : public testing::Test {
protected:
    Assets() {
        engine::clock.TakeInHand();    // so that each frame waits for the pool
        Sounds::created = 0;
        components.Add<Sounds>("Sounds");
        SetViewFolders({_folder.Path()});
        Write("Clips.xml",
              R"(<node><Sounds><sound name="tick"/><sound name="win"/></Sounds><node name="Inside"/></node>)");
        Write("gifts.json", "[1]");
        files::CreateDirectory(_folder / "pictures");
        Write("pictures/tea.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="144" height="72"/>)");
        Write("pictures/broken.png", "no picture");
        Write("catalogue.xml", "<catalogue>\n<asset address=\"gifts\" file=\"" + _folder / "gifts.json" +
                                   "\" label=\"Feast\"/>\n"
                                   "<asset address=\"atlas\" file=\"" +
                                   _folder / "pictures" + "\"/>\n</catalogue>");
        SetCatalogue(_folder / "catalogue.xml");
    }
    // View folders and catalogue are global, so they go back to the game's own. Otherwise later
    // tests, such as AssetsOfTheGame, would look into a folder of this fixture.
    ~Assets() override {
        scenes.Clear();
        SetViewFolders({"assets/views"});
        SetCatalogue("assets/catalogue.xml");
        engine::clock.Release();
    }
    void Write(const std::string& name, const std::string& text) { files::WriteText(_folder / name, text); }
    // The load must still be open when LoadAsset returns and be over after one frame. A failed
    // load throws here from Result, which is why tests can wrap the whole call in EXPECT_THROW.
    template <class T> static std::shared_ptr<const T> Load(const std::string& address) {
        const auto loading = LoadAsset<T>(address);
        EXPECT_FALSE(loading.IsDone());
        StepFrame(0);
        return loading.Result();
    }

    tests::TemporaryDirectory _folder;
    std::vector<std::string> lines;    // of the console
    // Declared after `lines`, so it is destroyed first and no console line can reach a dead
    // vector.
    const Subscription _console =
        console.Written.Subscribe([this](const ConsoleLine& line) { lines.push_back(line.text); });
};

TEST_F(Assets, AnInstanceTakesTwoFramesAndIsThenComplete) {
    const Ref<Node> parent = Node::Make("Layer");
    const auto making = Instantiate({"Clips"}, parent.Get());
    StepFrame(0);
    EXPECT_FALSE(making.IsDone());
    int created = 0;
    // Notes the count at the moment the task ends: it is 1 only if OnCreated ran before the
    // continuations, so whoever waits gets a complete instance.
    making.WhenDone([&] { created = Sounds::created; });
    StepFrame(0);
    const Ref<Node> made = making.Result();
    EXPECT_EQ(created, 1);
    EXPECT_EQ(made->Parent(), parent.Get());
    EXPECT_EQ(made->Get<Sounds>()->sounds[1].name, "win");

    Release(made);
    StepFrame(0);
    EXPECT_FALSE(made);
    // The reference is empty by now, and a second release must do nothing rather than throw.
    Release(made);
}

TEST_F(Assets, AnInstanceFailsWithOneLineOrWhenItsParentIsGone) {
    Write("Wrong.xml", "<node>\n<Sonds/></node>");
    const Ref<Node> parent = Node::Make("Layer");
    // `late` gets a child of the layer as its parent. Destroying the layer between the two frames
    // takes that child along, so the instance has nowhere to go. That ends in a GoneError without
    // a console line, while the misspelt component in `wrong` gives one.
    const auto wrong = Instantiate({"Wrong"}), late = Instantiate({"Clips"}, Node::Make("Inside", parent.Get()).Get());
    StepFrame(0);
    parent->Destroy();
    StepFrame(0);
    EXPECT_THROW(late.Result(), GoneError);
    EXPECT_THROW(wrong.Result(), ViewFileError);
    EXPECT_THAT(lines, ElementsAre("Wrong can't be loaded: Wrong.xml:2: no component is called Sonds"));
}

TEST_F(Assets, AreLoadedByAddressAndShared) {
    const auto text = Load<std::string>("gifts");
    EXPECT_EQ(*text, "[1]");
    // Compares the pointers, not the texts: a second load hands out the same object.
    EXPECT_EQ(Load<std::string>("gifts"), text);

    const auto atlas = Load<SpriteAtlas>("atlas");
    EXPECT_EQ(atlas->Find("tea")->Name(), "tea");
    // The picture is 144 by 72 and comes out as 1 by 0.5, so both sides are divided by 144.
    EXPECT_EQ(atlas->Find("tea")->Size(), Vec2(1, 0.5f));
    EXPECT_EQ(atlas->Find("coffee"), nullptr);
    EXPECT_THAT(lines, IsEmpty());
    // A damaged picture doesn't spoil its atlas. The console is still empty after the atlas was
    // loaded and other names were looked up; the line appears when this sprite is asked for.
    EXPECT_EQ(atlas->Find("broken"), nullptr);
    EXPECT_THAT(lines, ElementsAre(HasSubstr("pictures/broken.png")));

    // Loading a view or one of its components reads the data without bringing it to life, so the
    // counter stays at 0. The copy of the node is what calls OnCreated.
    EXPECT_EQ(Load<Sounds>("Clips")->sounds.size(), 2u);
    EXPECT_EQ(Sounds::created, 0);
    EXPECT_EQ(Load<Node>("Clips")->Copy()->Get<Sounds>()->sounds.size(), 2u);
    EXPECT_EQ(Sounds::created, 1);
}

TEST_F(Assets, WhatFailedCanBeLoadedAgain) {
    EXPECT_THROW(Load<std::string>("cakes"), std::runtime_error);
    EXPECT_THROW(Load<Sounds>("Cakes"), ViewFileError);
    EXPECT_THAT(lines, ElementsAre(StartsWith("cakes can't be loaded: "),
                                   "Cakes can't be loaded: Cakes.xml: there is no such view"));
    Write("Cakes.xml", "<node><Sounds><sound name=\"plop\"/></Sounds></node>");
    // The failure under this address isn't remembered: once the file exists, the same call
    // succeeds.
    EXPECT_EQ(Load<Sounds>("Cakes")->sounds.size(), 1u);
}

TEST_F(Assets, ABrokenCatalogueSaysWhereAndWhy) {
    for (const auto& [text, reason] : std::vector<std::pair<std::string, std::string>>{
             {"<catalogue>\n<asset address=\"a\" file=\"nowhere/a\"/></catalogue>",
              "catalogue.xml:2: there is no nowhere/a"},
             {"<catalogue>\n<asset address=\"a\"/></catalogue>",
              "catalogue.xml:2: an asset needs an address and a file"},
             {"<catalogue><asset", "catalogue.xml:1: "}}) {
        Write("catalogue.xml", text);
        // Setting a broken catalogue must not throw. The error comes with the first load, and as
        // `lines` is cleared in between, the one line expected below must stem from that load.
        SetCatalogue(_folder / "catalogue.xml");
        lines.clear();
        EXPECT_THROW(Load<std::string>("gifts"), FieldError);
        EXPECT_THAT(lines, ElementsAre(HasSubstr(reason)));
    }
}

TEST_F(Assets, LabelsOfTheCatalogueNeedNoDownload) {
    const auto ready = remoteContent->Initialize();
    const auto updates = remoteContent->FindUpdates();
    // No asset carries the label "Fast", so this task alone fails. "Feast" belongs to a file on
    // the disk, which leaves 0 to download.
    const auto size = remoteContent->SizeToDownload("Feast"), unknown = remoteContent->SizeToDownload("Fast");
    const auto download = remoteContent->StartDownload("Feast");
    EXPECT_FALSE(ready.IsDone() || size.IsDone() || download->end.IsDone());
    StepFrame(0);
    EXPECT_TRUE(ready.IsCompleted() && download->end.IsCompleted());
    EXPECT_THAT(updates.Result(), IsEmpty());
    EXPECT_EQ(size.Result(), 0);
    EXPECT_THROW(unknown.Result(), std::runtime_error);
    EXPECT_EQ(download->fraction, 1);
}

TEST(AssetsOfTheGame, AreThere) {
    EXPECT_NO_THROW(GetCatalogue());
    EXPECT_THAT(FindTextResource("buildConfig").value(), HasSubstr("BuildNumber"));
    EXPECT_EQ(FindTextResource("IAP/NOWHERE"), std::nullopt);
}

}    // namespace
