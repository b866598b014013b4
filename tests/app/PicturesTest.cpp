/*
 * Checks how web pictures are fetched, shared, kept on disk and named, with the server's list of
 * requests as the witness. Each test puts bytes into `web.files`, calls `Load`, and lets time run
 * so that the answers arrive in `got`. Where the number of requests matters, `web.asked` is
 * emptied first, so that it holds nothing but what the next step causes.
 */
#include "app/PackServer.h"
#include "app/StartedApp.h"
#include "app/WebTextureCallback.h"
#include "app/platform/TextureDownloader.h"
#include "core/bytes/Base64.h"

namespace rovane {
namespace {

using testing::SizeIs;

// 9 x 9 and 8 x 300 pixels.
const std::string square = *Base64::Decode(
    "iVBORw0KGgoAAAANSUhEUgAAAAkAAAAJCAIAAABv85FHAAAAEUlEQVR42mM4YcOACzEMczkAwBRSRVDcQKcAAAAASUVORK5CYII=");
const std::string strip = *Base64::Decode(
    "iVBORw0KGgoAAAANSUhEUgAAAAgAAAEsCAIAAABxJ2VIAAAAMElEQVR42u3JMQ0AAAgDsAnDf5A1AzigSb8mszchhBBCCCGEEEIIIYQQ"
    "QgghhPgbBYdyhgiDuDnQAAAAAElFTkSuQmCC");

struct Pictures : testing::Test {
    StartedApp scene;
    PackServer web{scene.platform};
    std::vector<Shared<Texture>> got;

    // Each callback adds one entry, null included, so the size of `got` counts answers and not
    // pictures.
    void Load(const std::string& address, const Ref<Referable>& owner = nullptr) {
        scene.app->LoadWebTexture(
            address, {owner, [this](const Shared<Texture>& picture) { got.push_back(picture); }});
    }
};

TEST_F(Pictures, are_asked_for_once_and_shared) {
    web.files["http://web/a.png"] = square;
    Load("http://web/a.png");
    Load("http://web/a.png");
    scene.Advance(0.2f);
    ASSERT_THAT(got, SizeIs(2));
    EXPECT_EQ(got[0]->GetWidth(), 9);
    EXPECT_TRUE(got[1]) << "the second download does not take the first one's away";
    web.asked.clear();
    Load("http://web/a.png");
    EXPECT_EQ(got.back(), scene.app->DicWebTextures.Find("http://web/a.png"));
    scene.app->ReleaseWebTexture("http://web/a.png");
    Load("http://web/a.png");  // kept as a file
    scene.Advance(0.2f);
    EXPECT_TRUE(got.back());
    EXPECT_THAT(web.asked, SizeIs(0));
}

TEST_F(Pictures, that_are_missing_take_nothing_away) {
    Load("");
    Load("http://web/none.png");
    Load("file:///etc/hostname");
    web.files["http://web/strip.png"] = strip;
    Load("http://web/strip.png");
    // Of the five loads, the first three answer with null and the fourth with the strip. The fifth
    // belongs to an ended owner and stays silent, hence four entries.
    const Ref<Object> gone = NewObject("gone");
    Destroy(gone);
    scene.Frame();
    Load("http://web/strip.png", gone);
    scene.Advance(0.2f);
    ASSERT_THAT(got, SizeIs(4)) << "nobody calls who has ended";
    EXPECT_FALSE(got[0] || got[1] || got[2]);
    EXPECT_TRUE(got[3]);
    scene.app->ReleaseWebTexture("http://web/strip.png");
    web.asked.clear();
    Load("http://web/strip.png");
    scene.Advance(0.2f);
    // The narrow side decides: the strip with its 8 pixels is fetched again, while the 9 x 9
    // square above came from its file, though it has far fewer pixels.
    EXPECT_THAT(web.asked, SizeIs(1)) << "too small a picture is not kept";

    // A failure is not remembered, so the same address is asked again and now succeeds.
    web.files["http://web/none.png"] = square;
    Load("http://web/none.png");
    scene.Advance(0.2f);
    EXPECT_TRUE(got.back()) << "the line is there again";
}

TEST(PictureFiles, are_named_so_that_they_cannot_leave_their_folder) {
    EXPECT_EQ(TextureDownloader::GetCacheFileName(""), "");
    for (const char* address :
         {"http://web/a.png", "http://web/A.png", "../../etc/passwd", "http://web/Đường?x=1"}) {
        const std::string name = TextureDownloader::GetCacheFileName(address);
        EXPECT_THAT(name, SizeIs(27));
        EXPECT_EQ(name.find_first_of("/.\\+="), name.npos) << name;
    }
    // The two addresses differ only in the case of one letter and still need different files.
    EXPECT_NE(TextureDownloader::GetCacheFileName("http://web/a.png"),
              TextureDownloader::GetCacheFileName("http://web/A.png"));
}

}  // namespace
}  // namespace rovane
