/*
 * Dresses one mark on the world map and answers its click. Set takes a map that the player has,
 * while SetMainMap takes only a configuration, for main missions he has passed or not yet reached.
 * Both store the mission and chapter name for later calls, and both may place a reward cell. A
 * click opens the detail popup with what Set stored and, for a side mission not yet talked about,
 * reports the conversation and clears the badge.
 */
#include "worldmap/MapIconItem.h"

#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/player/ListUserChapter.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"
#include "worldmap/MapDetailPopup.h"
#include "worldmap/MapLookups.h"

namespace rovane {

// Compares the Index field, not the place in the list, so gaps or another order do no harm. Gives
// null when nothing matches.
static Shared<MapCfg> FindByIndex(const List<Shared<MapCfg>>& maps, int index) {
    for (const Shared<MapCfg>& map : maps)
        if (map->Index == index) return map;
    return nullptr;
}

/// What the map pays first, at the difficulty that its chapter stands at.
static Shared<PhanThuong> GetFirstReward(const Shared<MapCfg>& map, const std::string& chapter) {
    const Shared<ChapterData> record = User().FindChapter(chapter);
    // A missing map, chapter record or reward list all end in null, which callers take as nothing
    // to show.
    if (!map || !record) return nullptr;
    const List<Shared<PhanThuong>> rewards = GetVictoryRewards(*map, record->Diff);
    return rewards.IsEmpty() ? nullptr : rewards.First();
}

// The label is optional: if the field is empty, a child named "ChapterLabel" is tried and then
// kept. Callers must still expect null.
Ref<Label> MapIconItem::FindNameLabel() {
    if (!ChapterNameLabel)
        if (const Ref<Object> label = GetObject().FindChild("ChapterLabel"))
            ChapterNameLabel = label->Get<Label>();
    return ChapterNameLabel;
}

void MapIconItem::ShowReward(const Shared<PhanThuong>& reward, bool reusesCell) {
    const Ref<Object> ground = &phanThuongBgr->GetObject();
    // Set hides the ground before it asks for a cell to reuse, so the search takes in inactive
    // objects as well.
    Ref<PhanThuongItem> cell = reusesCell ? ground->GetInChildren<PhanThuongItem>(true) : nullptr;
    if (!cell) cell = PlaceItem<PhanThuongItem>("GUI/Items/PhanThuongItem"_template, ground);
    if (!cell) return;
    cell->GetObject().SetLocalScale(Vec3(0.6f, 0.6f, 0.5f));
    cell->Set(reward, true, false);
    // On the map there is room for the picture alone: nobody could read its words.
    for (const Ref<Label>& words : cell->GetObject().GetAllInChildren<Label>(true)) words->SetEnabled(false);
    // The cell lies on top of the map; without this, a drag that begins on it would not move the
    // map.
    for (const Ref<HitArea>& area : ground->GetAllInChildren<HitArea>(true)) area->passesDrags = true;
    ground->SetActive(true);
}

void MapIconItem::Set(const Shared<MapData>& data, const std::string& chapName, ChapterSelectState state,
                      bool showName) {
    // Cleared before the early return below, so that a badge from earlier use can't stay behind.
    if (NotiSideMap) NotiSideMap->SetActive(false);
    const Ref<Label> name = FindNameLabel();
    const Shared<ChapterCfg> chapter = Single<GameConfig>().m_Chapter.Find(chapName);
    if (!chapter || !data || chapter->MainMap.IsEmpty()) return;
    m_MapData = data;
    m_chapName = chapName;
    enumMap = state;
    if (data->IsMain) {
        m_mapCfg = FindByIndex(chapter->MainMap, data->Index);
        // This mark shows one mission after the other: what the last one left must go.
        phanThuongBgr->GetObject().SetActive(false);
        if (name) name->text.clear();
        const Shared<PhanThuong> reward = GetFirstReward(m_mapCfg, chapName);
        if (!reward) return;
        ShowReward(reward, true);
        // showName counts for main missions only; a side mission gets its name either way. A main
        // mission without a reward ends before this and stays nameless.
        if (!showName) return;
    } else {
        m_mapCfg = FindByIndex(chapter->SideMap, data->Index);
        spriteIcon->spriteName = "scout_mission_side"_sprite;
        if (NotiSideMap) NotiSideMap->SetActive(!data->IsCon);
    }
    if (name && m_mapCfg) name->text = GameConfig::GetDisplayName(m_mapCfg->Name);
}

// Stores no MapData, so a mark that never went through Set ignores clicks.
void MapIconItem::SetMainMap(const Shared<MapCfg>& cfg, const std::string& chapName, MarkerState state) {
    m_mapCfg = cfg;
    enumMap = ChapterSelectState::MainMap;
    if (const Ref<Label> name = FindNameLabel()) name->text.clear();
    m_chapName = chapName;
    if (state == MarkerState::Open) return;
    if (state == MarkerState::Cleared) {
        // The button goes for good: a later ResetState changes the picture but does not bring it
        // back.
        if (const Ref<Button> button = GetObject().Get<Button>()) Destroy(button);
        spriteIcon->spriteName = "locate_mission"_sprite;
        return;
    }
    spriteIcon->spriteName = "scout_mission_dis"_sprite;
    if (const Shared<PhanThuong> reward = GetFirstReward(cfg, chapName)) ShowReward(reward, false);
}

void MapIconItem::ResetState(MarkerState state) {
    // Relies on the configuration and chapter name left by an earlier Set or SetMainMap.
    SetMainMap(m_mapCfg, m_chapName, state);
}

void MapIconItem::ShowPlace() {
    spriteIcon->spriteName = "scout_mission_side"_sprite;
    SetEnabled(false);
}

void MapIconItem::OnItemClick() {
    const Shared<MapData> map = m_MapData;
    if (!map) return;
    MapDetailPopup::Create(map, m_chapName, enumMap);
    // The conversation is reported once: IsCon stops the second click, and main maps or those with
    // another status never get this far.
    if (map->Status != "true" || !ListUserChapter::IsSideMap(*map) || map->IsCon) return;
    ServerApiClient::Instance()->SetConversationMapData(map);
    // A reply may have replaced the player's records since this mark was made.
    for (const Shared<MapData>& each : User().listChapter->GetMapsOfChapter(m_chapName))
        if (each->ID == map->ID) each->IsCon = true;
    if (NotiSideMap) NotiSideMap->SetActive(false);
}

std::string MapIconItem::Tell() const {
    // Without map data only the icon's name tells cleared from ahead, so the sprite set in
    // SetMainMap and this test must agree. Places are cut to whole numbers: 12.7 gives 12.
    const char* kind = !m_MapData          ? spriteIcon->spriteName == "locate_mission" ? "cleared" : "ahead"
                       : m_MapData->IsMain ? "open"
                                           : "side";
    const Vec3 place = GetObject().GetLocalPosition();
    return Format("{0} {1} {2} {3}", m_mapCfg ? m_mapCfg->Name : "?", kind, int(place.x), int(place.y));
}

void MapIconItem::Describe(Class<MapIconItem>& c) {
    FIELD(ChapterNameLabel);
    FIELD(spriteIcon).Needed();
    FIELD(phanThuongBgr).Needed();
    FIELD(NotiSideMap);
    METHOD(OnItemClick);
}
COMPONENT(MapIconItem);

}  // namespace rovane
