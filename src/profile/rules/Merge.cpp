#include "core/Clock.h"
#include "core/Host.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/OtherConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ShopInfo.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

// The sections, and how those of the service replace them.
namespace rovane {

List<std::string> UserInfo::AllProps() {
    return {"gamer",     "building",  "vptt",    "daily", "radio",      "vehicle",
            "chapter",   "weapon",    "doihinh", "crops", "minibattle", "dailymission",
            "blueprint", "pvpseason", "mail",    "shop"};
}

List<std::string> UserInfo::GetMissingSections(const List<std::string>& keys) const {
    const struct {
        const char* key;
        bool isHeld;
    } sections[] = {{"gamer", bool(Gamer)},
                    {"building", !ListBuilding.IsEmpty()},
                    {"vptt", !ListVPTT.IsEmpty()},
                    {"daily", bool(DailyActivities)},
                    {"radio", bool(RadioData)},
                    {"vehicle", bool(ListVehicle)},
                    {"chapter", bool(listChapter)},
                    {"weapon", bool(ListWeapon)},
                    {"doihinh", bool(DoiHinh)},
                    {"crops", bool(CropsData)},
                    {"minibattle", bool(MiniBattleData)},
                    {"dailymission", bool(ListDailyMission)},
                    {"blueprint", bool(ListBlueprint)},
                    {"pvpseason", bool(pvpSeasonData)}};
    List<std::string> missing = keys.Copy();
    for (const auto& section : sections)
        if (section.isHeld) missing.Remove(section.key);
    return missing;
}

List<std::string> UserInfo::GetSectionsForRewards(const List<Shared<PhanThuong>>& rewards) {
    List<std::string> keys = List<std::string>::Empty();
    const auto add = [&keys](const char* key) {
        if (!keys.Contains(key)) keys.Add(key);
    };
    for (const Shared<PhanThuong>& reward : rewards) {
        switch (reward->Loai) {
            case LoaiPhanThuong::Scrap:
            case LoaiPhanThuong::Food:
            case LoaiPhanThuong::Survivor:
            case LoaiPhanThuong::Gem:
            case LoaiPhanThuong::Exp:
                add("gamer");
                add("building");
                break;
            case LoaiPhanThuong::BluePrints: add("blueprint"); break;
            case LoaiPhanThuong::VatPhamTieuThu: add("vptt"); break;
            case LoaiPhanThuong::Vehicle: add("vehicle"); break;
            case LoaiPhanThuong::Weapon: add("weapon"); break;
            case LoaiPhanThuong::Time:
            case LoaiPhanThuong::Chest: break;
        }
    }
    return keys;
}

/// The service hears of the tutorial's progress late: an earlier step from there does not count.
static bool IsTutorialBehind(const GamerData& theirs, const GamerData& ours) {
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const int place = steps.IndexOf(theirs.CurTut);
    return !ours.CurTut.empty() && place >= 0 && place < steps.IndexOf(ours.CurTut);
}

void UserInfo::MergeFromServer(const Shared<UserInfo>& copy, bool refreshUi) {
    if (!copy) return;
    Effects& effects = Single<Session>().GetEffects();
    const bool isOther = copy.Get() != this;
    if (copy->ServerTimeTick > 0) SetServerOffset(copy->ServerTimeTick - UtcNow().ticks);

    int oldLevel = 0, newLevel = 0;
    if (copy->Gamer) {
        if (GetMaxSurvivor() != copy->GetMaxSurvivor()) effects.SetCrews(copy->GetMaxSurvivor());
        if (GetTotalForay() != copy->GetTotalForay()) {
            effects.SetGrindTotal(copy->GetTotalForay());
            effects.SetGrindAvg(copy->GetForaysPerDay());
        }
        const Shared<GamerData> before = Gamer;
        const std::string step = before && IsTutorialBehind(*copy->Gamer, *before) ? before->CurTut : "";
        const int oldDays = before ? GetDaysSinceRegister() : -1;
        if (before) {
            oldLevel = before->Level;
            newLevel = copy->Gamer->Level;
        }
        Gamer = copy->Gamer;
        if (oldDays >= 0 && GetDaysSinceRegister() > oldDays) effects.SetDayOld(GetDaysSinceRegister());
        if (!step.empty()) Gamer->CurTut = step;
        if (Gamer->BanTime > ServerNow()) effects.ShowBan(Gamer->BanMessage);
    }
    const bool hasBuildings = !copy->ListBuilding.IsEmpty();
    if (hasBuildings) {
        const Shared<BuildingInfo> old = FindBuilding("B_Headquarters");
        const Shared<BuildingInfo> now = copy->FindBuilding("B_Headquarters");
        if (now && now->Level != (old ? old->Level : 0)) effects.SetHQLevel(now->Level);
        ListBuilding = copy->ListBuilding;
    }
    if (!copy->ListVPTT.IsEmpty()) ListVPTT = copy->ListVPTT;
    if (copy->RadioData) RadioData = copy->RadioData;
    if (copy->DailyActivities) DailyActivities = copy->DailyActivities;
    if (copy->ListVehicle) ListVehicle = copy->ListVehicle;
    if (copy->listChapter) {
        listChapter = copy->listChapter;
        if (isOther && GetLatestMap()) effects.SetCampaignMax(GetCurrentMapNumber());
    }
    if (copy->ListWeapon) ListWeapon = copy->ListWeapon;
    if (copy->DoiHinh) DoiHinh = copy->DoiHinh;
    if (copy->CropsData) CropsData = copy->CropsData;
    if (copy->MiniBattleData) MiniBattleData = copy->MiniBattleData;
    if (copy->ListBlueprint) ListBlueprint = copy->ListBlueprint;
    if (copy->ListDailyMission) ListDailyMission = copy->ListDailyMission;
    if (copy->pvpSeasonData) {
        pvpSeasonData = copy->pvpSeasonData;
        BxhPvp = copy->BxhPvp;
    }
    if (copy->ServerCfg) ServerCfg = copy->ServerCfg;
    if (copy->ListMail) ListMail = copy->ListMail;
    if (copy->ShopData) ShopData = copy->ShopData;

    if (copy->Gamer) {
        effects.RefreshTopBar(refreshUi);
        effects.RefreshSurvivorGadget();
        effects.RefreshLevelGadget(refreshUi);
    }
    if (oldLevel < newLevel) ReportLevelUp(oldLevel, newLevel);
    if (copy->DoiHinh && isOther) effects.SetLevelSum(GetFormationRarityScore());
    if (copy->ShopData) effects.PreloadBannerPictures();
    if (hasBuildings) effects.RefreshAllBuildings();
}

void UserInfo::ReportLevelUp(int oldLevel, int newLevel) const {
    Effects& effects = Single<Session>().GetEffects();
    if (!effects.IsLevelUpShown()) effects.ShowLevelUp(oldLevel, newLevel);
    effects.SetUserLevel(Gamer->Level);
    effects.LogLevelUp(Gamer->Level);
    effects.RequestSections({"shop"});  // its offers follow the level
}

void UserInfo::ForgetAccount() {
    *this = UserInfo();
}

// Shifts of negative numbers are for the unsigned.
std::int64_t UserInfo::SetFlag(std::int64_t flags, int n) {
    return std::int64_t(std::uint64_t(flags) | std::uint64_t(1) << (n & 63));
}

bool UserInfo::HasFlag(std::int64_t flags, int n) {
    return std::uint64_t(flags) >> (n & 63) & 1;
}

}  // namespace rovane
