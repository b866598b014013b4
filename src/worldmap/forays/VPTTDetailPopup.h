#pragma once

#include "ui/popups/SinglePopup.h"

namespace rovane {

class ItemAvatar;
class Label;
class Sprite;
class Widget;
struct MapData;
struct MapScavengeData;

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
    Ref<Label> lblName;
    // Each way has a sign, a mark to go on, and words in its place while it is closed.
    Ref<Sprite> btnPVP;
    Ref<Widget> goPVP;
    Ref<Label> lblLockPVP;
    Ref<Sprite> scavenge;
    Ref<Widget> goScavenge;
    Ref<Label> lblLockScavenge;
};

}  // namespace rovane
