/*
 * Tests objects as a tree: copies of templates, places and layers taken from parents, searches up
 * and down, and parents that are refused. Patient and Dose offer references, shared records, lists
 * and stored calls, registered in Describe. The copy test fills them in a template, instantiates
 * it and checks what now points into the copy, what became a record of its own and what still
 * points outside. Patient also counts visits and moves, which shows whether calls and movement
 * arrived.
 */
#include "engine/scene/Object.h"

#include "TestScene.h"
#include "core/Maths.h"

using namespace rovane;
using testing::ElementsAre;

namespace {

struct Dose {
    int amount = 1;
    List<int> days;
    static void Describe(Class<Dose>& c) {
        FIELD(amount);
        FIELD(days);
    }
};

class Patient final : public Component {
public:
    // Records whether the reference and the component were already in place when OnCreate ran; in
    // a copy they have to be.
    void OnCreate() override { wasWhole = doctor && GetObject().Get<Patient>(); }
    void OnMoved() override { ++moves; }

    Ref<Patient> doctor;
    Ref<Object> bed;
    Ref<Object> stranger;
    Shared<Dose> dose;
    List<Shared<Dose>> doses;
    List<Ref<Object>> places;
    Dict<int> stock;
    EventList onVisit;
    Shared<Dose> profile;  // shared with others: read only
    int visits = 0;
    bool wasWhole = false;
    int moves = 0;

    // Adds 1 for a visitor and 100 for none, so the sum tells whether the argument of a call
    // arrived.
    void Visit(Ref<Patient> by) { visits += by ? 1 : 100; }

    static void Describe(Class<Patient>& c) {
        FIELD(doctor);
        FIELD(bed);
        FIELD(stranger);
        FIELD(dose);
        FIELD(doses);
        FIELD(places);
        FIELD(stock);
        FIELD(onVisit);
        FIELD(profile).ReadOnly();
        METHOD(Visit);
    }
};

MATCHER_P(Near, expected, "") {
    // Rotations in floats leave small errors, so places are compared within 0.0001.
    return Distance(arg, expected) < 1e-4f;
}

}  // namespace

TEST(Object, a_copy_is_deep_and_points_into_itself) {
    TestScene scene;
    const Ref<Object> stranger = NewObject("stranger");
    const Ref<Object> original = NewTemplate("ward"), bed = NewObject("bed", original);
    const Ref<Patient> patient = original->Add<Patient>(), doctor = bed->Add<Patient>();
    patient->doctor = doctor;
    doctor->doctor = patient;
    patient->bed = bed;
    patient->stranger = stranger;
    // One Dose is held by dose, profile and later doses[0]. The copy gets a separate record for
    // dose and for doses[0], and its read-only profile stays empty.
    patient->dose = patient->profile = New<Dose>();
    patient->dose->days = {1, 2};
    patient->doses = {patient->dose, nullptr};
    patient->places = {bed, stranger};
    patient->stock.Set("pills", 3);
    // A stored call with a fixed argument instead of the event's values; in the copy its target
    // has to become the copied doctor.
    BoundCall call{
        doctor, ClassOf<Patient>().FindMethod("Visit"), {{Value(patient), nullptr, nullptr}}, false, false};
    patient->onVisit.AddCall(call);
    doctor->SetEnabled(false);
    EXPECT_EQ(Scenes::FindAll<Patient>(true).Count(), 0) << "a template stands outside every scene";

    const Ref<Object> copy = Instantiate(original, Vec3(5, 0, 0), Quat());
    const Ref<Patient> its = copy->Get<Patient>();
    const Ref<Object> itsBed = copy->Children()[0];
    EXPECT_EQ(copy->name, "ward(Clone)");
    EXPECT_EQ(itsBed->name, "bed");
    EXPECT_TRUE(its->wasWhole);
    EXPECT_EQ(its->doctor, itsBed->Get<Patient>());
    EXPECT_EQ(its->doctor->doctor, its);
    EXPECT_FALSE(its->doctor->IsEnabled());
    EXPECT_EQ(its->bed, itsBed);
    EXPECT_EQ(its->stranger, stranger);
    EXPECT_THAT(its->places.Items(), ElementsAre(itsBed, stranger));
    EXPECT_EQ(its->stock.Find("pills"), 3);
    EXPECT_FALSE(its->profile);

    its->dose->days[0] = 7;
    its->dose->amount = 8;
    EXPECT_THAT(patient->dose->days.Items(), ElementsAre(1, 2));
    EXPECT_EQ(its->doses[0]->amount, 1);
    EXPECT_FALSE(its->doses[1]);

    its->onVisit.Fire();
    EXPECT_EQ(its->doctor->visits, 1);
    EXPECT_EQ(doctor->visits, 0);
    // The copy has a list of calls of its own, so clearing it leaves the template's entry.
    its->onVisit.Clear();
    EXPECT_EQ(patient->onVisit.Count(), 1);
}

TEST(Object, templates_stay_dormant_and_end_at_once) {
    TestScene scene;
    const Ref<Object> original = NewTemplate("a");
    const Ref<Patient> part = original->Add<Patient>();
    // CopyTemplate keeps the name and the copy stays dormant, whereas Instantiate adds (Clone) and
    // makes a live object.
    const Ref<Object> holder = NewTemplate("holder"), copy = CopyTemplate(original, holder);
    EXPECT_EQ(copy->name, "a");
    EXPECT_TRUE(copy->IsDormant());
    part->SetEnabled(false);
    original->SetActive(false);
    // No frame is played here: a template and what stands below it are gone as soon as Destroy
    // returns.
    Destroy(original);
    EXPECT_TRUE(part.IsGone());
    Destroy(holder);
    EXPECT_TRUE(copy.IsGone());
}

