/*
 * Runs small state machines, written as JSON, through an Animator and checks its state, the
 * messages that its clips send and the pose that it gives a model. The fixture reads Fighter into
 * an Animator, and Ear, on the same object, records what the clips send. Witness records what
 * happens to the behaviours of states, in a list that its copies share. Tests set parameters first
 * and then run a frame, since moves are made by frames. The AnimatorAsset tests check error texts
 * and a file that builds on another.
 */
#include "engine/animation/Animator.h"

#include <cmath>

#include "TestScene.h"
#include "core/Json.h"
#include "engine/animation/SimpleAnimation.h"
#include "engine/render/Model.h"
#include "engine/resources/TestContent.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

constexpr AnimId Attack("attack"), AttackSpeed("attack_speed"), Walk("walk"), Kind("kind"),
    Unknown("unknown");

Shared<AnimatorAsset> Read(std::string_view text) {
    return AnimatorAsset::ReadAsset({"animators/test.json", text});
}

// An empty result means that the text was read without an error, which differs from each text
// expected below.
std::string ErrorOf(std::string_view text) {
    try {
        Read(text);
    } catch (const Json::Error& error) {
        return error.what();
    }
    return "";
}

/// Writes down what the clips of its object send.
class Ear final : public Component {
public:
    std::vector<std::string> heard;
    // Lets HitEvent switch off the very object whose clip has just sent it, while the Animator is
    // still at work on that frame.
    bool switchesOff = false;

    void HitEvent(int number) {
        heard.push_back("hit " + std::to_string(number));
        if (switchesOff) GetObject().SetActive(false);
    }
    void Step() { heard.push_back("step"); }
    // Clips name their receiver's methods as text, as in "send": "Step", so a method has to be
    // listed here to be found.
    static void Describe(Class<Ear>& c) {
        METHOD(HitEvent);
        METHOD(Step);
    }
};

class Witness final : public StateBehaviour {
public:
    std::string word;
    int updates = 0;
    // Static, because the tests have no handle on the copies that the animators use. It outlives a
    // test, so whoever reads it clears it first.
    inline static std::vector<std::string> lines;

    void OnEnable(Animator&) override { lines.push_back(word + " on"); }
    void OnStateEnter(Animator&, const StateInfo& info) override {
        // std::to_string writes six decimals, so 1.5 comes as "1.500000" and is cut to "1.5".
        lines.push_back(word + " enters for " + std::to_string(info.length).substr(0, 3));
    }
    void OnStateUpdate(Animator&, const StateInfo&) override { ++updates; }
    void OnStateExit(Animator&, const StateInfo&) override {
        lines.push_back(word + " leaves after " + std::to_string(updates));
    }
    // Only word can be filled from "set" in the JSON; updates is not listed and starts at 0 in
    // each copy.
    static void Describe(Class<Witness>& c) { FIELD(word); }
};
STATE_BEHAVIOUR(Witness);

// The first move has no "from" and so holds in every state, attack included. The "at" of a move is
// a share of the clip, 1 being its end, while the "at" of an event or a pose key is in seconds:
// Walk lasts 0.5 s and sends Step at 0.1 s and 0.35 s.
const char* const Fighter = R"({
    "parameters": {"attack": "trigger", "attack_speed": 1.0, "walk": false, "kind": 0},
    "states": {
        "idle": {"clip": "Idle", "loop": true},
        "walk": {"clip": "Walk", "loop": true},
        "attack": {"clip": "Attack", "speed": "attack_speed"},
        "special": {}},
    "moves": [
        {"to": "attack", "when": ["attack"]},
        {"from": "attack", "to": "idle", "at": 1},
        {"from": "idle", "to": "walk", "when": ["walk"]},
        {"from": "walk", "to": "idle", "when": ["!walk"]},
        {"from": ["idle", "walk"], "to": "special", "when": ["kind > 2", "!walk"]}],
    "clips": {
        "Idle": {"length": 2},
        "Walk": {"length": 0.5, "events": [{"at": 0.1, "send": "Step"}, {"at": 0.35, "send": "Step"}]},
        "Attack": {"length": 1, "events": [{"at": 0.45, "send": "HitEvent", "args": [7]}],
                   "poses": {"arm": [[0, [0, 0, 0]], [0.45, [-90, 0, 0]], [1, [0, 0, 0]]]}}}})";

