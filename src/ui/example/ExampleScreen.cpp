#include "ui/example/ExampleScreen.h"

#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/example/ExampleCell.h"
#include "ui/lists/Cells.h"

namespace rovane {

void ExampleScreen::OnActive() {
    GameScreen::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::TopBar);
    ShowAll();
}

void ExampleScreen::OnFrame() {
    if (goods.HasNews()) ShowAll();  // a tap, a reply or a clock has changed them
}

void ExampleScreen::ShowAll() {
    goods.Note();
    // A reply of the service replaces the player's lists: ask for them each time.
    List<Shared<VPTTData>> items = List<Shared<VPTTData>>::Empty();
    for (const Shared<VPTTData>& item : User().ListVPTT)
        if (item->Quantity > 0) items.Add(item);

    const List<Ref<ExampleCell>> cells = ShowCells<ExampleCell>(ItemGrid, items.Count());
    for (int i = 0; i < items.Count(); ++i) cells[i]->Set(items[i]);
    EmptyLabel->GetObject().SetActive(items.IsEmpty());
}

void ExampleScreen::Describe(Class<ExampleScreen>& c) {
    c.Base<GameScreen>();
    FIELD(ItemGrid).Needed();
    FIELD(EmptyLabel).Needed();
}
COMPONENT(ExampleScreen);

}  // namespace rovane
