/*
 * Fills three lists with repeated sample data and measures how well a label follows an object in
 * the 3D view. OnStart fills each list once; ShowPeople may be called again later to thin out or
 * restore the long list. The lists get plain data and a function that writes one entry into a
 * cell.
 */
#include "ui/gallery/ListGallery.h"

#include "core/Format.h"
#include "core/Maths.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/lists/ExpandableWrapList.h"
#include "ui/lists/WrapList.h"
#include "ui/show/GUIFollow3D.h"

namespace rovane {

static void Write(const Ref<Object>& cell, std::string_view child, const std::string& text) {
    cell->FindChild(child)->Get<Label>()->text = text;
}

// Takes every n-th number from 0, so 7 out of 10,000 gives 0, 7, up to 9996: 1429 entries. The
// step must be at least 1, or the loop would not end.
void ListGallery::ShowPeople(int every) {
    List<int> numbers = List<int>::Empty();
    for (int i = 0; i < peopleCount; i += every) numbers.Add(i);
    const auto fill = [this](const Ref<Object>& cell, int number) {
        // The number alone decides what a cell shows: 7 gives the face "NPC2" and "No. 8".
        cell->FindChild("face")->Get<Sprite>()->spriteName = Format("NPC{0}", number % 6 + 1);
        Write(cell, "name", people[number % people.Count()]);
        Write(cell, "number", Format("No. {0}", number + 1));
    };
    // Init hands over the fill function, so it runs only while the list has no data; later calls
    // just change the numbers.
    if (PeopleList->GetDataCount() == 0)
        PeopleList->Init(numbers, fill, [](const Ref<Object>&) {});
    else
        PeopleList->UpdateData(numbers);
    CountLabel->text = std::to_string(numbers.Count());
}

void ListGallery::ShowGoods() {
    List<std::string> all = List<std::string>::Empty();
    for (int i = 0; i < goodsCount; ++i) all.Add(goods[i % goods.Count()]);
    // Set before Init and SetCurrentPage, so that the label can follow the first page too. Pages
    // count from 0, hence the 1 added for the reader.
    GoodsList->onChangePage.Set(this, [this] {
        PagingLabel->text = Format("{0} / {1}", GoodsList->GetCurrentPage() + 1, GoodsList->GetPageCount());
    });
    GoodsList->Init(all, [](const Ref<Object>& cell, const std::string& sprite) {
        cell->Get<Sprite>()->spriteName = sprite;
        Write(cell, "wareCount", std::to_string(cell->Get<WrapListItem>()->GetIndex() + 1));
    });
    GoodsList->SetCurrentPage(0);
}

void ListGallery::ShowMissions() {
    MissionList->FillList(missions, [](const Ref<Object>& cell, const std::string& mission) {
        // "Hunt|Find ten" gives "Hunt" and "Find ten". Without a bar, find returns npos and npos +
        // 1 wraps to 0, so both labels get the whole text.
        const std::size_t bar = mission.find('|');
        Write(cell, "missionName", mission.substr(0, bar));
        Write(cell, "details/text", mission.substr(bar + 1));
    });
}

// Each point goes through its own camera to the screen, where the two can be compared; depth is
// dropped. The height ratio turns the distance into canvas units: 20 on a screen 1440 high with a
// canvas of 720 gives 10.
float ListGallery::GetDrift() const {
    const Vec3 thing = Follower->Cam3D->ToScreen(Follower->FollowObj->ToWorld(Follower->LocalPosOffset));
    const Vec3 label = Follower->Cam2D->ToScreen(Follower->GetObject().GetPosition());
    return Distance(Vec2(thing), Vec2(label)) * Screen::GetCanvasSize().y / Screen::GetSize().y;
}

void ListGallery::OnStart() {
    ShowPeople(1);
    ShowGoods();
    ShowMissions();
}

void ListGallery::Describe(Class<ListGallery>& c) {
    FIELD(peopleCount).Range(1, 1'000'000);
    FIELD(people).Needed();
    FIELD(goods).Needed();
    FIELD(missions).Needed();
    FIELD(goodsCount).Range(1, 10'000);
    FIELD(PeopleList).Needed();
    FIELD(GoodsList).Needed();
    FIELD(MissionList).Needed();
    FIELD(PagingLabel).Needed();
    FIELD(CountLabel).Needed();
    FIELD(Follower).Needed();
    METHOD(ShowPeople);
    METHOD(GetDrift);
}
COMPONENT(ListGallery);

}  // namespace rovane
