/*
 * Checks how JSON texts of templates and scenes become objects, and what is reported when they
 * cannot. Most tests pass a text to Read, which puts it as "T" beside a few fixed content files
 * and loads it; Instantiate then makes the copy whose fields are compared. Horde and Gate are the
 * components that the data names, and their Describe functions decide which members it can reach.
 * Errors that a test foresees are announced to the TestScene before the load that reports them.
 */
#include "engine/resources/ObjectFile.h"

#include "TestScene.h"
#include "core/Json.h"
#include "core/Maths.h"
#include "engine/physics/LayerMask.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TestContent.h"
#include "engine/resources/TextAsset.h"

using namespace rovane;

namespace {

struct Wave {
    int Count = 1;
    Ref<Object> Place;
    static void Describe(Class<Wave>& c) {
        FIELD(Count);
        FIELD(Place);
    }
};

class Horde final : public Component {
public:
    void Spawn() { ++spawned; }
    // Takes an object and a number, so that arguments from data must be turned into two types: the
    // args ["@a", true] fail at args[1], since true is no number.
    void Aim(Ref<Object> at, float strength) {
        target = at;
        force = strength;
    }
    void OnCreate() override { ++created; }

    int spawned = 0;
    float force = 0;
    Ref<Object> target;
    List<Wave> Waves;
    // Shared by all Hordes of the process, so a test that counts must set it to 0 first.
    static inline int created = 0;

    static void Describe(Class<Horde>& c) {
        FIELD(Waves);
        FIELD(spawned).ReadOnly();
        METHOD(Spawn);
        METHOD(Aim);
    }
};
COMPONENT(Horde);

// Gathers fields of many kinds. The misspelt keys in the error cases are answered with the nearest
// name described here, as 'speeed' with 'speed', so a new field with a similar name can change
// those messages.
class Gate final : public Component {
public:
    EventList onEnter;
    Event<Ref<Object>> onTouch;
    Ref<Object> last;
    // In data "@den" picks the Horde on the object with that id, while a name without @ means a
    // template, which must have a Horde too.
    Ref<Horde> horde;
    Ref<Object> prefab;
    Asset<TextAsset> words;
    Color tint, paint;
    LayerMask mask;
    Quat turn;
    std::string title;
    float speed = 1;

    static void Describe(Class<Gate>& c) {
        FIELD(onEnter);
        FIELD(onTouch);
        FIELD(last);
        FIELD(horde);
        FIELD(prefab);
        FIELD(words);
        FIELD(tint);
        FIELD(paint);
        FIELD(mask);
        FIELD(turn);
        FIELD(title);
        FIELD(speed);
    }
};
COMPONENT(Gate);

// Ring uses "T", so a "T" that uses Ring closes a circle, and Good brings a Gate and a child to
// change. The error cases lean on these names as well: 'Goood' is answered with 'Good' and 'Wards'
// with 'Words'.
const std::map<std::string, std::string> others = {
    {"templates/Ring.json", R"({"use": "T"})"},
    {"templates/Good.json", R"({"components": [{"is": "Gate"}], "children": [{"id": "knob"}]})"},
    {"look/theme.json", R"({"color": {"amber": "#ffc72e"}})"},
    {"texts/Words.json", "hello"}};

/// The template "T", read from this text.
Ref<Object> Read(const std::string& text) {
    std::map<std::string, std::string> files = others;
    files["templates/T.json"] = text;
    BuildIn(files);
    // Comes back empty if the text has a fault. BuildIn has just put new content in place, so the
    // "T" of an earlier call is not found again.
    return Resources::Load<Object>("T");
}

// References run both ways here: the Gate names "@den" before that child is written, and the den's
// wave names "@gate", its parent. The test of spoilt files cuts and alters this same text, so a
// longer text makes that test longer too.
const char* const wholeFile =
    R"({"id": "gate", "tag": "Door", "layer": "Trigger", "pos": [1, 2, 3], "rot": [0, 90, 0], "scale": 2,
        "components": [{"is": "Gate", "enabled": false, "set": {
            "tint": "#ff000080", "mask": ["Zombie", "Wall"], "turn": [0, 180, 0], "horde": "@den",
            "last": "@den/Object", "prefab": "Good", "words": "Words", "title": "x", "paint": "amber",
            "onEnter": [{"call": "@den/Horde.Spawn", "once": true}]}}],
        "children": [
            {"id": "den", "active": false, "components": [
                {"is": "Horde", "set": {"Waves": [{"Count": 3, "Place": "@gate"}, {}]}}]},
            {"id": "good", "use": "Good", "change": {"Gate.speed": 2, "knob/active": false}}]})";

}  // namespace

