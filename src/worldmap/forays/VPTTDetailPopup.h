#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class ItemAvatar;
class Label;
class Sprite;
class Widget;
struct MapData;
struct MapScavengeData;

/// One way to more of something: its sign, the mark to go on, and words in its place. A way that opens with a
/// later chapter says so, and cannot be gone yet; one that never does (0) is not shown.
void ShowWay(const Ref<Widget>& sign, const Ref<Widget>& go, const Ref<Label>& lock, int chapter);

/// Where more of a material is to be had: the runs for parts, and the scavengers.
class VPTTDetailPopup final : public SinglePopup<VPTTDetailPopup> {
public:
    static Ref<VPTTDetailPopup> Create(const std::string& vpName);
    void SetGUI(const std::string& vpName);

    void OnPartForayClick();
    void OnScavengeClick();
    void OnBackBtnClick() override { Close(); }

    // What is open to the player right now, or none.
    static Shared<MapData> GetOneFarmMap();
    static Shared<MapScavengeData> GetScavengeData();

    static void Describe(Class<VPTTDetailPopup>& c);

private:
    void GoToMap();

    Ref<ItemAvatar> avatar;
    Ref<Label> lblName, lblUse;
    Ref<Sprite> btnPVP;
    Ref<Widget> goPVP;
    Ref<Label> lblLockPVP;
    Ref<Sprite> scavenge;
    Ref<Widget> goScavenge;
    Ref<Label> lblLockScavenge;
    Ref<Object> Elsewhere;  // in place of both
};

}  // namespace rovane
