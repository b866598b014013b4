/*
 * Checks how a folder of content files is turned into packs as its packs.json plans it. The tests
 * write files below "in", run WritePacks and look at the results below "out", either as raw bytes
 * or as the list of files in a pack. Further tests cover which files count as changed since the
 * last packing, and which input makes the packing throw.
 */
#include "engine/resources/Packer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <chrono>

#include "TestFolder.h"
#include "core/Json.h"
#include "core/bytes/Digests.h"
#include "engine/resources/ContentFiles.h"

using namespace rovane;

namespace {

class Packer : public testing::Test {
protected:
    void Write(const std::string& file, const std::string& text) { root.Write("in/" + file, text); }
    void Pack() { WritePacks(folder + "/in", folder + "/out"); }
    std::string Read(const std::string& pack) { return root.Read("out/" + pack); }
    std::vector<std::string> FilesOf(const std::string& pack) {
        return ContentFiles::OfZip(folder + "/out/" + pack)->GetNames();
    }

    const TestFolder root;
    // Must stay below root, since members are set up in the order they are declared.
    const std::string folder = root.path;
};

}  // namespace

TEST_F(Packer, puts_every_file_where_the_plan_says) {
    // A path that ends in a slash takes the whole folder. The star makes one pack for each file
    // that fits, named in small letters: scenes/C1L0.json becomes the pack scenes/c1l0. The scene
    // loading.json fits too, but it is listed as built in and gets no pack.
    Write("packs.json", R"({"built in": ["scenes/loading.json"],
        "packaged": {"bundle_sound": ["sounds/"], "bundle_shaders": []},
        "pub": {"res": ["templates/Prefabs/", "templates/One.json"], "scenes/*": ["scenes/*.json"]}})");
    Write("README.md", "for people");
    Write("sounds/Hit.json", "{}");
    Write("templates/Prefabs/A.json", R"({"use": "One", "children": [{"use": "Start"}]})");
    Write("templates/One.json", "{}");
    Write("templates/Start.json", "{}");
    Write("scenes/loading.json", "{}");
    Write("scenes/C1L0.json", R"({"objects": [{"use": "Prefabs/A"}, {"name": "Hit"}]})");
    Pack();
    using testing::ElementsAre;
    EXPECT_THAT(FilesOf("packaged/bundle_sound"), ElementsAre("pack.json", "sounds/Hit.json"));
    EXPECT_THAT(FilesOf("packaged/bundle_shaders"), ElementsAre("pack.json"));
    // The files come sorted by name and not in the order of the plan, which lists the Prefabs
    // folder first.
    EXPECT_THAT(FilesOf("pub/Android/res"),
                ElementsAre("pack.json", "templates/One.json", "templates/Prefabs/A.json"));
    EXPECT_THAT(FilesOf("pub/Android/scenes/c1l0"), ElementsAre("pack.json", "scenes/C1L0.json"));
    EXPECT_FALSE(std::filesystem::exists(folder + "/out/pub/Android/scenes/loading"));

    const Shared<ContentFiles> manifest = ContentFiles::OfZip(folder + "/out/pub/Android/pub");
    const Json::Document document(manifest->Read(manifest->Find("texts/AssetBundleManifest.json")));
    const Json::Node scene = document.Root()["scenes/c1l0"];
    // Just the two packs under "pub" are listed; the packaged ones are not.
    EXPECT_EQ(document.Root().Count(), 2);
    EXPECT_EQ(scene["hash"].Text(), Md5Hasher::ComputeMd5Hex(Read("pub/Android/scenes/c1l0")));
    // The scene uses Prefabs/A, which lies in res. "Hit" is a mere name there, so the pack with
    // sounds/Hit.json is not needed. The check must stop the test, as the next line reads the
    // first entry.
    ASSERT_EQ(scene["needs"].Count(), 1);
    EXPECT_EQ(scene["needs"][0].Text(), "res");
    EXPECT_TRUE(Read("pub/Android/res.manifest").starts_with("CRC: "));
}

TEST_F(Packer, only_a_change_makes_another_pack) {
    Write("packs.json", R"({"pub": {"a": ["texts/a"], "b": ["texts/b"]}})");
    Write("texts/a", "1");
    Write("texts/b", "1");
    Pack();
    const std::string a = Read("pub/Android/a"), b = Read("pub/Android/b");
    // A new time with the same content must leave the pack the same to the byte, so file times may
    // not enter it.
    std::filesystem::last_write_time(folder + "/in/texts/a",
                                     std::filesystem::file_time_type::clock::now() - std::chrono::hours(100));
    Write("texts/b", "2");
    Pack();
    EXPECT_EQ(Read("pub/Android/a"), a);
    EXPECT_NE(Read("pub/Android/b"), b);
}

TEST_F(Packer, names_what_has_changed_since) {
    Write("packs.json", R"({"packaged": {"a": ["texts/a"]}, "pub": {"b": ["texts/b"]}})");
    for (const char* file : {"texts/a", "texts/b", "texts/built_in"}) Write(file, "1");
    const auto change = [&](const std::string& file) {
        // An hour ahead is surely later than the packs just written, however coarse the file
        // system's clock is.
        std::filesystem::last_write_time(
            folder + "/in/" + file, std::filesystem::file_time_type::clock::now() + std::chrono::hours(1));
    };
    const auto find = [&] { return FindUnpacked(folder + "/in", folder + "/out"); };
    // Nothing is packed yet, so both planned files are due, and the first is named.
    EXPECT_EQ(find(), "texts/a");
    Pack();
    change("texts/built_in");
    // This file is in no pack of the plan, so its change calls for no packing.
    EXPECT_EQ(find(), "");
    change("texts/b");
    EXPECT_EQ(find(), "texts/b");
}

TEST_F(Packer, refuses_what_nobody_could_load) {
    Write("packs.json", R"({"pub": {"a": ["texts/"]}})");
    Write("texts/a b.txt", "1");
    EXPECT_THROW(Pack(), std::runtime_error);
    // The bad name has to go, or it could cause the next throw in place of the broken JSON.
    std::filesystem::remove(folder + "/in/texts/a b.txt");
    Write("texts/a.json", "{");
    EXPECT_THROW(Pack(), std::runtime_error);
    Write("packs.json", R"({"pub": {"a": "texts/"}})");
    EXPECT_THROW(Pack(), std::runtime_error);
}
