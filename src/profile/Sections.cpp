#include "profile/Sections.h"

#include "profile/UserInfo.h"

namespace rovane::Section {

std::span<const Info> List() {
    const auto field = [](std::string_view name) { return ClassOf<UserInfo>().FindField(name); };
    static const Info list[] = {
        {Gamer, "gamer", field("Gamer")},
        {Building, "building", field("ListBuilding")},
        {Vptt, "vptt", field("ListVPTT")},
        {Daily, "daily", field("DailyActivities")},
        {Radio, "radio", field("RadioData")},
        {Vehicle, "vehicle", field("ListVehicle")},
        {Chapter, "chapter", field("listChapter")},
        {Weapon, "weapon", field("ListWeapon")},
        {DoiHinh, "doihinh", field("DoiHinh")},
        {Crops, "crops", field("CropsData")},
        {MiniBattle, "minibattle", field("MiniBattleData")},
        {DailyMission, "dailymission", field("ListDailyMission")},
        {Blueprint, "blueprint", field("ListBlueprint")},
        {PvpSeason, "pvpseason", field("pvpSeasonData")},
        {Mail, "mail", field("ListMail")},
        {Shop, "shop", field("ShopData")},
    };
    return list;
}

bool Info::IsIn(const UserInfo& copy) const {
    const void* const value = field->In(&copy);
    const bool isNeverEmpty = bit & (Building | Vptt);  // then an empty list is none
    return !field->type->isNone(value) && !(isNeverEmpty && field->type->count(value) == 0);
}

Set Find(std::string_view key) {
    if (key == "vatphamtieuthu") return Vptt;  // some screens still say so
    for (const Info& info : List())
        if (info.key == key) return info.bit;
    return None;
}

}  // namespace rovane::Section
