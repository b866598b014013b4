#pragma once

#include "data/config/TutorialData.h"
#include "engine/scene/Event.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class Sprite;
class Typewriter;
class Widget;

/// People talk, and the battle waits for them. A tap finishes a line, then goes on to the next; with the
/// player's setting the lines go on by themselves.
class TalkingPopup final : public SinglePopup<TalkingPopup> {
public:
    /// None outside a running battle. With automatic lines the last one stays for `endDelay` more seconds.
    static Ref<TalkingPopup> Show(const List<Shared<TalkingData>>& conversation, float endDelay);

    EventList onTalkingFinish;  // not when the battle has ended meanwhile

    void OnScreenClick();
    void OnFinishTypeWriter();

    void Close() override;
    void OnBackBtnClick() override {}
    static void Describe(Class<TalkingPopup>& c);

private:
    /// What stands on one side of the box.
    struct Side {
        Ref<Widget> group;
        Ref<Sprite> avatar;
        Ref<Label> text;
        Ref<Typewriter> writer;
        Ref<Label> hint;
    };
    Side GetSide(bool isRight) const;
    void ShowNext(bool isForced);
    void ShowLine(const TalkingData& line);
    Routine WriteLater(Ref<Typewriter> writer);
    Routine GoOnLater(float seconds);
    Routine CloseLater(float seconds);

    Ref<Widget> leftGrp, rightGrp;
    Ref<Sprite> speakerAvatar, speakerAvatarRight;
    Ref<Typewriter> typeWriter, typeWriterRight;
    Ref<Label> textLabel, rightTextLabel;
    Ref<Label> lblDesc, lblRightDesc;
    Ref<Widget> bkgPopup;

    List<Shared<TalkingData>> mConversation;
    int mIndex = -1;
    bool mTextCompleted = true;
    bool mAutoPlayNext = false;
    float delayOnAutoplayEnd = 0;
    std::string lastString;
    RoutineRef goingOn;
    bool goingToDestroy = false;
    int preShowToogle = -1;  // whether the vehicles' buttons were shown; -1: not asked yet
};

}  // namespace rovane
