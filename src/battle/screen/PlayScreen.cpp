/*
 * Passes what happens in a battle on to the parts of its screen: goal panels, vehicle bar, signs,
 * floating texts and messages. OnActive sets the screen up, OnStartGame ties it to the current
 * battle, ShowResult covers it and OnDeactive empties it. Floating things come from pools and live
 * under HudPanel or IndicatorPanel, which Clear empties between battles. A goal goes to the panel
 * of its kind, and battle events reach just those panels that are active.
 */
#include "battle/screen/PlayScreen.h"

#include <algorithm>

#include "app/ScreenSound.h"
#include "app/pools/ObjectPoolManager.h"
#include "battle/control/GameManager.h"
#include "battle/screen/IndicatorGUIItem.h"
#include "battle/screen/MissionMessageContainer.h"
#include "battle/screen/PauseBattlePopup.h"
#include "battle/screen/PoolEffectAddResourceItem.h"
#include "battle/screen/PoolTextItem.h"
#include "battle/screen/ResultPopup.h"
#include "battle/screen/SelectVehiclePlay.h"
#include "battle/screen/TouchFiringMode.h"
#include "battle/screen/UnitHealthProgressBar.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/PhanThuong.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "ui/ScreenManager.h"

namespace rovane {

// --- From the first shot to the result

void PlayScreen::OnActive() {
    BattleScreen::OnActive();
    ScreenManager::ShowGadgets(ScreenManager::NoGadgets);
    SetGUI();
}

void PlayScreen::SetGUI() {
    constexpr int Texts = 20, Signs = 5;
    Controls->SetActive(true);
    IndicatorPanel->SetActive(true);
    TouchFiringGrp->ClearWeapons();
    ShowTouchFiringMode(false);
    // Makes copies ahead of need, so that the first shots do not have to wait for them.
    ObjectPoolManager::Prewarm(poolText, Texts);
    for (const Ref<Object>& original : {poolIndicator, poolSpawnIndicator, poolEffectAddResource})
        ObjectPoolManager::Prewarm(original, Signs);
    PanelDebug->SetActive(false);
    HideGameMessage();
    DisableAllMission();
}

void PlayScreen::OnDeactive() {
    // Must come before Clear, which leaves the goals and deactivates their panels: Hide would then
    // return early and no goal would hear of its end.
    HideMissionMessage(EMissionEndType::End);
    Clear();
}

/// The next battle has pools of its own; what this one's have lent must not stay.
void PlayScreen::Clear() {
    DisableAllMission();
    // GetMissionPanels leaves this one out, so DisableAllMission has not reached it.
    MMContainerBringAllVehicle->Clear();
    refusal->GetObject().SetActive(false);
    for (const Ref<Object>& panel : {HudPanel, IndicatorPanel})
        for (const Ref<Object>& item : std::vector<Ref<Object>>(panel->Children())) Destroy(item);
}

void PlayScreen::OnStartGame() {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle) return;
    // Both tests matter: the remembered battle is gone and another has taken its place. A second
    // call for the same battle keeps the screen as it is.
    if (shownBattle.IsGone() && shownBattle != battle) {  // played again: the screen has not changed
        Clear();
        SetGUI();
    }
    shownBattle = battle;
    const List<Shared<BattleVehicleData>>& column = battle->ListVehicleData;
    ShowVehicleButtons(!column.IsEmpty());
    // With no vehicles the bar is hidden and keeps what it had.
    if (!column.IsEmpty()) SelectVehicle->Set(column);
}

void PlayScreen::ShowResult(bool isWin, int casualties, LoseType loseType) {
    Controls->SetActive(false);  // behind the result the home base appears
    IndicatorPanel->SetActive(false);
    ShowTouchFiringMode(false);
    ResultPopup::Create(isWin, casualties, loseType);
}

void PlayScreen::OnPauseBattleClick() {
    const Ref<GameManager> battle = GameManager::Instance();
    // Once the battle is over the button does nothing, so no pause can get between it and the
    // result.
    if (battle && !battle->IsGameOver()) PauseBattlePopup::Create();
}

