/*
 * Builds two tables, "Ruong" with what lies in the chests and "Shop" with what is on offer.
 * MakeShop turns each row of chests into a RuongConfig by way of MakeChances, then fills a
 * ShopConfig with offers from MakeOffer, and stores both as texts. MakeOffer looks into the same
 * rows for its model, so a chest's code has to be spelled alike in the rows and in the offers.
 */
#include "Rewards.h"
#include "Tables.h"
#include "data/config/RuongConfig.h"
#include "data/config/ShopConfig.h"

namespace rovane::tables {

namespace {

using enum RarityType;
using Offer = Shared<ShopConfig::ShopItemConfig>;

/// A reward of a chest with its weight. The views show the first of a group first.
struct Chance {
    Reward reward;
    // Weights need no fixed sum: the group of Chest_Comfort comes to 1 + 4 + 4 + 4 = 13, the
    // blueprints of Chest_Iron to 10.
    int weight = 1;
};
struct Group {
    int draws;
    List<Chance> from;
};
struct ChestRow {
    const char* code;  // and the name of its model
    RarityType rarity;
    List<Chance> always;
    List<Group> drawn;
};

// Their blueprints are a little better than what somebody has when he first gets such a chest.
const ChestRow chests[] = {
    {"Chest_Comfort",
     COMMON,
     {{Food(150)}},
     {{2, {{Item("VP_Loa1", 1), 1}, {Item(Handles, 8), 4}, {Item(Springs, 8), 4}, {Item(Bolts, 5), 4}}}}},
    {"Chest_Iron",
     UNCOMMON,
     {{Item(Bolts, 8)}},
     {{1,
       {{Blueprint("SHOTGUN_UNCOMMON1", 6), 3},
        {Blueprint("BOW_UNCOMMON1", 6), 3},
        {Blueprint("SHIELD_UNCOMMON1", 6), 3},
        {Blueprint("SPEAR_RARE1", 6), 1}}},
      {1, {{Item(Handles, 15), 1}, {Item(Springs, 15), 1}}}}},
    {"Chest_Works",
     RARE,
     {{Item(Bolts, 20)}},
     {{1,
       {{Blueprint("SHOTGUN_UNCOMMON1", 10), 3},
        {Blueprint("SPEAR_RARE1", 10), 2},
        {Blueprint("SMG_RARE1", 10), 2},
        {Blueprint("SWORD_EPIC1", 10), 1}}},
      {1, {{Item(Handles, 40), 1}, {Item(Springs, 40), 1}}}}},
    {"Chest_Safe",
     EPIC,
     {{Gems(40)}, {Item(Bolts, 15)}},
     {{2,
       {{Blueprint("NAILER_LEGEND1", 11), 1},
        {Blueprint("SWORD_EPIC1", 11), 3},
        {Blueprint("SMG_RARE1", 11), 6},
        {Blueprint("MOLOTOV_RARE1", 11), 6}}}}},
    {"Chest_Harbour",
     LEGEND,
     {{Gems(40)}, {Item(Bolts, 40)}},
     {{2,
       {{Blueprint("NAILER_LEGEND1", 15), 2},
        {Blueprint("SWORD_EPIC1", 15), 4},
        {Blueprint("SMG_RARE1", 15), 5},
        {Blueprint("SPEAR_RARE1", 15), 5}}}}},
};

/// The service's picture of this name: content/templates/Banner/.
std::string GetBannerAddress(const char* picture) {
    return std::string("/pictures/Banner/") + picture + ".jpg";
}

// The caller's priority is counted down and runs on into the next call. In Chest_Comfort the food
// gets 9 and the four drawn rewards 8, 7, 6 and 5.
List<Shared<RuongConfig::BasePTConfig>> MakeChances(const List<Chance>& chances, int& priority) {
    List<Shared<RuongConfig::BasePTConfig>> made;
    for (const Chance& chance : chances)
        made.Add(New<RuongConfig::BasePTConfig>(chance.reward, chance.weight, priority--));
    return made;
}

Offer MakeOffer(const char* code, int gems, int before, Rewards rewards, const List<std::string>& inside) {
    const Offer offer = New<ShopConfig::ShopItemConfig>();
    offer->CodeName = code;
    // The key of the name to show follows from the code: OF_Call gets TenHienThi_OF_Call.
    offer->TenHienThi = std::string("TenHienThi_") + code;
    offer->GemNeed = gems;
    offer->GemPreSaleOff = before;
    // A list that tests false is replaced by an empty one, because WriteReadable tells the two
    // apart: null and [].
    offer->ListPT = rewards ? rewards : Rewards::Empty();
    offer->ListRuongOffer = inside ? inside : List<std::string>::Empty();
    offer->ModelName = "Box_Parts";
    // The first chest inside gives the offer its model. Without a chest, or with a code that has
    // no row, the box of parts stays.
    for (const ChestRow& chest : chests)
        if (!inside.IsEmpty() && inside[0] == chest.code) offer->ModelName = chest.code;
    return offer;
}

}  // namespace

void MakeShop(Texts& texts) {
    Dict<Shared<RuongConfig>> table;
    for (const ChestRow& row : chests) {
        const Shared<RuongConfig> chest = New<RuongConfig>();
        chest->ModelName = row.code;
        chest->Rarity = row.rarity;
        int priority = 9;  // only the first six are shown: those that surely lie in it are among them
        // The sure rewards form one group with as many draws as entries, so Chest_Safe, with gems
        // and bolts, gets 2. This runs before the drawn groups to take the highest priorities.
        chest->ListPTCoDinh = {
            New<RuongConfig::RuongItemConfig>(MakeChances(row.always, priority), row.always.Count())};
        for (const Group& group : row.drawn)
            chest->ListPTChon.Add(
                New<RuongConfig::RuongItemConfig>(MakeChances(group.from, priority), group.draws));
        table.Set(row.code, chest);
    }
    texts.Set("Ruong", WriteReadable(table));

    ShopConfig shop;
    shop.ListPackageStore = {
        New<ShopConfig::PackageConfig>(List<Offer>{MakeOffer("OF_Toolbox", 70, 0, {}, {"Chest_Iron"}),
                                                   MakeOffer("OF_Harbour", 300, 0, {}, {"Chest_Harbour"})})};
    // Marks OF_Toolbox by its place, so a new order in the list above moves the mark. The daily
    // list below takes in the same package by its handle, so the mark shows there as well.
    shop.ListPackageStore[0]->ListShopItem[0]->BestSeller = true;
    // More than the shelf shows, or every day would bring the same. The store's chests are sold only here.
    shop.ListPackageDaily = {
        New<ShopConfig::PackageConfig>(List<Offer>{
            MakeOffer("OF_Parts", 20, 30, {Item(Handles, 12), Item(Springs, 12), Item(Bolts, 6)}, {}),
            MakeOffer("OF_Hamper", 25, 0, {}, {"Chest_Comfort"}),
            MakeOffer("OF_Call", 45, 55, {Item("VP_Loa2", 1)}, {})}),
        shop.ListPackageStore[0]};
    // Leaves no range: the highest number takes the initial value of the lowest. The two daily
    // packages hold 3 + 2 = 5 offers to choose from.
    shop.MaxDailyOffer = shop.MinDailyOffer;
    shop.ListProgressOffer = {MakeOffer("OF_Safe", 150, 200, {}, {"Chest_Safe"})};
    shop.ListProgressOffer[0]->BestValue = true;
    shop.ListSpecialOffer = {New<ShopConfig::SpecialOfferConfig>(
        DateTime(), MakeOffer("OF_Welcome", 30, 60, {Item("VP_Loa1", 1), Food(200)}, {"Chest_Comfort"}))};
    // MakeOffer takes no banner, so the pictures are set once the offers stand in their lists.
    shop.ListProgressOffer[0]->URLBanner = GetBannerAddress("Safe");
    shop.ListSpecialOffer[0]->OfferData->URLBanner = GetBannerAddress("Welcome");
    // Adds a new banner on each call and returns the object itself, so the three calls below make
    // three banners with one member set in each.
    const auto addBanner = [&shop]() -> ShopConfig::BannerOfferConfig& {
        shop.ListBannerOffer.Add(New<ShopConfig::BannerOfferConfig>());
        return *shop.ListBannerOffer.Last();
    };
    // Has to be the code of the special offer above.
    addBanner().SpecialOfferName = "OF_Welcome";
    addBanner().IsProgressOffer = true;
    addBanner().DailyOfferUrl = GetBannerAddress("Daily");
    // Repeats count here: of six entries three are Chest_Comfort, one is Chest_Iron and two are
    // Chest_Works.
    shop.ListRuongAdsDaily = {"Chest_Comfort", "Chest_Comfort", "Chest_Comfort",
                              "Chest_Iron",    "Chest_Works",   "Chest_Works"};
    shop.HeSoFullFood = 6;
    shop.ListWeaponUnlockChapter = {
        New<ShopConfig::WeaponUnlockChapterConfig>(List<std::string>{
            "BLUNT_BASIC1", "BLUNT_COMMON1", "DAGGER_COMMON1", "HANDGUN_BASIC1", "HUNTING_RIFLE_COMMON1"}),
        New<ShopConfig::WeaponUnlockChapterConfig>(List<std::string>{
            "SHIELD_UNCOMMON1", "BOW_UNCOMMON1", "SHOTGUN_UNCOMMON1", "SPEAR_RARE1", "SMG_RARE1"}),
        New<ShopConfig::WeaponUnlockChapterConfig>(
            List<std::string>{"MOLOTOV_RARE1", "PIPE_BOMB_RARE1", "SWORD_EPIC1", "NAILER_LEGEND1"})};
    // The text is taken at this moment, so changes to the shop belong above. Members still at
    // their initial value are missing from it, and whoever reads it needs the same defaults.
    texts.Set("Shop", WriteReadable(shop));
}

}  // namespace rovane::tables
