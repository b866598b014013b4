/*
 * Names the sections of the player's data, tells which are lacking or touched by rewards, and
 * takes over those that arrive in a copy from the service. MergeFromServer sets the clock first,
 * then replaces the sections, and refreshes the display last, so the display is drawn from the new
 * data. Changes worth reporting, such as a new level, are found by comparing old and new before
 * the old is overwritten.
 */
#include <algorithm>

#include "core/Clock.h"
#include "core/Host.h"
#include "data/BuildingKey.h"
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

// Buildings and items count as held only when their lists have something in them; the other
// sections in the table need only exist. "mail" and "shop" have no row, so they stay in the result
// whenever they are asked for.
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
    // Sections are struck from a copy, which leaves the caller's list whole.
    List<std::string> missing = keys.Copy();
    for (const auto& section : sections)
        if (section.isHeld) missing.Remove(section.key);
    return missing;
}

// Each key appears once, however many rewards need it: Gem, Food and a Weapon give "gamer",
// "building" and "weapon". Time and Chest add no key.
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
    // The position in Tutorials is the order of the steps. With theirs at place 2 and ours at 5,
    // theirs is behind; a step of theirs that isn't in the list never is.
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const int place = steps.IndexOf(theirs.CurTut);
    return !ours.CurTut.empty() && place >= 0 && place < steps.IndexOf(ours.CurTut);
}

static void TakeGamer(UserInfo& user, const UserInfo& copy) {
    Effects& effects = Single<Session>().GetEffects();
    // These comparisons need the old state, so they stand before user.Gamer is replaced.
    if (user.GetMaxSurvivor() != copy.GetMaxSurvivor()) effects.SetCrews(copy.GetMaxSurvivor());
    if (user.GetTotalForay() != copy.GetTotalForay()) {
        effects.SetGrindTotal(copy.GetTotalForay());
        effects.SetGrindAvg(copy.GetForaysPerDay());
    }
    const Shared<GamerData> before = user.Gamer;
    // The step is kept as text of its own, to be put back after the replacement. An empty one
    // means that the step from the service stands.
    const std::string step = before && IsTutorialBehind(*copy.Gamer, *before) ? before->CurTut : "";
    // -1 says that there was no player before, so the first load doesn't report a new day.
    const int oldDays = before ? user.GetDaysSinceRegister() : -1;
    user.Gamer = copy.Gamer;
    const int days = user.GetDaysSinceRegister();
    if (oldDays >= 0 && days > oldDays) effects.SetDayOld(days);
    if (!step.empty()) user.Gamer->CurTut = step;
    if (user.Gamer->BanTime > ServerNow()) effects.ShowBan(user.Gamer->BanMessage);
}

static void TakeBuildings(UserInfo& user, const UserInfo& copy) {
    // Both levels are read before the list is replaced. No earlier headquarters counts as level 0,
    // so the first load reports its level too.
    const Shared<BuildingInfo> old = user.FindBuilding("B_Headquarters"_building);
    const Shared<BuildingInfo> now = copy.FindBuilding("B_Headquarters"_building);
    if (now && now->Level != (old ? old->Level : 0)) Single<Session>().GetEffects().SetHQLevel(now->Level);
    user.ListBuilding = copy.ListBuilding;
}

/// What the service has not sent stays.
template <class Section>
static void Take(Section& mine, const Section& sent) {
    // Only a section that is null counts as not sent; a list that exists but is empty does replace
    // the old one.
    if (sent) mine = sent;
}

