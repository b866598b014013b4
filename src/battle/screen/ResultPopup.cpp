#include "battle/screen/ResultPopup.h"

#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "app/SoundManager.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/ArenaRace.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/popups/TalkingPopup.h"
#include "battle/scripting/triggers/ExplosionTrigger.h"
#include "battle/vehicles/VehicleUnit.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/MapCfg.h"
#include "data/config/VehicleCfg.h"
#include "data/config/WeaponCfg.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/MapData.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Model.h"
#include "engine/render/Theme.h"
#include "engine/scene/Scenes.h"
#include "engine/widgets/Label.h"
#include "net/ServerApiClient.h"
#include "profile/messages/BattleMessages.h"
#include "profile/rules/PlayerRules.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/show/ModelHolder.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(KeepBattleResult, &ResultPopup::KeepReply);

void ResultPopup::Create(bool isWin, int numCasualties, LoseType loseType) {
    DestroyPopup();
    TalkingPopup::DestroyPopup();
    const Ref<ResultPopup> popup = Open();
    if (!popup) return;
    popup->SetData(isWin, numCasualties, loseType);
    popup->PlaySound();
}

bool ResultPopup::KeepReply(const Shared<HTTPResponseEndBattle>& reply) {
    if (!instance) return false;
    instance->endBattleResponse = reply;
    instance->isRequestedEndBattle = true;
    return true;
}

static std::string GetRival() {
    const Ref<GameManager> battle = GameManager::Instance();
    return battle ? battle->GetObject().Get<ArenaRace>()->GetRival() : "";
}

/// In the words of the place, where it has some: nobody learns from "Lost".
static std::string InWordsOfPlace(const std::string& key) {
    for (const std::string& scene : Scenes::GetLoaded())
        if (const std::string own = key + "_" + scene; Texts::Has(own)) return L(own);
    return L(key);
}

/// A race names who was first.
static std::string GetReason(LoseType loseType) {
    const std::string rival = GetRival();
    if (loseType == LoseType::LOSE && !rival.empty()) return L("GUI_RivalFirst"_text, rival);
    return InWordsOfPlace("GUI_" + NameOf(loseType));
}

/// Whoever came with much less than the map's card wanted is told so: no other advice would have helped him.
static std::string GetShortage() {
    const Shared<const MapBattleData> order = BaseManager::Instance()->GetBattle();
    const Shared<MapCfg> map = order->mapData ? order->mapData->GetMapCfg() : nullptr;
    if (!map || order->playMode != EPlayMode::Default) return "";
    const PlayerRules::PowerBalance power =
        PlayerRules::WeighColumn(*map, order->mapData->IsMain ? order->currChapter : "");
    return power.own * 4 < power.wanted * 3 ? L("GUI_TooWeak"_text, power.own, power.wanted) : "";
}

/// Who beat the crews, and what helps against those: "Nobody left in your column" leaves him to guess, and so
/// does "The dynamo is broken".
static std::string GetLesson(LoseType loseType) {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->CostsPeople()) return "";
    const bool hasFailed = loseType == LoseType::FAILED_PROTECTION;
    const bool isBeaten = loseType == LoseType::WIPED_OUT || loseType == LoseType::LOSE;
    if (!isBeaten && !hasFailed) return "";
    if (const std::string shortage = GetShortage(); !shortage.empty()) return shortage;
    const std::string enemy = battle->GetWorstEnemy();
    const bool isCrowd = enemy == NameOf(ZombieType::Zombie);
    if ((isCrowd || enemy.empty()) && battle->HasLostMostOnTheMove()) return L("GUI_BrokenOnTheMove"_text);
    if (isCrowd && Scenes::Find<ExplosionTrigger>()) return L("GUI_DrumsLeft"_text);
    if (hasFailed) return InWordsOfPlace("GUI_Unguarded");
    return enemy.empty() ? "" : InWordsOfPlace("GUI_BeatenBy_" + enemy);
}

void ResultPopup::SetData(bool isWin, int numCasualties, LoseType loseType) {
    mStatusEndGame = isWin;
    grpWin->SetActive(isWin);
    grpLose->SetActive(!isWin);
    lblCasualties->text = std::to_string(numCasualties);
    if (numCasualties > 0) lblCasualties->color = Theme::GetColor("stop");
    lblResult->text = GetReason(loseType);
    lblLesson->text = GetLesson(loseType);
    ShowHomecomers();
    card->SetActive(false);
    Run(CoShow());
}

void ResultPopup::Celebrate() {
    const Ref<Column> column = Column::Instance();
    if (!column) return;
    for (const Ref<VehicleUnit>& vehicle : column->GetPlayerVehicles())
        ObjectPoolManager::SpawnTimed("FX1/Prefabs/FX_Victory"_template,
                                      vehicle->GetObject().GetPosition() + Vec3(0, 2, 0), {}, 3);
}

/// A victory is looked at before anything covers it; how a battle was lost has been seen by now.
Routine ResultPopup::CoShow() {
    if (mStatusEndGame) {
        Celebrate();
        co_await RealSeconds(1.2f);
    }
    card->SetActive(true);
    Run(CoReloadScene());
}

/// On the road below whoever stands at that place.
static void ShowShade(const Ref<Object>& place) {
    place->Get<Model>()->SetEnabled(true);
}

