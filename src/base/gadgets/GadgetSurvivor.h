#pragma once

#include "base/gadgets/GatePicture.h"
#include "ui/Gadget.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class Widget;

/// The people in the base, and a live look at those who wait at the gate. A tap lets them in.
class GadgetSurvivor final : public Gadget {
public:
    static inline Ref<GadgetSurvivor> Instance;

    void UpdateInfo(const Shared<UserInfo>& gInfo, bool isTween) override;
    void SetSurvivor(int survivor, int maxSurvivor);
    void SetWaitingSurvivor(int numWait);
    void ShowSurvivor3D() override;
    void HideSurvivor3D() override;
    /// What lies under it, if only half, cannot be tapped without a call to the gate.
    static bool Covers(const Widget& widget);
    void OnSurvivorClick();
    void OnCloseBubbleClick();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void OnDisable() override;
    static void Describe(Class<GadgetSurvivor>& c);

private:
    void ShowArrivalTime(const UserInfo& user);
    void ShowBubble(const Ref<Widget>& bubble);

    Ref<Label> lblNumSurvivor, lblNumWaiting, lblArriveTime, lblFull;
    Ref<Widget> SurvivorBtn;
    Ref<Widget> grpFull, grpArriveTime;  // what it says when it is tapped
    Ref<Widget> grpSurvivors;            // the frame of the live picture
    GatePicture gate;
    Ticker refresh{.period = 0.5f, .isUnscaled = true};
};

}  // namespace rovane
