/*
 * Merges text tables into Texts: LoadLocalization reads built-in resources, all four tables for
 * the built-in language but only the start table for another, whose remaining three LoadFrom takes
 * out of a pack.
 */
#include "app/content/Localization.h"

#include <initializer_list>

#include "core/Json.h"
#include "core/Log.h"
#include "core/Texts.h"
#include "engine/resources/Pack.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"

namespace rovane::Localization {

static constexpr auto TablesOfPack = {"Localization_GUI", "Localization_Conversation",
                                      "Localization_InGameMessage"};

std::string FindLanguage(const std::string& code) {
    return code == "vi" ? "Vietnamese" : "";
}

static void LoadBuiltIn(const std::string& path) {
    const Asset<TextAsset> table = Resources::Load<TextAsset>(path);
    // A table that is not there is skipped without a message.
    if (!table) return;
    try {
        Texts::Merge(table->text);
    } catch (const Json::Error& error) {
        Log::Error(path + ": " + error.what());
    }
}

void LoadLocalization(const std::string& language) {
    // "English" is read from "Localization/", "Vietnamese" from "Localization_Vietnamese/".
    const std::string folder = language == BuiltIn ? "Localization/" : "Localization_" + language + "/";
    LoadBuiltIn(folder + "Localization_Start");
    if (language == BuiltIn)
        for (const char* table : TablesOfPack) LoadBuiltIn(folder + table);
}

void LoadFrom(const Pack& pack) {
    // A table missing from the pack is passed over; when one throws, those merged before it stay
    // in force.
    for (const char* name : TablesOfPack)
        if (const Asset<TextAsset> table = pack.Load<TextAsset>(name)) Texts::Merge(table->text);
}

}  // namespace rovane::Localization
