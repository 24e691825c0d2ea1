/*
 * Loads views written as XML and checks the nodes, fields, links and bindings that come out, the
 * errors that bad files cause, and what copying a node takes along. The components here describe
 * their fields and operations to the loader; Popup and Button stand for the two ends of a binding.
 * ViewFile registers them under the names used as tags and points the loader to a temporary
 * folder, into which Load and ErrorOf write a file before loading it. Hooks and operations report
 * into the global heard, which the fixture empties for each test.
 */
#include "engine/scene/view_file.h"

#include <gmock/gmock.h>

#include "engine/scene/scenes.h"
#include "engine/scene/theme.h"
#include "engine/storage/files.h"
#include "tests/support/temporary_directory.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

enum class Side { Left, Right };
inline const EnumNames& NamesOf(Side) {
    static const EnumNames names = MakeEnumNames<Side>({{Side::Left, "Left"}, {Side::Right, "Right"}});
    return names;
}

std::vector<std::string> heard;    // what the hooks and operations below were told

// Isn't a Component itself, so a link to it has to find the component that also has this base.
struct IFace {
    virtual ~IFace() = default;
};

class Label : public Component, public IFace {
public:
    void Describe(Fields& fields) override { fields.Value("text", text, Need::Optional); }
    std::string text;
};

class Popup : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Operation("OnClose", this, &Popup::OnClose);
        fields.Operation("OnStars", this, &Popup::OnStars);
        fields.Operation("OnText", this, &Popup::OnText);
        fields.Operation("OnSide", this, &Popup::OnSide);
        // Bound to the inherited DestroyNow, so a listener can destroy the target of those that
        // come after it.
        fields.Operation("OnEnd", this, &Popup::DestroyNow);
    }
    void OnClose() { heard.push_back("close"); }
    void OnStars(int stars) { heard.push_back("stars " + std::to_string(stars)); }
    void OnText(const std::string& text, bool loud) { heard.push_back("text " + text + (loud ? "!" : "")); }
    void OnSide(Side side) { heard.push_back("side " + EnumName(side)); }
};

class Button : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Listeners("onClick", Clicked);
        fields.Listeners("onSelected", Selected);
        // Takes over the attribute "enabled", which on a component without such a field, like
        // Sheet, switches the component itself.
        fields.Value("enabled", pressable, Need::Optional);
    }
    Listeners<> Clicked;
    Listeners<int> Selected;
    bool pressable = true;
};

// One field of every kind.
class Sheet : public Component {
public:
    struct Row {
        int count = 0;
        Ref<Label> label;
        std::vector<Row> rows;

        void Describe(Fields& fields) {
            fields.Value("count", count);
            fields.Link("label", label, Need::Optional);
            fields.Records("row", rows, Need::Optional);
        }
    };

    void Describe(Fields& fields) override {
        // The one field of a Sheet that must be set; without it loading fails, unless an included
        // view has set it.
        fields.Value("whole", whole);
        fields.Value("big", big, Need::Optional);
        fields.Value("half", half, Need::Optional);
        fields.Value("side", side, Need::Optional);
        fields.Value("point", point, Need::Optional);
        fields.Value("place", place, Need::Optional);
        fields.Value("area", area, Need::Optional);
        fields.Value("color", color, Need::Optional);
        fields.Value("colors", colors, Need::Optional);
        fields.Value("names", names, Need::Optional);
        fields.Link("node", node, Need::Optional);
        fields.Link("face", face, Need::Optional);
        fields.Links("labels", labels, Need::Optional);
        fields.Record("single", single, Need::Optional);
        fields.Records("row", rows, Need::Optional);
    }
    void OnCreated() override {
        // Tells the linked node's name, which shows whether links were already set when the hook
        // ran.
        heard.push_back("created " + GetNode().Name() + (node ? " with " + node->Name() : ""));
        changed = true;
    }

