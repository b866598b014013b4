#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Grid;
class Label;

/// Congratulates on a chapter that has been won, and says what that has opened. Its button leads to the world
/// map, which shows it.
class NewChapterPopup final : public SinglePopup<NewChapterPopup> {
public:
    /// Chapters by their index, difficulties as in ChapterData. A new chapter of 0 or less: none.
    static Ref<NewChapterPopup> Create(int curChap, int newChap, int curMode, int newMode);

    void Show(int curChap, int newChap, int curMode, int newMode);
    void OnCloseClick();
    void OnBackBtnClick() override {}  // the way goes over the map

    void Close() override;
    static void Describe(Class<NewChapterPopup>& c);

private:
    Routine CoShow(int shownChap, int openedChap, int shownMode, int openedMode);
    Routine ShowCloseButton();
    void ShowRow(const Ref<Object>& row);
    void ReleaseEffects();

    Ref<Label> lblMess;
    Ref<Label> lblNewChap;
    Ref<Label> lblCurChap, lblNewMode;
    Ref<Object> lblCongratulation;
    Ref<Object> grpNewChap;
    Ref<Object> grpCurChap;
    Ref<Object> grpNews;
    Ref<Object> btnClose;
    Ref<Grid> grid;
    Ref<Object> mObjHeaderPar;
    int curChap = 0, newChap = 0, curMode = 0, newMode = 0;
    List<Ref<Object>> newChapParticles = List<Ref<Object>>::Empty();
};

}  // namespace rovane
