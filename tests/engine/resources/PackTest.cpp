/*
 * Checks packs, which are content files joined into one run of bytes: how names are found in them,
 * what is left after unloading, and how they are downloaded and stored. MakePack produces the
 * bytes and Pack::OpenBytes opens them, with the result there after a frame. Templates may use
 * others from outside their own pack, so some tests set up built-in content and several packs side
 * by side. The last test puts a small server behind the platform and counts its requests.
 */
#include "engine/resources/Pack.h"

#include "TestScene.h"
#include "core/bytes/Digests.h"
#include "engine/resources/PackRequest.h"
#include "engine/resources/Packer.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TestContent.h"
#include "engine/resources/TextAsset.h"
#include "engine/services/Platform.h"

using namespace rovane;

namespace {

// Opening is never done at once, so a frame has to pass before GetPack has an answer. Bytes that
// cannot be opened would give an empty pack here.
Shared<Pack> Open(TestScene& scene, const std::vector<PackedFile>& files) {
    const Shared<PackOpen> open = Pack::OpenBytes(MakePack(files), "test");
    EXPECT_FALSE(open->IsDone());
    scene.Frame();
    return open->GetPack();
}

}  // namespace

TEST(Pack, finds_by_whole_path_first_and_by_type) {
    TestScene scene;
    const Shared<Pack> pack = Open(scene, {{"texts/Profiles/X.json", "profile"},
                                           {"texts/Models/X.json", "model"},
                                           {"templates/Models/X.json", R"({"name": "car"})"},
                                           {"texts/../../x.json", "out"}});
    EXPECT_EQ(pack->Load<TextAsset>("Profiles/X")->text, "profile");
    EXPECT_EQ(pack->Load<TextAsset>("Models/X")->text, "model");
    // No file has this path, so the last part, X, decides, and either of the two texts will do.
    // Whole paths are tried first, or the two lines above could get the wrong one.
    EXPECT_TRUE(pack->Load<TextAsset>("Other/X"));
    EXPECT_EQ(pack->Load<Object>("X")->name, "car");
    EXPECT_FALSE(pack->Load<Object>("Y"));
    // The pack does hold a file with this path, yet a name that climbs out of the folder finds
    // nothing.
    EXPECT_FALSE(pack->Load<TextAsset>("../../x"));
    EXPECT_EQ(pack->Load<TextAsset>("X"), pack->Load<TextAsset>("X"));
    const Shared<AssetLoad<TextAsset>> load = pack->LoadAsync<TextAsset>("X");
    // Even a file that was loaded a moment ago is handed over no sooner than the next frame.
    EXPECT_FALSE(load->IsDone() || load->Get());
    scene.Frame();
    EXPECT_TRUE(load->IsDone() && load->Get());
}

TEST(Pack, unloading_ends_templates_and_leaves_texts_to_their_holders) {
    TestScene scene;
    const std::vector<PackedFile> files = {{"templates/T.json", "{}"}, {"texts/X.json", "text"}};
    for (const bool alsoObjects : {true, false}) {
        const Shared<Pack> pack = Open(scene, files);
        const Ref<Object> original = pack->Load<Object>("T");
        const Shared<TextAsset> text = pack->Load<TextAsset>("X");
        const Ref<Object> copy = Instantiate(original);
        pack->Unload(alsoObjects);
        // With true the template ends and this reference turns empty; with false it lives on. The
        // copy stands in both rounds, and the text lives as long as the test holds it, though the
        // pack no longer finds it.
        EXPECT_EQ(bool(original), !alsoObjects);
        EXPECT_TRUE(copy);
        EXPECT_EQ(text->text, "text");
        EXPECT_FALSE(pack->Load<TextAsset>("X"));
    }
}

TEST(Pack, files_find_what_they_name_in_their_own_pack_then_built_in_then_in_any) {
    TestScene scene;
    BuildIn(
        {{"templates/A.json", R"({"name": "built in"})"}, {"templates/B.json", R"({"name": "built in"})"}});
    const PackedFile user{"templates/User.json",
                          R"({"children": [{"use": "A"}, {"use": "B"}, {"use": "C"}]})"};
    Open(scene, {{"templates/B.json", R"({"name": "other"})"}, {"templates/C.json", R"({"name": "other"})"}});
    const Shared<Pack> own = Open(scene, {{"templates/A.json", R"({"name": "own"})"}, user});
    std::string names;
    // A is in the user's own pack and built in, and its own wins. B is built in and in the other
    // pack, and the built-in one wins. C is just in the other pack, which stays open although the
    // test keeps no hold on it.
    for (const Ref<Object>& child : own->Load<Object>("User")->Children()) names += child->name + ", ";
    EXPECT_EQ(names, "own, built in, other, ");
}

