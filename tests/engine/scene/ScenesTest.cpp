/*
 * Checks how scenes are loaded, kept, unloaded and searched. A reader written by hand takes the
 * place of scene files and builds small trees of guards, whose hooks note their calls. Loads and
 * unloads take effect in the next frame, so a test asks for them, calls Frame and then compares
 * the notes or looks at what still stands. The notes outlive a test, so one that compares them
 * empties them beforehand.
 */
#include "TestScene.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

std::vector<std::string> notes;

std::vector<std::string> Take() {
    return std::exchange(notes, {});
}

class Guard final : public Component {
public:
    // The count includes inactive guards. If the first guard of "A" already sees 2, the whole
    // scene was built before any creation hook ran.
    void OnCreate() override { notes.push_back("create " + GetObject().name + Others()); }
    void OnEnable() override { notes.push_back("enable " + GetObject().name); }
    void OnDestroy() override {
        notes.push_back("destroy " + GetObject().name);
        // The new guard has leavesMore unset, so the chain ends after one more object.
        if (leavesMore) NewObject("left over")->Add<Guard>();
    }
    bool leavesMore = false;

private:
    static std::string Others() { return " of " + std::to_string(Scenes::FindAll<Guard>(true).Count()); }
};

/// "A": two guards; "B": one; all else is broken, and notices it only half-way.
bool ReadByHand(const std::string& name, std::vector<Ref<Object>>& roots) {
    // The root is added before the name is checked, so a failing read has already built something,
    // which the loader must clear away again.
    roots.push_back(NewTemplate("first " + name));
    roots[0]->Add<Guard>();
    if (name == "A") NewObject("below " + name, roots[0])->Add<Guard>();
    if (name == "B") roots[0]->Get<Guard>()->leavesMore = true;
    if (name == "A" || name == "B") return true;
    Log::Error("cannot read " + name);
    return false;
}

class ScenesTest : public testing::Test {
protected:
    ScenesTest() { SetSceneReader(&ReadByHand); }
    TestScene scene;
};

class Traveller final : public Component {
public:
    // Must run on a kept object to see the outcome: a single load ends the others, and their
    // routines with them.
    Routine Travel(std::string where) {
        const Shared<SceneLoad> load = Scenes::Load(where);
        co_await load;
        notes.push_back(load->HasError() ? "failed" : "arrived");
    }
};

}  // namespace

TEST_F(ScenesTest, a_single_load_ends_all_but_what_is_kept) {
    const Ref<Object> kept = NewObject("kept"), former = NewObject("former");
    former->Add<Guard>();
    Scenes::Keep(kept);
    const Ref<Traveller> traveller = kept->Add<Traveller>();
    // Drops the notes from creating the former guard, so that the list below starts with its end.
    Take();
    traveller->Run(traveller->Travel("A"));
    EXPECT_TRUE(former) << "nothing happens in the same frame";
    scene.Frame();
    // Everything stands before the first hook.
    EXPECT_THAT(Take(), ElementsAre("destroy former", "create first A of 2", "create below A of 2",
                                    "enable first A", "enable below A", "arrived"));
    EXPECT_TRUE(former.IsGone());
    EXPECT_TRUE(kept);
    EXPECT_EQ(Scenes::GetActive(), "A");
    EXPECT_EQ(Time::SinceSceneLoad(), 0);
}

TEST_F(ScenesTest, a_failed_load_leaves_everything_standing) {
    const Ref<Object> former = NewObject("former");
    const Shared<SceneLoad> load = Scenes::Load("broken");
    scene.ExpectError("cannot read broken");
    scene.Frame();
    EXPECT_TRUE(load->IsDone());
    EXPECT_TRUE(load->HasError());
    EXPECT_TRUE(former);
    // The half-read root with its guard is gone as well, and the former object has no guard of its
    // own.
    EXPECT_EQ(Scenes::FindAll<Guard>(true).Count(), 0);
}

