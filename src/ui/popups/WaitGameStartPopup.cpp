/*
 * Lays a background and a message over the scene until a battle is found and reports that it is
 * playing, then fades both and closes itself. The fade counts in unscaled time, so the game's
 * speed does not change its length.
 */
#include "ui/popups/WaitGameStartPopup.h"

#include "core/CodeName.h"
#include "core/Maths.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "ui/tools/BattleState.h"

namespace rovane {

constexpr float FadeTime = 0.5f;

void WaitGameStartPopup::Create() {
    if (const Ref<WaitGameStartPopup> popup = Open()) popup->lblMessage->text = L("GameStarting"_text);
}

void WaitGameStartPopup::OnStart() {
    PopupBase::OnStart();
    SetAlpha(1);
    timeTween = FadeTime;
}

void WaitGameStartPopup::OnFrame() {
    const Ref<BattleState> battle = BattleState::Find();
    if (!battle || !battle->IsPlaying()) return;
    if (timeTween <= 0) return Close();
    timeTween -= Time::UnscaledDelta();
    const float t = Clamp01(1 - timeTween / FadeTime);
    // Eases in and out: after a quarter of the time t is 0.25, the curve gives 0.156 and alpha is
    // still 0.84.
    SetAlpha(1 - t * t * (3 - 2 * t));
}

void WaitGameStartPopup::SetAlpha(float alpha) {
    bgSp->alpha = lblMessage->alpha = alpha;
}

void WaitGameStartPopup::Describe(Class<WaitGameStartPopup>& c) {
    c.Base<PopupBase>();
    FIELD(lblMessage).Needed();
    FIELD(bgSp).Needed();
}
COMPONENT(WaitGameStartPopup);

}  // namespace rovane
