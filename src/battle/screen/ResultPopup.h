#pragma once

#include "data/Enums.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class AudioSource;
class Label;
struct HTTPResponseEndBattle;

/// How the battle has ended, and the way home. The home base is loaded behind it; the service's answer to the
/// report may come before or after the player leaves.
class ResultPopup final : public SinglePopup<ResultPopup> {
public:
    static void Create(bool isWin, int numCasualties, LoseType loseType);
    /// False: it is not open, and whoever has the reply acts on it at once.
    static bool KeepReply(const Shared<HTTPResponseEndBattle>& reply);

    void ClosePopup();
    void OnBackBtnClick() override;

    static void Describe(Class<ResultPopup>& c);

private:
    void SetData(bool isWin, int numCasualties, LoseType loseType);
    void ShowHomecomers();
    void ShowPerson(const Ref<Object>& place, const std::string& weaponName) const;
    void PlaySound();
    static Routine CoMusic(float delay);
    static void Celebrate();
    Routine CoShow();
    Routine CoReloadScene();
    void ReloadMainScene();
    void LeaveWithoutReply();

    Ref<Object> card;  // all that is seen
    Ref<Object> grpWin;
    Ref<Object> grpLose;
    // In the picture of a victory: who is left of the column, or the depot that was defended without one.
    Ref<Object> wonVehicle;
    List<Ref<Object>> wonPeople = List<Ref<Object>>::Empty();
    Ref<Object> wonDepot;
    Ref<Object> loss, again;  // how many have fallen; what is left to do where nobody could
    Ref<Object> btnOK;
    Ref<Label> lblCasualties;
    Ref<Label> lblResult;
    Ref<Label> lblLesson;
    Ref<AudioSource> mAudioSource;
    bool mStatusEndGame = false;  // won
    bool isReloadedScene = false;
    bool isRequestedEndBattle = false;  // the reply has come, though it may be none
    Shared<HTTPResponseEndBattle> endBattleResponse;
};

}  // namespace rovane
