/*
 * Answers what the tokens of the look stand for, from the theme's JSON. The functions of Theme ask
 * the CurrentTheme, whose ThemeFile follows a token through the document, reads colours and builds
 * boxes. It remembers what it found and what it did not, so a repeated question costs one lookup.
 * Values may name other tokens, which leads from colours and numbers back to Find. The Has
 * functions ask in silence; the Get functions log a missing token once and return a fallback.
 */
#include "engine/render/Theme.h"

#include <cstdlib>
#include <deque>
#include <string>
#include <unordered_map>

#include "core/Host.h"
#include "core/Json.h"
#include "core/Maths.h"
#include "engine/resources/Resources.h"

namespace rovane {

namespace {

/// Groups whose tokens are named without them.
constexpr std::string_view groups[] = {"", "color.", "box.", "screen.", "button.", "plate."};

/// The file, and every answer that has been given from it.
class ThemeFile {
public:
    // The document does not change after this, so answers that were kept need no renewal.
    explicit ThemeFile(std::string_view text) : document(text) {}

    static constexpr const char* folders[] = {"look"};
    static Shared<ThemeFile> ReadAsset(const AssetFile& file) { return New<ThemeFile>(file.bytes); }

    // Tries the token as it stands, then behind each group in turn, and the first hit wins: a
    // member "gap" at the root hides "box.gap". A miss is kept as an empty node, so the groups are
    // not searched again.
    Json::Node Find(std::string_view token) {
        const auto known = nodes.find(std::string(token));
        if (known != nodes.end()) return known->second;
        Json::Node node;
        for (std::size_t i = 0; !node && i < std::size(groups); ++i)
            node = Follow(std::string(groups[i]) += token);
        nodes.emplace(token, node);
        return node;
    }

    // Null means that the token makes no box, and this is remembered too.
    const BoxStyle* FindBox(std::string_view token) {
        const auto known = boxes.find(std::string(token));
        if (known != boxes.end()) return known->second;
        const BoxStyle* made = nullptr;
        BoxStyle style;
        if (ReadBox(std::string(token), style)) made = &styles.emplace_back(style);
        boxes.emplace(token, made);
        return made;
    }

    // A list counts by its first entry. Text with "#" is a colour, other text a token to follow.
    // The depth ends circles: a token that names itself is followed five times and then gives no
    // colour.
    std::optional<Color> ReadColor(Json::Node node, int depth = 0) {
        if (node.IsArray()) return ReadColor(node[0], depth);
        if (!node.IsText() || depth > 4) return {};
        if (node.Text().starts_with("#")) return ParseHexColor(node.Text());
        return ReadColor(Find(node.Text()), depth + 1);  // one token may name another
    }

private:
    /// The way to a value: members by name, entries by number.
    Json::Node Follow(std::string_view path) const {
        Json::Node node = document.Root();
        // "rarity.2.top" goes through the member "rarity", its entry 2 and that entry's "top". A
        // step that leads nowhere ends the loop with an empty node.
        while (node && !path.empty()) {
            const std::string step(path.substr(0, path.find('.')));
            // Takes the dot along with the step; the last step has none, hence the limit.
            path.remove_prefix(std::min(step.size() + 1, path.size()));
            node = node.IsArray() ? node[std::atoi(step.c_str())] : node[step];
        }
        return node;
    }

    /// What the token says itself, on top of the shape that its family shares.
    bool ReadBox(const std::string& token, BoxStyle& style) {
        // An object under "box." wins over all other meanings of the token and gets no family's
        // shape beneath it.
        const Json::Node own = Follow("box." + token);
        if (own.IsObject()) {
            Apply(own, style);
            return true;
        }
        // Where colours may stand, each with the box that lends its shape when the colours name
        // none.
        const struct {
            std::string path, family;
        } places[] = {{"button." + token, "button"}, {"plate." + token, "cell"}, {token, "cell"}};
        for (const auto& each : places) {
            const Json::Node colors = Follow(each.path);
            // An object without "top" is no set of colours, so the next place is tried.
            if (!colors.IsObject() || !colors["top"]) continue;
            const std::string_view shape = colors["shape"].Text();
            // The shape goes first and the colours over it. For "main", found as "button.main"
            // without a "shape", "box.button" is applied and then "button.main" replaces what it
            // names itself.
            Apply(Follow("box." + (shape.empty() ? each.family : std::string(shape))), style);
            Apply(colors, style);
            return true;
        }
        // What is left is a plain colour or a gradient. Follow tries no groups here, so the token
        // must be the whole path.
        const Json::Node gradient = Follow(token);
        if (!ReadColor(gradient)) return false;
        // Must come before the colours, as it may set top and bottom itself.
        if (token.starts_with("bar.")) Apply(Follow("box.bar"), style);
        style.top = *ReadColor(gradient);
        // A single colour, or a second one that cannot be read, fills the box evenly.
        style.bottom = gradient.Count() > 1 ? ReadColor(gradient[1]).value_or(style.top) : style.top;
        return true;
    }

    // Text is the name of another token that holds the number.
    float Number(Json::Node node, float otherwise = 0) {
        return node.IsText() ? float(Find(node.Text()).Number(otherwise)) : float(node.Number(otherwise));
    }