TEST(ObjectFile, sets_what_it_names) {
    TestScene scene;
    const Ref<Object> root = Instantiate(Read(wholeFile));
    EXPECT_EQ(root->name, "gate(Clone)");
    EXPECT_EQ(root->tag, "Door");
    EXPECT_EQ(root->GetLayer(), GetLayer("Trigger"));
    EXPECT_EQ(root->GetLocalPosition(), Vec3(1, 2, 3));
    EXPECT_EQ(root->GetLocalScale(), Vec3(2));
    EXPECT_NEAR(root->GetForward().x, 1, 1e-5f);

    const Ref<Gate> gate = root->Get<Gate>();
    const Ref<Object> den = root->FindChild("den");
    EXPECT_FALSE(gate->IsEnabled());
    EXPECT_FALSE(den->IsActive());
    // The den names no layer, so it has taken over its parent's.
    EXPECT_EQ(den->GetLayer(), GetLayer("Trigger"));
    EXPECT_EQ(gate->horde, den->Get<Horde>());
    // Set by "@den/Object", where the word after the slash asks for the object itself and not for
    // a component on it.
    EXPECT_EQ(gate->last, den);
    EXPECT_EQ(gate->prefab, Resources::Load<Object>("Good"));
    EXPECT_EQ(gate->words->text, "hello");
    // The last two digits of #ff000080 are the alpha: hex 80 is 128, which gives 128 / 255, about
    // 0.5.
    EXPECT_EQ(gate->tint, (Color{1, 0, 0, 128 / 255.0f}));
    EXPECT_EQ(gate->paint, ParseHexColor("#ffc72e"));
    EXPECT_EQ(gate->mask, LayerMask::Of({"Zombie", "Wall"}));
    EXPECT_NEAR(Angles(gate->turn).y, 180, 1e-3f);
    // The wave's "@gate" leads to the root of this copy. A reference carried over unchanged would
    // still lead to the template's root.
    EXPECT_EQ(den->Get<Horde>()->Waves[0].Place, root);
    // The second wave is written as {}, and a key left out keeps the default of the struct.
    EXPECT_EQ(den->Get<Horde>()->Waves[1].Count, 1);
}

TEST(ObjectFile, a_template_gets_no_hooks_and_its_copies_do) {
    TestScene scene;
    Horde::created = 0;
    const Ref<Object> original = Read(R"({"components": [{"is": "Horde"}]})");
    scene.Frame();
    EXPECT_EQ(Horde::created, 0);
    EXPECT_FALSE(Scenes::Find<Horde>());
    Instantiate(original);
    // No frame lies between, so OnCreate has run within Instantiate.
    EXPECT_EQ(Horde::created, 1);
    EXPECT_EQ(Resources::Load<Object>("T"), original);
}

TEST(ObjectFile, a_scene_that_fails_leaves_all_standing) {
    TestScene scene;
    BuildIn({{"scenes/Good.json",
              R"({"scene": "Good", "objects": [{"id": "a"}, {"id": "b", "components": [{"is": "Horde"}]}]})"},
             {"scenes/Bad.json",
              R"({"scene": "Bad", "objects": [{"id": "a", "components": [{"is": "Hord"}]}]})"}});
    Scenes::Load("Good");
    scene.Frame();
    EXPECT_TRUE(Scenes::Find<Horde>());
    scene.ExpectError("scenes/Bad.json: 'a': there is no component 'Hord'; nearest is 'Horde'");
    scene.ExpectError("there is no 'Goood' in scenes; nearest is 'Good'");
    // The two fail in different ways: Bad is found but names an unknown component, while Goood has
    // no file at all. Both answers are there after one frame.
    const Shared<SceneLoad> bad = Scenes::Load("Bad"), missing = Scenes::Load("Goood");
    scene.Frame();
    EXPECT_TRUE(bad->HasError() && missing->HasError());
    // Still the Horde of the scene Good: neither the faulty file nor the missing one has cleared
    // what stood before.
    EXPECT_TRUE(Scenes::Find<Horde>());
}

