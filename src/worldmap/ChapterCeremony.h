#pragma once

#include "worldmap/ChapterMap.h"

namespace rovane {

/// What the world map plays when a chapter has been won: the road closes or begins anew, harder, and the next
/// chapter introduces itself.
class ChapterCeremony : public ChapterMap {
public:
    /// `newChap`: the index of the chapter that has opened; 0 or below: none.
    void ShowClearChapter(int chapterIdx, int difficulty, int newChap);

    static void Describe(Class<ChapterCeremony>& c);

protected:
    void StopCeremony() override;
    bool IsCeremony() const override { return !ceremony.IsDone(); }

private:
    Routine CoShowClearChapMode(int chapterIdx, int newChap);
    Routine CoCompletedClearChapter(Shared<ChapterData> chapter);
    Routine CoUnlockNewMode(Shared<ChapterData> chapter);
    Routine CoUnlockNewChapter(Shared<ChapterData> chapter);
    Routine Turn(Shared<ChapterData> chapter, bool isFinished);  // the page, with what lies on it
    void HideAll();
    static void ShowEffect(const char* name, const Ref<Object>& at);

    Ref<Widget> panelNewChap;
    Ref<Object> goNewChap;
    Ref<Label> lblNewChap;
    Ref<Label> lblMotaChap;
    Ref<Object> titleEffect;
    RoutineRef ceremony;
    // Beside the road, hidden until the chapter is introduced.
    List<Ref<Object>> veiled = List<Ref<Object>>::Empty();
};

}  // namespace rovane