struct AnimatorTest : testing::Test {
    TestScene scene;
    Ref<Animator> animator = scene.Add<Animator>();
    Ref<Ear> ear = animator->GetObject().Add<Ear>();

    // The machine is set after the Animator was added, and one frame brings it into idle, where
    // each test of the fixture begins.
    AnimatorTest() {
        animator->machine = Read(Fighter);
        scene.Frame();
    }
};

}  // namespace

TEST_F(AnimatorTest, a_move_uses_its_trigger_up) {
    EXPECT_EQ(animator->GetState(), "idle");
    animator->SetTrigger(Attack);
    scene.Frame();
    EXPECT_EQ(animator->GetState(), "attack");
    EXPECT_FALSE(animator->GetBool(Attack));
    // The attack lasts 1 s at speed 1, so 1.1 s take it past its end and along the move back to
    // idle.
    scene.Advance(1.1f);
    EXPECT_EQ(animator->GetState(), "idle");
}

TEST_F(AnimatorTest, conditions_choose_the_way) {
    // "kind > 2" holds from here on, but the way to special also asks for "!walk", so walk wins as
    // long as Walk is set.
    animator->SetInt(Kind, 3);
    animator->SetBool(Walk, true);
    animator->SetInt(Unknown, 3);  // another machine may have it
    scene.Frame();
    EXPECT_EQ(animator->GetState(), "walk");
    scene.Advance(2);
    EXPECT_EQ(animator->GetState(), "walk");
    // Now both ways out of walk are open. The one to idle is listed first, yet a single frame has
    // to end in special.
    animator->SetBool(Walk, false);
    scene.Frame();
    EXPECT_EQ(animator->GetState(), "special");
    // Unlike a trigger, a number is not used up by the move that it allowed.
    EXPECT_EQ(animator->GetInt(Kind), 3);
    EXPECT_EQ(animator->GetInt(Unknown), 0);
}

TEST_F(AnimatorTest, clips_tell_their_object_what_happens_though_nobody_watches) {
    // At speed 2 the hit at 0.45 s of the clip comes after 0.225 s: not yet after the first 0.2 s,
    // but within the next 0.1 s.
    animator->SetFloat(AttackSpeed, 2);
    animator->SetTrigger(Attack);
    scene.Frame();
    scene.Advance(0.2f);
    EXPECT_TRUE(ear->heard.empty());
    scene.Advance(0.1f);
    EXPECT_THAT(ear->heard, ElementsAre("hit 7"));
    // Brings the attack past its end, so that the machine is back in idle and can go to walk.
    scene.Advance(0.5f);
    animator->SetBool(Walk, true);
    scene.Frame();
    // Slow frames skip none, nor does the beginning of the next round.
    animator->speed = 10;
    // 0.07 s at speed 10 are 0.7 s of a clip that lasts 0.5 s. The frame passes 0.1 and 0.35 and,
    // in the next round, 0.1 again at 0.6 s, which makes three steps; the fourth would come at
    // 0.85 s.
    scene.Frame(0.07f);
    EXPECT_THAT(ear->heard, ElementsAre("hit 7", "step", "step", "step"));
}

TEST_F(AnimatorTest, a_trigger_begins_the_state_anew_that_it_leads_to) {
    for (int shot = 0; shot < 3; ++shot) {
        animator->SetTrigger(Attack);
        // Long enough for the hit at 0.45 s, too short for the end at 1 s. The next trigger
        // therefore finds the machine still in attack and has to start the clip over to get
        // another hit.
        scene.Advance(0.6f);  // before the clip's end
    }
    EXPECT_EQ(ear->heard.size(), 3u);
}

