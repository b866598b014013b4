/*
 * Finds an arena match and shows the player's vehicle, up to two opponents and the zombies. Create
 * sends the request and starts CoSearching, which looks each frame for the answer that
 * OnGotResponse stores, and brings the opponents in one by one. ReOpen skips the search and shows
 * a known match at once. Either way m_response must be set before the first opponent is shown,
 * because the zombie line-up is looked up by its map; GoBtnOnClick later hands the same match to
 * the formation screen.
 */
#include "rewards/arena/SearchPVPPopup.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/RankPVPCfg.h"
#include "data/config/VehicleCfg.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/PVPSeasonData.h"
#include "data/player/VehicleData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "rewards/arena/PVPItem.h"
#include "ui/ScreenManager.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/show/ModelHolder.h"
#include "ui/tools/SentText.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(ShowOpponent, &SearchPVPPopup::ReOpen);
ANSWERS(FoundOpponent, &SearchPVPPopup::OnGotResponse);

void SearchPVPPopup::Create() {
    const Ref<SearchPVPPopup> popup = Open();
    if (!popup) return;
    popup->SearchBtnOnClick();
    popup->Set();
}

void SearchPVPPopup::ReOpen(const Match& pvpResponse) {
    const Ref<SearchPVPPopup> popup = Open();
    if (!popup) return;
    popup->m_response = pvpResponse;
    popup->Set();
    const List<Shared<NewPvPBattleData>>& opponents = pvpResponse->ListOps;
    if (opponents.Count() > 0) popup->SetEnemy1Data(*opponents[0]);
    if (opponents.Count() > 1) popup->SetEnemy2Data(*opponents[1]);
    // Comes after the opponents, since SetEnemy1Data is what fills the list of zombies.
    popup->SetAllZombie();
}

void SearchPVPPopup::OnGotResponse(const Match& pvpResponse) {
    // A search that was given up may be answered here, too: whoever has been shown first stays.
    if (!instance || instance->gotResponseFindMatch) return;
    // Flag and match are set in the same call because CoSearching reads m_response without a null
    // check once its loop has ended.
    instance->gotResponseFindMatch = true;
    instance->m_response = pvpResponse;
}

// --- the search

void SearchPVPPopup::SearchBtnOnClick() {
    ServerApiClient::Instance()->FindMatchPvP();
    timeWait = 0;
    gotResponseFindMatch = false;
    Run(CoSearching());
}

/// The opponents come one after the other, also when the service has answered at once.
Routine SearchPVPPopup::CoSearching() {
    constexpr float FirstAfter = 3, SecondAfter = 5, Patience = 20, Beat = 0.45f;  // seconds
    lblSearching->alpha = 1;
    intervalGUI = Beat;
    // Runs until there is an answer and 5 seconds have passed. An answer after 1 second shows the
    // first opponent at about 3 and the second at about 5; one after 8 seconds shows both
    // together. The wait for the next frame is the loop's step, so each continue below still
    // passes through it.
    for (; !gotResponseFindMatch || timeWait < SecondAfter; co_await NextFrame()) {
        if (timeWait < Patience) timeWait += Time::Delta();
        // From 20 seconds on the text and the zombies stand still, but the loop goes on waiting,
        // and a late answer still ends it.
        if (timeWait >= Patience) continue;
        // Counts down between beats, so the seconds and the next zombie change about every 0.45
        // seconds and not on each frame.
        if (intervalGUI <= 0) {
            intervalGUI = Beat;
            lblSearching->text = L("Searching {0}s...", int(timeWait));
            SetZombie();
        } else {
            intervalGUI -= Time::Delta();
        }
        if (timeWait < FirstAfter || setFirstEnemy || !m_response || m_response->ListOps.IsEmpty()) continue;
        SetEnemy1Data(*m_response->ListOps[0]);
        setFirstEnemy = true;
    }
    lblSearching->alpha = 0;
    // A match without opponents closes the popup; the lines below rely on there being at least
    // one.
    if (m_response->ListOps.IsEmpty()) co_return Close();
    if (!setFirstEnemy) SetEnemy1Data(*m_response->ListOps[0]);  // the answer came late
    if (m_response->ListOps.Count() > 1) SetEnemy2Data(*m_response->ListOps[1]);
    while (!ListZombie.IsEmpty()) SetZombie();
}

// --- who drives

static std::string GetRankName(int rank) {
    const Shared<RankPVPCfg> cfg = Single<GameConfig>().GetPvPRankConfig(rank);
    return cfg ? cfg->RankName : "";
}

static void ShowVehicle(const Ref<Object>& root, const std::string& name) {
    // A vehicle that is not in the table is shown as this model at scale 1. ShowModel is given the
    // same name as its fallback.
    const std::string fallback = "ATV_B1";
    const Shared<VehicleCfg> cfg = Single<GameConfig>().m_vehicleCfg.Find(name);
    ShowModel(root, "Prefabs/Vehicle/Models/", cfg ? cfg->CodeName : fallback,
              {.fallback = fallback, .scale = cfg ? cfg->Scale : 1});
}

