/*
 * Builds styles from the theme's entries and keeps each under its name. Get() calls Make() for a
 * name it has not met, and afterwards returns the same Style to whoever asks. The values that
 * belong to no single style are read once, when the store is made.
 */
#include "engine/widgets/Style.h"

#include <functional>
#include <map>

#include "core/Host.h"
#include "engine/render/Theme.h"

namespace rovane {

static Style Make(const std::string& name) {
    Style style;
    style.hasBox = !name.empty();
    if (style.hasBox) style.box = Theme::GetBox(name);  // an unknown one is logged, and looks like it

    // "rarity.3" and "bar.food" share what is said of "rarity" and "bar".
    std::string section = "widget." + name;
    if (!Theme::Has(section)) section = "widget." + name.substr(0, name.find('.'));
    const auto token = [&](const char* key) { return section + "." + key; };
    // Type and text colour have a fallback here; what else is missing keeps the default of the
    // struct.
    style.type = Theme::Has(token("type")) ? Theme::GetText(token("type")) : "body";
    if (Theme::Has(token("fontSize"))) style.fontSize = Theme::GetNumber(token("fontSize"));
    style.text = Theme::GetColor(Theme::Has(token("text")) ? token("text") : "chalk");
    if (Theme::Has(token("outline"))) style.outline = Theme::GetNumber(token("outline"));
    if (Theme::Has(token("pad"))) style.pad = Theme::GetVec2(token("pad"));
    if (Theme::Has(token("picture"))) style.pictureInset = Theme::GetNumber(token("picture"));
    if (Theme::Has(token("size"))) style.size = Theme::GetVec2(token("size"));
    // For these flags the key's presence is enough, and its value is not read.
    style.leads = Theme::Has(token("leads"));
    style.fills = Theme::Has(token("fills"));
    style.hugs = Theme::Has(token("hugs"));
    style.blocks = Theme::Has(token("blocks"));
    // Asks for the full name, not the shared section.
    style.turnsOff = Theme::Has("button." + name);
    return style;
}

namespace {
struct Styles {
    std::map<std::string, Style, std::less<>> known;
    float pressDepth = Theme::GetNumber("motion.press.sink");
    float outline = Theme::GetNumber("type.outline");
    Color ink = Theme::GetColor("ink");
};
}  // namespace

const Style& Style::Get(std::string_view name) {
    auto& known = Single<Styles>().known;
    const auto found = known.find(name);
    if (found != known.end()) return found->second;
    const std::string key(name);
    // Map entries stay where they are as others are added, so references handed out earlier remain
    // valid.
    return known.emplace(key, Make(key)).first->second;
}

float Style::PressDepth() {
    return Single<Styles>().pressDepth;
}
float Style::Outline() {
    return Single<Styles>().outline;
}
Color Style::Ink() {
    return Single<Styles>().ink;
}

}  // namespace rovane
