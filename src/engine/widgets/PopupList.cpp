/*
 * Keeps one choice among texts and builds the list it is picked from anew at each opening, as a
 * child of its own object. A click opens or closes that list. A click on a row closes it and goes
 * through Choose, as Select does, so that index, label and event change in one place. Texts and
 * data are matched by index, and `list` is set only while the list is open.
 */
#include "engine/widgets/PopupList.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/render/Theme.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TapSound.h"
#include "engine/widgets/Ui.h"

namespace rovane {

constexpr int MostInSight = 5;  // more can be scrolled to

// Items may have been set without data. Their own texts fill the gap first, or the new data would
// land beside an earlier item.
void PopupList::Add(const std::string& item, const std::string& itemData) {
    while (data.Count() < items.Count()) data.Add(items[data.Count()]);
    items.Add(item);
    data.Add(itemData.empty() ? item : itemData);
}

void PopupList::Clear() {
    // The rows of an open list hold indexes into `items`, which would be out of range once it is
    // empty.
    Close();
    items.Clear();
    data.Clear();
    selected = -1;
}

std::string PopupList::DataOf(int index) const {
    return index < data.Count() && !data[index].empty() ? data[index] : items[index];
}

std::string PopupList::GetValue() const {
    return selected >= 0 && selected < items.Count() ? DataOf(selected) : "";
}

void PopupList::Select(const std::string& itemData, bool silently) {
    // The first of several items with equal data wins; without a match the choice stays as it was.
    for (int i = 0; i < items.Count(); ++i)
        if (DataOf(i) == itemData) return Choose(i, silently);
}

void PopupList::Choose(int index, bool silently) {
    const bool isNews = index != selected;
    selected = index;
    if (label) label->text = items[index];
    // Fired last, so that a listener already gets the new choice from GetValue.
    if (isNews && !silently) onChange.Fire(DataOf(index));
}

// --- the open list

void PopupList::Open() {
    if (list || items.IsEmpty()) return;
    const Ref<Widget> frame = Widget::FrameOf(GetObject());
    const Rect own = frame ? frame->GetRect() : Rect{-150, -48, 300, 96};
    const float row = std::max(Theme::GetNumber("screen.touch"), own.height),
                gap = Theme::GetNumber("screen.step");
    // No gap follows the last row: three items with a row of 100 and a gap of 10 take 290.
    const float height = row * std::min(items.Count(), MostInSight) - gap;

    list = NewObject("List", &GetObject());
    list->SetActive(false);
    // Upwards when there is no room below.
    const Vec3 below = GetObject().ToWorld({0, own.y - gap - height, 0});
    // The box reaches one gap beyond the rows, so two gaps here leave one between it and the
    // object.
    const float middle = below.y < -1 ? own.YMax() + 2 * gap + height / 2 : own.y - 2 * gap - height / 2;
    list->SetLocalPosition({own.Center().x, middle, 0});
    const Ref<Sprite> box = list->Add<Sprite>();
    box->style = "card";
    box->width = own.width + 2 * gap;
    box->height = height + 2 * gap;
    const Ref<Panel> layer = list->Add<Panel>(), above = GetObject().GetInParents<Panel>();
    layer->depth = above ? above->depth + 1 : 1;
    // Also keeps a ScrollView around this object from counting the open list as its content.
    layer->floats = true;
    HitArea::Ensure(*list);

    const Ref<Object> view = NewObject("View", list);
    const Ref<Panel> window = view->Add<Panel>();
    window->width = own.width + gap;
    window->height = height;
    window->depth = layer->depth + 1;
    const Ref<ScrollView> scroll = view->Add<ScrollView>();
    scroll->movement = ScrollView::Movement::Vertical;
    for (int i = 0; i < items.Count(); ++i) {
        const Ref<Object> item = NewObject(items[i], view);
        // Rows go down from the top edge: with a height of 290, a row of 100 and a gap of 10 their
        // centres lie at 100, 0 and -100.
        item->SetLocalPosition({0, height / 2 - row * i - (row - gap) / 2, 0});
        const Ref<Sprite> face = item->Add<Sprite>();
        face->style = i == selected ? "main" : "plain";
        face->width = own.width;
        face->height = row - gap;
        const Ref<Label> words = item->Add<Label>();
        words->text = items[i];
        words->style = "button";
        item->Add<Button>()->onClick.Add(this, [this, i] {
            // Closed before the choice is made, so a listener of `onChange` may refill or reopen
            // the list.
            Close();
            Choose(i, false);
        });
    }
    list->SetLayer(GetObject().GetLayer(), true);
    list->SetActive(true);
}

void PopupList::Close() {
    if (list) Destroy(list);
    list = nullptr;
}

void PopupList::OnFrame() {
    // The list hangs below this object, so the walk up from a tapped row ends here too. A tap on
    // the object itself is left to OnClick, which would reopen a list closed here.
    if (!list || !Input::IsDown()) return;
    // A tap beside the list closes it.
    for (Ref<Object> under = Ui::FindAt(Input::Pointer()); under; under = under->GetParent())
        if (under.Get() == &GetObject()) return;
    Close();
}

void PopupList::OnCreate() {
    if (!label) label = GetObject().Get<Label>();
    if (label && selected >= 0 && selected < items.Count()) label->text = items[selected];
    HitArea::Ensure(GetObject());
}

void PopupList::OnDisable() {
    Close();
}

void PopupList::OnClick() {
    TapSound::Play();
    if (list)
        Close();
    else
        Open();
}

void PopupList::Describe(Class<PopupList>& c) {
    FIELD(items);
    FIELD(data);
    FIELD(selected);
    FIELD(label);
    FIELD(onChange);
    METHOD(OnClick);
}
COMPONENT(PopupList);

}  // namespace rovane