void SearchPVPPopup::Set() {
    UserInfo& user = User();
    MyItem->GetObject().SetActive(true);
    const UserInfo::Column column = user.GetDefaultFormation();
    // The first vehicle of the default formation stands for the player. With an empty formation,
    // or an ID not found in his list, no model is shown here.
    const Shared<VehicleData> vehicle =
        column.IsEmpty() ? nullptr : FindById(&VehicleData::ID, column[0]->VehicleID, user.ListVehicle);
    if (vehicle) ShowVehicle(ItemRootModel1, vehicle->Name);
    MyItem->Set(GetRankName(user.pvpSeasonData ? user.pvpSeasonData->CurrrentRank : 0),
                user.Gamer->DisplayName);
}

void SearchPVPPopup::SetEnemy1Data(const NewPvPBattleData& data) {
    // The line-up depends on the map alone, so it is fetched with the first opponent and not again
    // with the second.
    ListZombie = GameConfig::GetPvPBotZombieLineup(m_response->MapName);
    ShowOpponent(data, {Enemy1ITem, ItemRootModel2, &lblwaiting1->GetObject()});
}

void SearchPVPPopup::SetEnemy2Data(const NewPvPBattleData& data) {
    ShowOpponent(data, {Enemy2ITem, ItemRootModel3, &lblwaiting2->GetObject()});
}

void SearchPVPPopup::ShowOpponent(const NewPvPBattleData& data, const Opponent& place) {
    place.item->GetObject().SetActive(true);
    if (!data.DoiHinh.IsEmpty()) ShowVehicle(place.model, data.DoiHinh[0]->VehicleName);
    place.item->Set(GetRankName(data.Rank), GetSentText(data.PlayerName));
    place.waiting->SetActive(false);
    // The first opponent is enough to swap Cancel for Go; the player need not wait for the second.
    BtnGo->SetActive(true);
    BtnCancel->SetActive(false);
}

// --- the zombies of the arena

void SearchPVPPopup::ShowZombie(int group, const std::string& kind) {
    // Groups are numbered from 1, so group 1 is index 0; callers must keep to 1 to 4.
    const Ref<Object> groups[] = {ZombieIcon1, ZombieIcon2, ZombieIcon3, ZombieIcon4};
    for (const Ref<Object>& icon : groups[group - 1]->Children())
        icon->Get<Sprite>()->spriteName = kind + "_small";
}

// Takes one zombie off the list per call, which is what ends the closing loop of CoSearching. A
// count outside 1 to 4 uses up an entry without drawing it.
void SearchPVPPopup::SetZombie() {
    if (ListZombie.IsEmpty()) return;
    if (setZombieCount >= 1 && setZombieCount <= 4) ShowZombie(setZombieCount, ListZombie.First());
    ListZombie.RemoveAt(0);
    ++setZombieCount;
}

void SearchPVPPopup::SetAllZombie() {
    // Group 4 reads index 3, so nothing is drawn with fewer than four entries.
    if (ListZombie.Count() > 3)
        for (int group = 1; group <= 4; ++group) ShowZombie(group, ListZombie[group - 1]);
    // Marks the match as found: closing now asks first, and a later search answer is ignored by
    // OnGotResponse.
    gotResponseFindMatch = true;
}

// --- buttons

void SearchPVPPopup::GoBtnOnClick() {
    const Ref<GameScreen> loaded = ScreenManager::getScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    const Ref<CustomizeDoiHinhScreen> column = ScreenManager::Find<CustomizeDoiHinhScreen>();
    // If the formation screen cannot be had, the popup stays open with its match. Otherwise that
    // screen is given its mode and match before it is switched to.
    if (!loaded || !column) return;
    column->SetInfo(LoaiDoiHinh::Default, EViewMode::Weapon);
    column->IsOpenFromBaseMap = false;
    column->SetMapPVPCfg(m_response);
    ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
    Close();
}

void SearchPVPPopup::OnCloseClick() {
    // Before an answer there is no match to give up, so the popup closes without asking.
    if (!gotResponseFindMatch) return Close();
    if (question) return;  // the back key is for both of them, and says no
    question = YesNoPopup::Create(
        {.message = L("GUI_PVPAbaddonMsg"_text), .yesAction = {this, [this] { Abaddon(); }}});
}

void SearchPVPPopup::Describe(Class<SearchPVPPopup>& c) {
    c.Base<PopupBase>();
    FIELD(ItemRootModel1).Needed();
    FIELD(ItemRootModel2).Needed();
    FIELD(ItemRootModel3).Needed();
    FIELD(BtnCancel).Needed();
    FIELD(BtnGo).Needed();
    FIELD(ZombieIcon1).Needed();
    FIELD(ZombieIcon2).Needed();
    FIELD(ZombieIcon3).Needed();
    FIELD(ZombieIcon4).Needed();
    FIELD(lblSearching).Needed();
    FIELD(lblwaiting1).Needed();
    FIELD(lblwaiting2).Needed();
    FIELD(MyItem).Needed();
    FIELD(Enemy1ITem).Needed();
    FIELD(Enemy2ITem).Needed();
    FIELD(setFirstEnemy).ReadOnly();
    FIELD(timeWait).ReadOnly();
    METHOD(SearchBtnOnClick);
    METHOD(GoBtnOnClick);
    METHOD(CancelBtnClick);
    METHOD(OnItemClick);
    METHOD(OnCloseClick);
}
COMPONENT(SearchPVPPopup);

}  // namespace rovane