TEST_F(ScenesTest, additive_scenes_come_and_go_beside_the_active_one) {
    // Both loads are carried out in the one frame, in the order asked. The additive one leaves "A"
    // active.
    Scenes::Load("A");
    Scenes::Load("B", true);
    scene.Frame();
    EXPECT_THAT(Scenes::GetLoaded().Items(), ElementsAre("A", "B"));
    EXPECT_EQ(Scenes::GetActive(), "A");
    // A new object belongs to the scene that is active when it is made: this one to "A", the next
    // to "B". Unloading "B" therefore ends only the latter and makes "A" active again.
    const Ref<Object> made = NewObject("made");
    Scenes::SetActive("B");
    const Ref<Object> madeInB = NewObject("made in B");
    // Otherwise the guard would make a new object while its scene is being unloaded.
    Scenes::Find("first B")->Get<Guard>()->leavesMore = false;
    Scenes::Unload("B");
    scene.Frame();
    EXPECT_EQ(Scenes::GetActive(), "A");
    EXPECT_TRUE(made);
    EXPECT_FALSE(madeInB);

    // Asking for an unknown scene is no error yet; the report comes when the frame carries it out.
    const Shared<SceneLoad> again = Scenes::Unload("B");
    scene.ExpectError("Scene 'B' is not loaded");
    scene.Frame();
    EXPECT_TRUE(again->HasError());
}

TEST_F(ScenesTest, what_last_hooks_leave_behind_ends_as_well) {
    Scenes::Load("B");
    scene.Frame();
    Take();
    Scenes::Load("A");
    scene.Frame();
    // "of 1" shows that the destroyed guard is no longer counted while its last hook runs. The
    // object left over gets its full round of hooks and is gone before "A" is created, whose
    // guards count only 2.
    EXPECT_THAT(Take(), ElementsAre("destroy first B", "create left over of 1", "enable left over",
                                    "destroy left over", "create first A of 2", "create below A of 2",
                                    "enable first A", "enable below A"));
}

TEST_F(ScenesTest, searches_see_active_objects_of_all_scenes) {
    // Two children share the name "Panel" and only the second has the button, so a path search
    // must go on after the first match leads nowhere.
    const Ref<Object> root = NewObject("Root"), panel = NewObject("Panel", root),
                      twin = NewObject("Panel", root);
    const Ref<Object> button = NewObject("Button", twin);
    button->tag = "Ok";
    EXPECT_EQ(Scenes::FindPath("Root/Panel/Button"), button);
    EXPECT_EQ(Scenes::FindTagged("Ok"), button);
    EXPECT_EQ(root->FindChild("Panel/Button"), button);
    twin->SetActive(false);
    EXPECT_FALSE(Scenes::FindPath("Root/Panel/Button"));
    EXPECT_FALSE(Scenes::FindTagged("Ok"));
    EXPECT_FALSE(Scenes::Find("Button"));
    EXPECT_EQ(Scenes::Find("Button", true), button);
    // A search from a given object also finds inactive children, unlike the searches through
    // Scenes, which need the extra true for that.
    EXPECT_EQ(root->FindChild("Panel/Button"), button);
}

TEST_F(ScenesTest, find_by_class_gives_the_oldest_active_one_of_any_derived_class) {
    EXPECT_FALSE(Scenes::Find<Guard>());  // asked before there is any
    const Ref<Object> first = NewObject("first"), second = NewObject("second");
    const Ref<Guard> a = first->Add<Guard>();
    const Ref<Traveller> b = second->Add<Traveller>();
    EXPECT_EQ(Scenes::Find<Guard>(), a);
    EXPECT_EQ(Scenes::Find<Component>(), a);
    first->SetActive(false);
    EXPECT_EQ(Scenes::Find<Component>(), b);
    EXPECT_THAT(Scenes::FindAll<Component>(true).Items(), ElementsAre(a, b));
    Destroy(first);
    Destroy(second);
    // Destroyed objects are out of the searches at once, before a frame has cleared them away.
    EXPECT_FALSE(Scenes::Find<Component>());
    scene.Frame();
    const Ref<Guard> c = NewObject("third")->Add<Guard>();
    EXPECT_EQ(Scenes::Find<Component>(), c);
}
