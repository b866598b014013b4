/*
 * Builds a small content folder, first without mistakes and then with ten of them, and checks that
 * CheckContent reports exactly those. Sign is a component made for this, with one field for each
 * rule on fields. The count of the empty folder is taken first, as the later ones are measured
 * against it.
 */
#include "engine/resources/CheckContent.h"

#include "TestFolder.h"
#include "TestScene.h"

using namespace rovane;

namespace {

class Sign final : public Component {
public:
    std::string Text;
    std::string Scene;
    Ref<Object> Board;
    int Size = 5;
    static void Describe(Class<Sign>& c) {
        FIELD(Text).Naming(Names::Text);
        FIELD(Scene).Naming(Names::Scene);
        FIELD(Board).Needed();
        FIELD(Size).Range(1, 10);
    }
};
COMPONENT(Sign);

}  // namespace

TEST(CheckContent, finds_every_mistake_and_no_other) {
    const TestFolder folder;
    // Other rooms demand files that this folder lacks; only the difference counts.
    const auto count = [&](const std::vector<std::string>& faults) {
        TestScene scene;
        scene.AllowErrors();
        for (const std::string& fault : faults) scene.ExpectError(fault);
        return CheckContent(folder.path);
    };
    const int before = count({});
    folder.Write("packs.json", R"({"pub": {"a": ["templates/Packed.json"]}})");
    folder.Write("texts/en.json", R"({"language": "English", "texts": {"Hello": "Hello {0}"}})");
    folder.Write("texts/vi.json", R"({"language": "Vietnamese", "texts": {"Hello": "Chao {0}"}})");
    folder.Write("templates/Good.json", R"({"id": "a", "components": [
        {"is": "Sign", "set": {"Text": "Hello", "Scene": "One", "Board": "@a"}}], "children": [{"use": "Packed"}]})");
    // Good uses this template and scene One uses Good, so a whole chain of references is followed
    // without a fault.
    folder.Write("templates/Packed.json", "{}");
    folder.Write("scenes/One.json", R"({"scene": "One", "objects": [{"use": "Good"}]})");
    EXPECT_EQ(count({}), before);

    // Replaces the correct translation: this one has lost the {0} and adds a key that English
    // lacks.
    folder.Write("texts/vi.json", R"({"language": "Vietnamese", "texts": {"Hello": "Chao", "Bye": "x"}})");
    folder.Write(
        "templates/Bad.json",
        R"({"id": "a", "components": [{"is": "Sign", "set": {"Text": "Helo", "Scene": "Tne", "Size": 11}}]})");
    // Without their endings, this and Bad.json have the same name.
    folder.Write("templates/Bad.txt", "{}");
    folder.Write(
        "templates/Tap.json",
        R"({"id": "tap", "components": [{"is": "Toggle"}, {"is": "Button", "set": {"onClick": [{"call": "@tap/Toggle.OnClick"}]}}]})");
    folder.Write("models/Flat.json", R"({"colors": ["red"]})");
    folder.Write("scenes/Two.json", R"({"scene": "One", "objects": [{"use": "Bad"}]})");
    const std::vector<std::string> faults = {
        "Vietnamese: 'Hello' has other placeholders than the English text",
        "Vietnamese: 'Bye' has no English text",
        "Bad.json:1: 'a': Sign.Text: there is no text 'Helo'; nearest is 'Hello'",
        "Bad.json:1: 'a': Sign.Scene: there is no scene 'Tne'; nearest is 'One'",
        "Bad.json:1: 'a': Sign.Size: 11 is not from 1 to 10",
        "Bad.json:1: 'a': Sign.Board is missing",
        "Tap.json:1: 'tap': Toggle hears taps without being called",
        "another file answers to 'templates/Bad', too",
        "no object in braces",  // in Flat.json
        "Two.json:1: objects[0]: use: 'Bad' has faults of its own"};
    // Bad.json alone gives four faults: a misspelt text, a misspelt scene, a size of 11 and no
    // Board. Scene Two gets just one for using it, not the four over again.
    EXPECT_EQ(count(faults), before + int(faults.size()));
}
