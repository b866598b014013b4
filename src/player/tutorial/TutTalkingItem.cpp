#include "player/tutorial/TutTalkingItem.h"

#include "app/BaseManager.h"
#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "data/config/TutorialData.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Typewriter.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/tools/TextVersions.h"

namespace rovane {

Ref<Typewriter> TutTalkingItem::Show(const TalkingData& line) {
    constexpr float Inside = 50, Raised = 5;  // where the portrait stands, from the bubble's end
    const bool isRight = line.RightAvatar;
    const Ref<Sprite> avatar = isRight ? rightAvatar : leftAvatar;
    const Ref<Label> label = isRight ? rightLabel : leftLabel;
    leftAvatar->alpha = rightAvatar->alpha = 0;
    // Away with the other one: its typewriter would be done with nothing.
    leftLabel->GetObject().SetActive(!isRight);
    rightLabel->GetObject().SetActive(isRight);

    avatar->spriteName = line.Speaker;
    avatar->MakePixelPerfect();
    avatar->alpha = 1;
    const float end = float(int(GetObject().Get<Widget>()->GetSize().x) / 2) - Inside;
    avatar->GetObject().SetLocalPosition({isRight ? end : -end, Raised, 0});

    // Whoever is on his way to the same road again hears how to win it.
    label->text = GetVersion(line.Text, BaseManager::Instance()->HasDrivenTo(User().GetLatestMap()));
    const Ref<Typewriter> writer = label->GetObject().Get<Typewriter>();
    writer->Restart();
    ScreenSound::Play("GUI_Talk"_sound);
    return writer;
}

void TutTalkingItem::Describe(Class<TutTalkingItem>& c) {
    FIELD(leftAvatar).Needed();
    FIELD(rightAvatar).Needed();
    FIELD(leftLabel).Needed();
    FIELD(rightLabel).Needed();
    FIELD(hint).Needed();
}
COMPONENT(TutTalkingItem);

}  // namespace rovane
