#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class Sprite;

/// Black until the next battle runs: leads from one scene of a story into the next, past the home base.
class LoadNextCutScenePopup final : public SinglePopup<LoadNextCutScenePopup> {
public:
    static void Create(const std::string& sceneName, const std::string& messageKey);

    void OnBackBtnClick() override {}
    bool GivesWay() const override { return true; }  // it fades over the beginning battle
    static void Describe(Class<LoadNextCutScenePopup>& c);

private:
    void LoadNextScene(const std::string& sceneName, const std::string& messageKey);
    Routine LoadRoutine(std::string sceneName, std::string messageKey);

    Ref<Sprite> BlackLoading;
    Ref<Label> lblLoadingMessage;
};

}  // namespace rovane
