/*
 * Keeps the battle's tallies as units join, get hurt and die, and turns a decisive event into one
 * ending. Deaths update the counters first, then tell the mission goals and the screen, and may
 * lead to LoseGame. Most endings go through End, whose routine settles the result at once, waits,
 * and then either continues the script or sends the report. WinGame takes a quieter path without a
 * report. isGameOver guards both, so one ending runs per battle until StartGame clears it.
 */
#include <algorithm>

#include "app/BaseManager.h"
#include "battle/BattleScreen.h"
#include "battle/control/ArenaRace.h"
#include "battle/control/Column.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/popups/LoadNextCutScenePopup.h"
#include "battle/popups/TalkingPopup.h"
#include "battle/scripting/mission/MissionGoal.h"
#include "battle/scripting/mission/MissionMessageHelper.h"
#include "battle/units/UnitHealth.h"
#include "battle/units/soldiers/SoliderBase.h"
#include "battle/vehicles/VehicleControl.h"
#include "battle/vehicles/VehicleUnit.h"
#include "battle/zombies/ZombieBase.h"
#include "core/ChanceRoll.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Random.h"
#include "data/player/BattleVehicleData.h"
#include "data/player/GamerData.h"
#include "engine/services/Analytics.h"
#include "engine/services/Device.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/tools/TimeManager.h"

// Who dies, what that means for the battle, and how it ends.
namespace rovane {

// --- newcomers and deaths

void GameManager::OnUnitJoined(const UnitBase& unit) {
    // Settle sets the living counts to zero, and a late arrival would raise them again.
    if (isGameOver) return;  // nobody is counted any more
    if (unit.IsZombie()) {
        ++zombieCount;
        MissionMessageHelper::TellGoals([](MissionGoal& goal) { goal.OnNewZombie(); });
        if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnZombieSpawn(zombieCount);
    } else if (unit.IsAllied()) {
        ++alliedCount;
    } else {
        return;
    }
    ShowCounts();
}

void GameManager::ShowCounts() const {
    if (const Ref<BattleScreen> screen = BattleScreen::Find())
        screen->SetZombieCount(zombieCount, alliedCount);
}

void GameManager::OnSoldierDied() {
    ++soldierDeaths;
    MissionMessageHelper::TellGoals([](MissionGoal& goal) { goal.OnSoldierDie(); });
    const Ref<BattleScreen> screen = BattleScreen::Find();
    if (screen && ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen)
        screen->OnSoldierDie();
    // Nobody dies in the tutorial: it begins anew.
    if (Scenes::GetActive().starts_with("C1L0")) LoseGame();
}

// Adds up damage by kind of zombie for GetWorstEnemy. Harm from anything but a zombie, and harm to
// allies of the level, is left out.
void GameManager::OnPersonHurt(const UnitBase& person, const Ref<UnitBase>& attacker, float damage) {
    const auto* const enemy = dynamic_cast<const ZombieBase*>(attacker.Get());
    if (enemy && !person.IsAllied()) harmDone[enemy->ZombieType] += damage;
}

// Books the loss of a crew along with its vehicle: whatever HP each living member still has is
// credited to the attacker as harm. The dead are passed over, so this has to run before the crew
// is marked dead. With 40 and 25 HP left, a zombie attacker's kind gains 65.
void GameManager::OnVehicleBroken(const VehicleUnit& vehicle, const Ref<UnitBase>& attacker) {
    if (!Column::IsPlayerVehicle(vehicle)) return;
    for (const Ref<SoliderBase>& soldier : vehicle.listSoliders) {
        if (!soldier || soldier->IsDead() || !soldier->unitHealth) continue;
        OnPersonHurt(*soldier, attacker, soldier->unitHealth->HP);
        // Counts people, not vehicles, and does so whoever the attacker was: three living crew in
        // one moving vehicle add 3.
        if (vehicle.vehicleControl && vehicle.vehicleControl->IsUnderway()) ++lostOnTheMove;
    }
}

std::string GameManager::GetWorstEnemy() const {
    if (harmDone.empty()) return "";
    const auto getHarm = &std::map<ZombieType, float>::value_type::second;
    // The map is ordered by kind and max_element returns the first of equals, so a tie goes to the
    // kind with the lower value.
    return NameOf(std::ranges::max_element(harmDone, {}, getHarm)->first);
}

void GameManager::OnAllyDied() {
    alliedCount = std::max(alliedCount - 1, 0);
    ShowCounts();
}

/// Allies of the level fight for themselves.
bool GameManager::IsWonBy(const Ref<UnitBase>& killer) const {
    return killer && killer->TeamID == 0 && !killer->IsAllied();
}

void GameManager::OnZombieDied(const Ref<ZombieBase>& zombie) {
    zombieCount = std::max(zombieCount - 1, 0);  // none are left once the battle is decided
    // The count is lowered beforehand, so goals receive the number of zombies still alive, without
    // this one.
    MissionMessageHelper::TellGoals([&](MissionGoal& goal) { goal.OnZombieDie(zombieCount, zombie); });
    const Ref<BattleScreen> screen = BattleScreen::Find();
    // A kill is the player's if the zombie counts as hit by the player, or if its last attacker is
    // of team 0 and no ally. zombieKills holds only these and goes into the report, while
    // zombiesDied takes in the rest as well.
    if (zombie->IsHitByPlayer() || IsWonBy(zombie->GetLastAttacker())) {
        ++zombieKills;
        // The service pays for them on the road; a race and a fight at the fence bring no food home.
        const int food = isNewPvPMode || isOverBase ? 0 : ZombieLevel * 10;
        if (food > 0 && foodDropChance->Roll() && screen)
            screen->OnZombieHaveResources(&zombie->GetObject(), food);
    }
    ++zombiesDied;
    if (screen) screen->OnZombieDie(zombieCount, zombie);
    ShowCounts();
}

void GameManager::OnVehicleDied(const std::string& vehicleId) {
    // A vehicle that the register can't find, or one of an opponent, leaves vehicleDeaths as it
    // was, yet goals and screen are still told.
    const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(vehicleId);
    if (vehicle && Column::IsPlayerVehicle(*vehicle)) ++vehicleDeaths;
    MissionMessageHelper::TellGoals([this](MissionGoal& goal) { goal.OnVehicleDie(vehicleDeaths); });
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) screen->OnVehicleDie(vehicleDeaths, vehicleId);
    // In the arena one lost column need not end the battle, so the race judges the lanes instead
    // of the check for a lost column.
    if (isNewPvPMode)
        GetObject().Get<ArenaRace>()->CheckLaneOutcome();
    else
        CheckAllVehiclesLost();
    FireVehicleLostEvents();
}

