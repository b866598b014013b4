/*
 * Checks the texts shown to players: name rules, shortened numbers, durations, reward lines and
 * picture names, and also the signature of a battle. Most tests run a table of inputs with their
 * expected text. Where a result is built from translated texts, the test merges its own table
 * first, since the formatting looks the texts up by key.
 */
#include "core/Texts.h"

#include "data/config/VPTTConfig.h"
#include "data/config/VehicleCfg.h"
#include "data/rules/Rules.h"

using namespace rovane;

using TextRules = Rules;

TEST_F(TextRules, a_name_is_refused_for_the_first_thing_that_is_wrong) {
    config.ListTextFilters = {"zombie", "chửi"};
    // The checks run in the order of their codes, and the first that fails is returned: "#12" is
    // too short (1) before its character counts (2), and "gm#12" has a bad character before its
    // reserved start (3). Length is counted in UTF-16 units, not bytes, so the emoji adds two.
    // Reserved starts count after leading blanks but not in the middle, as "the gm" passes, while
    // filter words match anywhere and without regard to case, accented letters included.
    const struct {
        const char* name;
        int code;
    } cases[] = {
        {"Nam", 1},
        {"Wanderer of the long road", 0},   // 25
        {"Wanderer of the long roads", 1},  // 26
        {"Ước mơ của người lữ hành", 0},    // 24 letters, but more bytes
        {"Nhi😀", 0},                       // counts twice
        {"#12", 1},
        {"gm#12", 2},
        {"a[b]c", 2},
        {"it's me", 2},
        {"xX_Xx", 2},
        {"x-X_x", 0},
        {"Admiral", 0},
        {"AdminLan", 3},
        {"  gm Lan", 3},
        {"Gamer", 3},
        {"the gm", 0},
        {"The System", 4},
        {"HỆ THỐNG", 4},
        {"sự cố, kiện hàng", 4},
        {"Hệ quả", 0},
        {"OldZombies", 5},
        {"CHỬI thề", 5},
        {"Lan Hoang", 0},
    };
    for (const auto& each : cases)
        EXPECT_EQ(GameConfig::ValidatePlayerName(each.name), each.code) << each.name;
}

