/*
 * Sets a text in lines that fit the room it has, then draws it with its icon, mark and caret. The
 * room comes from the label's own size if it is the frame of its object, otherwise from the padded
 * box it stands on. Lay tries ever smaller letters and keeps the result until text, type, size,
 * room, pivot or markup change; one result is kept for unlimited room and one for limited.
 * Measuring, finding a byte under a point and drawing share that result through LayAsDrawn, so
 * they agree on where each letter stands. Heights grow upward, so later lines have smaller y.
 */
#include "engine/widgets/Label.h"

#include <algorithm>
#include <cctype>

#include "core/Texts.h"
#include "engine/render/Atlas.h"
#include "engine/render/Canvas.h"
#include "engine/render/Theme.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Style.h"

namespace rovane {

constexpr float IconOfLetter = 1.45f, GapOfLetter = 0.3f;
constexpr float SmallestShare = 0.6f;  // of the size that was asked for; below it the rest is cut off

// Words of a key are looked up at each call, so a change of language shows without notice. The
// copy is renewed only when they differ, and the reference returned points to it.
const std::string& Label::GetText() const {
    if (key.empty()) return text;
    if (const std::string_view words = Texts::Find(key); words != wordsOfKey) wordsOfKey = words;
    return wordsOfKey;
}

/// What the box of its object says about texts on it.
const Style& Label::GetOwnStyle() const {
    return FrameOf(GetObject())->GetStyle();
}

// The label's own size comes first, then that of the box, then that of the type in the theme. A
// style set on the label bypasses the box's size.
float Label::GetFontSize() const {
    if (fontSize > 0) return fontSize;
    const Style& own = GetOwnStyle();
    return style.empty() && own.fontSize > 0 ? own.fontSize : Font::GetSize(style.empty() ? own.type : style);
}

// With letters of 20 and no iconSize the icon is 29 wide and the gap 6, together 35. Without text
// there is no gap.
float Label::GetIconWidth() const {
    if (icon.empty()) return 0;
    const float size = GetFontSize(), width = iconSize > 0 ? iconSize : size * IconOfLetter;
    return GetText().empty() ? width : width + size * GapOfLetter;
}

// --- setting the text

/// Whether a line ends inside a word, for want of room.
static bool HasBrokenWord(const TextLayout& layout, const std::string& text) {
    for (std::size_t i = 1; i < layout.glyphs.size(); ++i) {
        const TextLayout::Glyph &before = layout.glyphs[i - 1], &next = layout.glyphs[i];
        if (next.at.y > before.at.y - layout.size * 0.5f) continue;
        // The byte behind the last letter of a line tells: a blank or a line break there is a
        // proper end, a letter or digit means the word goes on below. Bytes from 0x80 belong to
        // letters outside ASCII and count as letters.
        const unsigned char byte = static_cast<unsigned char>(text[std::size_t(before.end)]);
        if (std::isalnum(byte) || byte >= 0x80) return true;
    }
    return false;
}

// A room of 0 in a direction means no limit. The result lives in `kept` and is overwritten when
// the same slot is laid for something else, so the reference is not for keeping.
const Label::Laid& Label::Lay(Vec2 room, Laid& kept) const {
    const std::string& words = GetText();
    const std::string& type = style.empty() ? GetOwnStyle().type : style;
    const float size = GetFontSize();
    if (kept.size == size && kept.room == room && kept.pivot == pivot && kept.hasMarkup == hasMarkup &&
        kept.type == type && kept.text == words)
        return kept;

    kept.text = words;
    kept.type = type;
    kept.size = size;
    kept.room = room;
    kept.pivot = pivot;
    kept.hasMarkup = hasMarkup;
    // Draw recognises uncoloured letters by this ink, so it has to start again with each new
    // layout.
    kept.ink = Color();
    const float share = ShareOf(pivot).x;
    TextStyle trial;
    trial.type = type;
    trial.hasMarkup = hasMarkup;
    trial.align = share == 0   ? TextStyle::Align::Left
                  : share == 1 ? TextStyle::Align::Right
                               : TextStyle::Align::Centre;
    // Words of another language are longer: rather smaller letters than a lost end or a broken word, and a
    // caption rather stays on one line, as long as a phone shows it readably.
    const auto fits = [&](float part, bool onOneLine) {
        trial.size = size * part;
        trial.width = onOneLine ? 0 : room.x;
        kept.layout = Font::LayOut(words, trial);
        const Vec2 printed = kept.layout.printed;
        // The gap between lines may hang out of a low bar.
        const bool isOneLine = printed.y < Font::GetLineHeight(type, trial.size) * 1.5f;
        // A single line is measured by its letters alone: letters of 20 pass in a bar 20 high even
        // if their line height is greater. Several lines need their full printed height.
        const float needed = isOneLine ? trial.size : printed.y;
        return (room.x <= 0 || printed.x <= room.x + 0.5f) && (room.y <= 0 || needed <= room.y + 0.5f) &&
               !HasBrokenWord(kept.layout, words);
    };
    // Width 0 records that no lines were broken at a width; GetCorner then does the aligning. This
    // try is for unlimited width and for types with caps in the theme, from full size down to
    // about 0.8 in steps of 0.05, but not below the least size of letters.
    kept.width = 0;
    if (room.x <= 0 || Theme::Has("type." + type + ".caps"))
        for (float part = 1; part > 0.79f && size * part >= Theme::GetLeastLetters(); part -= 0.05f)
            if (fits(part, true)) return kept;
    // Now lines may break at the room's width, and the size goes down towards 0.6.
    kept.width = room.x;
    for (float part = 1; part > SmallestShare; part -= 0.05f)
        if (fits(part, false)) return kept;
    if (room.y > 0)
        trial.maxLines = std::max(1, int(room.y / Font::GetLineHeight(type, size * SmallestShare)));
    // Nothing fitted, so the smallest size is taken whatever `fits` says, with as many lines as
    // the height holds: a height of 60 and lines of 15 allow 4. There is at least one line, even
    // in a lower room.
    fits(SmallestShare, false);
    return kept;
}

Vec2 Label::GetNaturalSize() const {
    const Vec2 printed = Lay(Vec2(0), natural).layout.printed;
    const float image = icon.empty() ? 0 : iconSize > 0 ? iconSize : GetFontSize() * IconOfLetter;
    return {printed.x + GetIconWidth(), std::max(printed.y, image)};
}

/// Where text may go: nothing for a direction without limit.
Rect Label::GetRoom() const {
    if (IsFrame()) {
        const bool isFree = width <= 0 || grows == Grows::Width;
        return {0, 0, isFree ? 0 : width, isFree || grows == Grows::Height ? 0 : height};
    }
    const Ref<Widget> frame = FrameOf(GetObject());
    Rect room = frame->GetContentRect();
    Vec2 pad = GetOwnStyle().pad;
    // Padding takes at most 15% at each side, so a small box keeps 70% for its text: 40 wide with
    // a pad of 10 loses only 6 at each side.
    pad.x = std::min(pad.x, room.width * 0.15f);
    pad.y = std::min(pad.y, room.height * 0.15f);
    room = {room.x + pad.x, room.y + pad.y, room.width - 2 * pad.x, room.height - 2 * pad.y};
    const Vec2 share = ShareOf(pivot);
    // A smaller size of its own is placed in the room by the pivot: 60 in a room of 100, centred,
    // begins 20 further right.
    if (width > 0) room.x += share.x * (room.width - width), room.width = width;
    if (height > 0) room.y += share.y * (room.height - height), room.height = height;
    return room;
}

const Label::Laid& Label::LayAsDrawn() const {
    const Rect room = GetRoom();
    if (room.width <= 0) return Lay(Vec2(0), natural);
    // At least 1 is left beside a wide icon, because 0 would mean unlimited width.
    return Lay({std::max(1.0f, room.width - GetIconWidth()), room.height}, fitted);
}

Vec2 Label::GetPrintedSize() const {
    const float image = GetIconWidth();
    const Vec2 printed = LayAsDrawn().layout.printed;
    return {printed.x + image, std::max(printed.y, icon.empty() ? 0 : image)};
}

float Label::GetLetterSize() const {
    return LayAsDrawn().layout.size;
}

Vec2 Label::GetSize() const {
    const Rect room = GetRoom();
    if (!IsFrame()) return {room.width, room.height};
    if (room.width > 0 && room.height > 0) return {room.width, room.height};
    const Vec2 printed = GetPrintedSize();
    // A growing label is never lower than its `height`, which is a minimum here.
    return {room.width > 0 ? room.width : printed.x,
            room.height > 0 ? room.height : std::max(printed.y, height)};
}

Rect Label::GetRect() const {
    return IsFrame() ? Widget::GetRect() : GetRoom();
}

// Glyphs are dealt out to the baselines in order, each taking those higher than half a letter
// below it. Lines without glyphs give no rectangle. With letters of 100 a rectangle begins 2 below
// the baseline and is 75 high.
std::vector<Rect> Label::GetLines() const {
    constexpr float Above = 0.73f, Below = 0.02f, LastLetter = 0.55f;  // shares of the letters' size
    const Laid& laid = LayAsDrawn();
    const TextLayout& layout = laid.layout;
    const Vec2 corner = GetCorner(laid);
    std::vector<Rect> lines;
    std::size_t next = 0;
    for (const float baseline : layout.baselines) {
        const std::size_t first = next;
        while (next < layout.glyphs.size() && layout.glyphs[next].at.y > baseline - layout.size / 2) ++next;
        if (next == first) continue;
        const float from = layout.glyphs[first].at.x;
        // The printed width belongs to the text as a whole, so it serves only for a single line.
        // Otherwise the end is guessed from where the last letter begins.
        const float to = layout.baselines.size() == 1
                             ? from + layout.printed.x
                             : layout.glyphs[next - 1].at.x + LastLetter * layout.size;
        lines.push_back({corner.x + from, corner.y + baseline - Below * layout.size, to - from,
                         (Above + Below) * layout.size});
    }
    return lines;
}

// --- drawing

Vec2 Label::GetCorner(const Laid& laid) const {
    const Rect rect = GetRect();
    const Vec2 printed = laid.layout.printed, share = ShareOf(pivot);
    const float image = GetIconWidth();
    // Lines that were broken at a width are already aligned in it.
    const float inside = laid.width > 0 ? share.x * (laid.width - printed.x) : 0;
    return {rect.x + image + share.x * (rect.width - printed.x - image) - inside,
            rect.y + printed.y + share.y * (rect.height - printed.y)};
}

Vec2 Label::GetCaretPlace(const Laid& laid, int place) const {
    const TextLayout& layout = laid.layout;
    int before = 0;
    for (const TextLayout::Glyph& glyph : layout.glyphs) {
        // The first glyph that ends behind the place is the one the caret stands before, so blanks
        // without a glyph lead to the next letter.
        if (glyph.end > place) return glyph.at;
        before = glyph.end;
    }
    TextStyle style;
    style.type = laid.type;
    style.size = layout.size;
    style.hasMarkup = false;
    if (layout.glyphs.empty()) {  // where the first letter will stand
        const Vec2 share = ShareOf(pivot);
        return {share.x * std::max(laid.width, 0.0f),
                Font::Measure("|", style).y * (1 - share.y) - layout.size};
    }
    // Behind the last letter: as far as that letter and the blanks after it reach.
    const int last = layout.glyphs.size() > 1 ? layout.glyphs[layout.glyphs.size() - 2].end : 0;
    const std::string tail = laid.text.substr(std::size_t(std::min(last, before)));
    // The bar closes the tail so that blanks at its end are measured, and its own width is taken
    // off again.
    return layout.glyphs.back().at +
           Vec2(Font::Measure(tail + "|", style).x - Font::Measure("|", style).x, 0);
}

int Label::ByteAt(Vec2 point) const {
    const Laid& laid = LayAsDrawn();
    const Vec2 corner = GetCorner(laid);
    int nearest = 0;
    float least = 1e9f;
    const auto consider = [&](int place) {
        const Vec2 way = corner + GetCaretPlace(laid, place) - point;
        // Height counts eight times as much as width, so a tap picks the line first and then the
        // place in it: 10 beside a letter beats 5 above or below another. The 0.35 aims at the
        // middle of the letters instead of the baseline.
        const float distance = std::abs(way.x) + 8 * std::abs(way.y + laid.layout.size * 0.35f);
        if (distance < least) least = distance, nearest = place;
    };
    consider(0);
    for (const TextLayout::Glyph& glyph : laid.layout.glyphs) consider(glyph.end);
    return nearest;
}

void Label::Draw(Canvas& canvas, const WidgetState& state) const {
    const Laid& laid = LayAsDrawn();
    const Vec2 corner = GetCorner(laid), printed = laid.layout.printed;

    const Style* const ground = state.ground;
    // White means what suits the box. Markup keeps its own colours, so the tint cannot do it.
    const bool isPlain = color.r == 1 && color.g == 1 && color.b == 1;
    Color ink;
    if (isPlain && ground) ink = ground->text;
    // The layout outlives the frame, so letters are recoloured in place, and only when the ink
    // changes. Those that have the former ink are taken for uncoloured.
    if (!(ink == laid.ink)) {
        for (TextLayout::Glyph& glyph : laid.layout.glyphs)
            if (glyph.color == laid.ink) glyph.color = ink;
        for (TextLayout::Strike& strike : laid.layout.strikes)
            if (strike.color == laid.ink) strike.color = ink;
        laid.ink = ink;
    }
    float border = outline > 0 ? outline : ground ? ground->outline : Style::Outline();
    // Below a size of 30 the outline shrinks with the letters: at 15 it is half as wide.
    border *= std::min(1.0f, laid.layout.size / 30);

    if (!icon.empty())
        if (const Sprite2D* picture = FindSprite(icon)) {
            const float size = iconSize > 0 ? iconSize : GetFontSize() * IconOfLetter;
            // The visible start of the letters. In broken lines the alignment is inside the layout
            // and has to be added, or the icon would stand far from centred text.
            const float letters =
                corner.x + (laid.width > 0 ? ShareOf(pivot).x * (laid.width - printed.x) : 0);
            ImageLook look;
            look.keepsShape = true;
            look.isGrey = state.isOff;
            canvas.DrawSprite(*picture, {letters - GetIconWidth() + size / 2, corner.y - printed.y / 2},
                              Vec2(size), look);
        }
    const float size = laid.layout.size;
    // Drawn before the text, so the mark lies under the letters and the caret over them.
    if (caret >= 0 && marked >= 0) {
        const Vec2 from = corner + GetCaretPlace(laid, std::min(caret, marked));
        const Vec2 to = corner + GetCaretPlace(laid, std::max(caret, marked));
        // Over several lines only the ends are shown.
        if (from.y == to.y)
            canvas.DrawRect({(from.x + to.x) / 2, from.y + size * 0.35f}, {to.x - from.x, size * 1.2f},
                            Theme::GetColor("sky"));
    }
    canvas.DrawText(laid.layout, corner, color, border, Style::Ink(), shownBytes);
    if (caret >= 0) {
        const Vec2 at = corner + GetCaretPlace(laid, caret);
        canvas.DrawRect({at.x, at.y + size * 0.35f}, {3, size * 1.15f}, Theme::GetColor("amber"));
    }
}

void Label::Describe(Class<Label>& c) {
    c.Base<Widget>();
    FIELD(text);
    FIELD(key).Naming(Names::Text);
    FIELD(icon).Naming(Names::Sprite);
    FIELD(iconSize).Range(0, 128);
    FIELD(style);
    FIELD(fontSize).Range(0, 300);
    FIELD(outline).Range(0, 20);
    FIELD(grows);
    FIELD(hasMarkup);
}
COMPONENT(Label);

}  // namespace rovane
