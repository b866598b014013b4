/*
 * Lets the player call survivors with megaphones or a video, and shows the last radio entries
 * beside the gate picture. Create opens the popup, fills it and hides the survivor gadget until
 * Close. From then on OnFrame keeps it current: news of calls renews everything, news of people
 * only the cells, and the ticker renews the counts and the picture. Taps only send requests and
 * leave the display to these updates.
 */
#include "base/radio/RadioPopup.h"

#include <algorithm>

#include "app/ScreenSound.h"
#include "app/platform/VideoAdsManager.h"
#include "base/gadgets/GadgetSurvivor.h"
#include "base/radio/SurvivorRadioItem.h"
#include "base/radio/VPLoaItem.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/VPTTConfig.h"
#include "data/player/GamerData.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Label.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/ScreenManager.h"
#include "ui/lists/Cells.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(ShowRadio, &RadioPopup::Create);

Ref<RadioPopup> RadioPopup::Create(int numSurThieu) {
    const Ref<RadioPopup> popup = Open();
    if (!popup) return nullptr;
    popup->SetInfo(numSurThieu);
    const Ref<GadgetSurvivor> bar = GadgetSurvivor::Instance;
    // Close brings the gadgets back only if the bar was taken away here.
    popup->mPreShowGadget = bar && bar->IsActiveAndEnabled();
    // Must come before UpdateInfo: when the bar is disabled it switches off the shared gate
    // camera, which UpdateInfo then switches on for this popup.
    if (popup->mPreShowGadget) bar->GetObject().SetActive(false);
    popup->UpdateInfo();
    return popup;
}

void RadioPopup::Close() {
    SinglePopup::Close();
    if (mPreShowGadget) ScreenManager::BackLastGadgetsMask();
}

// --- what it shows

/// At home and at the gate.
static int CountPeople() {
    return User().Gamer->Survivor + User().GetWaitingSurvivorCount(true);
}

void RadioPopup::SetInfo(int numSurThieu) {
    // Takes the present calls as known, so that OnFrame reacts only to later ones.
    calls.Note();
    // A total, not a difference: with 12 people and 3 missing it is 15, and UpdateInfo drops the
    // warning once that is reached. 0 stands for no target.
    wanted = numSurThieu < 1 ? 0 : CountPeople() + numSurThieu;
    const std::string call = L("GUI_UseMegaphonesCallSur"_text);
    titleLabel->text =
        numSurThieu < 1 ? call : Format("[F54949FF]{0}[-] {1}", L("Mes_NotEnoughSurvivor"_text), call);
    ShowMegaphones();
    ShowVoices();
}

/// A video calls as many people as there are beds, but only while there is room.
static bool IsVideoOffered() {
    const UserInfo& user = User();
    // Those at the gate take up room as well: with 20 beds, 17 at home and 3 waiting, no video is
    // offered.
    return CountPeople() < user.GetMaxSurvivor() &&
           user.GetAdsSurvivorCountToday() < Single<GameConfig>().OtherCfg->MaxAdsSurvivor &&
           VideoAdsManager::Instance()->CanShowVideo();
}

void RadioPopup::ShowMegaphones() {
    people.Note();
    constexpr int kinds = 3;
    const bool hasVideo = IsVideoOffered();
    // The video adds one cell behind the three megaphones, at index 3.
    const List<Ref<VPLoaItem>> cells = ShowCells<VPLoaItem>(loaGrid, kinds + hasVideo);
    for (int i = 0; i < kinds; ++i) {
        const std::string code = Format("VP_Loa{0}", i + 1);
        const Shared<VPTTData> owned = User().FindItem(code);
        // A megaphone that is not owned is still shown, with 0; a tap on it then offers to buy
        // one.
        cells[i]->SetData(code, owned ? owned->Quantity : 0,
                          [this](const Ref<VPLoaItem>& cell) { OnUseItemClick(cell); });
    }
    if (hasVideo)
        cells[kinds]->SetAds(User().GetMaxSurvivor(),
                             [this](const Ref<VPLoaItem>& cell) { RequestWatchAds(cell); });
    BGSprite->width = hasVideo ? 1065 : 935;
}