/// The first vehicle that is left, and as many people as there is room for.
void ResultPopup::ShowHomecomers() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle) return;
    const bool hasColumn = !battle->ListVehicleData.IsEmpty();
    wonDepot->SetActive(!hasColumn);
    loss->SetActive(hasColumn || mStatusEndGame);
    again->SetActive(!loss->IsActiveSelf());
    const bool allReturn = battle->isNewPvPMode;
    if (allReturn && !battle->ListPvPOps.IsEmpty())  // who has practised drives home
        btnOK->Get<Label>()->key = "GUI_ToTheArena"_text;
    int shown = 0;
    Shared<VehicleCfg> vehicle;
    for (const Shared<BattleVehicleData>& record : battle->ListVehicleData) {
        if (!record || (record->IsDied && !allReturn)) continue;
        if (!vehicle) vehicle = Single<GameConfig>().m_vehicleCfg.Find(record->VehicleName);
        for (const Shared<BattleSoliderData>& soldier : record->ListSoliders)
            if ((!soldier->IsDied || allReturn) && shown < wonPeople.Count())
                ShowPerson(wonPeople[shown++], soldier->WeaponName);
    }
    if (!vehicle) return;
    ShowModel(wonVehicle, "Prefabs/Vehicle/Models/", vehicle->CodeName, {.scale = vehicle->Scale});
    ShowShade(wonVehicle);
}

void ResultPopup::ShowPerson(const Ref<Object>& place, const std::string& weaponName) const {
    if (const Shared<WeaponCfg> weapon = Single<GameConfig>().m_weaponCfg.Find(weaponName))
        ShowModel(place, "Prefabs/Weapons/", weapon->Visual3DName);
    ShowShade(place);
}

void ResultPopup::PlaySound() {
    const Ref<BaseManager> app = BaseManager::Instance();
    const char* const sound = mStatusEndGame ? "Sound/GUI/GUI_BattleVictory" : "Sound/GUI/GUI_BattleLose";
    const Asset<AudioClip> tune = app->LoadSound(sound);
    app->StopMusic();  // two tunes at once, in two tempos
    if (SoundManager::instance) SoundManager::instance->FadeOut();
    mAudioSource->PlayOneShot(tune, app->GetSoundVolume());
    if (tune) Run(CoMusic(tune->length));
}

/// The music of the depot, which goes on when he is there: he may read for a minute.
Routine ResultPopup::CoMusic(float delay) {
    co_await RealSeconds(delay);
    BaseManager::Instance()->PlayMainThemeMusic();
}

/// Nobody taps the result away with the last tap of the battle.
Routine ResultPopup::CoReloadScene() {
    btnOK->SetActive(false);
    co_await RealSeconds(0.8f);
    btnOK->SetActive(true);
    ReloadMainScene();
}

void ResultPopup::ReloadMainScene() {
    isReloadedScene = Scenes::GetActive() == "Main";
    // A battle on trial leads to itself.
    if (isReloadedScene || LoadScenePopup::instance || BaseManager::Instance()->IsBattleScene()) return;
    const Ref<LoadScenePopup> loading = LoadScenePopup::LoadScene("Main", false, true);
    if (!loading) return;
    loading->GetObject().SetActive(false);
    loading->listSceneBeUnloaded = List<std::string>::Empty();
}

void ResultPopup::OnBackBtnClick() {
    if (btnOK->IsActive()) ClosePopup();
}

void ResultPopup::ClosePopup() {
    if (BaseManager::Instance()->IsBattleScene())
        LoadScenePopup::LoadScene(Scenes::GetActive(), true, true);
    else if (isRequestedEndBattle)
        ServerApiClient::Instance()->HandleEndBattleResult(endBattleResponse);
    else
        LeaveWithoutReply();
    Close();
    BaseManager::Instance()->PlayMainThemeMusic();  // nobody waits for the end of the tune any more
}

void ResultPopup::LeaveWithoutReply() {
    const Ref<LoadScenePopup> loading = LoadScenePopup::instance;
    if (!loading) {
        const Ref<BaseMapView> base = BaseMapView::Find();
        if (base && BaseManager::Instance()->GetPlayMode() == EPlayMode::MiniMission)
            return base->BackToBaseMap();
        return ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
    }
    loading->GetObject().SetActive(true);
    // The reply leads home. Where none is due the load does.
    loading->AutoDestroyWhenDone = !ServerApiClient::Instance()->IsWaiting();
    if (loading->AutoDestroyWhenDone) loading->AutoSetScreenWhenDone(GAME_SCREEN::BaseMapScreen);
}

void ResultPopup::Describe(Class<ResultPopup>& c) {
    c.Base<PopupBase>();
    FIELD(card).Needed();
    FIELD(grpWin).Needed();
    FIELD(grpLose).Needed();
    FIELD(wonVehicle).Needed();
    FIELD(wonPeople);
    FIELD(wonDepot).Needed();
    FIELD(loss).Needed();
    FIELD(again).Needed();
    FIELD(btnOK).Needed();
    FIELD(lblCasualties).Needed();
    FIELD(lblResult).Needed();
    FIELD(lblLesson).Needed();
    FIELD(mAudioSource).Needed();
    FIELD(mStatusEndGame).ReadOnly();
    FIELD(isRequestedEndBattle).ReadOnly();
    METHOD(ClosePopup);
}
COMPONENT(ResultPopup);

}  // namespace rovane
