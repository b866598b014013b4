/*
 * Shows one message through the talk component on the same object or as a timed popup, and has
 * onEnd fired afterwards.
 */
#include "battle/scripting/mission/MessagePopupHelper.h"

#include "battle/scripting/mission/TalkingHelper.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "ui/popups/MessagePopup.h"

namespace rovane {

void MessagePopupHelper::ShowPopup() {
    const Ref<TalkingHelper> talk = GetObject().Get<TalkingHelper>();
    if (talk && Single<GameConfig>().DicConversation.Has(Message)) {
        talk->JSONConversation = Message;
        // The talk fires these when it finishes, so this way must not run EndRoutine as well.
        talk->onTalkingFinish = onEnd;
        // Must follow the new name, by which it finds the lines that ShowTalking shows.
        talk->Init();
        return talk->ShowTalking();
    }
    MessagePopup::Create(L(Message), ShowTime);
    Run(EndRoutine());
}

Routine MessagePopupHelper::EndRoutine() {
    constexpr float Fading = 0.3f;
    // With the default ShowTime of 2 the events come after 2.3 seconds.
    co_await Seconds(ShowTime + Fading);
    onEnd.Fire();
}

void MessagePopupHelper::Describe(Class<MessagePopupHelper>& c) {
    FIELD(Message).Needed();
    FIELD(ShowTime);
    FIELD(onEnd);
    METHOD(ShowPopup);
}
COMPONENT(MessagePopupHelper);

}  // namespace rovane
