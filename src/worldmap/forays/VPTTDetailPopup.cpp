/*
 * Tells the player where a material can be found: in the runs for parts, in scavenging, or
 * elsewhere. SetGUI searches the chapter configs for the first chapter in which each way brings
 * the material, and ShowWay turns that number into an open, closed or hidden sign. The lock text
 * written there is also the state that the click handlers read: words in it mean closed. Two
 * static lookups find a farm map or a scavenging site that has not run out yet.
 */
#include "worldmap/forays/VPTTDetailPopup.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/CropScavengeConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/ListUserChapter.h"
#include "data/player/MapData.h"
#include "data/player/MapScavengeData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/ItemAvatar.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/views/MapView.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(ShowItemSources, [](const std::string& item) { return bool(VPTTDetailPopup::Create(item)); });

static int GetChapterIndex() {
    const Shared<ChapterData> chapter = User().GetCurrentChapter();
    return chapter ? chapter->Idx : 0;
}

Ref<VPTTDetailPopup> VPTTDetailPopup::Create(const std::string& vpName) {
    const Ref<VPTTDetailPopup> popup = Open();
    if (popup) popup->SetGUI(vpName);
    return popup;
}

void ShowWay(const Ref<Widget>& sign, const Ref<Widget>& go, const Ref<Label>& lock, int chapter) {
    constexpr Color Open{1, 1, 1, 1}, Closed{0.5f, 0.5f, 0.5f, 1};
    sign->GetObject().SetActive(chapter > 0);
    // The player's index counts from 0 and chapter from 1. For chapter 3, index 1 is below 2, so
    // the way is closed; index 2 opens it.
    const bool isClosed = GetChapterIndex() < chapter - 1;
    sign->color = isClosed ? Closed : Open;
    go->alpha = isClosed ? 0 : 1;
    // The click handlers take an empty text as open, so a closed way must have words here.
    lock->text = isClosed ? L("GUI_ChapterUnlockFeature"_text, chapter) : "";
}

/// From which chapter on a way brings something, if it opens with this one; 0: it never does.
static int FindChapter(int opens, const auto& brings) {
    const Dict<Shared<ChapterCfg>>& chapters = Single<GameConfig>().m_Chapter;
    // Chapters count from 1 but At counts from 0, so opens must be at least 1. With opens 2 and 5
    // chapters, entries 1 to 4 are tried in order and the first match wins; if opens is past the
    // last chapter, the result is 0 at once.
    for (int chapter = opens; chapter <= chapters.Count(); ++chapter)
        if (brings(chapters.At(chapter - 1).key)) return chapter;
    return 0;
}

void VPTTDetailPopup::SetGUI(const std::string& vpName) {
    constexpr int ScavengeUnlockChapter = 2;
    const int foray = FindChapter(GameConfig::GetPvPUnlockChapter(), [&](const std::string& chapter) {
        const auto goods = Single<GameConfig>().OtherCfg->PTFarm2Count.Find(chapter);
        return std::ranges::any_of(goods, [&](const auto& each) { return each->Name == vpName; });
    });
    const int scavenging = FindChapter(ScavengeUnlockChapter, [&](const std::string& chapter) {
        const Shared<ScavengeCfg> site = Single<GameConfig>().m_ScrapScavengeCfg.Find(chapter);
        // A chapter without a scavenging entry counts as one that does not bring the material.
        return site && site->ListVatPham.Contains(vpName);
    });
    avatar->SetVPTT(vpName, 0, false);
    lblName->text = GameConfig::GetDisplayName(vpName);
    lblUse->text = GameConfig::GetDescription(vpName);
    ShowWay(btnPVP, goPVP, lblLockPVP, foray);
    ShowWay(scavenge, goScavenge, lblLockScavenge, scavenging);
    // Neither search gives a negative number, so the sum is 0 only when both found nothing: 3 + 0
    // keeps this hidden.
    Elsewhere->SetActive(foray + scavenging == 0);
}

void VPTTDetailPopup::GoToMap() {
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    PopupManager::Instance()->CloseAllPopups();  // whatever showed the material, too
}

void VPTTDetailPopup::OnPartForayClick() {
    // A closed way answers with the same words that its sign shows.
    if (!lblLockPVP->text.empty()) return MessagePopup::Create(lblLockPVP->text);
    GoToMap();
}

void VPTTDetailPopup::OnScavengeClick() {
    if (!lblLockScavenge->text.empty()) return MessagePopup::Create(lblLockScavenge->text);
    GoToMap();
    // GoToMap has closed the popups, this one included, so nothing below it uses a member. The
    // list opens at the player's current chapter, not at the one found for the material.
    if (const Ref<MapView> map = MapView::Find()) map->InitListScene(GetChapterIndex(), "Scavenge", false);
}

Shared<MapData> VPTTDetailPopup::GetOneFarmMap() {
    const Shared<ListUserChapter>& campaign = User().listChapter;
    if (!campaign) return nullptr;
    // The first match in list order is returned, not the one that lasts longest. Time is the
    // server's, as in GetScavengeData.
    for (const Shared<MapData>& map : campaign->listMaps)
        if (map->IsFarm && map->TimeRemove > ServerNow()) return map;
    return nullptr;
}

Shared<MapScavengeData> VPTTDetailPopup::GetScavengeData() {
    const Shared<ListUserChapter>& campaign = User().listChapter;
    if (!campaign) return nullptr;
    for (const Shared<MapScavengeData>& site : campaign->listMapScavenge)
        if (site->RemoveTime > ServerNow()) return site;
    return nullptr;
}

void VPTTDetailPopup::Describe(Class<VPTTDetailPopup>& c) {
    // Everything is marked as needed because SetGUI and ShowWay use these widgets without null
    // checks.
    c.Base<PopupBase>();
    FIELD(avatar).Needed();
    FIELD(lblName).Needed();
    FIELD(lblUse).Needed();
    FIELD(btnPVP).Needed();
    FIELD(goPVP).Needed();
    FIELD(lblLockPVP).Needed();
    FIELD(scavenge).Needed();
    FIELD(goScavenge).Needed();
    FIELD(lblLockScavenge).Needed();
    FIELD(Elsewhere).Needed();
    METHOD(OnPartForayClick);
    METHOD(OnScavengeClick);
}
COMPONENT(VPTTDetailPopup);

}  // namespace rovane
