/*
 * Turns the position of a slider into a number of stars and takes one of two ways from there. The
 * full number is logged and opens the store page; a smaller one fades over to a text field, whose
 * content is logged together with the stars. The account is marked as asked when the popup opens,
 * before there is an answer. Closing lets the base, if there is one, go through its own checks
 * again.
 */
#include "player/VoteAppPopup.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/player/GamerData.h"
#include "engine/services/Device.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(AskForVote, &VoteAppPopup::Create);

/// Asked is asked, whatever the player does next: the account's log says so at once.
static void RememberAsking() {
    GamerData& gamer = *User().Gamer;
    // An account that has the entry gets no second one, and the server is not called again.
    if (gamer.HasAccLogEntry(VoteAppPopup::LogEntry)) return;
    gamer.AddAccLogEntry(VoteAppPopup::LogEntry);
    ServerApiClient::Instance()->UpdateAccLog();
}

void VoteAppPopup::Create() {
    const Ref<VoteAppPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    popup->grpFeedBack->alpha = 0;
    popup->voteSlider->Set(0, true);
    popup->OnValueVoteChange();
    RememberAsking();
}

// Rounds up, except that the first half star counts as none. With five stars, 0.5 on the slider
// reaches 2.5 and gives 3, 0.12 reaches 0.6 and gives 1, and 0.08 reaches 0.4 and gives 0.
int VoteAppPopup::GetRating() const {
    const float reached = voteSlider->value * float(voteStars.Count());
    return reached > 0.5f ? Ceil(reached) : 0;
}

void VoteAppPopup::OnValueVoteChange() {
    const int rating = GetRating();
    // Full or invisible, nothing between: a rating of 3 gives the stars 1, 1, 1, 0, 0.
    for (int i = 0; i < voteStars.Count(); ++i) voteStars[i]->alpha = float(std::clamp(rating - i, 0, 1));
}

void VoteAppPopup::OnBtnVoteClick() {
    const int rating = GetRating();
    if (rating < 1) return MessagePopup::Create(L("GUI_Message_PlzVoteApp"_text));
    if (rating >= voteStars.Count()) {
        AnalyticsTracker::LogVoteApp(rating, "");
        Close();
        return Device::OpenStorePage();
    }
    TweenAlpha::Begin(&grpFeedBack->GetObject(), 0.2f, 1)->delay = 0.1f;
    TweenAlpha::Begin(grpVote, 0.2f, 0);
}

void VoteAppPopup::OnBtnFeedBackClick() {
    // The slider has only faded out with its group and still holds its value, so the rating can be
    // read again.
    AnalyticsTracker::LogVoteApp(GetRating(), inputFeedBack->value);
    MessagePopup::Create(L("GUI_Mes_ThankForYourFeedBack"_text));
    Close();
}

/// The line that is being typed stays in sight.
void VoteAppPopup::OnFeedBackChange() {
    inputFeedBack->label->text = inputFeedBack->value;  // the field itself does so later in this frame
    scrollView->ResetPosition();
    scrollView->RestrictNow();
    const bool isTaller = inputFeedBack->label->GetSize().y > scrollView->GetPanel()->GetSize().y;
    // Takes effect with the reset below: text taller than the panel is aligned at its end, shorter
    // text at its top.
    scrollView->contentPivot = isTaller ? Pivot::Bottom : Pivot::Top;
    scrollView->ResetPosition();
}

void VoteAppPopup::Close() {
    SinglePopup::Close();
    if (const Ref<BaseMapView> base = BaseMapView::Find()) base->CheckOnActiveScreen();
}

void VoteAppPopup::Describe(Class<VoteAppPopup>& c) {
    c.Base<PopupBase>();
    FIELD(grpVote).Needed();
    FIELD(grpFeedBack).Needed();
    FIELD(voteSlider).Needed();
    FIELD(voteStars).Needed();
    FIELD(inputFeedBack).Needed();
    FIELD(scrollView).Needed();
    METHOD(OnValueVoteChange);
    METHOD(OnBtnVoteClick);
    METHOD(OnBtnFeedBackClick);
    METHOD(OnFeedBackChange);
}
COMPONENT(VoteAppPopup);

}  // namespace rovane