    int whole = 0;
    std::int64_t big = 0;
    float half = 0;
    Side side = Side::Left;
    Vec2 point;
    // A text of two numbers leaves z alone, so this 7 must outlive place="5 6".
    Vec3 place{0, 0, 7};
    Rect area;
    Color color;
    std::vector<Color> colors;
    std::vector<std::string> names;
    Ref<Node> node;
    Ref<IFace> face;
    std::vector<Ref<Label>> labels;
    Row single;
    std::vector<Row> rows;
    bool changed = false;    // no field
};

class ViewFile : public testing::Test {
protected:
    ViewFile() {
        components.Add<Label>("Label");
        components.Add<Popup>("Popup");
        components.Add<Button>("Button");
        components.Add<Sheet>("Sheet");
        // The folders are set for the whole program, so the destructor has to put the usual ones
        // back before this directory is gone.
        SetViewFolders({directory.Path()});
        heard.clear();
    }
    ~ViewFile() override {
        scenes.Clear();
        SetViewFolders({"assets/views"});
    }

    void Write(const std::string& view, const std::string& text) {
        files::WriteText(directory / (view + ".xml"), text);
    }
    // A root without a name gets that of its file, here "View", which links and bindings in the
    // texts below rely on.
    Node& Load(const std::string& text, Node* parent = nullptr) {
        Write("View", text);
        return *LoadView("View", parent);
    }
    // Gives an empty text when loading succeeds. Other exceptions than ViewFileError pass through
    // and fail the test.
    std::string ErrorOf(const std::string& text) {
        Write("Bad", text);
        try {
            LoadView("Bad");
            return "";
        } catch (const ViewFileError& error) { return error.what(); }
    }

    const tests::TemporaryDirectory directory;
};

TEST_F(ViewFile, ANameIsFoundInAnyFolderButNotInTwo) {
    for (const char* feature : {"lobby", "store"}) files::CreateDirectory(directory / feature);
    Write("lobby/Offer", "<node name='Offer'/>");
    // The name alone is enough, without the folder lobby. With a second Offer in store it fits two
    // files, and the error names both.
    EXPECT_EQ(LoadView("Offer")->Name(), "Offer");
    Write("store/Offer", "<node name='Offer'/>");
    EXPECT_THAT([] { LoadView("Offer"); },
                testing::ThrowsMessage<std::runtime_error>(
                    testing::AllOf(testing::HasSubstr("lobby/Offer.xml"), testing::HasSubstr("store/Offer.xml"))));
}

