/*
 * Declares the popup in which one place at a time is displayed and thereby chosen. Its cells
 * report taps to OnSelectedLocation, and the fields below carry the choice over to the send
 * button.
 */
#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Grid;
class Label;
class ScavengeLocationItem;
class Sprite;
struct CropScavengeConfig;

/// Sends the scavengers to one of the places that the chapter has opened for them.
class PopupScavengeLocation final : public SinglePopup<PopupScavengeLocation> {
public:
    static Ref<PopupScavengeLocation> Create();

    void SetGUI();
    void DisplayInfoScavenge(const Shared<CropScavengeConfig>& cfg, const Ref<ScavengeLocationItem>& cell);
    void OnSelectedLocation(const Ref<Object>& object);
    void setFocusItem(const Ref<ScavengeLocationItem>& cell);
    void OnClickScavengeBtn();
    void OnBackBtnClick() override { Close(); }

    static void Describe(Class<PopupScavengeLocation>& c);

private:
    Ref<Grid> GridScavenge;
    Ref<Grid> GridPTRandom;
    Ref<Object> ItemPrefab;
    Ref<Label> lbValueTime;
    Ref<Label> lbScavenger;
    Ref<Label> lbCollect;
    Ref<Sprite> VPIcon;
    // Name of the displayed place; empty until SetGUI has displayed one.
    std::string locationNow;
    // The cells of the latest SetGUI, kept so that setFocusItem can reach them all.
    List<Ref<ScavengeLocationItem>> ListItem = List<Ref<ScavengeLocationItem>>::Empty();
};

}  // namespace rovane