    // Most members that the node lacks keep their value in the style, which is what lets ReadBox
    // lay one node over another.
    void Apply(Json::Node node, BoxStyle& style) {
        using Shape = BoxStyle::Shape;
        const std::string_view shape = node["shape"].Text();
        // Any word but these two gives a plain box.
        if (!shape.empty())
            style.shape = shape == "diamond"  ? Shape::Diamond
                          : shape == "circle" ? Shape::Circle
                                              : Shape::Box;
        style.radius = Number(node["radius"], style.radius);
        style.edge = Number(node["edge"], style.edge);
        style.edgeColor = ReadColor(node["edgeColor"]).value_or(style.edgeColor);
        // An edge with a width but no visible colour takes the one that the theme has for all.
        // Both must have been read by now.
        if (style.edge > 0 && style.edgeColor.a == 0)
            style.edgeColor = ReadColor(Find("edge.color")).value_or(Color());
        style.lip = Number(node["lipHeight"], style.lip);
        style.lipColor = ReadColor(node["lip"]).value_or(style.lipColor);
        // A top alone also replaces the bottom, so that no family's gradient shows through. The
        // bottom is therefore read after it.
        if (const std::optional<Color> top = ReadColor(node["top"])) style.top = style.bottom = *top;
        style.bottom = ReadColor(node["bottom"]).value_or(style.bottom);
        style.shine = ReadColor(node["shine"]).value_or(style.shine);
        // A shadow is not mixed with the one beneath: without a colour of its own it turns clear.
        // Text names a shadow that several boxes share.
        if (const Json::Node shadow = node["shadow"]) {
            const Json::Node values = shadow.IsText() ? Find(shadow.Text()) : shadow;
            style.shadow = ReadColor(values["color"]).value_or(Color{0, 0, 0, 0});
            style.shadowY = float(values["y"].Number());
            style.shadowBlur = float(values["blur"].Number());
        }
        // Ring and stripe are replaced as a whole too: a width that is left out becomes 0 and not
        // the family's.
        if (const Json::Node ring = node["ring"]) {
            style.ring = ReadColor(ring["color"]).value_or(Color());
            style.ringWidth = Number(ring["width"]);
            style.ringInset = Number(ring["inset"]);
        }
        if (const Json::Node stripe = node["stripe"]) {
            style.stripe = ReadColor(stripe["color"]).value_or(Color());
            style.stripeWidth = Number(stripe["width"]);
        }
    }

    Json::Document document;
    std::unordered_map<std::string, Json::Node> nodes;
    std::unordered_map<std::string, const BoxStyle*> boxes;
    // A deque, because adding at its end moves no element: boxes and the references that GetBox
    // returned point into it.
    std::deque<BoxStyle> styles;
};

/// The theme of the current Host, and what it was asked for in vain.
struct CurrentTheme {
    // May be null when the file cannot be loaded, so each use tests it first.
    Shared<ThemeFile> file = Resources::Load<ThemeFile>("theme");
    std::unordered_map<std::string, bool> missing;

    void Miss(std::string_view token) {
        // The insertion succeeds only for a new token, so one that is asked for in every frame is
        // logged once.
        if (missing.emplace(token, true).second) Log::Error("the theme has no '" + std::string(token) + "'");
    }
};

Json::Node Find(std::string_view token) {
    const Shared<ThemeFile>& file = Single<CurrentTheme>().file;
    return file ? file->Find(token) : Json::Node();
}

}  // namespace

namespace Theme {

bool Has(std::string_view token) {
    return bool(Find(token));
}

bool HasColor(std::string_view token) {
    const Shared<ThemeFile>& file = Single<CurrentTheme>().file;
    return file && file->ReadColor(file->Find(token));
}

Color GetColor(std::string_view token) {
    CurrentTheme& theme = Single<CurrentTheme>();
    const std::optional<Color> color =
        theme.file ? theme.file->ReadColor(theme.file->Find(token)) : std::nullopt;
    if (!color) theme.Miss(token);
    return color.value_or(Color{1, 0, 1, 1});
}

float GetLeastLetters() {
    return GetNumber("phone.text") * GetNumber("phone.millimetre");
}

float GetNumber(std::string_view token) {
    const Json::Node node = Find(token);
    // Tests the kind and not the value, since 0 is a proper number for a token to have.
    const Json::Node::Kind kind = node.GetKind();
    if (kind != Json::Node::Kind::Integer && kind != Json::Node::Kind::Number)
        Single<CurrentTheme>().Miss(token);
    return float(node.Number());
}

Vec2 GetVec2(std::string_view token) {
    const Json::Node node = Find(token);
    // A list of the wrong length is logged, yet the entries it has are still returned.
    if (node.Count() != 2) Single<CurrentTheme>().Miss(token);
    return {float(node[0].Number()), float(node[1].Number())};
}

Vec3 GetVec3(std::string_view token) {
    const Json::Node node = Find(token);
    if (node.Count() != 3) Single<CurrentTheme>().Miss(token);
    return {float(node[0].Number()), float(node[1].Number()), float(node[2].Number())};
}

std::string_view GetText(std::string_view token) {
    const Json::Node node = Find(token);
    if (!node.IsText()) Single<CurrentTheme>().Miss(token);
    return node.Text();
}

bool HasBox(std::string_view token) {
    const Shared<ThemeFile>& file = Single<CurrentTheme>().file;
    return file && file->FindBox(token);
}

const BoxStyle& GetBox(std::string_view token) {
    // Static, since a reference to it is returned.
    static const BoxStyle nothing{.top = {1, 0, 1, 1}, .bottom = {1, 0, 1, 1}};
    CurrentTheme& theme = Single<CurrentTheme>();
    const BoxStyle* style = theme.file ? theme.file->FindBox(token) : nullptr;
    if (!style) theme.Miss(token);
    return style ? *style : nothing;
}

}  // namespace Theme

}  // namespace rovane
