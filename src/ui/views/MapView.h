#pragma once

#include "ui/ScreenManager.h"

namespace rovane {

struct ChapterData;

/// What rooms below ask of the world map's screen, which derives from this.
class MapView : public GameScreen {
public:
    static Ref<MapView> Find(bool isForceLoad = false) {
        return ScreenManager::Find<MapView>(GAME_SCREEN::MapScreen, isForceLoad);
    }

    Shared<ChapterData> mChapterData;  // the chapter that it shows
    virtual void InitListScene(int chapterIdx, const std::string& newMapScoutID, bool changeChap) = 0;

    static void Describe(Class<MapView>& c) { c.Base<GameScreen>(); }
};

}  // namespace rovane
