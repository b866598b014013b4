/*
 * Turns rewards into things an account owns, or keeps them in boxes and mails until they are
 * claimed. Paying books the resources, makes weapons and vehicles one by one, and draws a box for
 * each chest. What lies in a box is not yet owned: it waits in the player's CurrentChestList until
 * OpenBoxes takes it out and sends it through Pay. Food is measured against the free room before
 * it is booked, and the rest goes out as a mail.
 */
#include "service/Rewards.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "data/BuildingKey.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/GameRulesHelper.h"
#include "data/PhanThuong.h"
#include "data/config/RuongConfig.h"
#include "data/player/GamerData.h"
#include "data/player/MailData.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "service/Account.h"
#include "service/Missions.h"

namespace rovane {

// Reads the buildings as they stand, so it has to be called again whenever they change. Gamer must
// exist.
void UpdateCapacities(UserInfo& user) {
    user.Gamer->MaxFood = user.GetBuildingValue("B_FoodStorage"_building);
    user.Gamer->MaxSurvivor = int(user.GetBuildingValue("B_Tent"_building));
}

bool AreSensible(const RewardList& items) {
    constexpr int most = 5000;  // all are compared with each other, and everybody else waits
    return items.Count() <= most &&
           std::all_of(items.begin(), items.end(), [](const Shared<PhanThuong>& each) {
               // The null test has to come first. The bounds matter because Pay and PutInBoxes
               // loop Count times.
               return each && each->Count >= 1 && each->Count <= INT32_MAX;
           });
}

static void AddWeapon(Account& account, const PhanThuong& reward) {
    const auto weapon = New<WeaponData>();
    weapon->GID = account.gid;
    weapon->WeaponID = account.NewId();
    weapon->WeaponName = reward.Name;
    weapon->Level = reward.Level;
    // A reward without a base starts at its own level: level 7 with base 0 gets base 7, with base
    // 3 it keeps 3.
    weapon->BaseLevel = reward.BaseLevel > 0 ? reward.BaseLevel : reward.Level;
    account.user->ListWeapon.Add(weapon);
}

static void AddVehicle(Account& account, const PhanThuong& reward) {
    const auto vehicle = New<VehicleData>(reward.Name);
    vehicle->GID = account.gid;
    vehicle->ID = account.NewId();
    vehicle->Level = reward.Level;
    // Anything below 100 would count as damage and set off a repair in PassTime.
    vehicle->HP = 100;
    account.user->ListVehicle.Add(vehicle);
}

/// Before so much food comes in. All that finds no room lies in one present, however often some is added.
static void SendLeftover(Account& account, std::int64_t food) {
    UserInfo& user = *account.user;
    const std::string words = "Mail_NoRoom"_text;
    // With 500 food, room for 200 and an untaken present of 100, 300 is left over, the old mail
    // adds its 100, and one new mail brings 400. A present already received is removed but not
    // counted.
    food -= user.GetRoomForFood();
    if (food <= 0) return;
    // Goes through a copy, because mails are removed from the real list on the way.
    for (const Shared<MailData>& mail : user.ListMail.Copy()) {
        if (mail->Content.find(words) == std::string::npos) continue;
        if (mail->Status != MAIL_STATUS::Received)
            food += UserInfo::SumResourceCosts(Json::Read<MailQuaTangContent>(mail->Content).ListPT).food;
        user.ListMail.Remove(mail);
    }
    SendPresent(account, "Mail_JobsFrom"_text, words, {PhanThuong::Make(LoaiPhanThuong::Food, food)});
}

void PayFood(Account& account, std::int64_t food) {
    SendLeftover(account, food);
    account.user->ApplyRewards({.food = food});
}

void Pay(Account& account, const RewardList& rewards) {
    SendLeftover(account, UserInfo::SumResourceCosts(rewards).food);
    account.user->ApplyRewardList(rewards);
    for (const Shared<PhanThuong>& reward : rewards) {
        // Stands outside the loop over Count, since PutInBoxes does that counting itself. Three
        // weapons, by contrast, need three turns, each with an id of its own.
        if (reward->Loai == LoaiPhanThuong::Chest) PutInBoxes(account, {reward}, "Chest");
        for (std::int64_t i = 0; i < reward->Count; ++i) {
            if (reward->Loai == LoaiPhanThuong::Weapon) AddWeapon(account, *reward);
            if (reward->Loai == LoaiPhanThuong::Vehicle) AddVehicle(account, *reward);
        }
    }
    // A chest's contents are not in this list; they count when OpenBoxes pays them.
    CountFound(*account.user, rewards);
}

// --- Boxes

/// So many of a group, by their weights.
static void Draw(const RuongConfig::RuongItemConfig& group, PhanThuongHopData& box) {
    RewardList pool;
    for (const Shared<RuongConfig::BasePTConfig>& each : group.ListBasePT) {
        // Cloned, because the weight is written into it and the configuration must stay as it is.
        const Shared<PhanThuong> reward = each->PT->Clone();
        reward->Tyle = each->TyLe;
        pool.Add(reward);
    }
    for (int i = 0; i < group.NumPT; ++i) {
        const Shared<PhanThuong> drawn = GameRulesHelper::PickWeightedReward(pool);
        if (!drawn) return;
        // Nothing is drawn twice from a group. Of the weights 70, 20 and 10, once the 70 is out,
        // the next draw is between 20 and 10.
        pool.Remove(drawn);
        box.ListPhanThuong.Add(New<HopData>(*drawn));
    }
}

Shared<PhanThuongHopData> DrawChest(const std::string& chest) {
    const Shared<RuongConfig> cfg = Single<GameConfig>().DicRuongCfg.Find(chest);
    if (!cfg) return nullptr;
    const auto box = New<PhanThuongHopData>();
    box->HopName = chest;
    for (const auto& groups : {cfg->ListPTCoDinh, cfg->ListPTChon})
        for (const Shared<RuongConfig::RuongItemConfig>& group : groups) Draw(*group, *box);
    return box;
}

/// Chests, too, which merging leaves out.
static RewardList AddUp(const RewardList& rewards) {
    RewardList all = RewardList::Empty();
    for (const Shared<PhanThuong>& reward : rewards) {
        if (reward->Loai != LoaiPhanThuong::Chest) continue;
        // Chest A once and chest A twice become one entry with a Count of 3. The first is a clone,
        // so the caller's reward keeps its own Count.
        if (const auto same = FindById(&PhanThuong::Name, reward->Name, all))
            same->Count += reward->Count;
        else
            all.Add(reward->Clone());
    }
    all.AddAll(GameConfig::MergeRewards(rewards));
    return all;
}

List<Shared<PhanThuongHopData>> PutInBoxes(Account& account, const RewardList& rewards,
                                           const std::string& source) {
    auto boxes = List<Shared<PhanThuongHopData>>::Empty();
    RewardList loose = RewardList::Empty();
    for (const Shared<PhanThuong>& reward : rewards) {
        if (reward->Loai != LoaiPhanThuong::Chest) {
            loose.Add(reward);
            continue;
        }
        for (std::int64_t i = 0; i < reward->Count; ++i)
            if (const Shared<PhanThuongHopData> box = DrawChest(reward->Name)) boxes.Add(box);
    }
    // Loose rewards need a box to lie in, also when the chests named were unknown and gave none.
    if (boxes.IsEmpty() && !loose.IsEmpty()) boxes.Add(New<PhanThuongHopData>());
    if (boxes.IsEmpty()) return boxes;
    // The last box is unpacked and packed anew with the loose rewards added up. Each HopData gets
    // one reward, for TakeOut removes an entry whole.
    if (!loose.IsEmpty()) {
        List<Shared<HopData>>& last = boxes.Last()->ListPhanThuong;
        RewardList all = RewardList::Empty();
        for (const Shared<HopData>& each : last) all.AddAll(each->ListPt);
        all.AddAll(loose);
        last = List<Shared<HopData>>::Empty();
        for (const Shared<PhanThuong>& reward : AddUp(all)) last.Add(New<HopData>(*reward));
    }
    account.user->Gamer->CurrentChestList.AddAll(boxes);
    account.user->Gamer->ChestSrc = source;
    return boxes;
}

void SendPresent(Account& account, const std::string& sender, const std::string& words,
                 const RewardList& rewards) {
    MailQuaTangContent gift;
    gift.Name = sender;
    gift.Msg = words;
    gift.ListPT = AddUp(rewards);
    const auto mail = New<MailData>(account.gid, MAIL_TYPE::QuaTang);
    mail->ID = account.NewId();
    // Nothing is booked here: the rewards exist only as JSON in the mail, which SendLeftover can
    // read back.
    mail->Content = Json::Write(gift);
    account.user->ListMail.Add(mail);
}

// Count must match in full, so part of an amount cannot be taken. The weight that Draw sets plays
// no role.
static bool AreEqual(const PhanThuong& a, const PhanThuong& b) {
    return a.Loai == b.Loai && a.Name == b.Name && a.Count == b.Count && a.Level == b.Level &&
           a.BaseLevel == b.BaseLevel;
}

/// Takes the reward out of the first box that has it; none: it is in none.
static Shared<PhanThuong> TakeOut(List<Shared<PhanThuongHopData>>& boxes, const PhanThuong& wanted) {
    for (const Shared<PhanThuongHopData>& box : boxes)
        for (const Shared<HopData>& entry : box->ListPhanThuong)
            for (const Shared<PhanThuong>& reward : entry->ListPt) {
                if (!AreEqual(*reward, wanted)) continue;
                // `reward`, `entry` and `box` refer into the lists that are changed next, hence
                // the copies, and the return before any loop goes on.
                const Shared<PhanThuong> found = reward;
                box->ListPhanThuong.Remove(Shared<HopData>(entry));
                if (box->ListPhanThuong.IsEmpty()) boxes.Remove(Shared<PhanThuongHopData>(box));
                return found;
            }
    return nullptr;
}

// `seen` only says what to look for; what is paid is the reward found in the box. If it names 50
// food twice and the boxes hold that once, the second search finds nothing and is skipped. Pay
// comes after the search, so boxes from a chest paid here wait for a later call.
RewardList OpenBoxes(Account& account, const RewardList& seen) {
    RewardList paid = RewardList::Empty();
    if (!AreSensible(seen)) return paid;
    for (const Shared<PhanThuong>& reward : seen)
        if (const Shared<PhanThuong> found = TakeOut(account.user->Gamer->CurrentChestList, *reward))
            paid.Add(found);
    Pay(account, paid);
    return paid;
}

}  // namespace rovane
