#pragma once

#include "engine/widgets/Anchor.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;

/// A message that passes by itself, also while the game is paused.
class MessagePopup final : public SinglePopup<MessagePopup> {
public:
    static constexpr float UsualTime = 2;  // seconds

    /// A time of 0 or less: it stays until the next one comes.
    static void Create(const std::string& txt, float delayTime = UsualTime);

    void OnStart() override;
    void OnFrame() override;
    void OnBackBtnClick() override { Close(); }
    bool GivesWay() const override { return true; }

    static void Describe(Class<MessagePopup>& c);

private:
    Routine Collapse();

    Ref<Label> MessageLabel;
    Anchor below;                // where it hangs while nothing is read or tapped there
    Anchor above;                // otherwise
    float ShowTime = UsualTime;  // left
};

/// Actions answer the key of the reason why not, and "" when done:
///
///     if (ShowRefusal(user->UpgradeBuilding(id))) return;
bool ShowRefusal(const std::string& key);

}  // namespace rovane
