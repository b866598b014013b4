/*
 * Shows a conversation line by line over a paused battle. Show sets up the popup and calls
 * ShowNext, through which taps and automatic steps also pass: it finishes a line still being
 * written, or shows the next one, or ends the talk after the last. ShowLine clears mTextCompleted
 * and OnFinishTypeWriter sets it again, which is what lets ShowNext move on. As the battle's time
 * stands still, the waits and tweens here go by real time. Close lifts the pause and puts the
 * vehicle buttons back as they were.
 */
#include "battle/popups/TalkingPopup.h"

#include <algorithm>

#include "app/BaseManager.h"
#include "app/ScreenSound.h"
#include "app/settings/SettingsData.h"
#include "battle/BattleScreen.h"
#include "battle/control/GameManager.h"
#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Texts.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Typewriter.h"
#include "ui/tools/TextVersions.h"
#include "ui/tools/TimeManager.h"

namespace rovane {

static constexpr float Impatient = 0.1f;  // seconds that an automatic end takes after a tap

static bool IsFighting() {
    return BattleState::IsBattleOn() && !GameManager::Instance()->IsGameOver();
}

/// What separates words counts, even twice in a row: pauses of the text are pauses of the talk.
static float GetReadingTime(const std::string& text) {
    const auto gaps =
        std::count_if(text.begin(), text.end(), [](char c) { return c == ' ' || c == '\r' || c == '\n'; });
    // Six gaps give 7 * 0.2 = 1.4 seconds. Up to five gaps the minimum of 1.2 holds, and from
    // fourteen on the maximum of 3.
    return std::clamp(float(gaps + 1) * 0.2f, 1.2f, 3.0f);
}

Ref<TalkingPopup> TalkingPopup::Show(const List<Shared<TalkingData>>& conversation, float endDelay) {
    const bool goesOnByItself = BaseManager::Instance()->GetSettings().AutoPlayMessage;
    // Comes before the check for a battle, so it is done even when no new talk may open.
    DestroyPopup();
    if (!IsFighting()) return nullptr;
    const Ref<TalkingPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return nullptr;
    popup->mConversation = conversation;
    popup->delayOnAutoplayEnd = endDelay;
    popup->mAutoPlayNext = goesOnByItself;
    popup->bkgPopup->UpdateAnchors();
    popup->bkgPopup->DetachAnchors();  // so that it can slide
    popup->ShowNext(false);
    return popup;
}

TalkingPopup::Side TalkingPopup::GetSide(bool isRight) const {
    if (isRight) return {rightGrp, speakerAvatarRight, rightTextLabel, typeWriterRight, lblRightDesc};
    return {leftGrp, speakerAvatar, textLabel, typeWriter, lblDesc};
}

void TalkingPopup::ShowNext(bool isForced) {
    if (goingToDestroy) return;
    TimeManager::Instance()->Pause();
    if (const Ref<BattleScreen> screen = BattleScreen::Find()) {
        // Asked only once, before the first hiding; later it would find them hidden by this popup,
        // and Close would put back the wrong state.
        if (preShowToogle < 0) preShowToogle = screen->AreVehicleButtonsShown();
        screen->ShowVehicleButtons(false);
    }
    // The index stays, so going on to the next line takes a further step. This also holds during
    // the short wait before the writing begins.
    if (!mTextCompleted) return GetSide(mConversation[mIndex]->RightAvatar).writer->Finish();
    // An empty conversation fails this at once and goes straight to the end.
    if (++mIndex < mConversation.Count()) return ShowLine(*mConversation[mIndex]);
    // After a tap an end delay of 3 seconds shrinks to 0.1, while one of 0 stays 0 and closes at
    // once.
    if (isForced) delayOnAutoplayEnd = std::min(delayOnAutoplayEnd, Impatient);
    if (mAutoPlayNext && delayOnAutoplayEnd > 0)
        Run(CloseLater(delayOnAutoplayEnd));
    else
        Close();
}

void TalkingPopup::ShowLine(const TalkingData& line) {
    constexpr float Slide = 0.2f;
    mTextCompleted = false;
    // The count of whole minutes picks the version, so calls within the same minute pass the same
    // number.
    lastString = GetVersion(line.Text, ServerNow().ticks / TimeSpan::FromMinutes(1).ticks);
    const Side side = GetSide(line.RightAvatar), other = GetSide(!line.RightAvatar);
    side.group->alpha = other.group->alpha = 0;

    const Ref<Object> box = &bkgPopup->GetObject();
    // Starts below its place by its own height and 40 more: a box 300 high begins at -340 and
    // slides up to 0.
    box->SetLocalPosition(Vec3(0, -bkgPopup->GetSize().y - 40, 0));
    TweenPosition::Begin(box, Slide, Vec3(0))->ignoresTimeScale = true;
    const Ref<TweenAlpha> appearing = TweenAlpha::Begin(&side.group->GetObject(), Slide, 1);
    appearing->delay = 0.1f;
    appearing->ignoresTimeScale = true;

    side.avatar->alpha = line.Speaker.empty() ? 0 : 1;
    side.avatar->spriteName = line.Speaker;
    other.text->GetObject().SetActive(false);
    side.text->GetObject().SetActive(true);
    side.text->text = "";
    side.writer->SetEnabled(false);  // or it would be done with nothing
    Run(WriteLater(side.writer));

    side.hint->text = mAutoPlayNext ? "" : L("Mes_TouchToContinue"_text);
    if (const Ref<Tween> pulse = side.hint->GetObject().Get<Tween>()) {
        pulse->ResetToBeginning();
        pulse->SetEnabled(!mAutoPlayNext);
    }
}

Routine TalkingPopup::WriteLater(Ref<Typewriter> writer) {
    co_await RealSeconds(0.15f);
    // The popup may have been destroyed during the wait, and its writer with it.
    if (!writer) co_return;
    writer->GetObject().Get<Label>()->text = lastString;
    writer->SetEnabled(true);
    writer->Restart();
    ScreenSound::Play("GUI_Talk"_sound);
}

void TalkingPopup::OnFinishTypeWriter() {
    // A second report for the same line must not count, or two waits would run and the later one
    // would cut into the next line.
    if (goingToDestroy || mTextCompleted) return;
    mTextCompleted = true;
    if (mAutoPlayNext) goingOn = Run(GoOnLater(GetReadingTime(lastString)));
}

Routine TalkingPopup::GoOnLater(float seconds) {
    co_await RealSeconds(seconds);
    ShowNext(false);
}

Routine TalkingPopup::CloseLater(float seconds) {
    co_await RealSeconds(seconds);
    Close();
}

void TalkingPopup::OnScreenClick() {
    // The planned step is dropped, or it would follow the tap and act on the line after.
    if (mAutoPlayNext) goingOn.Stop();
    ShowNext(true);
}

void TalkingPopup::Close() {
    // A tap during the final delay starts a second, shorter CloseLater; the one that arrives later
    // ends here.
    if (goingToDestroy) return;
    goingToDestroy = true;
    // Cleared before the events fire, so a talk opened by them does not meet this one as the
    // current popup.
    if (instance == Ref<TalkingPopup>(this)) instance = nullptr;
    TimeManager::Instance()->Resume();
    if (const Ref<BattleScreen> screen = BattleScreen::Find(); screen && preShowToogle >= 0)
        screen->ShowVehicleButtons(preShowToogle > 0);
    PopupBase::DestroyPopup(this);
    // What follows may open the next conversation; this one fades meanwhile.
    const Ref<TweenAlpha> leaving = TweenAlpha::Begin(&GetObject(), 0.2f, 0);
    leaving->ignoresTimeScale = true;
    leaving->onFinished.Set(this, [this] { Destroy(&GetObject()); });
    // Comes after Resume, or the pause of a conversation opened by a listener would be lifted
    // again at once.
    if (IsFighting()) onTalkingFinish.Fire();
}

void TalkingPopup::Describe(Class<TalkingPopup>& c) {
    c.Base<PopupBase>();
    FIELD(leftGrp).Needed();
    FIELD(rightGrp).Needed();
    FIELD(speakerAvatar).Needed();
    FIELD(speakerAvatarRight).Needed();
    FIELD(typeWriter).Needed();
    FIELD(typeWriterRight).Needed();
    FIELD(textLabel).Needed();
    FIELD(rightTextLabel).Needed();
    FIELD(lblDesc).Needed();
    FIELD(lblRightDesc).Needed();
    FIELD(bkgPopup).Needed();
    METHOD(OnScreenClick);
    METHOD(OnFinishTypeWriter);
}
COMPONENT(TalkingPopup);

}  // namespace rovane