// Tells whether no vehicle of the player is manned any more. With a column list, a record whose
// vehicle can't be found counts as lost. Without one the registered vehicles are searched, and if
// none of them is the player's the answer is false, so a battle fought on foot isn't lost at once.
bool GameManager::HasLostAllVehicles() const {
    const Ref<UnitRegister> units = UnitRegister::Instance();
    if (ListVehicleData.IsEmpty()) {
        // Vehicles that the scene itself placed: an enemy's loss is no defeat.
        bool hasLost = false;
        for (const Ref<VehicleUnit>& vehicle : units->GetVehicles()) {
            if (!vehicle || !Column::IsPlayerVehicle(*vehicle)) continue;
            if (vehicle->IsManned()) return false;
            hasLost = true;
        }
        return hasLost;
    }
    for (const Shared<BattleVehicleData>& record : ListVehicleData) {
        const Ref<VehicleUnit> vehicle = record ? units->FindVehicle(record->ID) : nullptr;
        if (vehicle && vehicle->IsManned()) return false;
    }
    return true;
}

void GameManager::CheckAllVehiclesLost() {
    // The cheap tests come first; HasLostAllVehicles looks up every record until it meets a manned
    // vehicle.
    if (isGameOver || !LoseWhenAllVehicleDie || !HasLostAllVehicles()) return;
    HideGameMessage();  // nobody is left who could take the place of the fallen
    LoseGame();
}

// --- the end

void GameManager::CAOIXYZSIH() {
    // The victory that is reported: result 1. The other results are 0 for a defeat and -1 for a
    // retreat.
    End(1, TimeDelayShowWin);
}

void GameManager::LoseGame() {
    End(0, 2);
}

void GameManager::LoseGameTimeOut() {
    // The reason has to be stored before the routine reports it. StartGame presets LOSE, so a
    // plain defeat needs no reason of its own.
    loseType = LoseType::TIME_OUT;
    LoseGame();
}

void GameManager::LoseGameFailedProtection() {
    loseType = LoseType::FAILED_PROTECTION;
    LoseGame();
}

void GameManager::Retreat(float delay) {
    loseType = LoseType::RETREATED;
    End(-1, delay);
}

// Ends the battle without report or result screen, and stores -1 as its result instead of 1.
void GameManager::WinGame() {
    if (isGameOver) return;
    isGameOver = true;
    Run(QuietEndRoutine());
}

void GameManager::End(int result, float delay) {
    if (isGameOver) return;
    // Set before the routine starts, so a second death or time-out during the delay can't start
    // another ending.
    isGameOver = true;
    Run(EndRoutine(result, delay));
}

Routine GameManager::EndRoutine(int result, float delay) {
    constexpr int SleepAfter = 90;  // seconds
    Device::SetSleepTimeout(SleepAfter);
    Settle(result);
    // The result is already settled here; the delay only holds back what the player sees and what
    // is sent.
    co_await RealSeconds(delay);
    KeepPlayMode();
    if (ReloadOnLoseGame)
        ContinueScript(result == 1);
    else
        SendEndBattleReport();
    // The report reads zombieKills, so these are cleared after it. StartGame doesn't reset them.
    zombiesDied = zombieKills = 0;
}

