/*
 * Turns game values into what is shown on screen: name refusals, short numbers, durations, reward
 * lines and picture names. Texts are looked up by key through L, with the numbers passed along,
 * while picture names are put together from codes or picked from a few fixed ones.
 * ValidatePlayerName gives a number for the first rule a name breaks, and GetNameRefusal turns it
 * into a message. MakeBattleSignature stands apart: it hashes the result of a battle.
 */
#include "core/Texts.h"
#include "core/CodeName.h"

#include <algorithm>

#include "core/Host.h"
#include "core/Numbers.h"
#include "core/TextTools.h"
#include "core/bytes/Digests.h"
#include "core/bytes/SharedSecrets.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/VehicleCfg.h"

// What the player reads, and names of pictures.
namespace rovane {

static bool Contains(std::string_view text, std::string_view part) {
    return text.find(part) != text.npos;
}

int GameConfig::ValidatePlayerName(const std::string& name) {
    const int length = Utf16Length(name);
    // The length counts UTF-16 units, not bytes, so accented letters are not charged for their
    // longer encoding. It is taken before trimming: four spaces are long enough but are refused as
    // empty.
    if (length < 4 || length > 25 || Trim(name).empty()) return 1;
    if (name.find_first_of("'\"[]{}:()@;#") != name.npos || Contains(name, "X_X")) return 2;

    // The trimmed word is only a view, so the lower-cased text needs a variable that lives as
    // long. Both steps come before the tests below, so " ADMIN1" is caught as "admin1".
    const std::string lower = ToLower(name);
    const std::string_view word = Trim(lower);
    // Nobody may pass for one of those who run the game ...
    for (const char* start : {"gm", "mod", "admin", "game"})
        if (word.starts_with(start)) return 3;
    // ... nor for the game itself: "hệ thống" is "system", "sự kiện" is "event".
    if ((Contains(word, "hệ") && Contains(word, "thống")) ||
        (Contains(word, "sự") && Contains(word, "kiện")) || Contains(word, "system") ||
        Contains(word, "event"))
        return 4;
    // The entries are compared with lower-cased text, so one with a capital A to Z cannot match.
    // An empty one would be found in any name.
    for (const std::string& forbidden : Single<GameConfig>().ListTextFilters)
        if (Contains(word, forbidden)) return 5;
    return 0;
}

std::string GameConfig::GetNameRefusal(const std::string& name) {
    switch (ValidatePlayerName(name)) {
        case 0: return "";
        case 1: return "TenQuaDaiHoacQuaNgan"_text;
        case 2: return "NameContainInvalidCharacter"_text;
        case 5: return "NameContainBadWord"_text;
        default: return "NameContainReserveWord"_text;
    }
}

std::string GameConfig::FormatShortNumber(std::int64_t value, int limit) {
    std::string text = std::to_string(value);
    for (const char* suffix : {"k", "m", "g"}) {
        // The value runs one step ahead of the text, so a quotient of 0 stops the loop before it
        // is written: -999 stays as it is for a limit of 3.
        value /= 1000;
        // The suffix counts towards the length, and a limit below 3 works as 3. 1234567 becomes
        // 1234k for a limit of 5 and 1m for 4; digits are dropped, not rounded.
        if (int(text.size()) <= std::max(limit, 3) || value == 0) break;
        text = std::to_string(value) + suffix;
    }
    return text;
}

static std::string FormatLong(TimeSpan span) {
    const int days = span.Days(), hours = span.Hours(), minutes = span.Minutes(), seconds = span.Seconds();
    // Shows at most the two largest units and leaves out the second when it is 0: 1 day and 30
    // minutes reads as 1 day.
    if (days > 0)
        return hours > 0 ? L("GUI_Long_Time_Day1"_text, days, hours) : L("GUI_Long_Time_Day2"_text, days);
    if (hours > 0)
        return minutes > 0 ? L("GUI_Long_Time_Hour1"_text, hours, minutes)
                           : L("GUI_Long_Time_Hour2"_text, hours);
    if (minutes > 0)
        return seconds > 0 ? L("GUI_Long_Time_Minute1"_text, minutes, seconds)
                           : L("GUI_Long_Time_Minute2"_text, minutes);
    // Rounded up, so that a remaining 0.4 seconds reads as 1 and not as 0.
    return L("GUI_Long_Time_Second"_text, Ceil(span.TotalSeconds()));
}

static std::string FormatShort(TimeSpan span) {
    const int days = span.Days(), hours = span.Hours(), minutes = span.Minutes(), seconds = span.Seconds();
    // Unlike the long style, this one passes the smaller units even when they are 0.
    if (days > 0) return L("GUI_Short_Time_Day"_text, days, hours, minutes, seconds);
    if (hours > 0) return L("GUI_Short_Time_Hour"_text, hours, minutes, seconds);
    if (minutes > 0) return L("GUI_Short_Time_Minute"_text, minutes, seconds);
    return L("GUI_Short_Time_Second"_text, Ceil(span.TotalSeconds()));
}

std::string GameConfig::FormatDuration(TimeSpan span, ETimeParse style) {
    switch (style) {
        case ETimeParse::Long: return FormatLong(span);
        case ETimeParse::Short: return FormatShort(span);
    }
    return "";
}

std::string GameConfig::FormatMailTime(TimeSpan age) {
    if (age.Days() >= 1) return L("GUI_MailTimeDayFormat"_text, age.Days(), age.Hours());
    return age.Hours() == 0 ? L("GUI_MailTimeMinute"_text, age.Minutes())
                            : L("GUI_MailTimeHourFormat"_text, age.Hours());
}

std::string GameConfig::GetDifficultyText(int difficulty) {
    return L(difficulty == 0   ? "GUI_Normal"_text
             : difficulty == 1 ? "GUI_Hard"_text
             : difficulty == 2 ? "GUI_Insane"_text
                               : "GUI_Cleared"_text);
}

std::string GameConfig::GetDisplayName(const std::string& code) {
    return L("TenHienThi_" + code);
}

std::string GameConfig::GetDescription(const std::string& code) {
    return L("MoTa_" + code);
}

std::string GameConfig::GetRewardText(const PhanThuong& reward) {
    switch (reward.Loai) {
        case LoaiPhanThuong::Food:
        case LoaiPhanThuong::Scrap:
        case LoaiPhanThuong::Survivor:
        case LoaiPhanThuong::Gem:
            return L(NameOf(reward.Loai) + "Label") + " x" + std::to_string(reward.Count);
        case LoaiPhanThuong::VatPhamTieuThu:
            // An item the table does not know gives no text; the other kinds are not tested.
            if (!Single<GameConfig>().DicVPTTCfg.Has(reward.Name)) return "";
            return GetDisplayName(reward.Name) + " " + L("Count2CLabel"_text, reward.Count);
        case LoaiPhanThuong::Weapon:
            return GetDisplayName(reward.Name) + " " + L("Level2CLabel"_text, reward.Level);
        default: return GetDisplayName(reward.Name) + " " + std::to_string(reward.Count);
    }
}

std::string GameConfig::GetPvPRankIconName(const std::string& rankName) {
    // Gold_2 gives rank_pvp_gold here and icon_ranklv2 below. Without an underscore both use the
    // whole name, as npos + 1 wraps to 0.
    return "rank_pvp_" + ToLower(rankName.substr(0, rankName.find('_')));
}

std::string GameConfig::GetPvPRankLevelIconName(const std::string& rankName) {
    return "icon_ranklv" + ToLower(rankName.substr(rankName.rfind('_') + 1));
}

GameConfig::MapBackground GameConfig::GetMapBackground(int chapterIndex) {
    switch (chapterIndex) {
        case 0: return {"Chapter1_2_3", 0};
        case 1:
        case 2: return {"Chapter1_2_3", 1};
        case 3: return {"Chapter4_5_6", 0};
        case 4:
        case 5: return {"Chapter4_5_6", 1};
        case 6: return {"Chapter7", 0};
        case 7:
        case 9: return {"map_scout", 1};
        default: return {"map_scout2", 0};
    }
}

std::string GameConfig::GetVehicleSizeIconName(const VehicleCfg& vehicle) {
    return vehicle.Count == 2   ? "InviVeh2"_sprite
           : vehicle.Count == 4 ? "InviVeh4"_sprite
                                : "InviVeh6"_sprite;
}

std::string GameConfig::GetResourceIconName(ResourceType type) {
    switch (type) {
        case ResourceType::Population:
        case ResourceType::Fuel:
        case ResourceType::Scrap:
        case ResourceType::Food: return "Item_" + NameOf(type);
        default: return "Item_Gear"_sprite;
    }
}

std::string GameConfig::ColorizeByTier(int tier, const std::string& text) {
    if (tier < 1) return text;
    return (tier == 1 ? "[00FFFF]" : "[E677FF]") + text + "[-]";
}

std::string GameConfig::MakeBattleSignature(const std::string& battleCode, const std::string& accountId,
                                            const std::string& mapId, bool isWin, int zombieKills,
                                            int survivorDeaths, EPlayMode playMode) {
    // Whoever compares the signature must build the same text: the order of the fields and the way
    // Format writes the bool and the play mode are part of it.
    return Md5Hasher::ComputeMd5Hex(Format("{0}{1}{2}{3}{4}{5}{6}{7}", battleCode,
                                           SharedSecrets::Get().battleSeparator, accountId, mapId, isWin,
                                           zombieKills, survivorDeaths, playMode));
}

}  // namespace rovane