// --- Over the fight

void PlayScreen::AddPoolText(const std::string& text, const Ref<Object>& over, Color color,
                             EPoolTextSize size, Vec3 direction, int fontSize, float) {
    const Ref<GameManager> battle = GameManager::Instance();
    if (!over || !battle || !battle->cam3D) return;
    const Vec3 seen = battle->cam3D->ToViewport(over->GetPosition());
    // The viewport runs from 0 to 1 on both axes, so a unit at x = 1.2 is off the right side and
    // gets no text.
    if (seen.x <= 0 || seen.x >= 1 || seen.y <= 0 || seen.y >= 1) return;
    // A point behind a perspective camera can still fall between 0 and 1, so its depth is tested
    // too; an orthographic one, with a size above 0, is spared this.
    if (battle->cam3D->orthographicSize <= 0 && seen.z <= 0) return;
    const PoolTextLook look{text, color, size, direction, fontSize};
    // A text that does not move is no number: it is neither merged nor counted.
    const bool isNumber = direction != Vec3(0);
    // True means the number is dealt with, either shown by an older text or dropped.
    if (isNumber && TakePlaceOfLast(look, over)) return;
    const Ref<Object> item = ObjectPoolManager::Spawn(poolText, Vec3(0), {}, HudPanel);
    const Ref<PoolTextItem> label = item->Get<PoolTextItem>();
    label->Set(look, over);
    if (isNumber) numbers.push_back(label);
}

/// One number of a size over each unit, and small ones only while there are few: they must not bury the
/// fight.
bool PlayScreen::TakePlaceOfLast(const PoolTextLook& look, const Ref<Object>& over) {
    constexpr std::size_t Few = 10;
    // Texts that have gone back to the pool must leave first, or they would count towards the
    // limit.
    std::erase_if(numbers, [](const Ref<PoolTextItem>& one) { return !one || !one->IsActiveAndEnabled(); });
    for (const Ref<PoolTextItem>& one : numbers) {
        if (!one->Shows(look.size, over)) continue;
        one->Replace(look);
        return true;
    }
    // Reached when this unit shows no number of this size. With ten numbers of whatever size in
    // the list a small one is dropped, while a larger one still appears.
    return look.size == EPoolTextSize::Small && numbers.size() >= Few;
}

Ref<Object> PlayScreen::CreateHealthBar(const Ref<UnitHealth>& health) {
    const Ref<UnitHealthProgressBar> bar =
        UnitHealthProgressBar::CreatProgressBar(health, healthBar, HudPanel);
    return bar ? Ref<Object>(&bar->GetObject()) : nullptr;
}

void PlayScreen::SpawnEffectAddResource(const Ref<Object>& over, int value, LoaiPhanThuong kind,
                                        const std::string& itemName) {
    if (!over) return;
    const Ref<Object> item = ObjectPoolManager::Spawn(poolEffectAddResource, Vec3(0), {}, HudPanel);
    item->Get<PoolEffectAddResourceItem>()->Set(over, value, kind, itemName);
}

void PlayScreen::OnZombieHaveResources(const Ref<Object>& zombie, int food) {
    SpawnEffectAddResource(zombie, food, LoaiPhanThuong::Food, "");
}

void PlayScreen::OnFarm2ShowResource(const Ref<Object>& place, const Shared<PhanThuong>& goods, int count) {
    SpawnEffectAddResource(place, count, goods->Loai, goods->Name);
}

