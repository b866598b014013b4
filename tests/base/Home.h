/*
 * Sets up a signed-in player on a small home map that is built from text instead of the full
 * scene. The constructor opens the content, loads the map, and then goes from the login screen to
 * the base screen, which needs the map's controller in place. Afterwards buildings can be reached
 * in two ways: as objects standing on the map, or as entries in the user's data.
 */
#pragma once

#include "base/BaseMapControler.h"
#include "base/BaseMapScreen.h"
#include "base/buildings/PlaceableBuilding.h"
#include "data/player/BuildingInfo.h"
#include "engine/resources/Resources.h"
#include "net/OnlineGame.h"

namespace rovane {

/// Somebody who has signed in and stands at home, with his buildings on their ground.
class Home : public OnlineGame {
public:
    /// `profile`: what he has, see service/NewPlayer.h.
    explicit Home(const std::string& profile = R"({"Gamer": {"DisplayName": "Ada", "Food": 700, "Gem": 60}})")
        : OnlineGame(profile) {
        Resources::OpenSources("content");
        // Names with an @ refer to the ids further down in the same text, so both must be changed
        // together. The collider behind the fence is 60 deep around z = 33 and so covers z from 3
        // to 63, behind the buildings that stand at negative z.
        Load(R"({"id": "BaseMap", "components": [
            {"is": "BaseMapControler", "set": {"BaseMapCamera": "@eye", "PickingController": "@eye", "FocusCam": "@eye", "VungCamXayTrans": "@zones"}}], "children": [
             {"id": "zones", "children": [{"id": "behindTheFence", "pos": [0, 0, 33], "components": [
              {"is": "BoxCollider", "set": {"size": [200, 1, 60]}}]}]},
             {"id": "eye", "pos": [0, 53, -57], "rot": [52, 0, 0], "components": [
              {"is": "Camera"}, {"is": "Gestures"},
              {"is": "TouchCamera", "set": {"cameraAxes": "XZ_TOP_DOWN"}}, {"is": "CameraFocus"}, {"is": "Picking"}]}]})");
        ScreenManager& screens = ScreenManager::instance();
        screens.folder = "GUI/Screens/";
        screens.Reset();  // the login has shown a sample
        screens.SetCurrentScreen(GAME_SCREEN::LoginScreen);
        ScreenManager::setScreen(GAME_SCREEN::BaseMapScreen);
        Settle();
    }

    // Returns the first building of that name, or null if none stands on the map. Of several
    // fields it is the first in the controller's list.
    Ref<PlaceableBuilding> Find(const std::string& name) const {
        for (const Ref<PlaceableBuilding>& each : BaseMapControler::Instance()->ListPlaceableBuilding)
            if (each->BuildingData->Name == name) return each;
        return nullptr;
    }
    // The entry in the user's data, where a change does not by itself alter the object on the map.
    Shared<BuildingInfo> Info(const std::string& name) const { return user.FindBuilding(name); }
};

}  // namespace rovane