TEST(Pack, what_failed_for_lack_of_a_pack_works_once_that_is_open) {
    TestScene scene;
    BuildIn({{"templates/A.json", R"({"use": "Late"})"}});
    scene.ExpectError("there is no 'Late' in templates");
    EXPECT_FALSE(Resources::Load<Object>("A"));
    // A failed load is remembered so that its error comes once, but opening a pack must make the
    // loader try again, or A would stay empty here.
    Open(scene, {{"templates/Late.json", "{}"}});
    EXPECT_TRUE(Resources::Load<Object>("A"));
}

TEST(Pack, a_spoilt_pack_is_an_error_and_no_crash) {
    TestScene scene;
    scene.AllowErrors();
    const std::string whole =
        MakePack({{"texts/X.json", std::string(1000, 'x')}, {"templates/T.json", "{}"}});
    for (std::size_t i = 0; i < whole.size(); i += 3) {
        std::string spoilt = whole;
        // Flips four of the eight bits, so the byte surely changes: 'x', hex 78, becomes hex 2D.
        spoilt[i] = char(spoilt[i] ^ 0x55);
        for (const std::string& bytes : {spoilt, whole.substr(0, i)}) {
            const Shared<PackOpen> open = Pack::OpenBytes(bytes, "spoilt");
            scene.Frame();
            if (!open->GetPack()) continue;
            const Shared<TextAsset> text = open->GetPack()->Load<TextAsset>("X");
            // A damaged text may be missing, but it must not arrive altered.
            EXPECT_TRUE(!text || text->text == std::string(1000, 'x'));
            open->GetPack()->Load<Object>("T");
            open->GetPack()->Unload(true);
        }
    }
}
TEST(PackRequest, downloads_a_version_once_and_takes_no_other) {
    TestScene scene;
    const std::string bytes = MakePack({{"texts/X.json", "text"}}), hash = Md5Hasher::ComputeMd5Hex(bytes);
    // The server reads this at each request, so assigning to it changes the next answer.
    std::string sent = bytes;
    int asked = 0;
    scene.platform.Serve([&](const HttpRequest&) {
        ++asked;
        return HttpAnswer{200, sent, {}, 0};
    });
    const auto fetch = [&](const std::string& address, const std::string& wanted,
                           std::uint32_t checksum = 0) {
        const Shared<PackRequest> request = New<PackRequest>(address, wanted, checksum);
        request->Send();
        while (!request->IsDone()) scene.Frame();
        EXPECT_EQ(request->HasError(), !request->GetPack());
        return request->GetPack();
    };

    sent = MakePack({{"texts/X.json", "other"}});
    EXPECT_FALSE(fetch("http://a/x", hash));
    sent = bytes;
    EXPECT_FALSE(fetch("http://a/x", hash, 1));
    EXPECT_FALSE(PackRequest::IsStored("http://a/x", hash));

    EXPECT_EQ(fetch("http://a/x", hash)->Load<TextAsset>("X")->text, "text");
    // What is stored goes by the file's name and hash and not by the host, so the copy fetched
    // from one address serves the other.
    EXPECT_TRUE(PackRequest::IsStored("http://mirror/x", hash));
    EXPECT_TRUE(fetch("http://mirror/x", hash));
    // The wrong bytes, the wrong checksum and the good download make three; the fetch from the
    // mirror came out of the store.
    EXPECT_EQ(asked, 3);
    EXPECT_TRUE(fetch("http://a/x", ""));
    EXPECT_EQ(asked, 4);

    // A new version drives out the old one.
    sent = MakePack({{"texts/X.json", "new"}});
    EXPECT_TRUE(fetch("http://a/x", Md5Hasher::ComputeMd5Hex(sent)));
    EXPECT_FALSE(PackRequest::IsStored("http://a/x", hash));
    EXPECT_FALSE(PackRequest::IsStored("http://a/x", "../" + hash));
}
