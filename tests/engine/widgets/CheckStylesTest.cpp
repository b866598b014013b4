/*
 * Writes a theme and two templates into a test folder and expects CheckContent to name each style
 * the theme lacks, whether a template sets it or changes it in another one.
 */
#include "TestFolder.h"
#include "TestScene.h"
#include "engine/resources/CheckContent.h"

using namespace rovane;

TEST(CheckStyles, finds_styles_that_the_theme_does_not_have) {
    const TestFolder folder;
    folder.Write("look/theme.json", R"({"box": {"card": {}}, "rarity": [{}], "type": {"title": {}}})");
    // The theme has 'card' under box only, so the Label is refused a name that would suit a
    // Sprite.
    folder.Write("templates/Cell.json", R"({"components": [
        {"is": "Sprite", "set": {"style": "rarity.0"}}, {"is": "Label", "set": {"style": "card"}}]})");
    folder.Write("templates/Row.json", R"({"children": [
        {"use": "Cell", "change": {"Sprite.style": "cart", "Label.style": "title"}}]})");
    TestScene scene;
    scene.AllowErrors();  // this folder lacks much else
    scene.ExpectError("Cell.json: Label.style: the theme has no 'card'");
    scene.ExpectError("Row.json: Sprite.style: the theme has no 'cart'; nearest is 'card'");
    CheckContent(folder.path);
}
