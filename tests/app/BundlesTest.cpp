/*
 * Runs the bundle loader against a server in memory and checks what it fetches, in which order,
 * what stays loaded and how it copes with packs that are damaged, absent or rebuilt. The fixture
 * offers three bundles under one manifest, where "yard" builds on "tree". A test starts a routine
 * or a request, advances the scene so that answers can arrive, and then looks at the loader and at
 * the addresses the server was asked for. Tests that provoke failures allow errors first, since a
 * logged error would otherwise fail them.
 */
#include "TestScene.h"
#include "app/PackServer.h"
#include "app/bundles/AssetBundleManager.h"
#include "app/bundles/BundleLoader.h"
#include "engine/resources/TextAsset.h"

namespace rovane {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

constexpr const char* First = "http://first/";
constexpr const char* Second = "http://second/";

struct Bundles : testing::Test {
    Bundles() {
        server.Offer(First, "main",
                     {{"tree", Text("oak")}, {"yard", Text("gate"), {"tree"}}, {"barn", Text("hay")}});
        loader = scene.Add<BundleLoader>();
    }
    // Text("oak") makes the file texts/oak.json with the content "the oak". `Has` looks it up as
    // "oak", LoadAsset as "texts/oak".
    static std::vector<PackedFile> Text(const std::string& name) {
        return {{"texts/" + name + ".json", "the " + name}};
    }
    /// Whether all of them arrive.
    bool Download(const List<std::string>& bundles, const char* address = First) {
        // One second is plenty as long as the server answers without delay, so a routine still
        // running after it counts as hung. The result is the loader's error state, which a later
        // successful download has to clear: the tests with a second try depend on that.
        const auto from = New<ServerSetting>(ServerSetting{"main", address});
        const RoutineRef running = loader->Run(loader->DownloadBundles(bundles, from, nullptr));
        scene.Advance(1);
        EXPECT_TRUE(running.IsDone()) << "it hangs";
        return !loader->HasError();
    }
    bool Has(const std::string& bundle, const std::string& text) {
        // A bundle that is not loaded gives false, just like a text that is not in it.
        const Shared<Pack> pack = loader->GetLoadedBundle(bundle);
        return pack && pack->Load<TextAsset>(text);
    }

