/*
 * Finds a conversation by name, shows its lines in a popup and passes the popup's end on to its
 * own events.
 */
#include "battle/scripting/mission/TalkingHelper.h"

#include "battle/popups/TalkingPopup.h"
#include "core/Host.h"
#include "data/GameConfig.h"
#include "ui/tools/BattleState.h"

namespace rovane {

Routine TalkingHelper::StartRoutine() {
    // The table is read only once the battle is on; a caller in a hurry runs Init itself.
    co_await Until([] { return BattleState::IsBattleOn(); });
    Init();
}

void TalkingHelper::Init() {
    // A name that isn't found leaves the lines as they were, so those set in the scene stay.
    if (const Shared<ListTalkingData> found = Single<GameConfig>().DicConversation.Find(JSONConversation))
        conversation = found->ListData;
}

void TalkingHelper::ShowTalking() {
    const Ref<TalkingPopup> popup = TalkingPopup::Show(conversation, DelayOnAutoplayEnd);
    if (popup) popup->onTalkingFinish.Set(this, [this] { onTalkingFinish.Fire(); });
}

void TalkingHelper::Describe(Class<TalkingHelper>& c) {
    FIELD(DelayOnAutoplayEnd);
    FIELD(JSONConversation);
    FIELD(conversation);
    FIELD(onTalkingFinish);
    METHOD(ShowTalking);
}
COMPONENT(TalkingHelper);

}  // namespace rovane
