/*
 * Reports what is too small to read or to hit on a phone, then appends what Crowding finds. Letter
 * heights are projected to the canvas and turned into millimetres with a number of the theme.
 * Buttons are probed instead of measured: FindMiss puts a finger at four points around the middle,
 * and FindNeighbour tells whether another control would take the touch there.
 */
#include "engine/runs/Legibility.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "core/Format.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/Theme.h"
#include "engine/runs/Crowding.h"
#include "engine/runs/Sight.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Ui.h"

namespace rovane::Legibility {

constexpr float Tolerance = 0.97f;  // of rounded sizes, and of what is about to come to rest

// Leaves out the topmost ancestor: "c" below "b" below "a" is called "b/c".
static std::string NameOf(const Object& object) {
    std::string way = object.name;
    for (Ref<Object> above = object.GetParent(); above && above->GetParent(); above = above->GetParent())
        way = above->name + "/" + way;
    return way;
}

/// How large a unit of this object's space is on the canvas.
static float GetScale(const Object& object) {
    // Measures along the object's height only. Without a camera the scale is 0, which
    // FindSmallTexts takes for folded and does not report.
    const Ref<Camera> camera = Camera::ForLayer(object.GetLayer());
    if (!camera) return 0;
    const Vec3 low = camera->ToScreen(object.ToWorld(Vec3(0))),
               high = camera->ToScreen(object.ToWorld({0, 100, 0}));
    return Distance(Vec2(low), Vec2(high)) / 100 / Sight::GetPixelsPerUnit();
}

static void FindSmallTexts(std::vector<std::string>& faults) {
    const float unit = Theme::GetNumber("phone.millimetre"), least = Theme::GetNumber("phone.text");
    for (const Ref<Label>& label : Scenes::FindAll<Label>()) {
        const Object& object = label->GetObject();
        if (label->GetText().empty() || label->GetFinalAlpha() <= 0 || !Sight::GetMiddle(object)) continue;
        if (Sight::IsPassing(object)) continue;
        const float size = label->GetLetterSize() * GetScale(object) / unit;
        // Less than a tenth of the least size counts as folded away, not as small. If the least
        // were 2 mm, sizes from 0.2 up to 1.94 would be reported.
        const bool isFolded = size < least / 10;
        if (!isFolded && size < least * Tolerance)
            faults.push_back(
                Format("{0}: \"{1}\" is {2:F2} mm high", NameOf(object), label->GetText(), size));
    }
}

/// Beyond the border of the list that it stands in: he can scroll it further in.
static bool IsScrolledOut(const Object& button, Vec2 point) {
    const Ref<ScrollView> list = button.GetInParents<ScrollView>();
    // Outside a list the window stays empty, and nothing counts as scrolled out.
    const Rect window = list ? list->GetPanel()->GetModelClip() : Rect();
    return window.width > 0 && !window.Contains(point);
}

/// Another control that takes a touch meant for this one.
static Ref<Object> FindNeighbour(const Object& button, Vec2 point) {
    const Vec2 size = Screen::GetSize();
    if (point.x < 0 || point.y < 0 || point.x >= size.x || point.y >= size.y) return nullptr;
    if (IsScrolledOut(button, point)) return nullptr;
    const Ref<Object> met = Ui::FindAt(point);
    // The player can move the button away from a neighbour that stays in place, so this is no
    // miss.
    if (met && Sight::IsMovedByPlayer(button) && !Sight::IsMovedByPlayer(*met)) return nullptr;
    const bool isOther = met && met->Get<Control>() && !Sight::FindCover(button, point).empty() &&
                         !Sight::IsBelow(button, *met);
    return isOther ? met : nullptr;
}

/// A finger that comes down beside the middle still means the button. "": none meets another one there.
static std::string FindMiss(const Object& button, Vec2 middle) {
    static const std::pair<Vec2, const char*> ways[] = {
        {{1, 0}, "right of"}, {{-1, 0}, "left of"}, {{0, 1}, "above"}, {{0, -1}, "below"}};
    const float finger = Theme::GetNumber("phone.finger");
    // Half a finger from the middle, in pixels: a finger of 8 mm would give 8 * 0.97 / 2 = 3.88
    // mm, then canvas units, then pixels.
    const float reach =
        finger * Tolerance * Theme::GetNumber("phone.millimetre") / 2 * Sight::GetPixelsPerUnit();
    // Stops at the first direction that fails, so a button gives at most one fault.
    for (const auto& [way, name] : ways)
        if (const Ref<Object> met = FindNeighbour(button, middle + way * reach))
            return Format("{0}: who taps {1:F1} mm {2} its middle meets {3}", NameOf(button), finger / 2,
                          name, met->name);
    return "";
}

static void FindSmallButtons(std::vector<std::string>& faults) {
    for (const Ref<HitArea>& area : Scenes::FindAll<HitArea>()) {
        const Object& object = area->GetObject();
        const Ref<Control> control = object.Get<Control>();
        const std::optional<Vec2> middle =
            control && control->isInteractable ? Sight::GetMiddle(object) : std::nullopt;
        // A button that is covered at its very middle is not probed, nor is one without a middle,
        // without a control or not interactable.
        if (!middle || !Sight::FindCover(object, *middle).empty()) continue;
        if (const std::string miss = FindMiss(object, *middle); !miss.empty()) faults.push_back(miss);
    }
}

std::vector<std::string> FindFaults() {
    std::vector<std::string> faults;
    FindSmallTexts(faults);
    FindSmallButtons(faults);
    std::ranges::move(Crowding::FindFaults(), std::back_inserter(faults));
    return faults;
}

}  // namespace rovane::Legibility
