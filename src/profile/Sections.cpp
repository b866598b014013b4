/*
 * Ties the section bits to fields of UserInfo through one table, and answers from it which
 * sections a copy holds, which bit a key means and whether the data has changed. The prints come
 * from walking the class descriptions recursively, so a field counts once it is described. List()
 * is the shared table that the key search and the prints run through. Its order goes into the
 * prints, so they compare only between equal sets of sections.
 */
#include "profile/Sections.h"

#include "profile/UserInfo.h"

namespace rovane::Section {

std::span<const Info> List() {
    // These strings must match the members that UserInfo::Describe registers; the compiler does
    // not check them.
    const auto field = [](std::string_view name) { return ClassOf<UserInfo>().FindField(name); };
    // Built on the first call and kept for the whole run, so the span stays valid.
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
    // Building | Vptt is 6, so only bits 2 and 4 pass. These two lists start out empty instead of
    // none, while an empty ListMail that is not none still counts as sent.
    const bool isNeverEmpty = bit & (Building | Vptt);  // then an empty list is none
    return !field->type->isNone(value) && !(isNeverEmpty && field->type->count(value) == 0);
}

// --- prints

static std::uint64_t Mix(std::uint64_t print, std::uint64_t more) {
    // Multiplying between the steps makes order count: a then b differs from b then a. The
    // multiplier is odd, so different prints stay different when the same value is mixed in.
    print = (print ^ more) * 0x9E3779B97F4A7C15;
    return print ^ print >> 32;
}

// Declared ahead because records and types call each other.
static std::uint64_t GetPrint(const Type& type, const void* value);

static std::uint64_t GetPrint(const ClassInfo& record, const void* value) {
    std::uint64_t print = 1;
    // "IsNew" is skipped by name at whatever depth the record lies.
    for (const FieldInfo& field : record.Fields())
        if (field.name != "IsNew") print = Mix(print, GetPrint(*field.type, field.In(value)));
    return print;
}

static std::uint64_t GetPrint(const Type& type, const void* value) {
    using Kind = Type::Kind;
    const auto hash = [](std::string_view bytes) { return std::hash<std::string_view>()(bytes); };
    // Must come before the switch, which follows pointers. None gives 0 and an empty list 1, so
    // the two differ.
    if (type.isNone && type.isNone(value)) return 0;
    switch (type.kind) {
        case Kind::Text: return hash(*static_cast<const std::string*>(value));
        case Kind::Record: return GetPrint(type.record(), value);
        case Kind::Shared: return GetPrint(type.record(), type.get(value));
        case Kind::List:
        case Kind::Dict: {
            std::uint64_t print = 1;
            for (int i = 0; i < type.count(value); ++i) {
                // Only types with keys have keyAt; there the key is mixed in before its value.
                if (type.keyAt) print = Mix(print, hash(type.keyAt(value, i)));
                print = Mix(print, GetPrint(type.item(), type.at(value, i)));
            }
            return print;
        }
        // Hashes the raw bytes, so a kind that holds pointers or padding needs a case of its own.
        default: return hash({static_cast<const char*>(value), std::size_t(type.size)});
    }
}

std::uint64_t GetPrint(const UserInfo& user, Set sections) {
    std::uint64_t print = 1;
    // For Building | Vptt this is Mix(Mix(1, building), vptt); for None it stays 1.
    for (const Info& info : List())
        if (sections & info.bit) print = Mix(print, GetPrint(*info.field->type, info.field->In(&user)));
    return print;
}

Set Find(std::string_view key) {
    // The table knows this section only as "vptt", so the older key is answered before the search.
    if (key == "vatphamtieuthu") return Vptt;  // some screens still say so
    for (const Info& info : List())
        if (info.key == key) return info.bit;
    return None;
}

}  // namespace rovane::Section