Routine GameManager::QuietEndRoutine() {
    Settle(-1);
    co_await RealSeconds(TimeDelayShowWin);
    KeepPlayMode();
    if (ReloadOnLoseGame && Scenes::GetActive() == "C1L0_2") LogTutorialStep();
    zombiesDied = zombieKills = 0;
}

// Freezes the outcome. Survivors are recorded at this moment, so whatever happens to units during
// the delay that follows no longer changes the records. Time goes back to normal speed in case the
// battle ended while it was slowed or stopped.
void GameManager::Settle(int result) {
    TalkingPopup::DestroyPopup();
    if (IsFarmWaveMode) BaseManager::Instance()->SetLastNumWave(wavesReached);
    battleResult = result;
    RecordBattleResults();
    zombieCount = alliedCount = 0;
    endTime = LocalNow();
    TimeManager::Instance()->SetTimeScale(1);
}

/// What the report and the screens after the battle go by.
void GameManager::KeepPlayMode() {
    if (IsFarmWaveMode) BaseManager::Instance()->SetPlayMode(EPlayMode::FarmWave);
    if (IsFarm2Mode) BaseManager::Instance()->SetPlayMode(EPlayMode::Farm2);
}

void GameManager::LogTutorialStep() {
    const Shared<GamerData>& gamer = User().Gamer;
    if (gamer) Single<Session>().GetEffects().LogTutorialStep(gamer->CurTut, "Completed first cut scene");
}

void GameManager::ContinueScript(bool isWon) {
    const std::string scene = Scenes::GetActive();
    if (!isWon) {
        Analytics::Event("LOSE_MAINQUEST_C1L0");
        LoadNextCutScenePopup::Create(scene, MessageStart);
        return;
    }
    const Shared<GamerData>& gamer = User().Gamer;
    if (gamer && (scene == "C1L0" || scene == "C1L0_2")) {
        // Reads CurTut itself, so it has to come before CompleteTutorial.
        LogTutorialStep();
        Analytics::Event("WIN_MAINQUEST_C1L0_2");
        // Kept as a copy, so that the step sent below is the finished one even if CompleteTutorial
        // moves CurTut on.
        const std::string step = gamer->CurTut;
        gamer->CompleteTutorial(step);
        Single<Session>().GetEffects().SendTutorialStep(step);
    }
    const Ref<LoadScenePopup> loading = LoadScenePopup::LoadScene("Main", true, true);
    if (!loading) return;
    loading->listSceneBeUnloaded = {mEnviScene, scene};
    loading->AutoSetScreenWhenDone(GAME_SCREEN::BaseMapScreen);
}

// --- who is left

void GameManager::RecordBattleResults() {
    // Copies the state of the units into the column's records, which the casualty count goes by. A
    // missing vehicle counts as dead with 0 HP, and with InvisibleVehicle the full MaxHP is
    // recorded.
    for (const Shared<BattleVehicleData>& record : ListVehicleData) {
        if (!record) continue;
        const Ref<VehicleUnit> vehicle = UnitRegister::Instance()->FindVehicle(record->ID);
        record->IsDied = !vehicle || vehicle->IsDead();
        record->RemainHP = !vehicle ? 0 : InvisibleVehicle ? record->MaxHP : vehicle->unitHealth->HP;
        for (int i = 0; i < record->ListSoliders.Count(); ++i) {
            // Seats are matched by index. When the vehicle is dead or has fewer soldiers than the
            // record, the soldier stays null and is recorded as dead.
            const Ref<SoliderBase> soldier =
                !record->IsDied && i < vehicle->listSoliders.Count() ? vehicle->listSoliders[i] : nullptr;
            record->ListSoliders[i]->IsDied = !soldier || soldier->IsDead();
            record->ListSoliders[i]->RemainHP = soldier ? soldier->unitHealth->HP : 0;
        }
    }
}

GameManager::SoldierLosses GameManager::CountSoldierLosses(const List<Shared<BattleVehicleData>>& records,
                                                           int result) {
    SoldierLosses losses;
    for (const Shared<BattleVehicleData>& record : records) {
        if (!record) continue;
        losses.total += record->ListSoliders.Count();
        for (const Shared<BattleSoliderData>& soldier : record->ListSoliders)
            if (record->IsDied || soldier->IsDied) ++losses.dead;
    }
    // A retreat costs a further 30 to 50 percent of the survivors, rounded up. With 10 soldiers
    // and 2 dead, 8 x 0.3 to 0.5 gives 2.4 to 4, so 3 or 4 more are lost. A single survivor is
    // always lost, as any fraction rounds up to 1.
    if (result == -1 && losses.dead < losses.total)
        losses.dead += Ceil(float(losses.total - losses.dead) * Random::Float(0.3f, 0.5f));
    return losses;
}

}  // namespace rovane
