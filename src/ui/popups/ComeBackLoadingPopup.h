#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class LoadingRoad;

/// Covers the game after a long pause, until the player's data, the tables and the texts are as they are now.
class ComeBackLoadingPopup final : public SinglePopup<ComeBackLoadingPopup> {
public:
    static void Create();

    // What it waits for.
    void OnGetUserInfo();  // a reply has come, whatever it says
    void OnFinishCheckConfig();
    void OnFinishCheckResources();

    Ref<LoadingRoad> road;

    void OnStart() override;
    void OnBackBtnClick() override {}
    static void Describe(Class<ComeBackLoadingPopup>& c);

private:
    void CloseWhenAllIsHere();

    Ref<Label> lblVersion;
    Ref<Label> lblBuildVer;
    bool reloadUserInfo = false;
    bool reCheckConfig = false;
    bool reCheckResources = false;
};

}  // namespace rovane
