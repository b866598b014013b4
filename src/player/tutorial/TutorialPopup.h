#pragma once

#include "core/geometry/BezierCurve.h"
#include "data/config/TutorialData.h"
#include "engine/scene/Event.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class DragTipItem;
class HoleMask;
class TipLabelItem;
class TutTalkingItem;
class Typewriter;
class Widget;

/// The overlay that plays one step of the tutorial over whatever screen is shown. It dims all but the control
/// that is to be used, and passes the player's tap or drag on to it. A step whose control is not there, or
/// refuses him, lets the player go. He can always choose his language, and whatever popup it leads through is
/// his own business.
class TutorialPopup final : public SinglePopup<TutorialPopup> {
public:
    /// Closes the open one. The name of a step that is not in the table, as battles use it, completes
    /// nothing.
    static Ref<TutorialPopup> Create(const std::string& step, const Shared<TutorialData>& data, bool canSkip);
    /// The same with a step of the table; nothing when it has none of that name.
    static void Open(const std::string& step);
    /// Whether the player is still to do the open step. Not while his tap is at work, which may open the
    /// next.
    static bool IsPending();
    /// An open step that does not let him do anything else first.
    static bool IsStrict();
    /// There is one thing to do, and it does not stand below this object.
    static bool PointsPast(const Ref<Object>& root);

    const std::string& TutName() const { return mTutName; }
    const Shared<TutorialData>& TutData() const { return mData; }
    /// Moves the player on, for whoever knows that he has done it. The overlay stays.
    void RequestEndTut();
    Event<> onFinish;  // by a tap or a drop

    void OnScreenClick();
    void OnFinishTypeWriter() { mTextCompleted = true; }
    void OnTipClick();
    void OnAsideClick();
    void OnAsidePress(bool isPressed);
    void SkipTut();

    // From the hint that is dragged.
    void OnDragStart() { mIsDragging = true; }
    void OnDragDropSuccess();
    void OnDragDropFail();
    /// Where a card belongs that is let go now: what is framed, or one beside it. None elsewhere.
    Ref<Object> FindHolder();

    void OnEnable() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnBackBtnClick() override {}
    bool GivesWay() const override { return true; }
    void AwaitTurn() override;
    bool HoldsBackKey() const override { return true; }
    static void Describe(Class<TutorialPopup>& c);

private:
    void Begin();
    void FindTarget();
    Ref<PopupBase> FindPlace() const;
    void FadeIn(Widget& widget);
    void ShowTalk();
    void OnEndTalking();
    void ShowTip();
    void ShowTipLabel();
    void ShowDragTip();
    void FollowDrag();
    void Light(Vec2 size);
    Vec2 FindOnScreen(const Object& target);
    void PointAt(const Ref<Object>& target);
    void ShowHand();
    void CheckTargets();
    Ref<Object> FindTapped();
    bool CostsGems() const;
    bool CanWait() const;
    bool IsNo(const Ref<Object>& tapped) const;
    bool CanUse(const Ref<Object>& tapped) const;
    bool TakeBack(const Ref<Object>& no);
    void SayNo(const Ref<Object>& no);
    void GoOn();
    Routine ShowDragTipAgain();

    Ref<HoleMask> tipSprite;     // dims the screen around the control
    Ref<Widget> blackSprite;     // lies behind those who talk
    Ref<Widget> screenClick;     // takes the taps that go on with the talk
    Ref<Widget> tipHandle;       // takes the tap for the control
    List<Ref<Object>> tipHands;  // left, right, below, above
    List<Ref<Object>> anchors;   // of the speech bubble, by `TalkingPos`
    Ref<TutTalkingItem> talkItem;
    Ref<DragTipItem> dragItem;
    Ref<DragTipItem> holderItem;
    Ref<Widget> btnSkip;
    Ref<TipLabelItem> sampleItem;
    Ref<Object> guideHand;  // goes along with the light from an item to its holder

    std::string mTutName;
    Shared<TutorialData> mData;
    int mIndex = -1;  // of the line that is spoken
    bool mTextCompleted = true;
    Ref<Typewriter> curWriter;
    Ref<Object> mTargetClick;
    Ref<Object> seen;  // the target that the base's camera has turned to
    Ref<Object> hint;  // the only one, over what is lit
    Ref<Object> objDrag;
    Ref<Object> objDropHolder;
    BezierCurve curDrag;  // the way from one to the other
    bool mIsDragging = false;
    bool mIsTapped = false;  // and what the player has tapped is being done
    bool isWaiting = false;  // for the player's tap or drag
    float missing = 0;       // seconds for which what he is to use has been gone
    Vec3 place{0, 0, 0};     // of the control, a frame ago
};

}  // namespace rovane