TEST_F(AnimatorTest, switched_off_it_forgets_and_takes_no_triggers) {
    animator->SetTrigger(Attack);
    animator->SetFloat(AttackSpeed, 0.5f);
    scene.Frame();
    // No frame runs between this and the check for idle, so switching off has to reset the state
    // at once.
    animator->GetObject().SetActive(false);
    animator->SetTrigger(Attack);
    animator->SetInt(Kind, 1);  // whoever is switched on before it may prepare it
    EXPECT_EQ(animator->GetState(), "idle");
    scene.Advance(1);
    animator->GetObject().SetActive(true);
    scene.Advance(1);
    EXPECT_EQ(animator->GetState(), "idle");
    // The 0.5 set before switching off is gone and the machine's own 1.0 is back, while Kind, set
    // when it was already off, is kept.
    EXPECT_EQ(animator->GetFloat(AttackSpeed), 1);
    EXPECT_EQ(animator->GetInt(Kind), 1);
    // The first attack ran for one frame only. Had the second trigger been kept, the last second
    // would have brought a hit.
    EXPECT_TRUE(ear->heard.empty());
}

TEST_F(AnimatorTest, a_message_may_switch_it_off) {
    ear->switchesOff = true;
    animator->SetTrigger(Attack);
    // Goes far beyond the clip's end, so that an attack which went on after the hit would show.
    scene.Advance(2);
    EXPECT_THAT(ear->heard, ElementsAre("hit 7"));
    EXPECT_EQ(animator->GetState(), "idle");
}

TEST_F(AnimatorTest, each_animator_has_its_own_behaviours) {
    // Left over lines of an earlier test would spoil the comparison.
    Witness::lines.clear();
    const Shared<AnimatorAsset> machine = Read(R"({
        "parameters": {"go": "trigger"},
        "states": {"a": {"clip": "A", "speed": 2, "behaviours": [{"is": "Witness", "set": {"word": "A"}}]},
                   "b": {"behaviours": [{"is": "Witness", "set": {"word": "B"}}]}},
        "moves": [{"from": "a", "to": "b", "when": ["go"]}], "clips": {"A": {"length": 3}}})");
    animator->machine = machine;
    const Ref<Animator> other = scene.Add<Animator>();
    other->machine = machine;
    scene.Advance(0.2f);
    animator->SetTrigger(AnimId("go"));
    scene.Frame();
    // Behaviours are switched on for both states at the start, not just for the one entered. A
    // lasts 3 s at speed 2, hence 1.5, and b has no clip, hence 0.0. A counts the six frames of
    // 0.2 s; a copy shared with the other animator would have counted for both. The other one gets
    // no trigger and stays in a.
    EXPECT_THAT(Witness::lines, ElementsAre("A on", "B on", "A enters for 1.5", "A on", "B on",
                                            "A enters for 1.5", "A leaves after 6", "B enters for 0.0"));
}

TEST_F(AnimatorTest, poses_move_the_model_smoothly) {
    const Ref<Model> model = animator->GetObject().Add<Model>();
    // The hand hangs 0.5 below arm_R. Turning the arm by -90 degrees about x, as the key at 0.45 s
    // does, brings it from z = 0 to z = 0.5. The track is called arm and the joint arm_R, and the
    // test relies on the one moving the other.
    model->look = ModelLook::ReadAsset({"models/test.json", R"({"colors": {"a": "#ffffff"},
        "joints": {"arm_R": {"at": [0, 1, 0]}, "hand": {"at": [0, -0.5, 0], "on": "arm_R"}},
        "parts": [{"on": "arm_R", "box": [0.1, 0.5, 0.1], "color": "a"}]})"});
    animator->model = model;
    animator->SetTrigger(Attack);
    float last = 0, fastest = 0;
    // Fourteen frames end close to the key at 0.45 s, where the arm is highest.
    for (int frame = 0; frame < 14; ++frame) {
        scene.Frame();
        const float reach = model->GetJointPosition("hand").z;
        fastest = std::max(fastest, std::abs(reach - last));
        last = reach;
    }
    EXPECT_NEAR(last, 0.5f, 0.02f);  // raised forwards
    // Spread evenly, the way of 0.5 is about 0.04 a frame. The limit leaves room for easing but
    // not for a jump.
    EXPECT_LT(fastest, 0.12f);
    animator->GetObject().SetActive(false);
    // Switching off also gives the model its resting pose back, without another frame.
    EXPECT_NEAR(model->GetJointPosition("hand").z, 0, 0.001f);
}

