/*
 * Answers the requests of the home base: placing, moving and upgrading buildings, planting and
 * harvesting, and calling people. The handlers leave prices and most rules to `UserInfo`, and
 * return its refusal, where an empty text means success. They work on the account's copy of the
 * player, some steps of which may already be done when a later one refuses. Adverts, purchases and
 * items in stock all end in `Call`, which is where people are really added.
 */
#include <algorithm>
#include <cmath>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/GameUtils.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "data/config/ChapterCfg.h"
#include "data/config/OtherConfig.h"
#include "data/config/VPTTConfig.h"
#include "data/player/BuildingInfo.h"
#include "data/player/CropsInfo.h"
#include "data/player/GamerData.h"
#include "data/player/ListUserChapter.h"
#include "data/player/RadioInfo.h"
#include "data/player/WeaponData.h"
#include "profile/messages/BaseMessages.h"
#include "profile/messages/ItemMessages.h"
#include "profile/messages/RewardMessages.h"
#include "service/Account.h"
#include "service/Adverts.h"
#include "service/Handlers.h"
#include "service/Missions.h"
#include "service/Rewards.h"

// The home base: buildings, farm, people.
namespace rovane::Handlers {

// Three numbers, each strictly between -1000 and 1000; one that is not a number fails the
// comparison as well. The text is kept as it was sent, hence the limit on its length. `place` has
// no values until the parsing has succeeded, so the order of the tests matters.
static bool IsPosition(const std::string& text) {
    float place[3];
    return text.size() < 60 && GameUtils::ParseNumbers(text, place, 3) &&
           std::all_of(place, place + 3, [](float each) { return std::abs(each) < 1000; });
}

std::string AddBuilding(Account& account, const HTTPRequestAddBuilding& request,
                        HTTPResponseAddBuilding& reply) {
    UserInfo& user = *account.user;
    if (!IsPosition(request.Position)) return "Mes_InvalidRequest"_text;
    if (std::string refusal = user.CheckConstructBuilding(request.BuildingName); !refusal.empty())
        return refusal;
    const BuildingCfg& cfg = *Single<GameConfig>().m_buildingCfg[request.BuildingName];
    // Paying is the last step that can refuse, so no building is added that was not paid for. The
    // cost of level 0 is that of construction.
    if (std::string refusal = user.PayCost({.food = cfg.GetUpgradeCostByLevel(0)->Food}); !refusal.empty())
        return refusal;
    reply.building = New<BuildingInfo>(cfg);
    reply.building->ID = account.NewId();
    reply.building->GID = account.gid;
    reply.building->Position = request.Position;
    user.ListBuilding.Add(reply.building);
    UpdateCapacities(user);
    return "";
}

std::string UpdatePoisitionBuilding(Account& account, const HTTPRequestUpdateBuildingPoisition& request,
                                    HTTPResponseBase&) {
    const auto building = FindById(&BuildingInfo::ID, request.BuildingID, account.user->ListBuilding);
    if (!building) return "BuildingNotExist"_text;
    // The gate stays where it is, but a request that names its present position is accepted and
    // changes nothing.
    const bool isMovable =
        building->Name != "B_SurvivorGate"_building || building->Position == request.Position;
    if (!isMovable || !IsPosition(request.Position)) return "Mes_InvalidRequest"_text;
    building->Position = request.Position;
    return "";
}

std::string UpgradeBuilding(Account& account, const HTTPRequestUpdateBuildingPoisition& request,
                            HTTPResponseUpgradeBuilding& reply) {
    UserInfo& user = *account.user;
    // The refusal is returned only at the end: the reply gets the building as it now stands in
    // either case.
    std::string refusal = user.UpgradeBuilding(request.BuildingID, request.IsInstant);
    UpdateCapacities(user);
    reply.BInfo = FindById(&BuildingInfo::ID, request.BuildingID, user.ListBuilding);
    return refusal;
}

std::string FinishBuilding(Account& account, const HTTPRequestUpgradeBuilding& request,
                           HTTPResponseUpgradeBuilding& reply) {
    UserInfo& user = *account.user;
    reply.BInfo = FindById(&BuildingInfo::ID, request.BuildingID, user.ListBuilding);
    const UserInfo::Work<BuildingInfo> work = user.FinishBuilding(reply.BInfo);
    if (!work.refusal.empty()) return work.refusal;
    // The building has already been finished in this copy when the gems are taken. A refusal here
    // therefore relies on the copy being reloaded and not saved.
    if (std::string refusal = user.PayCost({.gems = work.gems}); !refusal.empty()) return refusal;
    user.ApplyRewards({.exp = work.exp});
    UpdateCapacities(user);
    return "";
}

// --- The farm

std::string PlantCrops(Account& account, const HTTPRequestPlantCrops& request, HTTPResponseBase&) {
    UserInfo& user = *account.user;
    const Shared<ChapterCfg> chapter = user.GetCurrentChapterCfg();
    // Where the chapter has no configuration, this test lets any crop through.
    if (chapter && !chapter->ListCropsUnlock.Contains(request.VPName)) return "Mes_InvalidRequest"_text;
    // Planting over ripe crops counts as a harvest for the daily mission. It has to be noted now,
    // as planting may change the crops.
    const bool isHarvest = user.CropsData && user.CropsData->IsRipe();
    const std::string refusal = user.PlantCrops(request.VPName);
    if (refusal.empty() && isHarvest) CountMissions(user, EDailyMissionType::Farm, 1);
    return refusal;
}

/// The day is cut into periods; the first harvest in each brings what the farm's schedule promises.
static Shared<PhanThuong> TakeFarmBonus(Account& account) {
    const std::string chapter = account.user->GetCurrentChapter()->Name;
    const TimeSpan time = ServerNow().TimeOfDay();
    const Shared<PhanThuong> bonus = GameConfig::GetFarmBonusReward(chapter, time);
    const int period = GameConfig::GetFarmBonusPeriods(chapter, time);
    const DateTime start = ServerNow().Date() + GameConfig::GetFarmBonusTimeSpan(chapter, period);
    // The start includes the date, so the same period pays again tomorrow, but a second harvest
    // within it brings nothing. The ledger decides this, not the mark in the daily log, which is
    // there to be shown.
    if (!bonus || account.ledger.farmBonus == start) return nullptr;
    account.ledger.farmBonus = start;
    account.user->Gamer->AddLogInDayEntry(GameConfig::GetFarmBonusMark(chapter, time));  // the player sees it
    return bonus;
}

std::string FinishPlantCrops(Account& account, const HTTPRequestPlantCrops&, HTTPPhanThuongResponse& reply) {
    UserInfo& user = *account.user;
    // Read before the harvest, which may leave nothing to ask. This handler only reports the
    // amount, whereas the bonus below is paid here as well.
    const int food = user.CropsData ? user.CropsData->GetFoodCanHavest() : 0;
    if (std::string refusal = user.FinishPlantCrops(); !refusal.empty()) return refusal;
    reply.PhanThuongList.Add(PhanThuong::Make(LoaiPhanThuong::Food, food));
    if (const Shared<PhanThuong> bonus = TakeFarmBonus(account)) {
        Pay(account, {bonus});
        reply.PhanThuongList.Add(bonus);
    }
    CountMissions(user, EDailyMissionType::Farm, 1);
    return "";
}

// --- People

std::string ArrivedSurFromGate(Account& account, const HTTPRequestBase&, HTTPResponseBase&) {
    return LetInSurvivors(*account.user);
}

static void Call(UserInfo& user, int survivors) {
    RadioInfo& radio = *user.RadioData;
    // Added as a double, where the sum cannot overflow as one of integers could.
    radio.ExtraSurvivor = Truncate(double(radio.ExtraSurvivor) + survivors);
    radio.LastCallTime = ServerNow();
    radio.ListRadioItem.Add(New<RadioInfo::RadioItem>(ServerNow()));
    // Each call adds one entry, so removing the oldest one is enough to keep the list at 20.
    if (radio.ListRadioItem.Count() > 20) radio.ListRadioItem.RemoveAt(0);
}

std::string WatchAdsSurvivor(Account& account, const HTTPWatchAdsSurvivor& request, HTTPResponseBase&) {
    UserInfo& user = *account.user;
    // Counted first: once the day's adverts are used up, nobody is called.
    if (std::string refusal = CountAdvert(user, GameConfig::AdsSurvivor); !refusal.empty()) return refusal;
    // The number comes from the game, so it is held between 0 and the player's maximum: -5 calls
    // nobody.
    Call(user, std::clamp(request.NumSurThieu, 0, user.GetMaxSurvivor()));
    return "";
}

/// People that so many of that item call; 0 when it calls nobody, or for a senseless number.
static int CountCalled(const HTTPRequestBuyVPTT& request) {
    const bool isSensible = request.Quantity >= 1 && request.Quantity <= 99;
    // An item that calls 5 people gives 15 for a quantity of 3. The limits also keep a negative
    // quantity from turning a price into a gain.
    return isSensible ? GameConfig::GetLoudspeakerSurvivors(request.VPName) * request.Quantity : 0;
}

std::string BuyVPTT(Account& account, const HTTPRequestBuyVPTT& request, HTTPPhanThuongResponse&) {
    const Shared<VPTTConfig> item = Single<GameConfig>().DicVPTTCfg.Find(request.VPName);
    const int called = CountCalled(request);
    if (!item || called < 1) return "Mes_InvalidRequest"_text;
    // The price of one piece is cut to a whole number before it is multiplied: at 2.5 each, four
    // cost 8 and not 10.
    const int price = Truncate(item->HeSoGiaTri) * request.Quantity;
    if (std::string refusal = account.user->PayCost({.gems = price}); !refusal.empty()) return refusal;
    // What was bought is used at once and does not go into the player's stock.
    Call(*account.user, called);
    return "";
}

std::string UseVPTT(Account& account, const HTTPRequestBuyVPTT& request, HTTPPhanThuongResponse&) {
    const int called = CountCalled(request);
    if (called < 1) return "Mes_InvalidRequest"_text;
    // Here the price is the item itself, in the quantity asked for, so the request is refused when
    // the stock cannot cover it.
    const auto item = PhanThuong::Make(LoaiPhanThuong::VatPhamTieuThu, request.Quantity, request.VPName);
    if (std::string refusal = account.user->PayCost({item}); !refusal.empty()) return refusal;
    Call(*account.user, called);
    return "";
}

}  // namespace rovane::Handlers