TEST(Object, places_follow_the_parent) {
    TestScene scene;
    const Ref<Object> parent = NewObject("parent"), child = NewObject("child", parent);
    const Ref<Patient> patient = child->Add<Patient>();
    parent->SetPosition({10, 0, 0});
    parent->SetRotation(Euler(0, 90, 0));
    parent->SetLocalScale(Vec3(2));
    child->SetLocalPosition({0, 0, 1});
    // (0, 0, 1) scaled by 2 is (0, 0, 2), turned by 90 degrees about y it is (2, 0, 0), and the
    // parent's 10 makes 12.
    EXPECT_THAT(child->GetPosition(), Near(Vec3(12, 0, 0)));
    EXPECT_THAT(child->GetForward(), Near(Vec3(1, 0, 0)));
    EXPECT_THAT(parent->ToLocal(parent->ToWorld({1, 2, 3})), Near(Vec3(1, 2, 3)));

    child->hasMoved = false;
    patient->moves = 0;
    parent->SetPosition({10, 0, 0});
    EXPECT_FALSE(child->hasMoved) << "nothing changed";
    parent->SetPosition({0, 0, 0});
    EXPECT_TRUE(child->hasMoved);
    EXPECT_EQ(patient->moves, 1);
    EXPECT_THAT(child->GetPosition(), Near(Vec3(2, 0, 0)));

    const Ref<Object> other = NewObject("other");
    other->SetPosition({0, 5, 0});
    other->SetLocalScale({1, 0, 1});  // flat
    child->SetParent(other);
    // The child keeps its place in the world when it changes parents, but a height scale of 0 can
    // give no other height than the parent's own, 5.
    EXPECT_THAT(child->GetPosition(), Near(Vec3(2, 5, 0)));
    other->SetLocalScale(Vec3(1));
    child->SetPosition({2, 0, 0});
    EXPECT_THAT(child->GetLocalPosition(), Near(Vec3(2, -5, 0)));
    // With false the local place is kept instead, so (2, -5, 0) now counts from the world's
    // origin.
    child->SetParent(nullptr, false);
    EXPECT_THAT(child->GetPosition(), Near(Vec3(2, -5, 0)));
    child->LookAlong({0, 0, -3});
    EXPECT_THAT(child->GetForward(), Near(Vec3(0, 0, -1)));
}

TEST(Object, has_the_layer_of_its_parent_until_it_gets_its_own) {
    TestScene scene;
    const Ref<Object> popup = NewObject("popup"), map = NewObject("map");
    popup->SetLayer(3);
    map->SetLayer(5);
    const Ref<Object> cell = NewObject("cell"), icon = NewObject("icon", cell), own = NewObject("own", cell);
    own->SetLayer(7);
    // The icon follows popup through cell, as neither has a layer of its own; own keeps its 7.
    cell->SetParent(popup);
    EXPECT_EQ(icon->GetLayer(), 3);
    cell->SetParent(map);
    EXPECT_EQ(icon->GetLayer(), 5);
    EXPECT_EQ(own->GetLayer(), 7);
    // With true the layer is forced on what stands below, the 7 of own included, and a later
    // parent no longer changes it.
    cell->SetLayer(1, true);
    EXPECT_EQ(own->GetLayer(), 1);
    cell->SetParent(popup);
    EXPECT_EQ(icon->GetLayer(), 1);
}

TEST(Object, searches_go_depth_first_and_skip_what_is_hidden) {
    TestScene scene;
    const Ref<Object> root = NewObject("root"), a = NewObject("a", root), aa = NewObject("aa", a),
                      b = NewObject("b", root);
    // Added in another order than the tree's, so the results show that the tree decides: root, aa,
    // b.
    const Ref<Patient> inB = b->Add<Patient>(), inAA = aa->Add<Patient>(), inRoot = root->Add<Patient>();
    EXPECT_THAT(root->GetAllInChildren<Patient>().Items(), ElementsAre(inRoot, inAA, inB));
    a->SetActive(false);
    EXPECT_THAT(root->GetAllInChildren<Component>().Items(), ElementsAre(inRoot, inB));
    EXPECT_THAT(root->GetAllInChildren<Component>(true).Items(), ElementsAre(inRoot, inAA, inB));
    EXPECT_FALSE(a->GetInChildren<Patient>());
    EXPECT_EQ(a->GetInChildren<Patient>(true), inAA);
    // The search upwards begins with the object itself: a has no Patient and gets the one of root,
    // aa finds its own although it is hidden.
    EXPECT_EQ(a->GetInParents<Patient>(), inRoot);
    EXPECT_EQ(aa->GetInParents<Patient>(), inAA);
}

TEST(Object, refuses_a_parent_that_cannot_be) {
    TestScene scene;
    const Ref<Object> a = NewObject("a"), b = NewObject("b", a);
    scene.ExpectError("'a' cannot stand below itself");
    // A refused parent is reported, not thrown, and a keeps the parent it had, here none.
    a->SetParent(b);
    scene.ExpectError("only one of them is part of a template");
    a->SetParent(NewTemplate("c"));
    EXPECT_FALSE(a->GetParent());
}
