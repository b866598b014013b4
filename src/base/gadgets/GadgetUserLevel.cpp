/*
 * Shows the player's name, level and experience, and moves figures and bar to new values.
 * UpdateInfo works out how much experience the level needs and passes it to SetExp, which keeps
 * the values it showed last as starting points for the next count. The figures are moved by number
 * tweens and the bar by a routine, both independent of the game's time scale.
 */
#include "base/gadgets/GadgetUserLevel.h"

#include <cmath>

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/TextTools.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/player/GamerData.h"
#include "engine/tweens/TweenNumber.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"

namespace rovane {

// Figures and bar share this time, so they arrive together.
constexpr float CountTime = 0.5f;

void GadgetUserLevel::OnEnable() {
    UpdateInfo(Single<Session>().user, false);
}

/// Names are letters of any script: none is cut in two.
static std::string Shorten(const std::string& name) {
    // Counted in UTF-16 units. A name of 30 single-unit letters becomes 22 letters and three dots;
    // if the last letter kept takes two units, 23 units may remain.
    constexpr int most = 25, kept = 22;
    if (Utf16Length(name) <= most) return name;
    // Holds what is not yet taken, so the part to keep is as many bytes long as the two sizes
    // differ.
    std::string_view rest = name;
    while (Utf16Length(std::string_view(name).substr(0, name.size() - rest.size())) < kept) TakeLetter(rest);
    return name.substr(0, name.size() - rest.size()) + "...";
}

void GadgetUserLevel::UpdateInfo(const Shared<UserInfo>& gInfo, bool isTween) {
    if (!gInfo || !gInfo->Gamer) return;
    const GamerData& gamer = *gInfo->Gamer;
    lblLevel->text = std::to_string(gamer.Level);
    lblName->text = gamer.DisplayName.empty() ? L("GUI_EmptyPlayerName"_text) : Shorten(gamer.DisplayName);
    const GameConfig& config = Single<GameConfig>();
    // A player exactly at the maximum still sees figures; only above it does the needed amount
    // equal the experience, which fills the bar.
    const bool isHighest = gamer.Level > config.GetMaxUserLevel();
    const std::int64_t needed = isHighest ? gamer.Exp : config.GetExpForLevel(gamer.Level);
    // While the gadget is inactive the values are set at once, and no routine is started on it.
    SetExp(gamer.Exp, needed, isTween && IsActiveAndEnabled());
    figures->SetActive(!isHighest);
    highest->SetActive(isHighest);
}

static void CountUp(const Ref<Label>& label, std::int64_t from, std::int64_t to, bool isTween) {
    const Ref<Object> object = &label->GetObject();
    if (isTween && from != to) {
        TweenNumber::Begin(object, CountTime, from, to)->ignoresTimeScale = true;
        return;
    }
    if (const Ref<TweenNumber> counting = object->Get<TweenNumber>()) counting->SetEnabled(false);
    label->text = std::to_string(to);
}

void GadgetUserLevel::SetExp(std::int64_t exp, std::int64_t maxexp, bool isTween) {
    const float share = maxexp > 0 ? float(exp) / float(maxexp) : 1;  // nothing is left to reach
    // Both counts start from the last values, so those are replaced only afterwards.
    CountUp(lblExp, lastExp, exp, isTween);
    CountUp(lblMaxExp, lastMaxExp, maxexp, isTween);
    lastExp = exp;
    lastMaxExp = maxexp;
    // Needed for the direct setting too: an older routine would pull the bar away again.
    moving.Stop();
    if (isTween && std::abs(slExp->value - share) > 0.01f)
        moving = Run(CoTweenSlider(CountTime, share));
    else
        slExp->Set(share);
}

/// After a new level it runs through the end of the bar.
Routine GadgetUserLevel::CoTweenSlider(float tweenTime, float sliderValue) {
    // From 0.8 to 0.3 the way is 0.3 - 0.8 + 1 = 0.5. Halfway the place is 1.05, which is shown as
    // 0.05.
    const float way = sliderValue - slExp->value + (sliderValue < slExp->value ? 1 : 0);
    // Kept apart, because the slider's value changes with each step.
    float begin = slExp->value;
    for (float passed = 0; passed < tweenTime; passed += Time::UnscaledDelta()) {
        const float place = begin + way * passed / tweenTime;
        slExp->Set(place > 1 ? place - 1 : place);
        co_await NextFrame();
    }
    // The loop ends short of the full time, so the exact value is set here.
    slExp->Set(sliderValue);
}

void GadgetUserLevel::Describe(Class<GadgetUserLevel>& c) {
    c.Base<Gadget>();
    FIELD(lblLevel).Needed();
    FIELD(lblName).Needed();
    FIELD(lblExp).Needed();
    FIELD(lblMaxExp).Needed();
    FIELD(slExp).Needed();
    FIELD(figures).Needed();
    FIELD(highest).Needed();
}
COMPONENT(GadgetUserLevel);

}  // namespace rovane