TEST(ObjectFile, events_call_what_data_binds) {
    TestScene scene;
    const Ref<Object> root = Instantiate(Read(R"({"id": "gate", "components": [
        {"is": "Gate", "set": {"last": "@den", "speed": 2.5,
          "onEnter": [{"call": "@den/Horde.Spawn", "once": true},
                      {"call": "@den/Horde.Aim", "args": [{"read": "@gate/Gate.last"}, {"read": "@gate/Gate.speed"}]}],
          "onTouch": [{"call": "@den/Horde.Spawn"}]}}],
        "children": [{"id": "den", "components": [{"is": "Horde"}]}]})"));
    const Ref<Gate> gate = root->Get<Gate>();
    const Ref<Horde> horde = root->FindChild("den")->Get<Horde>();
    gate->last = root;  // read when the event fires
    // The first Fire runs Spawn and Aim, the second Aim alone, as Spawn is bound with "once". Then
    // onTouch runs its own Spawn, so spawned is 1 + 1 = 2; the object it passes is dropped, since
    // Spawn takes no value.
    gate->onEnter.Fire();
    gate->onEnter.Fire();
    gate->onTouch.Fire(root);
    EXPECT_EQ(horde->spawned, 2);
    EXPECT_EQ(horde->target, root);
    EXPECT_EQ(horde->force, 2.5f);
}

// House is made from Wall, which holds two copies of Door. In a "change" key dots lead from id to
// id through the copies, and the member follows the slash: "left.knob/Gate.title" is the title of
// the Gate on the left door's knob.
TEST(ObjectFile, a_template_is_made_from_others_and_changes_its_own_copies) {
    TestScene scene;
    BuildIn({{"templates/Door.json", R"({"id": "door", "components": [{"is": "Gate"}], "children": [
                 {"id": "knob", "components": [{"is": "Gate", "set": {"title": "old", "last": "@door"}}]}]})"},
             {"templates/Wall.json", R"({"id": "wall", "children": [
                 {"id": "left", "use": "Door"}, {"id": "right", "use": "Door"}]})"},
             {"templates/House.json", R"({"id": "house", "use": "Wall",
                 "change": {"left.knob/Gate.title": "new", "right/active": false, "right.knob/pos": [0, 1, 0]},
                 "components": [{"is": "Gate", "set": {"last": "@house.left.knob"}}],
                 "children": [{"id": "roof"}]})"}});
    const Ref<Object> house = Instantiate(Resources::Load<Object>("House"));
    const Ref<Object> left = house->FindChild("left"), right = house->FindChild("right");
    EXPECT_EQ(left->FindChild("knob")->Get<Gate>()->title, "new");
    EXPECT_EQ(right->FindChild("knob")->Get<Gate>()->title, "old");
    // In Door.json "@door" means the root of the copy, even though this copy goes by the id
    // "left".
    EXPECT_EQ(left->FindChild("knob")->Get<Gate>()->last, left);
    EXPECT_FALSE(right->IsActiveSelf());
    EXPECT_EQ(right->FindChild("knob")->GetLocalPosition(), Vec3(0, 1, 0));
    EXPECT_EQ(house->Get<Gate>()->last, left->FindChild("knob"));
    EXPECT_TRUE(house->FindChild("roof"));
    EXPECT_EQ(Resources::Load<Object>("Door")->FindChild("knob")->Get<Gate>()->title, "old");
}

