/*
 * Puts a sign for this object on the battle's screen and keeps hold of it. Switching the object
 * off and on, hiding and destroying all act on that same sign.
 */
#include "battle/scripting/mission/IndicatorHelper.h"

#include "battle/BattleScreen.h"
#include "engine/resources/Resources.h"

namespace rovane {

void IndicatorHelper::Show() {
    const Ref<BattleScreen> screen = BattleScreen::Find();
    if (!screen) return;
    IndicatorLook look;
    look.message = Message;
    if (ShowIcon) look.spriteName = mSpriteName;
    if (!mAtlas.empty()) look.atlas = Resources::Load<Atlas>("GUI/Atlas/" + mAtlas);
    // Reached with no atlas when none is named or when the load gave none.
    if (!look.atlas) look.atlas = Atlas::GetDefault();
    look.spriteScale = SpriteScale;
    look.showsDistance = ShowDistance;
    indicator = screen->ShowIndicator(look, &GetObject());
    if (indicator) indicator->name = GetObject().name;
}

void IndicatorHelper::Hide() {
    const Ref<BattleScreen> screen = BattleScreen::Find();
    // OnDestroy comes here too, so a sign that was hidden before, or never shown, must be no
    // trouble.
    if (!indicator || !screen) return;
    screen->HideIndicator(indicator);
    indicator = nullptr;
}

void IndicatorHelper::OnEnable() {
    if (indicator) indicator->SetActive(true);
}

// The sign is only switched off and still held, so OnEnable can bring it back without another
// Show.
void IndicatorHelper::OnDisable() {
    if (indicator) indicator->SetActive(false);
}

void IndicatorHelper::Describe(Class<IndicatorHelper>& c) {
    FIELD(Message).Naming(Names::Text);
    FIELD(ShowIcon);
    FIELD(mAtlas);
    FIELD(mSpriteName).Naming(Names::Sprite);
    FIELD(SpriteScale).Range(0, 100);
    FIELD(ShowDistance);
    METHOD(Show);
    METHOD(Hide);
}
COMPONENT(IndicatorHelper);

}  // namespace rovane