void UserInfo::MergeFromServer(const Shared<UserInfo>& copy, bool refreshUi) {
    if (!copy) return;
    Effects& effects = Single<Session>().GetEffects();
    // The copy may be this very object. Then the campaign and the formation have nothing new to
    // report, and those two effects are left out.
    const bool isOther = copy.Get() != this;
    // The offset is the service's ticks less the device's: 1000 against 940 gives 60. It comes
    // first because TakeGamer compares BanTime with ServerNow.
    if (copy->ServerTimeTick > 0) SetServerOffset(copy->ServerTimeTick - UtcNow().ticks);

    // Must be read before TakeGamer, after which Gamer already has the new level.
    const int oldLevel = Gamer ? Gamer->Level : 0;
    const bool hasRisen = Gamer && copy->Gamer && oldLevel < copy->Gamer->Level;
    const bool hasBuildings = !copy->ListBuilding.IsEmpty();
    if (copy->Gamer) TakeGamer(*this, *copy);
    if (hasBuildings) TakeBuildings(*this, *copy);
    // An empty list counts as not sent here, as it does for the buildings.
    if (!copy->ListVPTT.IsEmpty()) ListVPTT = copy->ListVPTT;
    Take(RadioData, copy->RadioData);
    Take(DailyActivities, copy->DailyActivities);
    Take(ListVehicle, copy->ListVehicle);
    Take(listChapter, copy->listChapter);
    // Asked after the chapters are taken, so the number is that of the new progress.
    if (copy->listChapter && isOther && GetLatestMap()) effects.SetCampaignMax(GetCurrentMapNumber());
    Take(ListWeapon, copy->ListWeapon);
    Take(DoiHinh, copy->DoiHinh);
    Take(CropsData, copy->CropsData);
    Take(MiniBattleData, copy->MiniBattleData);
    Take(ListBlueprint, copy->ListBlueprint);
    Take(ListDailyMission, copy->ListDailyMission);
    // BxhPvp has no test of its own: it comes along with the season, even when it is empty.
    if (copy->pvpSeasonData) BxhPvp = copy->BxhPvp;
    Take(pvpSeasonData, copy->pvpSeasonData);
    Take(ServerCfg, copy->ServerCfg);
    Take(ListMail, copy->ListMail);
    Take(ShopData, copy->ShopData);

    if (copy->Gamer) {
        effects.RefreshTopBar(refreshUi);
        effects.RefreshSurvivorGadget();
        effects.RefreshLevelGadget(refreshUi);
    }
    if (hasRisen) ReportLevelUp(oldLevel, Gamer->Level);
    if (copy->DoiHinh && isOther) effects.SetLevelSum(GetFormationRarityScore());
    if (copy->ShopData) effects.PreloadBannerPictures();
    if (hasBuildings) effects.RefreshAllBuildings();
}

/// The reply to an earlier request may have put him back: he does not rise to the same level again.
void UserInfo::ReportLevelUp(int oldLevel, int newLevel) {
    // LevelTold is the highest level reported so far. If 5 was told and a late reply put the
    // player back to 4, reaching 5 again gives max(4, 5) = 5 and ends here, while 6 is reported as
    // a rise from 5.
    oldLevel = std::max(oldLevel, LevelTold);
    if (newLevel <= oldLevel) return;
    LevelTold = newLevel;
    Effects& effects = Single<Session>().GetEffects();
    // A level-up already on screen is not opened a second time, but the steps below still run.
    if (!effects.IsLevelUpShown()) effects.ShowLevelUp(oldLevel, newLevel);
    effects.SetUserLevel(Gamer->Level);
    effects.LogLevelUp(Gamer->Level);
    effects.RequestSections({"shop"});  // its offers follow the level
}

// The object stays where it is and only its contents start afresh, so references to it remain
// valid.
void UserInfo::ForgetAccount() {
    *this = UserInfo();
}

// Shifts of negative numbers are for the unsigned.
std::int64_t UserInfo::SetFlag(std::int64_t flags, int n) {
    // The mask keeps the shift within 0 to 63, as a shift by 64 or more is undefined; 64 therefore
    // means bit 0. Setting bit 3 in 1 gives 1 | 8 = 9.
    return std::int64_t(std::uint64_t(flags) | std::uint64_t(1) << (n & 63));
}

bool UserInfo::HasFlag(std::int64_t flags, int n) {
    // The shift binds tighter than the last &. For flags of 9, bit 3 gives 9 >> 3 = 1, so true;
    // bit 1 gives 4, whose lowest bit is 0, so false.
    return std::uint64_t(flags) >> (n & 63) & 1;
}

}  // namespace rovane
