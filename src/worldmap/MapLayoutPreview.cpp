/*
 * Sets marks on the configured places of side missions, daily missions and scavenging sites, and
 * removes them on the next click. All marks hang below one group, so emptying it ends the preview.
 * Side missions and sites are looked up by the chapter's name, while daily missions come from one
 * list for all chapters.
 */
#include "core/CodeName.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Sprite.h"
#include "worldmap/DailyMissionItem.h"
#include "worldmap/MapIconItem.h"
#include "worldmap/MapLookups.h"
#include "worldmap/MapScavengeItem.h"
#include "worldmap/MapScreen.h"

// The places of a chapter, all at once: for whoever designs one.
namespace rovane {

void MapScreen::TestSideMapClick() {
    TestSideMap = !TestSideMap;
    if (TestSideMap)
        ShowPlaces();
    else
        for (const Ref<Object>& mark : std::vector(TestSideMapGrp->Children())) Destroy(mark);
}

void MapScreen::ShowPlaces() {
    // Without a chapter there is no name to look places up by, so nothing is drawn.
    if (!mChapterData) return;
    MeasureMark();
    const OtherConfig& places = *Single<GameConfig>().OtherCfg;
    for (const std::string& text : places.ListSideMapPos.Find(mChapterData->Name)) {
        const Ref<MapIconItem> mark =
            PlaceItem<MapIconItem>("Prefabs/Items/MapIconItem"_template, TestSideMapGrp);
        if (!mark) continue;
        mark->GetObject().SetLocalPosition(parseVector3(text));
        mark->ShowPlace();
    }
    // The original is switched on only while it is copied, so that the copies are visible and it
    // is not.
    DailyMissionObj->SetActive(true);
    for (const std::string& text : places.ListDailyMissionPos) {
        const Ref<Object> mark = Instantiate(DailyMissionObj, TestSideMapGrp);
        mark->SetLocalScale(Vec3(1));
        mark->SetLocalPosition(GameUtils::ParseVector3(text));
        // The copy marks a place and has no mission behind it, so its component is switched off.
        mark->Get<DailyMissionItem>()->SetEnabled(false);
    }
    DailyMissionObj->SetActive(false);
    for (const std::string& text : places.ListScavengerPos.Find(mChapterData->Name)) {
        const Ref<MapScavengeItem> site =
            PlaceItem<MapScavengeItem>("GUI/Items/MapScavengeItem"_template, TestSideMapGrp);
        if (!site) continue;
        site->GetObject().SetLocalPosition(parseVector3(text));
        site->ShowPlace();
    }
}

}  // namespace rovane
