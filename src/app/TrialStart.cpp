/*
 * Opens the content from its folder and starts a scene directly, for trial play. OnCreate loads
 * texts, tables and clips; Play, PlayAt and PlayWith then differ in the MapBattleData they build,
 * which Begin hands to BaseManager before it loads the scene. Fields that a method leaves out keep
 * their defaults, so nothing carries over from the trial before.
 */
#include "app/TrialStart.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/MapBattleData.h"
#include "app/ScreenSound.h"
#include "app/content/Localization.h"
#include "core/FileTools.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/ChapterCfg.h"
#include "data/player/BattleVehicleData.h"
#include "engine/resources/OpenContent.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "ui/popups/LoadScenePopup.h"

namespace rovane {

void TrialStart::OnCreate() {
    Scenes::Keep(&GetObject());  // for the next one
    const std::string folder = Single<OpenContent>().folder;
    Resources::OpenSources(folder);
    // The built-in texts come first; a language saved under "Lang" is spoken after them and so has
    // the last word.
    Localization::LoadLocalization(Localization::BuiltIn);
    if (const std::string own = Saved::GetText("Lang"); !own.empty()) Speak(own);
    Single<GameConfig>().LoadAll(GameConfig::ReadTables(folder + "/tables"));
    ScreenSound::TakeClips();
}

static void Begin(const std::string& scene, const MapBattleData& battle) {
    // Battle and scene name are set before the load starts, so that the new scene finds them in
    // place.
    BaseManager::Instance()->DriveTo(battle);
    BaseManager::Instance()->SetCurrentSceneName(scene);
    LoadScenePopup::LoadScene(scene, true, true);
}

void TrialStart::Play(const std::string& scene) {
    Begin(scene, {});  // as the scene has it
}

void TrialStart::PlayAt(const std::string& scene, int zombies, int weapons) {
    Begin(scene, {.curBattleCfg = {zombies, float(weapons)}});
}

static Shared<MapCfg> FindMainMap(const std::string& scene) {
    // The first chapter that has the scene as a main map wins; if none has it, the result is null.
    for (const auto& chapter : Single<GameConfig>().m_Chapter)
        if (const Shared<MapCfg> map = MapCfg::GetMainMapCfgByName(scene, chapter.key)) return map;
    return nullptr;
}

void TrialStart::PlayWith(const std::string& scene, int difficulty, const std::string& column, int levels) {
    const auto vehicles = Json::Read<List<Shared<BattleVehicleData>>>(ReadFile(column).value_or(""));
    for (const Shared<BattleVehicleData>& vehicle : vehicles) {
        // Level 3 with 4 levels more becomes 7; with -5 it would be -2 and is raised to 1.
        vehicle->Level = std::max(vehicle->Level + levels, 1);
        vehicle->RemainHP = 0;  // whole, at its new level
        for (const Shared<BattleSoliderData>& soldier : vehicle->ListSoliders)
            soldier->Level = std::max(soldier->Level + levels, 1);
    }
    Begin(scene, {.curBattleCfg = FindMainMap(scene)->GetBattleCfg(difficulty), .trialColumn = vehicles});
}

void TrialStart::Speak(const std::string& language) {
    const std::string folder = Single<OpenContent>().folder + "/texts/Localization_" + language;
    // For "Vietnamese" the GUI table is "texts/Localization_Vietnamese/Localization_GUI.json"; a
    // table without a file is passed over.
    for (const char* table : {"Start", "GUI", "Conversation", "InGameMessage"})
        if (const std::optional<std::string> text = ReadFile(folder + "/Localization_" + table + ".json"))
            Texts::Merge(*text);
    Texts::SetLanguage(language);
}

void TrialStart::Describe(Class<TrialStart>& c) {
    METHOD(Play);
    METHOD(PlayAt);
    METHOD(PlayWith);
    METHOD(Speak);
}
COMPONENT(TrialStart);

}  // namespace rovane
