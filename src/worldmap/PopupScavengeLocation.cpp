/*
 * Lists the places that the current chapter has opened, shows details of one and sends the
 * scavengers there. SetGUI builds a cell for each place and displays the first. A tap on a cell
 * comes back through OnSelectedLocation to DisplayInfoScavenge, which fills the labels and goods,
 * moves the mark and stores the name in locationNow. OnClickScavengeBtn sends just that name, so
 * what is displayed is also what is chosen.
 */
#include "worldmap/PopupScavengeLocation.h"

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/BaseMapView.h"
#include "worldmap/MapLookups.h"
#include "worldmap/ScavengeLocationItem.h"

namespace rovane {

Ref<PopupScavengeLocation> PopupScavengeLocation::Create() {
    const Ref<PopupScavengeLocation> popup = Open();
    if (popup) popup->SetGUI();
    return popup;
}

/// Those that the chapter has opened.
static List<Shared<CropScavengeConfig>> GetLocations(const ChapterCfg& chapter) {
    // The places keep the order of ListCropConfig, whatever the order in the chapter's own list.
    List<Shared<CropScavengeConfig>> locations = List<Shared<CropScavengeConfig>>::Empty();
    for (const Shared<CropScavengeConfig>& each : Single<GameConfig>().OtherCfg->ListCropConfig)
        if (chapter.ListScavengeUnlock.Contains(each->Name)) locations.Add(each);
    return locations;
}

// The old choice is forgotten first, so that it cannot be sent if no place can be displayed this
// time. Without a chapter config the panel is hidden instead.
void PopupScavengeLocation::SetGUI() {
    locationNow.clear();
    ListItem.Clear();
    lbScavenger->text.clear();
    lbValueTime->text.clear();
    const Shared<ChapterCfg> chapter = User().GetCurrentChapterCfg();
    if (!chapter) return BaseMapView::HidePanel();
    for (const Shared<CropScavengeConfig>& location : GetLocations(*chapter)) {
        const Ref<ScavengeLocationItem> cell = PlaceItem<ScavengeLocationItem>(
            "GUI/Items/ScavengeLocationItem"_template, &GridScavenge->GetObject());
        if (!cell) continue;
        cell->setData(location);
        ListItem.Add(cell);
        // Counts cells, not places: if the first place gets no cell, the next one that does is
        // displayed.
        if (ListItem.Count() == 1) DisplayInfoScavenge(location, cell);
    }
    GridScavenge->Reposition();
}

// Anything without a cell, or a cell without its config, is ignored and the choice stays as it
// was.
void PopupScavengeLocation::OnSelectedLocation(const Ref<Object>& object) {
    const Ref<ScavengeLocationItem> cell = object ? object->Get<ScavengeLocationItem>() : nullptr;
    if (cell && cell->SConfig) DisplayInfoScavenge(cell->SConfig, cell);
}

void PopupScavengeLocation::setFocusItem(const Ref<ScavengeLocationItem>& cell) {
    // Goes through all cells, so the one marked before loses its mark in the same pass.
    for (const Ref<ScavengeLocationItem>& each : ListItem) each->SetSelected(each == cell);
}

void PopupScavengeLocation::DisplayInfoScavenge(const Shared<CropScavengeConfig>& cfg,
                                                const Ref<ScavengeLocationItem>& cell) {
    locationNow = cfg->Name;
    setFocusItem(cell);
    lbValueTime->text = GameConfig::FormatDuration(TimeSpan::FromSeconds(cfg->Duration), ETimeParse::Long);
    const std::int64_t scavengers = User().GetBuildingValue("B_ScavengerHut"_building);
    lbScavenger->text = std::to_string(scavengers);
    // The amount is written as a product and not worked out: 3 scavengers and a ScrapHarvest of 20
    // give "3 x 20".
    lbCollect->text = Format("{0} x {1}", scavengers, cfg->ScrapHarvest);
    VPIcon->spriteName = cfg->IconName;

    const Ref<Object> grid = &GridPTRandom->GetObject();
    // Works on a copy of the children, since destroying them may change the list that is being
    // walked through.
    for (const Ref<Object>& old : std::vector(grid->Children())) Destroy(old);
    for (const Shared<CropScavengeConfig::ItemBonus>& bonus : cfg->ListItemBonus) {
        // Each bonus gets a new copy of ItemPrefab, which is switched on here in case the prefab
        // itself is inactive.
        const Ref<Object> item = Instantiate(ItemPrefab, grid);
        item->SetLocalScale(Vec3(0.8f, 0.8f, 1));
        item->SetLocalPosition(Vec3(0));
        item->SetActive(true);
        item->Get<PhanThuongItem>()->Set(bonus->PT, true, false);
    }
    GridPTRandom->Reposition();
}

void PopupScavengeLocation::OnClickScavengeBtn() {
    // The check on this side comes first: if it gives a reason to refuse, that is shown and the
    // server is not asked.
    if (ShowRefusal(User().ScavengeLocation(locationNow))) return;
    ServerApiClient::Instance()->ScavengeLocation(locationNow);
}

void PopupScavengeLocation::Describe(Class<PopupScavengeLocation>& c) {
    c.Base<PopupBase>();
    FIELD(GridScavenge).Needed();
    FIELD(GridPTRandom).Needed();
    FIELD(ItemPrefab).Needed();
    FIELD(lbValueTime).Needed();
    FIELD(lbScavenger).Needed();
    FIELD(lbCollect).Needed();
    FIELD(VPIcon).Needed();
    METHOD(OnClickScavengeBtn);
}
COMPONENT(PopupScavengeLocation);

}  // namespace rovane
