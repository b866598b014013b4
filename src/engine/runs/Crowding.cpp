/*
 * Finds labels that are cramped or partly covered on the screen. FindFaults hands the panels, from
 * bottom to top, to one Reader, which goes through what they drew: a label adds a Text with its
 * lines in canvas units, and an opaque sprite becomes a possible box for later labels and hides or
 * marks the texts gathered so far. What remains is compared pair by pair and with its box. The
 * drawing order matters: a sprite covers only what was read before it and carries only what is
 * read after it.
 */
#include "engine/runs/Crowding.h"

#include <algorithm>
#include <glm/common.hpp>
#include <optional>
#include <tuple>

#include "core/Format.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/runs/Sight.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Style.h"

namespace rovane::Crowding {

constexpr float Apart = 8;         // canvas units between words side by side that are not one sentence
constexpr float Related = 3;       // between parts of one
constexpr float FromBorder = 8;    // between letters and the edge of the box that they stand on
constexpr float Scratch = 3;       // rounded corners, shadows and what is about to come to rest
constexpr float SeenAlpha = 0.3f;  // what is fainter hides and disturbs nothing

namespace {

struct Text {
    const Label* label;
    std::vector<Rect> lines = {};  // on the canvas
    std::optional<Rect> box = {};  // on which it must stand; none: its outline lets it stand anywhere
    std::string cover = {};        // what lies over a part of it
};

Rect Shrunk(const Rect& rect, float border) {
    return {rect.x + border, rect.y + border, rect.width - 2 * border, rect.height - 2 * border};
}

bool Holds(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.XMax() <= outer.XMax() &&
           inner.YMax() <= outer.YMax();
}

// The projection may swap the two corners, so the minimum and maximum of each axis make the
// rectangle. None when the layer has no camera.
std::optional<Rect> ToCanvas(const Rect& rect, const Object& object) {
    const Ref<Camera> camera = Camera::ForLayer(object.GetLayer());
    if (!camera) return {};
    const float unit = Sight::GetPixelsPerUnit();
    const Vec3 a = camera->ToScreen(object.ToWorld({rect.x, rect.y, 0})),
               b = camera->ToScreen(object.ToWorld({rect.XMax(), rect.YMax(), 0}));
    const Vec2 low = glm::min(Vec2(a), Vec2(b)) / unit, high = glm::max(Vec2(a), Vec2(b)) / unit;
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

/// All panels as cameras draw them, the topmost last.
std::vector<const Panel*> GetPanels() {
    const List<Ref<Camera>> cameras = Camera::GetActive();
    const auto placeOf = [&](const Panel& panel) {
        const Ref<Camera> camera = Camera::ForLayer(panel.GetObject().GetLayer());
        // A camera that is not in the list gives the end, so its panels sort last.
        return std::find(cameras.begin(), cameras.end(), camera) - cameras.begin();
    };
    std::vector<const Panel*> panels;
    for (const Ref<Panel>& panel : Scenes::FindAll<Panel>())
        if (panel->IsEnabled()) panels.push_back(panel.Get());
    std::ranges::sort(panels, [&](const Panel* a, const Panel* b) {
        return std::tuple(placeOf(*a), a->depth, a->GetTurn()) <
               std::tuple(placeOf(*b), b->depth, b->GetTurn());
    });
    return panels;
}

/// Gathers the texts that are left to see, as one after the other is drawn.
class Reader {
public:
    void Read(const Panel& panel);
    std::vector<Text> texts;

private:
    void Add(const Label& label, const Style* ground);
    void Cover(const Sprite& sprite);
    Rect window;  // what the panel's clip regions leave of the canvas
    // `seen` is the part inside the window and decides which texts stand on the box; `whole` is
    // the unclipped sprite, so that the edge of a clip region is not taken for the border of the
    // box.
    struct Box {
        Rect seen, whole;
    };
    std::vector<Box> boxes;  // drawn so far
};

void Reader::Read(const Panel& panel) {
    const Vec2 canvas = Screen::GetCanvasSize();
    window = {0, 0, canvas.x, canvas.y};
    // A clip without width leaves the whole canvas. It comes in pixels and is brought to canvas
    // units, in which everything here is compared.
    if (const Rect clip = panel.GetModelClip(); clip.width > 0) {
        const float unit = Sight::GetPixelsPerUnit();
        window = {clip.x / unit, clip.y / unit, clip.width / unit, clip.height / unit};
    }
    for (const Panel::Drawn& drawn : panel.GetDrawn()) {
        // Both alphas count: 0.5 times 0.5 is 0.25, below the limit, so the widget is skipped.
        if (drawn.state.alpha * drawn.widget->color.a < SeenAlpha) continue;
        if (Sight::IsPassing(drawn.widget->GetObject())) continue;
        if (const auto* label = dynamic_cast<const Label*>(drawn.widget)) Add(*label, drawn.state.ground);
        if (const auto* sprite = dynamic_cast<const Sprite*>(drawn.widget)) Cover(*sprite);
    }
}

void Reader::Add(const Label& label, const Style* ground) {
    Text text{&label};
    for (const Rect& line : label.GetLines()) {
        const std::optional<Rect> place = ToCanvas(line, label.GetObject());
        // A single line that is not wholly inside the window drops the whole label.
        if (!place || !Holds(window, *place)) return;  // scrolled halfway out
        text.lines.push_back(*place);
    }
    if (text.lines.empty()) return;
    const bool hasOutline = label.outline > 0 || !ground || ground->outline > 0;
    // Searches from the topmost box down. Only the centers of the lines must lie in it, so a text
    // that sticks out still gets its box and TouchesBorder can report it.
    const auto box = std::find_if(boxes.rbegin(), boxes.rend(), [&](const Box& each) {
        return std::ranges::all_of(text.lines,
                                   [&](const Rect& line) { return each.seen.Contains(line.Center()); });
    });
    if (!hasOutline && box != boxes.rend()) text.box = box->whole;
    texts.push_back(std::move(text));
}

void Reader::Cover(const Sprite& sprite) {
    // Such a sprite starts the gathering over, even when it is not opaque: texts and boxes below
    // it are no longer judged.
    if (sprite.GetStyle().fills) {
        texts.clear();
        boxes.clear();
    }
    if (!sprite.IsOpaque()) return;
    const std::optional<Rect> whole = ToCanvas(sprite.GetRect(), sprite.GetObject());
    if (!whole) return;
    const Vec2 low = glm::max(Vec2(whole->x, whole->y), Vec2(window.x, window.y)),
               high = glm::min(Vec2(whole->XMax(), whole->YMax()), Vec2(window.XMax(), window.YMax()));
    if (low.x >= high.x || low.y >= high.y) return;
    const Rect place{low.x, low.y, high.x - low.x, high.y - low.y};
    boxes.push_back({place, *whole});
    const bool isBrief = Sight::IsBrief(sprite.GetObject());
    const bool isMoved = Sight::IsMovedByPlayer(sprite.GetObject());
    std::erase_if(texts, [&](Text& text) {
        const auto isHidden = [&](const Rect& line) { return Holds(place, line); };
        // A line may reach 3 units under the edge of the sprite before it counts as cut.
        const auto isCut = [&](const Rect& line) { return Shrunk(place, Scratch).Overlaps(line); };
        if (std::ranges::all_of(text.lines, isHidden)) return true;
        if (std::ranges::none_of(text.lines, isCut)) return false;
        // No fault when the cover is brief, or when the player can move the text but not the
        // cover, like a list that scrolls under a fixed bar.
        if (isBrief || (!isMoved && Sight::IsMovedByPlayer(text.label->GetObject()))) return true;
        text.cover = sprite.GetObject().name;
        return false;
    });
}

/// Parts of one statement, like a name and its level.
bool AreRelated(const Object& a, const Object& b) {
    return Sight::IsBelow(a, b) || Sight::IsBelow(b, a) || a.GetParent() == b.GetParent();
}

bool Touch(const Text& a, const Text& b) {
    const float apart = AreRelated(a.label->GetObject(), b.label->GetObject()) ? Related : Apart;
    for (const Rect& one : a.lines)
        for (const Rect& other : b.lines) {
            // Widened only sideways, so lines close above each other do not touch. After a line
            // that ends at 100, one that starts at 106 touches it if unrelated (108), but not if
            // related (103).
            const Rect wide{one.x - apart, one.y, one.width + 2 * apart, one.height};
            if (wide.Overlaps(other)) return true;
        }
    return false;
}

bool TouchesBorder(const Text& text) {
    if (!text.box) return false;
    // Low boxes need less margin: one 50 units high asks for 6, and from about 67 units on it is
    // the full 8.
    const Rect inner = Shrunk(*text.box, std::min(FromBorder, text.box->height * 0.12f));
    return !std::ranges::all_of(text.lines, [&](const Rect& line) { return Holds(inner, line); });
}

std::string Quote(const Text& text) {
    return text.label->GetObject().name + " \"" + text.label->GetText() + "\"";
}

}  // namespace

std::vector<std::string> FindFaults() {
    Reader reader;
    for (const Panel* panel : GetPanels()) reader.Read(*panel);
    std::vector<std::string> faults;
    const std::vector<Text>& texts = reader.texts;
    for (std::size_t i = 0; i < texts.size(); ++i) {
        if (!texts[i].cover.empty())
            faults.push_back(Format("{0} lies partly under {1}", Quote(texts[i]), texts[i].cover));
        // Starting after i reports each pair once.
        for (std::size_t k = i + 1; k < texts.size(); ++k)
            if (Touch(texts[i], texts[k]))
                faults.push_back(Format("{0} touches {1}", Quote(texts[i]), Quote(texts[k])));
        if (TouchesBorder(texts[i]))
            faults.push_back(Format("{0} touches the border of its box", Quote(texts[i])));
    }
    return faults;
}

}  // namespace rovane::Crowding
