#pragma once

#include "core/Maths.h"
#include "ui/popups/PopupBase.h"

namespace rovane {

class Label;

/// Work is done: says so from the top of the screen, and goes back by itself. Several may hang there.
class DropNotificationPopup final : public PopupBase {
public:
    static void Create(const std::string& txt, float delayTime);
    /// Whether something may hang above the screen's lower border: nothing is read or tapped there.
    static bool IsBelowFree();

    void OnBackBtnClick() override { Close(); }
    bool GivesWay() const override { return true; }
    void OnFrame() override;
    static void Describe(Class<DropNotificationPopup>& c);

private:
    void FindPlace();
    Vec3 FindHome() const;
    void Drop();
    Vec3 GetOutside() const;
    static Vec3 FromBorder(Vec3 place);

    Ref<Label> MessageLabel;
    Ref<Object> containerMessage;
    Vec3 initPos{0}, dropPos{0};
    // In place of dropPos where something is read or tapped below:
    Vec3 popupDropPos{0};  // above a popup, between its title and its cross
    Vec3 deskDropPos{0};   // between a short title and the counters
    Vec3 roomDropPos{0};   // below them, where a title may be long
    Vec3 target{0};        // where it hangs, or is on its way to
    float tweenTime = 0.5f;
    float ShowTime = 2;
    int place = -1;  // from above; -1: it has not dropped in yet
    bool isLeaving = false;
};

}  // namespace rovane