TEST(ObjectFile, says_where_and_what_is_wrong) {
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {"", "T.json: line 1, column 1: The document is empty."},
        {"{\n \"id\": \"a\",\n}", "T.json: line 3, column 1: "},
        {"[]", "T.json: the root: no object in braces"},
        {R"({"compnents": []})", "the root: there is no key 'compnents'; nearest is 'components'"},
        {R"({"id": "a", "id": "b"})", "'id' stands twice"},
        {R"({"id": "a", "children": [{"id": "a"}]})", "'a': another object has this id"},
        {R"({"id": "a.b"})", "'a.b': an id has no . / or @"},
        {R"({"id": "a", "children": [{}, {"layer": "Zomby"}]})",
         "'a'.children[1]: layer: there is no layer 'Zomby'; nearest is 'Zombie'"},
        {R"({"id": "a", "pos": [1, 2]})", "'a': pos: not [x, y, z]"},
        {R"({"id": "a", "pos": [1, 2, "3"]})", "'a': pos: not [x, y, z]"},
        {R"({"components": [{"is": "Gat"}]})", "there is no component 'Gat'; nearest is 'Gate'"},
        {R"({"components": [{"is": "Gate", "set": {"speeed": 1}}]})",
         "Gate has no field 'speeed'; nearest is 'speed'"},
        {R"({"components": [{"is": "Horde", "set": {"spawned": 1}}]})",
         "Horde.spawned cannot be set by data"},
        {R"({"components": [{"is": "Gate", "set": {"speed": "1"}}]})", "Gate.speed: no number"},
        {R"({"components": [{"is": "Gate", "set": {"tint": "#ff00f"}}]})", "Gate.tint: '#ff00f' is neither"},
        {R"({"components": [{"is": "Gate", "set": {"mask": ["Wal"]}}]})",
         "Gate.mask: there is no layer 'Wal'; nearest is 'Wall'"},
        {R"({"components": [{"is": "Gate", "set": {"prefab": "Goood"}}]})",
         "Gate.prefab: there is no 'Goood' in templates; nearest is 'Good'"},
        {R"({"components": [{"is": "Gate", "set": {"horde": "Good"}}]})",
         "Gate.horde: the template 'Good' has no Horde"},
        {R"({"components": [{"is": "Gate", "set": {"words": "Wards"}}]})",
         "Gate.words: there is no 'Wards' in tables or texts; nearest is 'Words'"},
        {R"({"id": "den", "components": [{"is": "Gate", "set": {"last": "@dn"}}]})",
         "Gate.last: there is no id 'dn'; nearest is 'den'"},
        {R"({"id": "a", "components": [{"is": "Gate", "set": {"horde": "@a"}}]})",
         "Gate.horde: 'a' has no Horde"},
        {R"({"id": "a", "components": [{"is": "Gate", "set": {"last": "@a.b"}}]})",
         "Gate.last: 'a' is no instance of a template"},
        {R"({"components": [{"is": "Horde", "set": {"Waves": [{}, {"Cont": 1}]}}]})",
         "Horde.Waves[1]: Wave has no field 'Cont'; nearest is 'Count'"},
        {R"({"id": "a", "components": [{"is": "Horde"}, {"is": "Gate", "set": {"onEnter": [
             {"call": "@a/Horde.Spwan"}]}}]})",
         "'a': Gate.onEnter[0]: Horde has no method 'Spwan'; nearest is 'Spawn'"},
        {R"({"id": "a", "components": [{"is": "Horde"}, {"is": "Gate", "set": {"onTouch": [
             {"call": "@a/Horde.Aim"}]}}]})",
         "Gate.onTouch[0]: Aim needs \"args\""},
        {R"({"id": "a", "components": [{"is": "Horde"}, {"is": "Gate", "set": {"onEnter": [
             {"call": "@a/Horde.Aim", "args": ["@a", true]}]}}]})",
         "Gate.onEnter[0].args[1]: no number"},
        {R"({"id": "a", "components": [{"is": "Horde"}, {"is": "Gate", "set": {"onEnter": [
             {"call": "@a/Horde.Aim", "args": ["@a", {"read": "@a/Gate.title"}]}]}}]})",
         "Gate.onEnter[0].args[1]: title is no float"},
        {R"({"components": [{"is": "Gate", "set": {"onEnter": [{"call": "Spawn"}]}}]})",
         "Gate.onEnter[0]: no \"call\": \"@id/Class.Method\""},
        {R"({"id": "a", "components": [{"is": "Gate", "set": [1]}]})", "'a': Gate.set: no object in braces"},
        {R"({"id": "a", "components": [{"is": "Gate", "set": {"onEnter": [[1]]}}]})", "no object in braces"},
        {R"({"id": "a", "use": "Good", "change": [1]})", "'a': change: no object in braces"},
        {R"({"id": "a", "change": {}})", "'a': 'change' without 'use'"},
        {R"({"id": "a", "use": "T"})", "'a': use: 'T' is made from this template itself"},
        {R"({"id": "a", "use": "Good", "change": {"Gate.sped": 1}})",
         "'a': Gate.sped: Gate has no field 'sped'; nearest is 'speed'"},
        {R"({"id": "a", "use": "Good", "change": {"nob/Gate.speed": 1}})",
         "there is no id 'nob'; nearest is 'knob'"},
        {R"({"id": "a", "use": "Good", "change": {"knob/Gate.speed": 1}})", "'knob' has no Gate"},
        {R"({"id": "a", "use": "Good", "change": {"knob/activ": true}})", "knob/activ: "},
    };
    for (const auto& each : cases) {
        TestScene scene;
        scene.ExpectError(each.error);
        EXPECT_FALSE(Read(each.text)) << each.text;
        EXPECT_FALSE(Resources::Load<Object>("T"));  // reported once
    }
}

