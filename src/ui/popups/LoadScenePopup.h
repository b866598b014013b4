#pragma once

#include "core/List.h"
#include "ui/GAME_SCREEN.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class SceneLoadRequest;
class Widget;

/// Covers the change from one scene to another: the share that is done, and tips for the player's chapter.
/// Hidden, it waits: nothing of it runs until its object is shown again.
class LoadScenePopup final : public SinglePopup<LoadScenePopup> {
public:
    static Ref<LoadScenePopup> LoadScene(const std::string& sceneName, bool autoDestroyWhenDone,
                                         bool showTip);
    /// Without a load of its own: for whoever loads otherwise and closes it.
    static Ref<LoadScenePopup> CreateEmpty(bool autoDestroyWhenDone, bool showTip);
    void Load(const std::string& sceneName);

    bool AutoDestroyWhenDone = true;                 // else its owner closes it
    void AutoSetScreenWhenDone(GAME_SCREEN screen);  // shows that one then
    List<std::string> listSceneBeUnloaded;           // scenes whose packs are of no more use in "Main"

    void NextTip();
    void PreTip();

    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnBackBtnClick() override {}  // a load cannot be left

    static void Describe(Class<LoadScenePopup>& c);

private:
    void BeginLoad();
    void ChooseTips();
    void TurnTips(int step);
    void FollowLoad();
    void ShowProgress();
    void OfferRetry();
    void FinishLoad();

    Ref<Label> lblProgress;
    Ref<Label> lblLoading;
    Ref<Label> lblTip;
    Ref<Widget> tipGrp;
    bool autoSetScreenWhenDone = false;
    GAME_SCREEN screenSetWhenDone = GAME_SCREEN::PlayScreen;
    static inline std::string lastTip;  // that the player has read, in whichever of them
    List<std::string> tips;             // text keys
    int curTip = -1;
    float timeShowTip = 5;  // seconds until the next one
    std::string loadingScene;
    Shared<SceneLoadRequest> loadSceneHandler;
    float updateCount = 1;  // seconds since the progress was renewed
};

}  // namespace rovane