TEST_F(TextRules, long_numbers_are_shortened_as_far_as_something_is_left) {
    // The suffix counts towards the limit: "1234k" has five characters, which fits 6 but not 4, so
    // the latter goes on to "1m". Digits are cut, not rounded. Shortening stops before the number
    // would become 0, which is why 100000 stays "100k" at limit 3, and g is the last suffix,
    // however long the rest.
    const struct {
        std::int64_t value;
        int limit;
        const char* text;
    } cases[] = {{999, 4, "999"},
                 {12345, 4, "12k"},
                 {1234567, 6, "1234k"},
                 {1234567, 3, "1m"},
                 {1234567, 4, "1m"},
                 {1234567, -1, "1m"},
                 {9999, 3, "9k"},
                 {99999, 3, "99k"},
                 {100000, 3, "100k"},
                 {999999, 3, "999k"},
                 {0, 3, "0"},
                 {-1234567, 4, "-1m"},
                 {5'000'000'000, 3, "5g"},
                 {999'000'000'000'000, 3, "999000g"}};
    for (const auto& each : cases)
        EXPECT_EQ(GameConfig::FormatShortNumber(each.value, each.limit), each.text) << each.value;
}

TEST_F(TextRules, durations_show_their_largest_parts) {
    // Each text consists of its own key without "GUI_" and four placeholders, so a result shows
    // which key was chosen and which values were passed in what order.
    std::string table;
    for (const std::string key :
         {"GUI_Short_Time_Day", "GUI_Short_Time_Hour", "GUI_Short_Time_Minute", "GUI_Short_Time_Second",
          "GUI_Long_Time_Day1", "GUI_Long_Time_Day2", "GUI_Long_Time_Hour1", "GUI_Long_Time_Hour2",
          "GUI_Long_Time_Minute1", "GUI_Long_Time_Minute2", "GUI_Long_Time_Second", "GUI_MailTimeMinute",
          "GUI_MailTimeHourFormat", "GUI_MailTimeDayFormat"})
        table += (table.empty() ? "\"" : ", \"") + key + "\": \"" + key.substr(4) + " {0}:{1}:{2}:{3}\"";
    Texts::Merge(R"({"language": "English", "texts": {)" + table + "}}");

    constexpr double minute = 60, hour = 3600, day = 86400;
    // Seconds are rounded up, yet 59.2 stays in the seconds text as 60 and does not become a
    // minute. The long form drops a second part that is zero: an hour and 5 seconds has no full
    // minute and uses Hour2. The mail form rounds down to minutes and names the hours with the
    // days even when they are 0.
    const struct {
        double seconds;
        const char *shortText, *longText, *mailText;
    } cases[] = {
        {59.2, "Short_Time_Second 60", "Long_Time_Second 60", "MailTimeMinute 0"},
        {0, "Short_Time_Second 0", "Long_Time_Second 0", "MailTimeMinute 0"},
        {30 * minute, "Short_Time_Minute 30:0", "Long_Time_Minute2 30", "MailTimeMinute 30"},
        {minute + 1, "Short_Time_Minute 1:1", "Long_Time_Minute1 1:1", "MailTimeMinute 1"},
        {hour + 5, "Short_Time_Hour 1:0:5", "Long_Time_Hour2 1", "MailTimeHourFormat 1"},
        {hour + 2 * minute, "Short_Time_Hour 1:2:0", "Long_Time_Hour1 1:2", "MailTimeHourFormat 1"},
        {2 * day + 5 * hour, "Short_Time_Day 2:5:0:0", "Long_Time_Day1 2:5", "MailTimeDayFormat 2:5"},
        {3 * day + 7, "Short_Time_Day 3:0:0:7", "Long_Time_Day2 3", "MailTimeDayFormat 3:0"},
    };
    // What a text asks for and is not given stays a placeholder.
    const auto isShown = [](const std::string& text, const std::string& expected) {
        // The ":{" makes sure that the next placeholder is unfilled. Comparing the start alone
        // would accept "30:0" where just "30" is expected.
        return text == expected || text.starts_with(expected + ":{");
    };
    for (const auto& each : cases) {
        const TimeSpan span = TimeSpan::FromSeconds(each.seconds);
        const std::string inShort = GameConfig::FormatDuration(span, ETimeParse::Short),
                          inLong = GameConfig::FormatDuration(span, ETimeParse::Long),
                          ofMail = GameConfig::FormatMailTime(span);
        EXPECT_TRUE(isShown(inShort, each.shortText)) << inShort;
        EXPECT_TRUE(isShown(inLong, each.longText)) << inLong;
        EXPECT_TRUE(isShown(ofMail, each.mailText)) << ofMail;
    }
    // A value that is neither Short nor Long gives an empty text.
    EXPECT_EQ(GameConfig::FormatDuration(TimeSpan::FromDays(1), ETimeParse(2)), "");
}

TEST_F(TextRules, a_reward_is_one_line) {
    Texts::Merge(R"({"language": "English", "texts": {
        "TenHienThi_VP_Loa1": "Loudspeaker", "TenHienThi_BAT": "Bat", "TenHienThi_Van": "Van",
        "FoodLabel": "Food", "Count2CLabel": "x{0}", "Level2CLabel": "Lv. {0}"}})");
    // The item needs this entry as well as its text; VP_Gone has none, and its line is empty.
    Fill(config.DicVPTTCfg, R"({"VP_Loa1": {}})");
    // The form depends on the kind: resources and items show "x" and the count, a weapon shows its
    // level and not its count, and blueprints and vehicles show the bare count. The count of
    // 5000000000 does not fit into 32 bits.
    const struct {
        const char *reward, *text;
    } cases[] = {{R"({"Loai": "Food", "Count": 5000000000})", "Food x5000000000"},
                 {R"({"Loai": "VatPhamTieuThu", "Name": "VP_Loa1", "Count": 3})", "Loudspeaker x3"},
                 {R"({"Loai": "VatPhamTieuThu", "Name": "VP_Gone"})", ""},
                 {R"({"Loai": "Weapon", "Name": "BAT", "Count": 3, "Level": 4})", "Bat Lv. 4"},
                 {R"({"Loai": "BluePrints", "Name": "BAT", "Count": 3, "Level": 4})", "Bat 3"},
                 {R"({"Loai": "Vehicle", "Name": "Van"})", "Van 1"}};
    for (const auto& each : cases)
        EXPECT_EQ(GameConfig::GetRewardText(Json::Read<PhanThuong>(each.reward)), each.text) << each.reward;
}

TEST_F(TextRules, names_of_pictures_follow_from_codes) {
    // The code is split at the underscore: the first part in small letters names the rank, the
    // second its level.
    EXPECT_EQ(GameConfig::GetPvPRankIconName("Gold_3"), "rank_pvp_gold");
    EXPECT_EQ(GameConfig::GetPvPRankLevelIconName("Gold_3"), "icon_ranklv3");
    EXPECT_EQ(GameConfig::GetResourceIconName(ResourceType::Fuel), "Item_Fuel");
    // A resource without a picture of its own falls back on the gear.
    EXPECT_EQ(GameConfig::GetResourceIconName(ResourceType::None), "Item_Gear");
    EXPECT_EQ(GameConfig::ColorizeByTier(0, "A") + GameConfig::ColorizeByTier(1, "B") +
                  GameConfig::ColorizeByTier(7, "C"),
              "A[00FFFF]B[-][E677FF]C[-]");
    std::string halves, sizes;
    // Chapters run from -1 to 10, so the first two digits belong to numbers below the first
    // chapter and the last one to chapter 10.
    for (int chapter = -1; chapter < 11; ++chapter)
        halves += std::to_string(GameConfig::GetMapBackground(chapter).half);
    EXPECT_EQ(halves, "001101101010");
    for (int seats : {1, 2, 4, 6}) {
        VehicleCfg vehicle;
        vehicle.Count = seats;
        sizes += GameConfig::GetVehicleSizeIconName(vehicle).back();
    }
    // The last character of the name is the size. One seat gets the same picture as six, not the
    // smallest.
    EXPECT_EQ(sizes, "6246");
}

// The values are joined as text in a fixed order, with the flag written as "True" and the play
// mode by its name. Changing the order or the spelling of one of them changes the digest.
TEST_F(TextRules, the_signature_of_a_battle_covers_all_its_values) {
    // The digest of "Code7|acc1C1L0True1253Farm2".
    EXPECT_EQ(GameConfig::MakeBattleSignature("Code7", "acc1", "C1L0", true, 125, 3, EPlayMode::Farm2),
              "9570e1fade897bba167abea2ea10f70b");
}