TEST_F(AnimatorTest, a_simple_animation_plays_its_clip_once) {
    // Shares its object with the fixture's Animator, which stays in idle, whose clip has no
    // events. The hit can therefore come from this animation alone.
    const Ref<SimpleAnimation> animation = ear->GetObject().Add<SimpleAnimation>();
    animation->clips = Read(Fighter);
    animation->clip = "Attack";
    animation->speed = 2;
    animation->Play();
    // At speed 2 the clip of 1 s takes 0.5 s: it still plays after 0.4 s and is over after 0.6 s.
    scene.Advance(0.4f);
    EXPECT_TRUE(animation->IsPlaying());
    scene.Advance(0.2f);
    EXPECT_FALSE(animation->IsPlaying());
    EXPECT_THAT(ear->heard, ElementsAre("hit 7"));
}

TEST(AnimatorAsset, errors_name_the_place) {
    const struct {
        const char* text;
        const char* error;
    } cases[] = {
        {R"({"states": {"a": {"clip": "Wlak"}}, "clips": {"Walk": {}}})",
         "states.a: there is no clip 'Wlak'; nearest is 'Walk'"},
        {R"({"states": {"a": {}}, "moves": [{"to": "a"}]})", "moves[0]: neither \"when\" nor \"at\""},
        {R"({"states": {"a": {}}, "moves": [{"to": "a", "when": ["go"]}]})",
         "moves[0].when[0]: there is no parameter 'go'"},
        {R"({"parameters": {"go": 1}, "states": {"a": {}}, "moves": [{"to": "a", "when": ["go >"]}]})",
         "moves[0].when[0]: 'go >' is not \"name > 1\", nor with <, = or !="},
        {R"({"clips": {"A": {"length": 1, "events": [{"at": 1.2, "send": "X"}]}}})",
         "clips.A.events[0]: at: outside the clip"},
        {R"({"clips": {"A": {"poses": {"arm": [[0.5, [0, 0, 0]], [0.5, [1, 0, 0]]]}}}})",
         "clips.A.poses.arm[1]: not after the key before"},
        {R"({"states": {"a": {"behaviours": [{"is": "Witnes"}]}}})",
         "states.a.behaviours[0]: there is no behaviour 'Witnes'; nearest is 'Witness'"},
        {R"({"states": {"a": {"behaviours": [{"is": "Witness", "set": {"wrod": ""}}]}}})",
         "states.a.behaviours[0]: Witness has no field 'wrod'; nearest is 'word'"},
    };
    TestScene scene;
    for (const auto& each : cases) EXPECT_EQ(ErrorOf(each.text), each.error);
}

TEST(AnimatorAsset, a_file_adds_to_the_one_that_it_is_like) {
    TestScene scene;
    // Shooter changes the clip of attack and adds a move. Parameters, the other states and the
    // first move come from Base.
    BuildIn({{"animators/Base.json", Fighter}, {"animators/Shooter.json", R"({"like": "Base",
                "states": {"attack": {"clip": "Shoot"}}, "clips": {"Shoot": {"length": 0.2}},
                "moves": [{"from": "attack", "to": "special", "at": 1}]})"}});
    const Ref<Animator> animator = scene.Add<Animator>(R"({"machine": "Shooter"})");
    scene.Frame();
    animator->SetTrigger(Attack);
    // Enough for Shoot with its 0.2 s, not for the attack of Base with its 1 s. Base's move from
    // attack to idle is due at the same moment, so the file's own move has to win. As kind is 0,
    // no other way leads to special.
    scene.Advance(0.4f);
    EXPECT_EQ(animator->GetState(), "special");
}
