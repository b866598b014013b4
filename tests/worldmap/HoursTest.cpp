/*
 * Reads the light of the scenes from the content and checks that missions which can stand side by
 * side on the map differ in it. Main maps are compared with the one before, and with the side maps
 * and forays of their chapter.
 */
#include <gmock/gmock.h>

#include "core/FileTools.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/config/MapCfg.h"

namespace rovane {

// Searches the raw text, so the key must be spelled with exactly this one blank. A missing file or
// key gives "", which the test rejects.
static std::string HourOf(const std::string& scene) {
    const std::string text = ReadFile("content/scenes/" + scene + ".json").value_or("");
    const std::string key = "\"Ground.light\": \"";
    const std::size_t start = text.find(key);
    return start == text.npos
               ? ""
               : text.substr(start + key.size(), text.find('"', start + key.size()) - start - key.size());
}

TEST(Hours, neighbours_on_the_map_never_share_one) {
    Host host;
    const HostScope scope(host);
    GameConfig& config = Single<GameConfig>();
    config.LoadAll(GameConfig::ReadTables("content/tables"));
    // Lives outside the loop over chapters, so a chapter's first map is compared with the last map
    // of the chapter before.
    std::string before;
    for (const auto& [name, chapter] : config.m_Chapter) {
        std::vector<std::string> others{HourOf("FoodRun"), HourOf("PartRun")};  // anywhere beside the road
        for (const Shared<MapCfg>& side : chapter->SideMap) others.push_back(HourOf(side->Name));
        EXPECT_THAT(others, testing::Each(testing::Ne("")));
        for (const Shared<MapCfg>& map : chapter->MainMap) {
            const std::string hour = HourOf(map->Name);
            EXPECT_NE(hour, "") << map->Name;
            EXPECT_NE(hour, before) << map->Name;
            EXPECT_THAT(others, testing::Not(testing::Contains(hour)))
                << map->Name << " has the light of a side map or a foray, which may stand beside it";
            before = hour;
        }
    }
}

}  // namespace rovane
