/*
 * Plays the congratulation as a timed sequence: the heading on its effect, the message about the
 * won chapter, then a row for a new chapter and one for a new difficulty, as far as there are any.
 * Show stops an earlier sequence and starts CoShow, which keeps the values in the fields and
 * brings in the close button last. OnCloseClick reads them again to tell the map what to show. The
 * effects come from a pool, so both Show and Close give them back through ReleaseEffects.
 */
#include "worldmap/NewChapterPopup.h"

#include "app/pools/ObjectPoolManager.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "worldmap/MapScreen.h"

namespace rovane {

// The index counts from 0, the names from 1: index 4 gives "Chapter5".
static std::string GetChapterName(int index) {
    return GameConfig::GetDisplayName(Format("Chapter{0}", index + 1));
}

Ref<NewChapterPopup> NewChapterPopup::Create(int curChap, int newChap, int curMode, int newMode) {
    const Ref<NewChapterPopup> popup = Open();
    if (popup) popup->Show(curChap, newChap, curMode, newMode);
    return popup;
}

// The routine is stopped before the effects are released; otherwise it could wake up later and add
// rows of the old sequence to the new one.
void NewChapterPopup::Show(int shownChap, int openedChap, int shownMode, int openedMode) {
    StopRoutines();
    ReleaseEffects();
    Run(CoShow(shownChap, openedChap, shownMode, openedMode));
}

// Scale and layer are set each time because the effect comes from a pool. A row without its effect
// is still shown, and the grid is laid out again to make room for it.
void NewChapterPopup::ShowRow(const Ref<Object>& row) {
    row->SetActive(true);
    const Ref<Object> effect =
        ObjectPoolManager::SpawnByPath("FX1/Prefabs/FX_GUI_NewChapterItem"_template, Vec3(0), {}, row);
    if (effect) {
        effect->SetLocalScale(Vec3(1));
        effect->SetLayer(row->GetLayer(), true);
        newChapParticles.Add(effect);
    }
    grid->Reposition();
}

Routine NewChapterPopup::CoShow(int shownChap, int openedChap, int shownMode, int openedMode) {
    curChap = shownChap;
    newChap = openedChap;
    curMode = shownMode;
    newMode = openedMode;
    // Only the parameters are set to 0; the fields above keep the real difficulties for
    // OnCloseClick.
    if (curChap == 0) shownMode = openedMode = 0;  // the first chapter is played once

    const Ref<Object> self = &GetObject();
    btnClose->SetActive(false);
    grpNewChap->SetActive(false);
    grpCurChap->SetActive(false);
    mObjHeaderPar =
        ObjectPoolManager::SpawnByPath("FX1/Prefabs/FX_GUI_NewChapterPopup"_template, Vec3(0), {}, self);
    if (mObjHeaderPar) {
        mObjHeaderPar->SetLocalScale(Vec3(1));
        mObjHeaderPar->SetLayer(self->GetLayer(), true);
        // The heading rides on the sign of the effect, with its own offset, size and turn reset.
        // If there is no sign, it stays where it was.
        if (const Ref<Object> sign = mObjHeaderPar->FindChild("root/txtPanel")) {
            lblCongratulation->SetParent(sign, false);
            lblCongratulation->SetLocalPosition(Vec3(0));
            lblCongratulation->SetLocalScale(Vec3(1));
            lblCongratulation->SetLocalRotation(Quat());
        }
    }
    lblMess->text =
        L("GUI_ClearChapter"_text, GetChapterName(curChap), GameConfig::GetDifficultyText(shownMode));

    // Starts with no width and unfolds only if something has been opened.
    grpNews->SetLocalScale(Vec3(0, 1, 1));
    if (newChap > 0 || openedMode >= 1) TweenScale::Begin(grpNews, 0.5f, Vec3(1))->delay = 0.5f;
    if (newChap <= 0 && openedMode > 2)  // won on "insane", too: there are no news below the message
        lblMess->GetObject().SetLocalPosition(grpNews->GetLocalPosition());
    if (newChap > 0) {
        lblNewChap->text = GetChapterName(newChap);
        // Each row waits 1.2 seconds. With both, they come after about 1.2 and 2.4 seconds, and
        // the close button after about 3.9.
        co_await Seconds(1.2f);
        lblMess->text = L("GUI_UnlockNewChapter"_text);
        TweenScale::Begin(&lblMess->GetObject(), 0.25f, Vec3(1));
        ShowRow(grpNewChap);
    }
    // Only difficulties 1 and 2 get a row, and it names the chapter just won, not the new one.
    if (openedMode == 1 || openedMode == 2) {
        lblCurChap->text = GetChapterName(curChap);
        lblNewMode->text = GameConfig::GetDifficultyText(openedMode);
        co_await Seconds(1.2f);
        ShowRow(grpCurChap);
    }
    grid->Reposition();
    Run(ShowCloseButton());
}

// Until the button appears the player has to watch, as the back button does nothing here.
Routine NewChapterPopup::ShowCloseButton() {
    co_await RealSeconds(1.5f);
    btnClose->SetActive(true);
}

void NewChapterPopup::OnCloseClick() {
    // Taken out before Close, so that the map's call does not depend on the fields of a closed
    // popup.
    const int won = curChap, difficulty = curMode, opened = newChap;
    Close();
    ScreenManager::setScreen(GAME_SCREEN::MapScreen);
    if (const Ref<MapScreen> map = ScreenManager::Find<MapScreen>())
        map->ShowClearChapter(won, difficulty, opened);
}

void NewChapterPopup::ReleaseEffects() {
    // The heading goes back first: the sign that carries it is used again.
    if (lblCongratulation) lblCongratulation->SetParent(&GetObject(), false);
    if (mObjHeaderPar) ObjectPoolManager::Despawn(mObjHeaderPar);
    for (int i = newChapParticles.Count() - 1; i >= 0; --i)
        if (newChapParticles[i]) ObjectPoolManager::Despawn(newChapParticles[i]);
    newChapParticles.Clear();
}

// The pooled effects hang below this popup and have to leave it before it closes.
void NewChapterPopup::Close() {
    ReleaseEffects();
    SinglePopup::Close();
}

void NewChapterPopup::Describe(Class<NewChapterPopup>& c) {
    c.Base<PopupBase>();
    FIELD(lblMess).Needed();
    FIELD(lblNewChap).Needed();
    FIELD(lblCurChap).Needed();
    FIELD(lblNewMode).Needed();
    FIELD(lblCongratulation).Needed();
    FIELD(grpNewChap).Needed();
    FIELD(grpCurChap).Needed();
    FIELD(grpNews).Needed();
    FIELD(btnClose).Needed();
    FIELD(grid).Needed();
    METHOD(Show);
    METHOD(OnCloseClick);
}
COMPONENT(NewChapterPopup);

}  // namespace rovane