/// Above the finger, whole on the screen, between what is shouted and the vehicles' buttons.
void PlayScreen::ShowRefusal(const std::string& reason, Vec3 place) {
    constexpr float Above = 90, Margin = 40, Top = 255, Bottom = 215;
    const Ref<GameManager> battle = GameManager::Instance();
    if (!battle || !battle->cam3D) return;
    const Vec2 canvas = Screen::GetCanvasSize();
    // From viewport to canvas units about the middle: on a canvas of 1280 by 720, (0.95, 0.9)
    // becomes (576, 288).
    const Vec2 at = (Vec2(battle->cam3D->ToViewport(place)) - Vec2(0.5f)) * canvas;
    Object& sign = refusal->GetObject();
    sign.SetActive(false);  // it begins anew
    refusal->text = reason;
    // Measured after the text is set, as the width depends on it. A label 400 wide on a canvas of
    // 1280 gives 440 - 40 = 400, so x = 576 is drawn in to 400. A label too wide gives 0 and stays
    // in the middle.
    const float room = std::max((canvas.x - refusal->GetSize().x) / 2 - Margin, 0.0f);
    // On a height of 720 the range is -145 to 105, so 288 + 90 = 378 comes down to 105. The canvas
    // must be at least 470 high, or the lower bound would pass the upper.
    const float y = std::clamp(at.y + Above, Bottom - canvas.y / 2, canvas.y / 2 - Top);
    sign.SetLocalPosition({std::clamp(at.x, -room, room), y, 0});
    sign.SetActive(true);
    SelectVehicle->Beckon();
}

void PlayScreen::ShowGameMessage(const std::string& text, float seconds) {
    ScreenSound::Play("GUI_Goal"_sound);
    Object& message = lblGameMessage->GetObject();
    message.SetActive(true);
    lblGameMessage->alpha = 1;
    lblGameMessage->text = Texts::Has(text) ? L(text) : text;  // scenes hand over keys
    // The former shout would otherwise run out during this one and hide it too early.
    shouting.Stop();
    shouting = Run(Shout(seconds));
    const Ref<TweenScale> tween = message.Get<TweenScale>();
    if (!tween) return;
    // The tween is stretched to last as long as the message stands.
    tween->duration = seconds;
    tween->SetEnabled(true);
    tween->PlayForward();
    tween->ResetToBeginning();
}

void PlayScreen::HideGameMessage() {
    shouting.Stop();
    // Also brings the goals back when a shout is cut short, as SetGUI may do; otherwise they would
    // stay invisible.
    ShowGoals(true);
    lblGameMessage->GetObject().SetActive(false);
}

/// One thing speaks at a time: a goal, or its "Done!", waits until the shout has been read.
Routine PlayScreen::Shout(float seconds) {
    ShowGoals(false);
    co_await Seconds(seconds);
    HideGameMessage();
}

void PlayScreen::ShowGoals(bool areShown) const {
    // Changes the alpha alone: the panels stay active, so their goals go on counting behind the
    // shout.
    for (const Ref<Widget>& root : goalRoots) root->alpha = areShown ? 1 : 0;
}

Ref<Object> PlayScreen::CreateSpawnIndicator(const Ref<Object>& place, bool showsDistance, float seconds) {
    const Ref<Object> sign = ObjectPoolManager::Spawn(poolSpawnIndicator, Vec3(0), {}, IndicatorPanel);
    sign->Get<IndicatorGUIItem>()->SetSpawnerIndicator(place, showsDistance, seconds);
    return sign;
}

Ref<Object> PlayScreen::ShowIndicator(const IndicatorLook& look, const Ref<Object>& place) {
    const Ref<Object> sign = ObjectPoolManager::Spawn(poolIndicator, Vec3(0), {}, IndicatorPanel);
    sign->Get<IndicatorGUIItem>()->Set(look, place);
    return sign;
}

void PlayScreen::HideIndicator(const Ref<Object>& indicator) {
    // Signs of both kinds are lent by pools, so they are given back and not destroyed.
    ObjectPoolManager::Despawn(indicator);
}

std::optional<Vec3> PlayScreen::FindMarkedPlace(Vec2 pixel) const {
    for (const Ref<IndicatorGUIItem>& sign : IndicatorPanel->GetAllInChildren<IndicatorGUIItem>())
        if (sign->StandsAt(pixel)) return sign->GetPlace();
    return {};
}

