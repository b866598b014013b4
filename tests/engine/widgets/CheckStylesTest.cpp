#include <filesystem>

#include "TestScene.h"
#include "core/FileTools.h"
#include "engine/resources/CheckContent.h"

using namespace rovane;

TEST(CheckStyles, finds_styles_that_the_theme_does_not_have) {
    std::string name = (std::filesystem::temp_directory_path() / "styles.XXXXXX").string();
    const std::string folder = mkdtemp(name.data());
    std::filesystem::create_directories(folder + "/templates");
    std::filesystem::create_directories(folder + "/look");
    ReplaceFile(folder + "/look/theme.json",
                R"({"box": {"card": {}}, "rarity": [{}], "type": {"title": {}}})");
    ReplaceFile(folder + "/templates/Cell.json", R"({"components": [
        {"is": "Sprite", "set": {"style": "rarity.0"}}, {"is": "Label", "set": {"style": "card"}}]})");
    ReplaceFile(folder + "/templates/Row.json", R"({"children": [
        {"use": "Cell", "change": {"Sprite.style": "cart", "Label.style": "title"}}]})");
    TestScene scene;
    scene.AllowErrors();  // this folder lacks much else
    scene.ExpectError("Cell.json: Label.style: the theme has no 'card'");
    scene.ExpectError("Row.json: Sprite.style: the theme has no 'cart'; nearest is 'card'");
    CheckContent(folder);
    std::filesystem::remove_all(folder);
}
