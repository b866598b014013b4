/*
 * Asks a yes-or-no question with a price in gems, runs the action that belongs to the answer, and
 * closes. `Create` shows a fixed price; `OfferToFinish` adds an end time, from which the price is
 * worked out anew in each frame and once more on yes. `OnStart` puts the popup in `instance`,
 * which is what a CloseGemPrice request closes.
 */
#include "ui/popups/GemInstantPopup.h"

#include "data/PhanThuong.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Widget.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/tools/Countdown.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(CloseGemPrice, &GemInstantPopup::DestroyPopup);

Ref<GemInstantPopup> GemInstantPopup::Create(const std::string& message, const Shared<PhanThuong>& pt,
                                             const Action& yesAction, const Action& noAction, int gemCount) {
    const Ref<GemInstantPopup> popup = Open<GemInstantPopup>({.isAlwaysOnTop = true});
    if (popup) popup->SetInfo(message, pt, yesAction, noAction, gemCount);
    return popup;
}

void GemInstantPopup::OfferToFinish(const std::string& message, const Shared<PhanThuong>& pt, DateTime end,
                                    const Action& finish) {
    // Captures the end time and not the price, so the gems are checked against the price at the
    // click. When they do not suffice `finish` is not run, yet `Answer` closes the popup all the
    // same.
    const auto pay = [end, finish] {
        if (User().CheckEnoughGem(Countdown(end).gems)) finish.Run();
    };
    if (const Ref<GemInstantPopup> popup = Create(message, pt, pay, nullptr, Countdown(end).gems))
        popup->end = end;
}

/// The price falls while he thinks about it.
void GemInstantPopup::OnFrame() {
    // A default `end` means a fixed price: the number from `SetInfo` stays.
    if (end != DateTime()) Countdown(end).ShowPrice(gemLabel, gem);
}

void GemInstantPopup::DestroyPopup() {
    if (instance) instance->Close();
}

void GemInstantPopup::Close() {
    PopupBase::Close();
    // A later popup may have taken `instance` by now, and its entry must not be cleared.
    if (instance == Ref<GemInstantPopup>(this)) instance = nullptr;
}

void GemInstantPopup::OnStart() {
    PopupBase::OnStart();
    instance = this;
}

void GemInstantPopup::SetInfo(const std::string& message, const Shared<PhanThuong>& pt,
                              const Action& yesAction, const Action& noAction, int gemCount) {
    yes = yesAction;
    no = noAction;
    MessageLabel->text = message;
    gemLabel->text = std::to_string(gemCount);
    PTAvatar->GetObject().SetActive(bool(pt));
    if (pt)
        PTAvatar->Set(pt, true, false);
    else
        PTAvatar->DisplayInfo("");
    MessageLabel->width = pt ? 600 : 750;
    MessageLabel->GetObject().SetLocalPosition({pt ? -190 : -375, 0, 0});
}

void GemInstantPopup::Answer(const Action& action) {
    const Ref<GemInstantPopup> self = this;  // a finish request closes it
    // Runs a copy, because `action` refers to a member that can go away with the popup while it
    // runs.
    Action(action).Run();
    if (self) Close();
}

void GemInstantPopup::OnYesClick() {
    Answer(yes);
}

void GemInstantPopup::OnNoClick() {
    Answer(no);
}

void GemInstantPopup::Describe(Class<GemInstantPopup>& c) {
    c.Base<PopupBase>();
    FIELD(PTAvatar).Needed();
    FIELD(MessageLabel).Needed();
    FIELD(gemLabel).Needed();
    FIELD(gem).Needed();
    METHOD(OnYesClick);
    METHOD(OnNoClick);
}
COMPONENT(GemInstantPopup);

}  // namespace rovane
