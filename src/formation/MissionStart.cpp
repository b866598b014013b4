/*
 * Takes the player from the edited column into a mission or an arena battle, and switches between
 * the two views. The go button passes through a chain of refusals, saves the formation, and then
 * either loads the arena or sends a mission request, asking first if the crews are below the
 * recommended level. Two flags steer what follows a save: isChangeWeapon says that seats still
 * need saving, isGoScene whether a battle or the vehicles' view comes next.
 */
#include <cmath>

#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/WeaponCfg.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/GamerData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/DragItem.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/BattleMessages.h"
#include "profile/messages/Requests.h"
#include "profile/rules/PlayerRules.h"
#include "ui/goods/PowerWeaponItem.h"
#include "ui/popups/LoadScenePopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/NetworkLoadingPopup.h"
#include "ui/popups/OKPopup.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/views/Popups.h"

// From the column into the mission.
namespace rovane {

int CustomizeDoiHinhScreen::PlusLevelByRarity(RarityType rarity) {
    // A negative bonus counts as none: -1 gives 0, while 2 stays 2.
    return std::max(0, GameConfig::GetRarityStatBonus(rarity));
}

void CustomizeDoiHinhScreen::btnGo_OnClick() {
    // Whose weapon still hangs in his other hand would be left behind.
    if (!DragItem::Dragged().IsEmpty()) return;
    GetObject().SendDown("OnPress", false);  // nor does a finger that rests on one take it away on the way
    // What is sent once more covers nothing: he could set out twice.
    if (ServerApiClient::Instance()->IsWaitingFor(Requests::GoToMission.name))
        return NetworkLoadingPopup::Create();
    // Only a map with a vehicle limit is stopped here for an empty column. This and the checks
    // above come before isGoScene is set, so a press they turn away leaves the flag alone.
    if (GetVehicleLimit() > 0 && User().ListDoiHinhPlay.IsEmpty()) return Popups::ShowRadio(0);
    isGoScene = true;
    OnFinishCustomizeAndGoToMission();
}

// --- what keeps the column at home, in this order

bool CustomizeDoiHinhScreen::RefuseDamagedVehicles() const {
    for (const Shared<VehicleData>& vehicle : User().ListVehicle) {
        // Only vehicles with no HP left that are also in the column keep it at home; one with 1 HP
        // may go. The first one found is named and ends the search.
        if (vehicle->HP != 0 || !User().ListDoiHinhPlay.Contains(vehicle->ID)) continue;
        MessagePopup::Create(
            L("Mess_DoiHinhChuaXeDangSuaChua"_text, GameConfig::GetDisplayName(vehicle->Name)));
        return true;
    }
    return false;
}

/// From the column and not from its cards, which may still be on their way.
CustomizeDoiHinhScreen::Crews CustomizeDoiHinhScreen::CountCrews() const {
    // Two weapons of level 5 and 8 with rarity bonuses 0 and 2 give 2 survivors and 5 + 10 = 15
    // levels.
    Crews crews;
    for (const std::string& id : User().ListDoiHinhPlay)
        for (const Ref<VehicleDoiHinhItem2D>& slot : ListVehicleLayout) {
            // A vehicle without any seats is passed over here, so it does not count as unarmed.
            if (!slot->Info || slot->Info->VehicleID != id || slot->Info->ListSolider.IsEmpty()) continue;
            const int before = crews.survivors;
            for (const Shared<SoldierDoiHinhInfo>& seat : slot->Info->ListSolider) {
                const Shared<WeaponData> weapon =
                    FindById(&WeaponData::WeaponID, seat->WeaponID, User().ListWeapon);
                // A seat whose weapon id matches none of the player's weapons counts as empty.
                if (!weapon) continue;
                const Shared<WeaponCfg> cfg = Single<GameConfig>().m_weaponCfg.Find(weapon->WeaponName);
                ++crews.survivors;
                crews.levels += weapon->Level + (cfg ? PlusLevelByRarity(cfg->Rarity) : 0);
            }
            // Nobody was added for this vehicle: it has seats, but no weapon on them. One such
            // vehicle is enough to refuse the whole column, however well the others are armed.
            if (crews.survivors == before) crews.isVehicleUnarmed = true;
            break;
        }
    return crews;
}

bool CustomizeDoiHinhScreen::RefuseCrews(const Crews& crews) const {
    // This has to be asked before the caller works out the average level, which divides by the
    // number of survivors.
    if (crews.isVehicleUnarmed || crews.survivors == 0)
        return ShowRefusal("Mes_NeedAtLessOneSurvivorToStart"_text);
    if (User().GetMaxSurvivor() < crews.survivors) {
        OKPopup::Create(L("Mes_NotEnoughSurvivorUpgradeTent"_text));
        return true;
    }
    const int atHome = User().Gamer->Survivor;
    // With 5 needed, a waiting count of 2 and 1 at home, 5 - 2 - 1 = 2 are missing, and the radio
    // is shown for 2. At zero or below the crews are complete.
    const int missing = crews.survivors - User().GetWaitingSurvivorCount(true) - atHome;
    if (atHome >= crews.survivors || missing <= 0) return false;
    Popups::ShowRadio(missing);
    return true;
}

void CustomizeDoiHinhScreen::OnFinishCustomizeAndGoToMission() {
    if (RefuseDamagedVehicles()) return;
    // The formation is handed over for saving before the crews are looked at, so a column refused
    // for its crews has already been through this step.
    if (ShowRefusal(User().SaveFormation(User().CreateFormationInfo(GetColumn(), LoaiDH)))) return;
    // The arena asks just for one armed survivor; the limits in RefuseCrews and the recommended
    // level apply to missions.
    if (mMapCfg && mMapCfg->IsPvPRovane) {
        if (CountCrews().survivors == 0)
            ShowRefusal("Mes_NeedAtLessOneSurvivorToStart"_text);
        else
            StartArena();
        return;
    }

    const auto request = New<HTTPRequestGoToMission>();
    request->ListVehicleEnter = User().GetFormationVehicleIds();
    request->DoiHinhData = GetColumn();
    const Crews crews = CountCrews();
    if (RefuseCrews(crews)) return;
    const Shared<const MapBattleData> battle = BaseManager::Instance()->GetBattle();
    request->MapData = battle->mapData;

    const float recommended = battle->curBattleCfg.RecommendPL;
    // Both sides are floats, so 25 levels over 3 survivors are 8.33 and not 8. A recommendation of
    // 8.2 is met and the request goes out at once; for 8.5 the player is asked first, and the
    // message shows it rounded up to 9. An equal average passes.
    if (recommended <= float(crews.levels) / float(crews.survivors)) return SendMission(request);
    YesNoPopup::Create({.message = L("Mess_KhongDuWeaponLevelRecommand"_text, int(std::ceil(recommended))),
                        .yesAction = {this, [this, request] { SendMission(request); }}});
}

void CustomizeDoiHinhScreen::SendMission(const Shared<HTTPRequestGoToMission>& request) const {
    ServerApiClient::Instance()->GoToMission(request);
}

void CustomizeDoiHinhScreen::StartArena() {
    if (isChangeWeapon) OnFinishCustomize(false);  // no request for the battle takes the seats along
    AnalyticsTracker::LogEvent("PLAY_PVP");
    // The service names the map: only one of those that the tables know is loaded.
    const std::string found = BaseManager::Instance()->GetBattle()->mapData->CodeName;
    const bool isKnown = Single<GameConfig>().OtherCfg->PvPMaps.Contains(found);
    LoadScenePopup::LoadScene(isKnown ? found : mMapCfg->Name, false, true);
}

void CustomizeDoiHinhScreen::SetWeaponDataCompleted() {
    // Cleared before the switch, because SwitchToViewMode would save the column again while it is
    // set.
    isChangeWeapon = false;
    if (!isGoScene) return SwitchToViewMode(EViewMode::Vehicle);
    if (mMapCfg) LoadScenePopup::LoadScene(mMapCfg->Name, false, true);
}

// --- saved, without a mission

void CustomizeDoiHinhScreen::btnRovane_OnClick() {
    // An earlier press on the go button may have left this true; the save would then load the map
    // instead of showing the vehicles.
    isGoScene = false;
    if (isChangeWeapon)
        OnFinishCustomize(true);
    else
        SetWeaponDataCompleted();
}

void CustomizeDoiHinhScreen::OnFinishCustomize(bool openNormally) {
    // If the save is turned down, isChangeWeapon stays set, so the seats still count as unsaved,
    // and no view or map is opened.
    if (!SaveVehicleChange(DoiHinhInfo::CreateDoiHinhInfo(GetColumn(), LoaiDH))) return;
    isChangeWeapon = false;
    if (!openNormally) return;
    if (!isGoScene)
        SwitchToViewMode(EViewMode::Vehicle);
    else if (mMapCfg)
        LoadScenePopup::LoadScene(mMapCfg->Name, false, true);
}

void CustomizeDoiHinhScreen::SwitchToViewMode(EViewMode mode) {
    // Compared before mViewMode is overwritten; afterwards the two would always be equal.
    mChangeState = mode != mViewMode;
    mViewMode = mode;
    if (mode == EViewMode::Weapon) return SetGUIWeapon();
    // Leaving for the vehicles saves changed seats first, and a failed save keeps that view from
    // being set up. The way to the weapons returned above without saving.
    if (isChangeWeapon && !SaveVehicleChange(DoiHinhInfo::CreateDoiHinhInfo(GetColumn(), LoaiDH))) return;
    mItemSelected = nullptr;
    SetGUIVehicle();
}

// Counts the vehicles that PlayerRules lets drive under the map's limit, which may be fewer than
// the column holds. The casts cut off fractions: 12.9 is shown as 12.
void CustomizeDoiHinhScreen::SetPower() {
    const Column driving = PlayerRules::GetDriving(GetColumn(), GetVehicleLimit());
    const StatsCalculator::PowerInfo power = StatsCalculator::GetColumnPower(driving, User());
    PowerContainer->SetPower(int(power.AtkPower), int(power.DefPower));
}

}  // namespace rovane