// --- Who lives and dies

void PlayScreen::SetZombieCount(int zombies, int allies) {
    zombieLabel->text = std::to_string(zombies);
    allyLabel->text = std::to_string(allies);
    allyLabel->GetObject().SetActive(allies > 0);
    // The label for allies comes and goes, so the row has to be laid out again.
    if (const Ref<Grid> counts = allyLabel->GetObject().GetInParents<Grid>()) counts->isRepositionDue = true;
    NumZombieLabel->text = Format("Z: {0} - A: {1}", zombies, allies);
}

void PlayScreen::OnZombieSpawn(int) {
    // Clear deactivates a panel, so this test spares those that have no part in the current goal.
    if (MMContainerKillAllZomBie->IsActiveAndEnabled()) MMContainerKillAllZomBie->OnNewZombie();
}

void PlayScreen::OnZombieDie(int zombies, const Ref<ZombieBase>& zombie) {
    for (const Ref<MissionMessageContainer>& panel : {MMContainerKillZombie, MMContainerKillAllZomBie})
        if (panel->IsActiveAndEnabled()) panel->OnZombieDie(zombies, zombie);
}

void PlayScreen::OnSoldierDie() {
    if (MMContainerProtect->IsActiveAndEnabled()) MMContainerProtect->OnSoldierDie();
}

void PlayScreen::OnCrewChange(const std::string& vehicleId, int living) {
    SelectVehicle->OnSoldierDied(vehicleId, living);
}

void PlayScreen::OnVehicleDie(int vehiclesLost, const std::string& vehicleId) {
    for (const Ref<MissionMessageContainer>& panel :
         {MMContainerProtect, MMContainerBringAllVehicle, MMContainerRepair})
        if (panel->IsActiveAndEnabled()) panel->OnVehicleDie(vehiclesLost);
    // The bar hears of the loss whatever the goal is.
    SelectVehicle->OnVehicleDied(vehicleId);
}

// --- The vehicle bar

void PlayScreen::LockVehicle(const std::string& vehicleId) {
    SelectVehicle->LockVehicle(vehicleId);
}

void PlayScreen::UnLockVehicle(const std::string& vehicleId) {
    SelectVehicle->UnLockVehicle(vehicleId);
}

void PlayScreen::HideVehicle(const std::string& vehicleId) {
    SelectVehicle->OnVehicleHide(vehicleId, true);
}

void PlayScreen::UnHideVehicle(const std::string& vehicleId) {
    SelectVehicle->OnVehicleHide(vehicleId, false);
}

void PlayScreen::OnVehicleRepair(const std::string& vehicleId, bool isRepairing) {
    SelectVehicle->OnVehicleRepair(vehicleId, isRepairing);
}

void PlayScreen::On3DVehicleSelectedToGUI(const std::string& vehicleId, bool isBuilder) {
    refusal->GetObject().SetActive(false);  // it spoke of another choice
    SelectVehicle->On3DVehicleSelectedToGUI(vehicleId, isBuilder);
}

void PlayScreen::On3DSelectAllVehicle(const List<Ref<VehicleUnit>>& vehicles) {
    refusal->GetObject().SetActive(false);
    SelectVehicle->On3DSelectAllVehicle(vehicles);
}

void PlayScreen::ShowVehicleButtons(bool isShown) {
    SelectVehicle->GetObject().SetActive(isShown);
}

bool PlayScreen::AreVehicleButtonsShown() const {
    // Asks for its own switch, the one ShowVehicleButtons sets, and not whether its parents are
    // shown.
    return SelectVehicle->GetObject().IsActiveSelf();
}

void PlayScreen::ShowTouchFiringMode(bool isShown) {
    TouchFiringGrp->GetObject().SetActive(isShown);
}

void PlayScreen::AddUserWeapon(const Ref<ManualWeaponAim>& weapon) {
    TouchFiringGrp->AddUserWeapon(weapon);
}

