#pragma once

#include "TestScene.h"
#include "core/FileTools.h"
#include "core/Texts.h"
#include "engine/input/InputFeed.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TestContent.h"
#include "ui/ScreenManager.h"
#include "ui/popups/PopupManager.h"

namespace rovane {

/// The interface as the game starts with it.
class UiScene : public TestScene {
public:
    /// With the game's own templates and English texts.
    UiScene() {
        Resources::SetFolder("content");
        for (const char* table : {"Start", "GUI", "InGameMessage"})
            Texts::Merge(
                ReadFile(std::string("content/texts/Localization/Localization_") + table + ".json").value());
        Load(R"({"id": "UI", "use": "GUI/UI"})");
    }
    /// With these templates alone, by path: {"GUI/Screens/MapScreen", text}.
    explicit UiScene(const std::map<std::string, std::string>& templates) {
        std::map<std::string, std::string> files;
        files["templates/GUI/UI.json"] = ReadFile("content/templates/GUI/UI.json").value();
        for (const auto& [path, text] : templates) files["templates/" + path + ".json"] = text;
        BuildIn(files);
        Load(R"({"id": "UI", "use": "GUI/UI"})");
    }

    /// As a player presses it: down for two frames.
    void PressBack() {
        InputFeed::SetBack(true);
        Frame();
        Frame();
        InputFeed::SetBack(false);
        Frame();
    }
};

}  // namespace rovane