// Reading goes on after a fault: the unknown layer, the unknown component and the child's bad
// position all come from a single load. One of them would be enough to leave the result empty.
TEST(ObjectFile, one_look_finds_all_mistakes) {
    TestScene scene;
    scene.ExpectError("'a': layer");
    scene.ExpectError("'a': there is no component");
    scene.ExpectError("'b': pos");
    EXPECT_FALSE(Read(
        R"({"id": "a", "layer": "x", "components": [{"is": "x"}], "children": [{"id": "b", "pos": 1}]})"));
}

// Loading T reads Ring, which asks for T while T is still unfinished. The inner file reports the
// circle first, and T then fails because Ring did. Without that check the two would read each
// other without end.
TEST(ObjectFile, a_ring_of_templates_ends) {
    TestScene scene;
    scene.ExpectError("Ring.json: the root: use: 'T' is made from this template itself");
    scene.ExpectError("T.json: the root: use: 'Ring' has faults of its own");
    EXPECT_FALSE(Read(R"({"use": "Ring"})"));
}

TEST(ObjectFile, no_spoilt_file_crashes_or_grows_without_end) {
    std::vector<std::string> spoilt;
    const std::string whole = wholeFile;
    // At every seventh character seven texts are made: one cut off there and six with that
    // character replaced.
    for (std::size_t i = 0; i < whole.size(); i += 7) {
        spoilt.push_back(whole.substr(0, i));
        for (const char letter : {'"', '{', ']', '0', '@', '\0'}) {
            spoilt.push_back(whole);
            spoilt.back()[i] = letter;
        }
    }
    // Well-formed JSON, but 100,000 objects deep: a reader that calls itself for each level
    // without a limit would run out of stack.
    std::string deep;
    for (int i = 0; i < 100'000; ++i) deep += R"({"children":[)";
    for (int i = 0; i < 100'000; ++i) deep += "]}";
    spoilt.push_back(deep);
    for (const char* text :
         {"null", "3", "\"x\"", R"({"children": [null, 3, [[]]]})", R"({"components": {"is": 3}})",
          R"({"components": [{"is": "Gate", "set": []}, {"is": "Gate", "set": {"onEnter": [3, {}]}}]})",
          R"({"use": 3, "change": {"": 1, "/": 2, ".": 3, "@": 4}})", R"({"objects": 3})"})
        spoilt.push_back(text);

    TestScene scene;
    scene.AllowErrors();
    // The results are not looked at, as some altered texts may still be valid. What counts is that
    // the calls return.
    for (const std::string& text : spoilt) Read(text);

    std::map<std::string, std::string> doubling = {{"templates/0.json", "{}"}};
    // Template i holds two copies of template i - 1 and so has 2^(i + 1) - 1 objects: 1 for "0", 3
    // for "1", 2,047 for "10" and over a billion for "29", though the files stay tiny.
    for (int i = 1; i < 30; ++i) {
        const std::string use = R"({"use": ")" + std::to_string(i - 1) + "\"}";
        doubling["templates/" + std::to_string(i) + ".json"] = R"({"children": [)" + use + "," + use + "]}";
    }
    BuildIn(doubling);
    // The limit on size must lie between these two: 2,047 objects still load, while "29" is
    // refused instead of filling the memory.
    EXPECT_TRUE(Resources::Load<Object>("10"));
    EXPECT_FALSE(Resources::Load<Object>("29"));
}