TEST_F(ViewFile, FillsFieldsOfEveryKind) {
    Node& view = Load(R"(<?xml version="1.0" encoding="utf-8"?>
        <node position="1 2" scale="0.5 0.5" angles="0 0 90" active="true">
            <!-- a comment -->
            <Sheet whole="-3" big="9007199254740993" half="0.5" side="right" point="3 4" place="5 6" area="1 2 3 4"
                   color="#FF000080" colors="#00FF00, tulip_500" names="Ayşe, Işık" node="Inner" face="Inner"
                   labels="Other, Inner/Label">
                <single count="1" label="Other"/>
                <row count="2"><row count="3" label="Inner/Label"/></row>
                <row count="4"/>
            </Sheet>
            <node name="Inner">
                <Label text="a"/>
                <node name="Label"><Label text="b"/></node>
            </node>
            <node name="Other" active="false"><Label text="c"/></node>
        </node>)");
    EXPECT_EQ(view.Name(), "View");
    EXPECT_EQ(view.LocalPosition(), Vec3(1, 2));
    EXPECT_EQ(view.LocalScale(), Vec3(0.5, 0.5, 1));
    EXPECT_NEAR(view.LocalAngles().z, 90, 1e-4);
    EXPECT_FALSE(view.Find("Other")->IsActive());

    const Sheet& sheet = *view.Get<Sheet>();
    EXPECT_EQ(sheet.whole, -3);
    // This is 2^53 + 1, which a double can't hold, so a detour over floating point would show.
    EXPECT_EQ(sheet.big, 9007199254740993);
    EXPECT_EQ(sheet.half, 0.5f);
    // Written as "right" in the file: case doesn't count in the names of choices.
    EXPECT_EQ(sheet.side, Side::Right);
    EXPECT_EQ(sheet.point, (Vec2{3, 4}));
    EXPECT_EQ(sheet.place, Vec3(5, 6, 7));
    EXPECT_EQ(sheet.area, (Rect{1, 2, 3, 4}));
    EXPECT_EQ(sheet.color, Color::FromBytes(255, 0, 0, 128));
    EXPECT_THAT(sheet.colors, ElementsAre(Color::FromBytes(0, 255, 0), GetTheme().GetColor("tulip_500")));
    EXPECT_THAT(sheet.names, ElementsAre("Ayşe", "Işık"));
    // The same name "Inner" gives the node for a link to a node, and the fitting component on it
    // for a link to an IFace.
    EXPECT_EQ(sheet.node->Name(), "Inner");
    EXPECT_EQ(sheet.face.As<Label>()->text, "a");
    ASSERT_EQ(sheet.labels.size(), 2u);
    // Other stands further down in the file than the sheet and is hidden; a link finds it all the
    // same. A slash leads to a child, so Inner/Label is "b" and not the "a" of Inner itself.
    EXPECT_EQ(sheet.labels[0]->text + sheet.labels[1]->text, "cb");
    EXPECT_EQ(sheet.single.label->text, "c");
    ASSERT_EQ(sheet.rows.size(), 2u);
    ASSERT_EQ(sheet.rows[0].rows.size(), 1u);
    EXPECT_EQ(sheet.rows[0].rows[0].label->text, "b");
    EXPECT_EQ(sheet.rows[1].count, 4);
}

TEST_F(ViewFile, IsCompleteBeforeAnyHookRuns) {
    const Ref<Node> hidden = Node::Make("Hidden");
    hidden->SetActive(false);
    const char* text =
        "<node><Sheet whole='1' node='Last'/><node name='Last'><Sheet whole='1' node='View'/></node></node>";
    // Below a hidden parent the whole view is built without a hook running.
    Load(text, hidden.Get());
    EXPECT_THAT(heard, IsEmpty());
    Load(text);
    // Each sheet links to the other's node, and the first hook already sees its link set, so links
    // are made before hooks run.
    EXPECT_THAT(heard, ElementsAre("created View with Last", "created Last with View"));
}