// --- Goals

const Ref<MissionMessageContainer>& PlayScreen::PanelOf(EMissionMessageType type) const {
    switch (type) {
        case EMissionMessageType::Time: return MMContainerTime;
        case EMissionMessageType::UnitHealth: return MMContainerUHealth;
        case EMissionMessageType::Message: return MMContainerMessage;
        case EMissionMessageType::RepairVehicle: return MMContainerRepair;
        case EMissionMessageType::BringAllVehicle: return MMContainerBringAllVehicle;
        case EMissionMessageType::KillZombie: return MMContainerKillZombie;
        case EMissionMessageType::KillAllZombie: return MMContainerKillAllZomBie;
        case EMissionMessageType::ProtectVehicle: return MMContainerProtect;
    }
    // For a value outside the enumerators: the plain message panel takes it.
    return MMContainerMessage;
}

/// All but the one that brings vehicles home, which stays beside the next goal.
List<Ref<MissionMessageContainer>> PlayScreen::GetMissionPanels() const {
    return {MMContainerKillAllZomBie, MMContainerKillZombie, MMContainerMessage, MMContainerProtect,
            MMContainerRepair,        MMContainerTime,       MMContainerUHealth};
}

void PlayScreen::ShowMissionMessage(const Ref<MissionMessageHelper>& mission) {
    const Ref<MissionMessageContainer>& panel = PanelOf(mission->MissionMessageType);
    for (const Ref<MissionMessageContainer>& other : GetMissionPanels())
        if (other != panel) other->Clear();
    // Has to be active before the goal arrives: one that has ended already calls Hide at once, and
    // Hide ignores an inactive panel.
    panel->GetObject().SetActive(true);
    panel->ShowMissionMessage(mission);
}

void PlayScreen::RefreshMissionMessage(const Ref<MissionMessageHelper>& mission) {
    PanelOf(mission->MissionMessageType)->RefreshMissionMessage();
}

void PlayScreen::HideMissionMessage(EMissionEndType end) {
    for (const Ref<MissionMessageContainer>& panel : GetMissionPanels()) panel->Hide(end);
    // Added by hand, as the list leaves it out: here every goal ends.
    MMContainerBringAllVehicle->Hide(end);
}

void PlayScreen::DisableAllMission() {
    for (const Ref<MissionMessageContainer>& panel : GetMissionPanels()) panel->Clear();
}

void PlayScreen::Describe(Class<PlayScreen>& c) {
    c.Base<GameScreen>();
    FIELD(HudPanel).Needed();
    FIELD(Controls).Needed();
    FIELD(IndicatorPanel).Needed();
    FIELD(SelectVehicle).Needed();
    FIELD(TouchFiringGrp).Needed();
    FIELD(MMContainerMessage).Needed();
    FIELD(MMContainerUHealth).Needed();
    FIELD(MMContainerTime).Needed();
    FIELD(MMContainerRepair).Needed();
    FIELD(MMContainerProtect).Needed();
    FIELD(MMContainerBringAllVehicle).Needed();
    FIELD(MMContainerKillZombie).Needed();
    FIELD(MMContainerKillAllZomBie).Needed();
    FIELD(poolText).Needed();
    FIELD(poolIndicator).Needed();
    FIELD(poolSpawnIndicator).Needed();
    FIELD(poolEffectAddResource).Needed();
    FIELD(healthBar).Needed();
    FIELD(zombieLabel).Needed();
    FIELD(allyLabel).Needed();
    FIELD(NumZombieLabel).Needed();
    FIELD(PanelDebug).Needed();
    // May be empty: ShowGoals then has nothing to dim. The parts marked as needed are used without
    // a test.
    FIELD(goalRoots);
    FIELD(refusal).Needed();
    FIELD(lblGameMessage).Needed();
    METHOD(OnPauseBattleClick);
    METHOD(ShowVehicleButtons);
}
COMPONENT(PlayScreen);

}  // namespace rovane