    // Must stand before `server`, which takes the platform from it on construction.
    TestScene scene;
    PackServer server{scene.platform};
    Ref<BundleLoader> loader;
};

// Only the yard is named; the tree comes because the manifest lists it among the yard's needs. The
// record of requests is emptied in between, so the last check covers the second download alone:
// not even the manifest may be fetched again.
TEST_F(Bundles, arrive_with_what_they_build_on_and_are_asked_for_once) {
    EXPECT_TRUE(Download({"yard"}));
    EXPECT_TRUE(Has("yard", "gate"));
    EXPECT_TRUE(Has("tree", "oak"));
    server.asked.clear();
    EXPECT_TRUE(Download({"yard", "tree"}));
    EXPECT_THAT(server.asked, IsEmpty());
}

// The tree is wanted twice, through the yard and by its own name. Unloading it once must leave the
// yard usable; unloading the yard then takes both away.
TEST_F(Bundles, stay_while_one_that_is_here_builds_on_them) {
    ASSERT_TRUE(Download({"yard"}));
    ASSERT_TRUE(Download({"tree"}));
    loader->UnloadBundle("tree", true);
    EXPECT_TRUE(Has("yard", "gate")) << "it needs the tree";
    loader->UnloadBundle("yard", true);
    EXPECT_FALSE(Has("yard", "gate"));
    EXPECT_FALSE(Has("tree", "oak"));
}

TEST_F(Bundles, that_are_damaged_come_from_the_mirror) {
    // The mirror's copy has to be made before the next line spoils the first server's. That line
    // flips one bit and leaves the length as it was, so only the hash gives the damage away. The
    // second server gets no manifest: a request for one there would end in 404.
    server.files[std::string(Second) + "Android/barn"] = server.files[std::string(First) + "Android/barn"];
    server.files[std::string(First) + "Android/barn"].back() ^= 1;
    scene.AllowErrors();
    EXPECT_FALSE(Download({"barn"}));
    EXPECT_THAT(loader->GetError(), HasSubstr("another hash"));
    EXPECT_TRUE(Download({"barn"}, Second)) << "the manifest is still the first server's";
    EXPECT_TRUE(Has("barn", "hay"));
}

// The yard's own pack is whole, yet it must not count as loaded without the tree, and the error
// names the tree as the cause. After the pack is put back the same loader succeeds, so it must not
// hold on to the failure.
TEST_F(Bundles, fail_with_what_they_build_on_and_recover_with_it) {
    const std::string tree = std::string(First) + "Android/tree", whole = server.files[tree];
    server.files.erase(tree);
    scene.AllowErrors();
    EXPECT_FALSE(Download({"yard"}));
    EXPECT_THAT(loader->GetError(), HasSubstr("Failed downloading bundle tree"));
    server.files[tree] = whole;
    EXPECT_TRUE(Download({"yard"}));
    EXPECT_TRUE(Has("yard", "gate"));
}

// With half a second for each answer the tree is due at 1.5 s: missing at 1.4, there at 1.9. The
// barn needs no new manifest, only its size and its pack, and is due at about 2.5 s: missing at
// 2.3, there at 3.0. Side by side with the tree it would have been there long before 2.3.
TEST_F(Bundles, are_downloaded_one_at_a_time_unless_they_are_stored) {
    const auto from = New<ServerSetting>(ServerSetting{"main", First});
    server.delay = 0.5f;
    loader->Run(loader->DownloadBundles({"tree"}, from, nullptr));
    loader->Run(loader->DownloadBundles({"barn"}, from, nullptr));
    scene.Advance(1.4f);
    EXPECT_FALSE(loader->GetLoadedBundle("tree")) << "manifest, size and pack take half a second each";
    scene.Advance(0.5f);
    EXPECT_TRUE(loader->GetLoadedBundle("tree"));
    scene.Advance(0.4f);
    EXPECT_FALSE(loader->GetLoadedBundle("barn"));
    scene.Advance(0.7f);
    EXPECT_TRUE(loader->GetLoadedBundle("barn"));

    // A second start finds them in its store.
    const Ref<BundleLoader> later = scene.Add<BundleLoader>();
    server.asked.clear();
    // The new loader has nothing in memory and the delay still holds, so 0.8 s is enough for the
    // manifest alone. Sizes and packs of both bundles would take 4 × 0.5 = 2 s more.
    later->Run(later->DownloadBundles({"tree", "barn"}, from, nullptr));
    scene.Advance(0.8f);
    EXPECT_TRUE(later->GetLoadedBundle("barn"));
    EXPECT_THAT(server.asked, ElementsAre("GET http://first/Android/main"));
}

// The barn is already here and is left out, so the result has two entries for three names, in the
// order in which they were wanted. The size is that of the whole pack file, not of the texts in
// it.
TEST_F(Bundles, tell_their_sizes_before_they_are_downloaded) {
    ASSERT_TRUE(Download({"barn"}));
    const auto from = New<ServerSetting>(ServerSetting{"main", First});
    List<BundleDownloadInfo> missing = List<BundleDownloadInfo>::Empty();
    const List<std::string> wanted{"yard", "barn", "tree"};
    loader->Run(loader->GetDownloadSizes(wanted, from, missing));
    scene.Advance(1);
    ASSERT_EQ(missing.Count(), 2);
    EXPECT_EQ(missing[0].Name, "yard");
    EXPECT_EQ(missing[0].Size, std::int64_t(server.files[std::string(First) + "Android/yard"].size()));
    EXPECT_EQ(missing[1].Name, "tree");
}

// The server does have packs under these names, so it is the loader that has to refuse them: a way
// up, an absolute path and a name with a blank. The record of requests shows that it does so
// before it asks for any pack.
TEST_F(Bundles, with_names_that_lead_elsewhere_are_refused) {
    server.Offer(First, "main", {{"../secret", Text("key")}, {"/etc", Text("key")}, {"a b", Text("key")}});
    scene.AllowErrors();
    for (const char* name : {"../secret", "/etc", "a b"}) EXPECT_FALSE(Download({name})) << name;
    EXPECT_THAT(server.asked, Each(HasSubstr("/Android/main")));
}

// LoadAsset returns at once with an unfinished request, although the manifest, the pack and the
// asset are all still to come. The caller learns of the end through the request alone.
TEST_F(Bundles, give_an_asset_also_when_the_manifest_comes_first) {
    const auto request = New<AssetLoadRequest<TextAsset>>();
    const auto from = New<ServerSetting>(ServerSetting{"main", First});
    loader->LoadAsset(AssetKindOf<TextAsset>(), "texts/oak", "tree", from, request);
    EXPECT_FALSE(request->IsDone());
    scene.Advance(1);
    ASSERT_TRUE(request->IsDone());
    ASSERT_TRUE(request->GetAsset());
    EXPECT_EQ(request->GetAsset()->text, "the oak");

    scene.AllowErrors();
    // Nothing is offered at this address, so the manifest itself fails. Asset and scene requests
    // must still become done, with an error: a caller that waits for the end would otherwise wait
    // on.
    const auto nowhere = New<ServerSetting>(ServerSetting{"other", "http://nowhere/"});
    const auto lost = New<AssetLoadRequest<TextAsset>>();
    loader->LoadAsset(AssetKindOf<TextAsset>(), "texts/hay", "barn", nowhere, lost);
    const Shared<SceneLoadRequest> road = loader->LoadScene("Road", false, "scenes/road", nowhere, nullptr);
    scene.Advance(1);
    EXPECT_TRUE(lost->IsDone());
    EXPECT_TRUE(lost->HasError());
    EXPECT_FALSE(lost->GetAsset());
    EXPECT_TRUE(road->IsDone()) << "or the loading screen would stay for ever";
    EXPECT_TRUE(road->HasError());
}

// Both loads are under way together, and each bundle is listed only in its own server's manifest,
// so the loader must not look for "prices" in "main". Even one after the other, six answers take 6
// × 0.2 = 1.2 s, well within the three seconds.
TEST_F(Bundles, of_two_servers_can_be_asked_for_at_once) {
    server.Offer("http://tables/", "config", {{"prices", Text("price")}});
    server.delay = 0.2f;
    const auto first = New<AssetLoadRequest<TextAsset>>(), second = New<AssetLoadRequest<TextAsset>>();
    const auto load = [&](const char* bundle, const char* text, const ServerSetting& from,
                          const auto& request) {
        loader->LoadAsset(AssetKindOf<TextAsset>(), text, bundle, New<ServerSetting>(from), request);
    };
    load("tree", "oak", {"main", First}, first);
    load("prices", "price", {"config", "http://tables/"}, second);
    scene.Advance(3);
    EXPECT_TRUE(first->GetAsset());
    EXPECT_TRUE(second->GetAsset());
}

TEST_F(Bundles, of_scenes_open_them) {
    server.Offer(
        First, "main",
        {{"scenes/road", {{"scenes/Road.json", R"({"scene": "Road", "objects": [{"id": "sign"}]})"}}}});
    const auto from = New<ServerSetting>(ServerSetting{"main", First});
    const Shared<SceneLoadRequest> road = loader->LoadScene("Road", true, "scenes/road", from, nullptr);
    scene.Advance(1);
    EXPECT_TRUE(road->IsDone());
    EXPECT_FALSE(road->HasError());
    EXPECT_TRUE(Scenes::Find("sign"));
    EXPECT_TRUE(loader->IsSceneLoaded("Road"));
    scene.AllowErrors();
    loader->LoadScene("Bridge", true, "scenes/bridge", from, nullptr);
    scene.Advance(1);
    EXPECT_FALSE(loader->IsSceneLoaded("Bridge")) << "no pack has it";

    // Meant for a scene that has ended meanwhile: it would stand in the next one.
    loader->UnloadBundle("scenes/road", true);
    // Removes what the first load left, so that a sign found at the end could only come from the
    // late one.
    Destroy(Scenes::Find("sign"));
    const Shared<SceneLoadRequest> late = loader->LoadScene("Road", true, "scenes/road", from, nullptr);
    // The active scene changes after the request and before any time has passed. The load must
    // then end with an error and put nothing into the new scene.
    Scenes::SetActive("Road");
    scene.Advance(1);
    EXPECT_TRUE(late->HasError());
    EXPECT_FALSE(Scenes::Find("sign"));
}

// Loading the barn makes the loader keep the first manifest. The second offer changes the road's
// pack and with it the hash, so the first try fails against the old manifest; the second succeeds
// only if the loader has let go of that manifest and fetched the new one.
TEST_F(Bundles, that_were_built_anew_while_somebody_plays_come_at_his_second_try) {
    const auto offer = [this](const std::string& object) {
        const std::string road = R"({"scene": "Road", "objects": [{"id": ")" + object + R"("}]})";
        server.Offer(First, "main", {{"barn", Text("hay")}, {"scenes/road", {{"scenes/Road.json", road}}}});
    };
    offer("sign");
    ASSERT_TRUE(Download({"barn"}));
    offer("bend");
    scene.AllowErrors();
    const auto from = New<ServerSetting>(ServerSetting{"main", First});
    loader->LoadScene("Road", true, "scenes/road", from, nullptr);
    scene.Advance(1);
    EXPECT_FALSE(Scenes::Find("bend"));
    loader->LoadScene("Road", true, "scenes/road", from, nullptr);
    scene.Advance(1);
    EXPECT_TRUE(Scenes::Find("bend"));
}

}  // namespace
}  // namespace rovane