TEST_F(ViewFile, ABadFileSaysWhereAndWhyAndLeavesNothing) {
    // deep with nested is well-formed but 10,000 levels down, and must be refused with a message.
    // deep alone isn't closed, and gets the parser's complaint instead.
    std::string deep, nested;
    for (int i = 0; i < 10'000; ++i) deep += "<node>";
    for (int i = 0; i < 10'000; ++i) nested += "</node>";
    Write("Ring", "<node>\n<include view='Ring2'/></node>");
    Write("Ring2", "<node>\n\n<include view='Ring'/></node>");
    // Twin stands twice but has no component, so a face link says that nothing fits rather than
    // that several do.
    Write("Piece", "<node>\n<Sheet whole='1'/>\n<node name='Twin'/><node name='Twin'/></node>");

    // ErrorOf writes to Bad.xml, so a nameless root is called Bad and bindings name it so. Line
    // breaks set a flaw apart from the root, to show that lines are counted. Where an includer
    // changes an included view, the line is that of the includer.
    const std::pair<std::string, const char*> cases[] = {
        {"", "Bad.xml:1: No document element found"},
        {"<node>\n<node></node>", "Bad.xml:2: Start-end tags mismatch"},
        {deep + nested, "Bad.xml:1: nested too deeply"},
        {deep, "Bad.xml:1: Start-end tags mismatch"},
        {"<node>\nfree text</node>", "Bad.xml:1: there is text in node"},
        {"<Sheet whole='1'/>", "Bad.xml:1: a view begins with a node, not with Sheet"},
        {"<node>\n<Shet/></node>", "Bad.xml:2: no component is called Shet"},
        {"<node>\n<node colour='red'/></node>", "Bad.xml:2: no field is called colour"},
        {"<node>\n<node position='up'/></node>", "Bad.xml:2: position: up is no vector"},
        {"<node active='yes'/>", "Bad.xml:1: active: yes is neither true nor false"},
        {"<node>\n\n<Sheet/></node>", "Bad.xml:3: whole is not set"},
        {"<node><Sheet whole='1' whole='2'/></node>", "Bad.xml:1: whole is set twice"},
        {"<node><Sheet whole='1.5'/></node>", "Bad.xml:1: whole: 1.5 is no whole number"},
        {"<node><Sheet whole='99999999999'/></node>", "Bad.xml:1: whole: 99999999999 is no whole number"},
        {"<node><Sheet whole=''/></node>", "Bad.xml:1: whole: an empty text is no whole number"},
        {"<node><Sheet whole='1' side='Up'/></node>", "Bad.xml:1: side: Up is none of the choices"},
        {"<node><Sheet whole='1' side='100000000'/></node>", "Bad.xml:1: side: 100000000 is none of the choices"},
        {"<node><Sheet whole='1' half='nan'/></node>", "Bad.xml:1: half: nan is no number or size of the theme"},
        {"<node><Sheet whole='1' point='1 2 3'/></node>", "Bad.xml:1: point: 1 2 3 is no pair of numbers"},
        {"<node><Sheet whole='1' color='#12345'/></node>", "Bad.xml:1: color: #12345 is no colour"},
        {"<node><Sheet whole='1' color='mud'/></node>", "Bad.xml:1: color: mud is no colour of the theme"},
        {"<node><Sheet whole='1' node='X'/></node>", "Bad.xml:1: node: nothing is called X"},
        {"<node><Sheet whole='1' face='X'/><node name='X'/></node>", "Bad.xml:1: face: X has nothing that fits"},
        {"<node><Sheet whole='1' node='X'/><node name='X'/><node name='X'/></node>",
         "Bad.xml:1: node: several that fit are called X"},
        {"<node><Sheet whole='1'>\n<row/></Sheet></node>", "Bad.xml:2: count is not set"},
        {"<node><Sheet whole='1'>\n<row count='1'><rows/></row></Sheet></node>", "Bad.xml:2: no record is called rows"},
        {"<node><Sheet whole='1'><single count='1'/>\n<single count='1'/></Sheet></node>",
         "Bad.xml:2: a second single"},
        {"<node>\n<Button onClick='Bad:OnClose'/></node>", "Bad.xml:2: onClick: Bad has nothing that fits"},
        {"<node><Popup/><Button onClick='Bad:OnStars'/></node>", "Bad.xml:1: onClick: OnStars needs more values"},
        {"<node><Popup/><Button onClick='Bad:OnClose(1)'/></node>", "Bad.xml:1: onClick: OnClose takes fewer values"},
        {"<node><Popup/><Button onClick='Bad:OnStars(many)'/></node>",
         "Bad.xml:1: onClick: the value is no whole number"},
        {"<node><Popup/><Button onClick='Bad:OnSide(Up)'/></node>", "Bad.xml:1: onClick: Up is none of the choices"},
        {"<node><Popup/><Button onClick='Bad'/></node>",
         "Bad.xml:1: onClick: a binding reads as Node:Operation, or Node:Operation(3, 'text')"},
        {"<node>\n<include/></node>", "Bad.xml:2: view is not set"},
        {"<node>\n<include view='None'/></node>", "Bad.xml:2: there is no view called None"},
        {"<node>\n<include view='Ring'/></node>", "Ring2.xml:3: Ring includes itself"},
        {"<node>\n<include view='Piece'>\n<Sheet half='x'/></include></node>",
         "Bad.xml:3: half: x is no number or size of the theme"},
        {"<node><include view='Piece'><Sheet face='Twin'/></include></node>",
         "Bad.xml:1: face: Twin has nothing that fits"},
    };
    // A view that fails halfway may have made nodes already; the count shows that they are gone
    // again.
    const auto before = scenes.TopNodes().size();
    // Cut short, since the longest text has 130,000 characters.
    for (const auto& [text, reason] : cases) EXPECT_EQ(ErrorOf(text), reason) << text.substr(0, 200);
    EXPECT_EQ(scenes.TopNodes().size(), before);
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_THROW(LoadView("Nowhere"), ViewFileError);
}

TEST_F(ViewFile, AnIncluderChangesAndAddsToWhatItIncludes) {
    Write("Plate", R"(<node name="Plate" position="1 1">
        <Label text="plate"/>
        <node name="Title"><Sheet whole="1" half="2" face="Title"/><Label text="own"/></node>
    </node>)");
    Write("Frame", R"(<node name="Frame">
        <include view="Plate" name="Left"/>
        <include view="Plate" name="Right" active="false"><node name="Title"><Label text="right"/></node></include>
    </node>)");
    // Nodes below an include are matched by name: Left and its Title are changed in place, while
    // New, and a Title straight below the frame, don't exist yet and are added.
    Node& view = Load(R"(<include view="Frame" position="3 3">
        <Popup/>
        <node name="Left">
            <Label text="changed"/>
            <node name="Title"><Sheet half="3"/></node>
            <node name="New"><Sheet whole="9" face="Right/Title"/></node>
        </node>
        <node name="Title"><Label text="outer"/></node>
    </include>)");
    const auto text = [&](const char* path) { return view.Find(path)->Get<Label>()->text; };
    EXPECT_EQ(view.Name(), "Frame");
    EXPECT_EQ(view.LocalPosition(), Vec3(3, 3));
    EXPECT_TRUE(view.Get<Popup>());
    EXPECT_EQ(text("Left") + " " + text("Right"), "changed plate");
    EXPECT_EQ(text("Left/Title") + " " + text("Right/Title"), "own right");
    EXPECT_EQ(view.Find("Left")->LocalPosition(), Vec3(1, 1));
    EXPECT_FALSE(view.Find("Right")->IsActive());
    EXPECT_EQ(view.Find("Left")->Children().size(), 2u);

    // "Title" stands three times in the view, but once in each plate.
    const Sheet& sheet = *view.Find("Left/Title")->Get<Sheet>();
    // Just half was given again; whole keeps the 1 from Plate.
    EXPECT_EQ(sheet.whole, 1);
    EXPECT_EQ(sheet.half, 3);
    EXPECT_EQ(sheet.face.As<Label>()->text, "own");
    EXPECT_EQ(view.Find("Right/Title")->Get<Sheet>()->face.As<Label>()->text, "right");
    // Written in the outermost file, New can link past its own plate into the other one.
    EXPECT_EQ(view.Find("Left/New")->Get<Sheet>()->face.As<Label>()->text, "right");
}

TEST_F(ViewFile, BindsOperations) {
    // The delimiter xml is needed because the text contains )" itself. Between quotes, semicolons
    // and brackets don't end a value, and a doubled quote stands for one: 'a; b''c)' is a; b'c).
    Node& view = Load(R"xml(<node><Popup/>
        <node name="Button">
            <Button enabled="false" onClick="View:OnClose; View:OnStars(3);View:OnText('a; b''c)', true) ; View:OnSide(Right)"
                    onSelected="View:OnStars; View:OnSide; View:OnEnd; View:OnClose"/>
        </node></node>)xml");
    Button& button = *view.Find("Button")->Get<Button>();
    EXPECT_TRUE(button.IsEnabled());
    EXPECT_FALSE(button.pressable);
    const Subscription subscription = button.Clicked.Add([] { heard.push_back("code"); });
    button.Clicked.Raise();
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("close", "stars 3", "text a; b'c)!", "side Right", "code"));
    // The raised 1 goes to operations that take a value and have none of their own: OnStars gets
    // 1, and OnSide the choice with that number, Right.
    button.Selected.Raise(1);
    // OnEnd destroys the target of OnClose.
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("stars 1", "side Right"));
    button.Selected.Raise(1);
    // Clear() also drops the listener added by code, though its subscription is still held.
    button.Clicked.Clear();
    button.Clicked.Raise();
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(ViewFile, ACopyHasTheFieldsAndLinksOfItsOwn) {
    Node& view = Load(R"(<node><node name="Outside"><Label text="outside"/></node>
        <node name="Template" position="1 2" angles="0 0 45" scale="2 2" active="false">
            <Popup/>
            <Sheet enabled="false" whole="5" color="#102030" names="x, y" node="Inner" face="Outside" labels="Inner, Outside">
                <row count="6" label="Inner"><row count="7"/></row>
            </Sheet>
            <node name="Inner"><Label text="inner"/><Button onClick="Template:OnStars(4); Template:OnClose"/></node>
        </node></node>)");
    Node& original = *view.Find("Template");
    // The template is hidden, so OnCreated hasn't set this. It is set by hand to show that a copy
    // takes just described fields.
    original.Get<Sheet>()->changed = true;
    const Subscription subscription =
        original.Find("Inner")->Get<Button>()->Clicked.Add([] { heard.push_back("code"); });
    // Changed after loading: the copy takes the present value, not that of the file.
    original.Find("Inner")->Get<Label>()->text = "changed";

    Node& copy = *original.Copy(&view);
    EXPECT_EQ(copy.Parent(), &view);
    EXPECT_EQ(copy.Name(), "Template");
    EXPECT_FALSE(copy.IsActive());
    EXPECT_EQ(copy.LocalPosition(), Vec3(1, 2));
    EXPECT_EQ(copy.LocalRotation(), original.LocalRotation());
    const Sheet& sheet = *copy.Get<Sheet>();
    EXPECT_FALSE(sheet.IsEnabled());
    EXPECT_EQ(sheet.whole, 5);
    EXPECT_EQ(sheet.color, Color::FromBytes(16, 32, 48));
    EXPECT_THAT(sheet.names, ElementsAre("x", "y"));
    EXPECT_FALSE(sheet.changed);
    // Links to something inside the copied subtree lead to its counterpart in the copy; links out
    // of it, like face, keep their target.
    EXPECT_EQ(sheet.node, copy.Find("Inner"));
    EXPECT_EQ(sheet.face.As<Label>(), view.Find("Outside")->Get<Label>());
    EXPECT_EQ(sheet.labels[0], copy.Find("Inner")->Get<Label>());
    EXPECT_EQ(sheet.labels[1], view.Find("Outside")->Get<Label>());
    EXPECT_EQ(sheet.labels[0]->text, "changed");
    EXPECT_EQ(sheet.rows[0].label, sheet.labels[0]);
    EXPECT_EQ(sheet.rows[0].rows[0].count, 7);

    original.DestroyNow();    // the copy needs nothing of it
    // The bindings call the copy's own Popup, even with the original gone. The listener added by
    // code wasn't copied, so "code" is missing.
    copy.Find("Inner")->Get<Button>()->Clicked.Raise();
    EXPECT_THAT(heard, ElementsAre("stars 4", "close"));

    // Without a parent, the copy starts at the origin and unturned, but keeps its scale.
    const Ref<Node> top = copy.Copy();
    EXPECT_EQ(top->Parent(), nullptr);
    EXPECT_EQ(top->Position(), Vec3());
    EXPECT_EQ(top->Rotation(), Quaternion());
    EXPECT_EQ(top->LocalScale(), Vec3(2, 2, 1));
}

}    // namespace
