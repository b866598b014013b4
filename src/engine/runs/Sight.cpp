/*
 * Answers what of the scenes is on the screen and what a touch would reach. A path leads to
 * objects by a walk through the active tree, an object to one point in the world that stands for
 * it, and that point through the camera of its layer to the screen, with no result if it falls
 * outside. Find, GetTexts and Describe rest on that point, while FindCover takes a point and asks
 * Ui who gets the touch there. Nothing is kept between calls, so answers hold for the present
 * state of the scenes.
 */
#include "engine/runs/Sight.h"

#include <algorithm>

#include "core/Host.h"
#include "engine/camera/TouchCamera.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/scene/World.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Ui.h"

namespace rovane::Sight {

// "Tent(Clone)" answers to "Tent" and to its full name. One ending is taken off, so
// "Tent(Clone)(Clone)" does not answer to "Tent".
static bool HasName(const Object& object, std::string_view name) {
    constexpr std::string_view copy = "(Clone)";
    const std::string_view own = object.name;
    return own == name || (own.ends_with(copy) && own.substr(0, own.size() - copy.size()) == name);
}

/// Whether the object's name ends the path, its parent's comes before it, and so on.
static bool IsAtEnd(const Object& object, std::string_view path) {
    // For "FinishGroup/YesBtn" the object must be YesBtn and its direct parent FinishGroup; no
    // level may be skipped. The path is then used up, so what stands above FinishGroup does not
    // matter.
    const std::size_t slash = path.rfind('/');
    if (!HasName(object, slash == path.npos ? path : path.substr(slash + 1))) return false;
    const Ref<Object> parent = object.GetParent();
    return slash == path.npos || (parent && IsAtEnd(*parent, path.substr(0, slash)));
}

static void Collect(Object& object, std::string_view path, std::vector<Ref<Object>>& found) {
    // An inactive or dying object ends the walk for its whole branch. An empty path matches
    // whatever the walk reaches.
    if (!object.IsActive() || object.IsDying()) return;
    if (path.empty() || IsAtEnd(object, path)) found.push_back(&object);
    for (const Ref<Object>& child : object.Children()) Collect(*child, path, found);
}

std::vector<Ref<Object>> FindAll(std::string_view path) {
    std::vector<Ref<Object>> found;
    for (const SceneList::Scene& scene : Single<World>().GetScenes().GetAll())
        for (Object* const root : scene.roots) Collect(*root, path, found);
    return found;
}

/// The point in the world that stands for the whole object.
static Vec3 GetWorldMiddle(const Object& object) {
    // A Rect is in the object's own coordinates and starts at a corner: x -20 and width 100 give
    // 30, which ToWorld then places.
    const auto middle = [&object](const Rect& rect) {
        return object.ToWorld({rect.x + rect.width / 2, rect.y + rect.height / 2, 0});
    };
    // The first that exists wins, so what takes touches goes before what is drawn: a button with a
    // larger HitArea is tapped in the middle of that area. An object with none of these counts by
    // its bare position.
    if (const Ref<HitArea> area = object.Get<HitArea>()) return middle(area->GetRect());
    if (const Ref<Widget> frame = Widget::FrameOf(object)) return middle(frame->GetRect());
    if (const Ref<Collider> collider = object.GetInChildren<Collider>()) return collider->GetBounds().center;
    if (const Ref<Renderer> renderer = object.GetInChildren<Renderer>()) return renderer->GetBounds().center;
    return object.GetPosition();
}

static std::optional<Vec2> Show(const Ref<Camera>& camera, Vec3 place) {
    if (!camera) return {};
    const Vec3 point = camera->ToScreen(place);
    const Vec2 screen = Screen::GetSize();
    // A point behind the camera can still fall within width and height, hence the test of z. The
    // far edges are outside: on a screen 1920 wide, x 1919 counts and 1920 does not.
    const bool isInside =
        point.z > 0 && point.x >= 0 && point.y >= 0 && point.x < screen.x && point.y < screen.y;
    return isInside ? std::optional(Vec2(point)) : std::nullopt;
}

std::optional<Vec2> GetMiddle(const Object& object) {
    // A widget that is faded out entirely has no middle, though it is active and within the
    // screen.
    if (const Ref<Widget> frame = Widget::FrameOf(object); frame && frame->GetFinalAlpha() <= 0) return {};
    return Show(Camera::ForLayer(object.GetLayer()), GetWorldMiddle(object));
}

std::optional<Vec2> FindInWorld(Vec3 place) {
    return Show(Camera::Main(), place);
}

// Heights alone set the scale, for both directions: 2160 pixels over a canvas of 1080 units give
// 2.
float GetPixelsPerUnit() {
    return Screen::GetSize().y / Screen::GetCanvasSize().y;
}

/// A screen or popup may be no widget itself: then what stands on it counts.
static bool IsOnScreen(const Object& object) {
    if (!object.IsActive()) return false;
    if (GetMiddle(object)) return true;
    const auto isSeen = [](const Ref<Object>& child) { return IsOnScreen(*child); };
    return std::ranges::any_of(object.Children(), isSeen);
}

Ref<Object> Find(std::string_view path) {
    for (const Ref<Object>& object : FindAll(path))
        if (IsOnScreen(*object)) return object;
    return nullptr;
}

bool IsBelow(const Object& object, const Object& top) {
    for (const Object* each = &object; each; each = each->GetParent().Get())
        if (each == &top) return true;
    return false;
}

// Parents are asked too, because an object moves along with the panel it stands on. A tween of
// another style than Once does not count, however long it runs.
bool IsPassing(const Object& object) {
    for (const Object* each = &object; each; each = each->GetParent().Get())
        if (const Ref<TweenPosition> way = each->Get<TweenPosition>();
            way && way->IsEnabled() && way->style == Tween::Style::Once)
            return true;
    return false;
}

bool IsBrief(const Object& object) {
    for (const Object* each = &object; each; each = each->GetParent().Get())
        if (each->tag == "Brief") return true;
    return false;
}

// False without a camera for the layer, or when that camera's object has no TouchCamera.
bool IsMovedByPlayer(const Object& object) {
    const Ref<Camera> camera = Camera::ForLayer(object.GetLayer());
    const Ref<TouchCamera> view = camera ? camera->GetObject().Get<TouchCamera>() : nullptr;
    return view && view->IsPlayersView();
}

std::string FindCover(const Object& object, Vec2 point) {
    // When nothing is hit, a widget cannot be reached, but an object in the world counts as free.
    // A hit on the object itself or on something below it in the tree is its own.
    const Ref<Object> hit = Ui::FindAt(point);
    const bool isWidget = bool(Widget::FrameOf(object));
    if (!hit) return isWidget ? "nothing that takes touches" : "";
    if (IsBelow(*hit, object)) return "";
    // The words on a button take no touches themselves: the button does.
    if (isWidget && !object.Get<HitArea>() && IsBelow(object, *hit)) return "";
    return hit->GetParent() ? hit->GetParent()->name + "/" + hit->name : hit->name;
}

bool IsDeaf(const Object& object) {
    const Ref<Button> button = object.Get<Button>();
    if (!button || button->onClick.Count() > 0) return false;
    // Somebody hears the button if a Listener beside it has a handler for click or press, or if
    // the class of another component describes OnClick. The button itself is left out, so an
    // OnClick described by its own class does not count.
    return std::ranges::none_of(object.Components(), [&button](const Component* each) {
        const auto* listener = dynamic_cast<const Listener*>(each);
        return listener ? listener->onClick.Count() + listener->onPress.Count() > 0
                        : each != button.Get() && each->GetClass().Info().FindMethod("OnClick");
    });
}

std::vector<std::string> GetTexts() {
    std::vector<std::string> texts;
    for (const Ref<Label>& label : Scenes::FindAll<Label>()) {
        // Markup is taken out first, so a label with nothing but markup counts as empty.
        const std::string text = label->hasMarkup ? Font::Strip(label->GetText()) : label->GetText();
        if (!text.empty() && GetMiddle(label->GetObject())) texts.push_back(text);
    }
    return texts;
}

std::string Describe() {
    std::string all;
    for (const std::string& text : GetTexts()) {
        // The length is tested before a text is added, so texts are not cut and the last one may
        // go beyond 300.
        if (all.size() > 300) return all + " ...";
        all += (all.empty() ? "\"" : ", \"") + text + "\"";
    }
    return all.empty() ? "no text is on screen" : "on screen: " + all;
}

}  // namespace rovane::Sight