void RadioPopup::ShowVoices() {
    constexpr int most = 2;
    // Without radio data the list is empty, so no row appears and the notice of silence does.
    const List<Shared<RadioInfo::RadioItem>> log =
        User().RadioData ? User().RadioData->ListRadioItem : List<Shared<RadioInfo::RadioItem>>();
    const List<Ref<SurvivorRadioItem>> rows =
        ShowCells<SurvivorRadioItem>(voices, std::min(most, log.Count()));
    // Reads from the end: of five entries, the rows show those at index 4 and 3.
    for (int i = 0; i < rows.Count(); ++i) rows[i]->Set(log[log.Count() - 1 - i]);
    silence->SetActive(rows.IsEmpty());
}

void RadioPopup::OnFrame() {
    // Handled before the people: SetInfo redraws the megaphones and notes the people too, which
    // spares a second redraw below. It also drops the target and its warning.
    if (calls.HasNews()) {
        SetInfo(0);
        ScreenSound::Play("GUI_Radio"_sound);
    }
    if (people.HasNews()) ShowMegaphones();
    if (interval.IsDue()) UpdateInfo();
}

void RadioPopup::UpdateInfo() {
    const UserInfo& user = User();
    if (wanted > 0 && CountPeople() >= wanted) SetInfo(0);  // some come without being called
    if (user.Gamer)
        lblNumSurvivor->text = L("GUI_NumSurvivor"_text, user.Gamer->Survivor, user.GetMaxSurvivor());
    GatePicture::ShowFurther(lblNumWaiting, user.GetWaitingSurvivorCount(true));
    // As owner, this popup does not count as cover for its own picture; only those in front of it
    // do.
    gate.Show(grpSurvivors, GatePicture::IsCovered(this));
}

void RadioPopup::OnDisable() {
    gate.Hide();
}

// --- calling

void RadioPopup::OnUseItemClick(const Ref<VPLoaItem>& cell) {
    const std::string code = cell->CodeName;
    const int people = GameConfig::GetLoudspeakerSurvivors(code);
    // An owned megaphone is used at once, without a question or gems.
    if (cell->Count > 0) {
        AnalyticsTracker::LogCallSurvival(people, 0);
        return ServerApiClient::Instance()->UseVPTT(code, 1);
    }
    const Shared<VPTTConfig> item = Single<GameConfig>().DicVPTTCfg.Find(code);
    const int gemNeed = item ? Truncate(item->HeSoGiaTri) : 0;
    // An unknown item or too few gems end the tap before the question is asked.
    if (!item || !User().CheckEnoughGem(gemNeed)) return;
    // Holds copies, not the cell, which may be filled anew before the player answers.
    const auto buy = [code, people, gemNeed] {
        ServerApiClient::Instance()->BuyVPTT(code, 1);
        AnalyticsTracker::LogGoldOutcome(gemNeed, "Survivor");
        AnalyticsTracker::LogCallSurvival(people, gemNeed);
    };
    YesNoPopup::Create(
        {.message = L("Mes_AreYouSureYouWantToBuy"_text), .yesAction = buy, .resourceCount = gemNeed});
}

void RadioPopup::RequestWatchAds(const Ref<VPLoaItem>& cell) {
    // Whoever has watched it gets the people, also when this popup has closed meanwhile.
    const auto call = [people = cell->Count] { ServerApiClient::Instance()->WatchAdsSurvivor(people); };
    VideoAdsManager::Instance()->ShowVideo(call);
    // Logged for the request itself, whether or not the video is watched to its end.
    AnalyticsTracker::LogEvent("WATCH_ADS_SURVIVOR");
}

void RadioPopup::Describe(Class<RadioPopup>& c) {
    c.Base<PopupBase>();
    FIELD(titleLabel).Needed();
    FIELD(loaGrid).Needed();
    FIELD(BGSprite).Needed();
    FIELD(lblNumSurvivor).Needed();
    FIELD(lblNumWaiting).Needed();
    FIELD(grpSurvivors).Needed();
    FIELD(voices).Needed();
    FIELD(silence).Needed();
}
COMPONENT(RadioPopup);

}  // namespace rovane
