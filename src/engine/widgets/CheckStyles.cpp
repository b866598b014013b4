/*
 * Checks content against the theme file. The constructor gathers the style names of the theme and
 * the least legible letter size, then Walk goes down through each object tree and hands every
 * field that is set or changed to Test. What fails is reported through the shared ContentCheck, an
 * unknown style with the nearest known name as a hint.
 */
#include <cmath>
#include <set>

#include "core/Format.h"
#include "core/Nearest.h"
#include "engine/resources/CheckContent.h"

namespace rovane {

namespace {

/// Finds styles that the theme does not have, and letters that nobody could read, wherever templates and
/// scenes name them.
class StyleCheck {
public:
    explicit StyleCheck(ContentCheck& check) : check(check), theme(check.ReadFile("look/theme.json")) {
        // A box style may come from any of these sections, so their names share one set.
        for (const char* section : {"box", "button", "plate", "color"}) Know(boxes, section);
        // Rarities are a list without keys and are named by index: `rarity.0`, `rarity.1` and so
        // on.
        for (int i = 0; i < theme.Root()["rarity"].Count(); ++i) boxes.insert(Format("rarity.{0}", i));
        Know(bars, "bar");
        Know(types, "type");
        const Json::Node phone = theme.Root()["phone"], letters = theme.Root()["type"];
        // Must be reckoned before the loop below, since TestSize compares with it. A `text` of 2
        // with a `millimetre` of 9 would make 18 units the least.
        least = float(phone["text"].Number() * phone["millimetre"].Number());
        for (int i = 0; i < letters.Count(); ++i)
            TestSize("look/theme.json: type." + std::string(letters.KeyAt(i)), letters.ValueAt(i)["size"]);
    }

    // Takes objects and components alike, as both come through the same recursion: `is` and `set`
    // are read from the node itself, `change` holds overrides by path.
    void Walk(const std::string& place, Json::Node node) {
        const std::string_view component = node["is"].Text();
        const Json::Node set = node["set"], change = node["change"];
        for (int i = 0; i < set.Count(); ++i) Test(place, component, set.KeyAt(i), set.ValueAt(i));
        for (int i = 0; i < change.Count(); ++i) {
            std::string_view path = change.KeyAt(i);
            // Only the last step of the path counts: `Body/Title/Label.fontSize` becomes
            // `Label.fontSize`, then component `Label` and field `fontSize`. Without a slash rfind
            // gives npos, which plus 1 is 0, so nothing is cut.
            path.remove_prefix(path.rfind('/') + 1);
            const std::size_t dot = path.find('.');
            if (dot != path.npos) Test(place, path.substr(0, dot), path.substr(dot + 1), change.ValueAt(i));
        }
        for (const char* key : {"objects", "children", "components"})
            for (int i = 0; i < node[key].Count(); ++i) Walk(place, node[key][i]);
    }

private:
    void Know(std::set<std::string>& names, const char* section) {
        const Json::Node all = theme.Root()[section];
        for (int i = 0; i < all.Count(); ++i) names.emplace(all.KeyAt(i));
    }

    void Test(const std::string& place, std::string_view component, std::string_view field,
              Json::Node value) {
        if (component == "Label" && field == "fontSize") TestSize(place, value);
        const std::string name(value.Text());
        const std::set<std::string>* known = nullptr;
        if (component == "Sprite" && field == "style") known = &boxes;
        if (component == "Toggle" && field == "onStyle") known = &boxes;
        if (component == "Slider" && field == "style") known = &bars;
        if (component == "Label" && field == "style") known = &types;
        // Fields that name no style, and empty names, pass.
        if (!known || name.empty() || known->contains(name)) return;
        Nearest nearest(name);
        for (const std::string& each : *known) nearest.Consider(each);
        check.Fault(place,
                    Format("{0}.{1}: the theme has no '{2}'", component, field, name) + nearest.Hint());
    }

    /// Of texts, which a scaled object may still make smaller: scripts `expect legible`.
    void TestSize(const std::string& place, Json::Node size) {
        // A size of 0 or none is not judged. The message rounds the limit up, so that the size it
        // names passes: 17.3 is told as 18, where plain rounding would say 17.
        if (size.Number() > 0 && size.Number() < double(least))
            check.Fault(place, Format("letters of {0} units are too small for a phone: {1:F0} at least",
                                      size.Number(), std::ceil(least)));
    }

    ContentCheck& check;
    Json::Document theme;
    float least = 0;
    std::set<std::string> boxes, bars, types;
};

const ContentCheck::Rule styles([](ContentCheck& check) {
    // One StyleCheck serves all files, so the theme is read once.
    StyleCheck styles(check);
    ReadObjectFiles(check, [&](const std::string& place, Json::Node root) { styles.Walk(place, root); });
});

}  // namespace

}  // namespace rovane
