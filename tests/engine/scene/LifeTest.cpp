#include "TestScene.h"

using namespace rovane;

namespace {

/// Writes down every hook that it gets.
class Witness : public Component {
public:
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnPhysicsStep() override { Note("physics"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

    inline static std::vector<std::string> notes;
    static std::vector<std::string> Take() { return std::exchange(notes, {}); }
    static void Describe(Class<Witness>&) {}

protected:
    void Note(const std::string& what) { notes.push_back(GetObject().name + " " + what); }
};

}

using testing::ElementsAre;

TEST(Life, hooks_come_in_order) {
    TestScene scene;
    Ref<Object> a = NewObject("a");
    a->Add<Witness>();
    EXPECT_THAT(Witness::Take(), ElementsAre("a create", "a enable"));
    scene.Frame();
    EXPECT_THAT(Witness::Take(), ElementsAre("a start", "a frame", "a late"));
    scene.Frame();
    EXPECT_THAT(Witness::Take(), ElementsAre("a physics","a physics", "a frame", "a late"));
    Destroy(a);
    EXPECT_THAT(Witness::Take(), ElementsAre("a disable"));
    EXPECT_TRUE(a);
    scene.Frame();
    EXPECT_THAT(Witness::Take(), ElementsAre("a destroy"));
    EXPECT_TRUE(a.IsGone());
}
