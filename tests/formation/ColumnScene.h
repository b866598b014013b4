/*
 * Builds a small, fixed player for formation tests and turns columns of vehicles into short texts
 * and back. The constructor fills the user's lists and parses the given text into the default
 * formation; GetColumn writes that formation out again, so a test can compare two columns as
 * strings. Open shows the editor for this player, and Place then fetches a vehicle's item from the
 * scene by its index.
 */
#pragma once

#include <sstream>

#include "core/Json.h"
#include "data/player/BuildingInfo.h"
#include "data/player/DoiHinhInfo.h"
#include "data/player/VehicleData.h"
#include "data/player/WeaponData.h"
#include "formation/CustomizeDoiHinhScreen.h"
#include "formation/VehicleDoiHinhItem2D.h"
#include "net/ClientScene.h"
#include "net/ScriptedService.h"

namespace rovane {

/// A sedan and a pickup of four seats and a quad of one, ten weapons of level 3, three open places; the
/// service hears everything and says nothing.
class ColumnScene : public ClientScene {
public:
    /// `column`: vehicles with the weapons on their seats, "sedan: w0 - w2 -, quad: w3".
    explicit ColumnScene(const std::string& column) {
        user.Gamer = New<GamerData>();
        user.Gamer->Survivor = 12;
        user.ListBuilding =
            Json::Read<List<Shared<BuildingInfo>>>(R"([{"ID": "hq", "Name": "B_Headquarters", "Level": 3}])");
        user.ListVehicle = Json::Read<List<Shared<VehicleData>>>(
            R"([{"ID": "sedan", "Name": "Sedan_B1", "HP": 100, "IsNew": false},
                {"ID": "quad", "Name": "ATV_B1", "HP": 100, "IsNew": false},
                {"ID": "pickup", "Name": "PickUp_B1", "HP": 100, "IsNew": false}])");
        user.ListWeapon = List<Shared<WeaponData>>::Empty();
        for (int i = 0; i < 10; ++i) {
            // Even numbers are clubs and odd ones handguns: w4 is a BLUNT_BASIC1, w5 a
            // HANDGUN_BASIC1.
            const auto weapon = New<WeaponData>();
            weapon->WeaponID = "w" + std::to_string(i);
            weapon->WeaponName = i % 2 ? "HANDGUN_BASIC1" : "BLUNT_BASIC1";
            weapon->Level = 3;
            weapon->IsNew = false;
            user.ListWeapon.Add(weapon);
        }
        user.DoiHinh = {DoiHinhInfo::CreateDoiHinhInfo(Read(column), LoaiDoiHinh::Default)};
    }

    /// The player's column in the same words.
    std::string GetColumn() const {
        std::string text;
        for (const Shared<VehicleDoiHinhInfo>& vehicle : user.GetDefaultFormation()) {
            text += (text.empty() ? "" : ", ") + vehicle->VehicleID + ":";
            for (const Shared<SoldierDoiHinhInfo>& seat : vehicle->ListSolider)
                text += " " + (seat->WeaponID.empty() ? "-" : seat->WeaponID);
        }
        return text;
    }

    /// For a main map of the first chapter; below 0: only to edit.
    CustomizeDoiHinhScreen& Open(int map, EViewMode mode = EViewMode::Weapon) {
        const Ref<GameScreen> screen = ScreenManager::getScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
        CustomizeDoiHinhScreen& editor = *screen->GetObject().Get<CustomizeDoiHinhScreen>();
        // The editor gets its formation, and the map if there is one, before setScreen shows it.
        editor.SetInfo(LoaiDoiHinh::Default, mode);
        if (map >= 0) {
            const auto record = New<MapData>();
            record->Index = map;
            record->IsMain = true;
            record->CodeName = "C1L" + std::to_string(map);
            editor.SetData(record, "Chapter1", ChapterSelectState::MainMap);
        }
        ScreenManager::setScreen(GAME_SCREEN::CustomizeDoiHinhScreen);
        return editor;
    }

    static Ref<VehicleDoiHinhItem2D> Place(int index) {
        // Null if the scene has no object of that name.
        const Ref<Object> found = Scenes::Find("VehicleDoiHinhItem2D" + std::to_string(index));
        return found ? found->Get<VehicleDoiHinhItem2D>() : nullptr;
    }

    ScriptedService service{platform};

private:
    // A vehicle's word must come before its seats, since a seat goes to the last vehicle added.
    // "sedan: w0 -, quad: w3" gives a sedan with seats 0 and 1, the second without a weapon, and a
    // quad with seat 0. An empty text gives an empty column. Ids are not looked up, so a test can
    // seat somebody with a weapon that the player does not own.
    static UserInfo::Column Read(const std::string& text) {
        UserInfo::Column column = UserInfo::Column::Empty();
        std::istringstream words(text);
        for (std::string word; words >> word;) {
            // The comma hangs on the last seat, as in "-,", and must go before the word is
            // compared with "-".
            if (word.ends_with(',')) word.pop_back();
            if (word.ends_with(':')) {
                column.Add(New<VehicleDoiHinhInfo>());
                column.Last()->VehicleID = word.substr(0, word.size() - 1);
                continue;
            }
            const auto seat = New<SoldierDoiHinhInfo>();
            seat->WeaponID = word == "-" ? "" : word;
            seat->PosSlot = column.Last()->ListSolider.Count();
            column.Last()->ListSolider.Add(seat);
        }
        return column;
    }
};

}  // namespace rovane
