#pragma once

#include "base/gadgets/GatePicture.h"
#include "core/List.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class VPLoaItem;
class Widget;

/// Calls people in: with megaphones, owned or bought for gems, or for a watched video.
class RadioPopup final : public SinglePopup<RadioPopup> {
public:
    /// So many people are missing for what the player wants to do; 0: he just calls.
    static Ref<RadioPopup> Create(int numSurThieu);

    void SetInfo(int numSurThieu);
    void OnBackBtnClick() override { Close(); }
    void Close() override;

    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<RadioPopup>& c);

private:
    void ShowMegaphones();
    void ShowVoices();
    void UpdateInfo();
    void OnUseItemClick(const Ref<VPLoaItem>& cell);
    void RequestWatchAds(const Ref<VPLoaItem>& cell);

    Ref<Label> titleLabel;
    Ref<Object> loaGrid;
    Ref<Widget> BGSprite;
    Ref<Label> lblNumSurvivor, lblNumWaiting;
    Ref<Widget> grpSurvivors;  // the frame of the gate's live picture
    Ref<Object> voices;        // who has answered last
    Ref<Object> silence;       // said while nobody has
    GatePicture gate;
    int wanted = 0;               // people, for what the player wants to do; 0: he just calls
    bool mPreShowGadget = false;  // the survivors' bar has been hidden for this popup
    SectionWatch calls{Section::Vptt | Section::Radio};
    SectionWatch people{Section::Gamer};  // and the day's adverts
    Ticker interval{.period = 0.5f, .isUnscaled = true};
};

}  // namespace rovane
