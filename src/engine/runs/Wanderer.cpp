/*
 * Makes up the next line of a script by chance. GetNext first has CheckWay compare the texts on
 * screen with those of the call before, then lets the dice choose the kind of step; whatever is
 * left goes to TapSomething, which prefers names tapped less often. Each call counts as one step
 * towards Patience and adds one line to the trail.
 */
#include "engine/runs/Wanderer.h"

#include "core/Format.h"
#include "core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Screen.h"
#include "engine/runs/Script.h"
#include "engine/runs/Sight.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Ui.h"

namespace rovane {

constexpr std::size_t TrailLength = 12;
// Steps: a battle has hundreds of places to tap, and one of them may be where all goes on.
constexpr int Patience = 400;

/// As scripts write it.
static std::string ToText(Vec2 point) {
    // The reverse of what Target::Find does with "screen": at 2 pixels per unit, a point 200
    // pixels right of the middle and 100 below it becomes "screen:100,-50".
    const Vec2 way = (point - Screen::GetSize() / 2.0f) / Sight::GetPixelsPerUnit();
    return Format("screen:{0:F0},{1:F0}", way.x, way.y);
}

static Vec2 GetAnyPoint() {
    const Vec2 size = Screen::GetSize();
    return {Random::Float(0, size.x - 1), Random::Float(0, size.y - 1)};
}

/// One end after the other: compilers order what they put together as they like.
static std::string GetAnyDrag() {
    const Vec2 to = GetAnyPoint(), from = GetAnyPoint();
    return "drag " + ToText(from) + " to " + ToText(to);
}

/// All that may take a tap, also what lies under something else.
std::vector<Wanderer::Target> Wanderer::FindTargets() {
    std::vector<Target> targets;
    const auto add = [&targets](Object& object) {
        const Ref<Object> parent = object.GetParent();
        if (const std::optional<Vec2> point = Sight::GetMiddle(object))
            targets.push_back({&object, *point, (parent ? parent->name + "/" : "") + object.name});
    };
    for (const Ref<HitArea>& area : Scenes::FindAll<HitArea>()) {
        const Ref<Control> control = area->GetObject().Get<Control>();
        // A HitArea without a Control stays in; one whose Control is switched off is left out.
        if (!control || control->isInteractable) add(area->GetObject());
    }
    for (const Ref<Collider>& solid : Scenes::FindAll<Collider>()) add(solid->GetObject());
    return targets;
}

std::string Wanderer::TapSomething() {
    std::vector<Target> targets = FindTargets();
    // A name not tapped yet weighs 1, one tapped three times 1/4. Counts go by the names of parent
    // and object, so copies that share both also share their count.
    const auto getWeight = [this](const Target& target) { return 1.0f / float(1 + tapped[target.name]); };
    while (!targets.empty()) {
        float all = 0;
        for (const Target& target : targets) all += getWeight(target);
        // Weights are taken off until nothing is left: with 1, 0.25 and 1 and a draw of 1.1, the
        // first leaves 0.1 and the second goes below 0, so the second is chosen. The bound on
        // chosen keeps rounding from running past the last.
        float rest = Random::Float(0, all);
        std::size_t chosen = 0;
        while (chosen + 1 < targets.size() && (rest -= getWeight(targets[chosen])) > 0) ++chosen;
        const Target target = targets[chosen];
        if (Sight::FindCover(*target.object, target.point).empty()) {
            ++tapped[target.name];
            // The reader of scripts takes the part from # on as a comment, so the name is there
            // for whoever reads the trail.
            return "tap " + ToText(target.point) + "  # " + target.name;
        }
        // A covered target is dropped and the draw repeated among the rest, so the loop ends at
        // the latest when none are left.
        targets.erase(targets.begin() + std::ptrdiff_t(chosen));
    }
    return "tap " + ToText(GetAnyPoint());
}

void Wanderer::CheckWay() {
    std::vector<std::string> now = Sight::GetTexts();
    // Any change in the texts or their order starts the count again; the 400th call in a row
    // without one throws.
    idleSteps = now == texts ? idleSteps + 1 : 0;
    texts = std::move(now);
    if (idleSteps >= Patience) throw RunError("nothing leads on from here; " + Sight::Describe());
}

std::string Wanderer::GetNext() {
    // These go between quotes as they are, so none may contain a quote. The last reaches the
    // script as a backslash and an n, which its reader turns into a line break.
    static constexpr const char* words[] = {"Ada Hammer", "Nguyễn Ánh", "{0}[b]", "-1", "\\n"};
    CheckWay();
    const int dice = Random::Int(0, 100);
    std::string line;
    // While a field is selected, a dice below 50 types and a higher one falls through to a tap, so
    // back, wait, clock and drag do not come up.
    if (InputField::GetSelected() && dice < 50)
        line = Format("type \"{0}\"", words[Random::Int(0, std::size(words))]);
    else if (dice < 6)
        line = "back";
    else if (dice < 12)
        line = Format("wait {0:F1}", Random::Float(0, 3));
    else if (dice < 14)
        line = Format("clock {0:F0}", Random::Float(0, 7200));
    else if (dice < 20)
        line = GetAnyDrag();
    else
        line = TapSomething();
    // Kept before the line is played, so after a failure the trail ends with the step that led to
    // it.
    trail.push_back(line);
    if (trail.size() > TrailLength) trail.pop_front();
    return line;
}

std::string Wanderer::GetTrail() const {
    std::string all;
    for (const std::string& line : trail) all += "\n    " + line;
    return all;
}

}  // namespace rovane
