/*
 * Shows the player's gems and food and lets a change count to its new number. UpdateInfo hands
 * both to their setters, which can also be called alone and share ShowNumber for the text. The two
 * buttons lead to the gem shop and the settings.
 */
#include "base/gadgets/GadgetPanelTop.h"

#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "core/TextTools.h"
#include "data/GameConfig.h"
#include "data/player/GamerData.h"
#include "engine/tweens/TweenNumber.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "player/SettingPopup.h"
#include "profile/UserInfo.h"
#include "ui/tools/OpenShop.h"

namespace rovane {

void GadgetPanelTop::UpdateInfo(const Shared<UserInfo>& gInfo, bool isTween) {
    if (!gInfo || !gInfo->Gamer) return;
    SetGem(gInfo->Gamer->Gem, isTween);
    SetFood(gInfo->Gamer->Food, gInfo->GetMaxFood(), isTween);
}

/// Counts there from the number that is shown, if that is one and not shortened.
static void ShowNumber(const Ref<Label>& label, std::int64_t number, int letters, bool isTween) {
    const Ref<Object> object = &label->GetObject();
    // The label's own text serves as the memory of the last number; no field keeps it.
    const std::optional<std::int64_t> shown = ParseCount(label->text);
    const std::string text = GameConfig::FormatShortNumber(number, letters);
    // Only a drop sounds like a payment: 500 to 450 does, 450 to 500 does not. It also sounds when
    // the new number is too long to be counted to.
    if (isTween && shown && number < *shown) ScreenSound::Play("GUI_Pay"_sound);
    if (isTween && shown && *shown != number && text == std::to_string(number)) {
        TweenNumber::Begin(object, 0.5f, number);
        return;
    }
    // A count still under way would write over the text set below.
    if (const Ref<TweenNumber> counting = object->Get<TweenNumber>()) counting->SetEnabled(false);
    label->text = text;
}

void GadgetPanelTop::SetGem(int gem, bool isTween) {
    ShowNumber(GemLabel, gem, 8, isTween);
}

void GadgetPanelTop::SetFood(std::int64_t food, std::int64_t maxFood, bool isTween) {
    ShowNumber(FoodLabel, food, 9, isTween);
    // 300 of 1200 gives 0.25. A maximum of 0 gives an empty bar instead of a division by zero.
    FoodSlider->Set(maxFood == 0 ? 0 : float(food) / float(maxFood));
}

void GadgetPanelTop::OnBuyGemBtnClick() {
    OpenShop(ShopConfig::EShopItemType::Gem);
}

void GadgetPanelTop::SettingClick() {
    SettingPopup::Create();
}

void GadgetPanelTop::Describe(Class<GadgetPanelTop>& c) {
    c.Base<Gadget>();
    FIELD(FoodLabel).Needed();
    FIELD(GemLabel).Needed();
    FIELD(FoodSlider).Needed();
    METHOD(OnBuyGemBtnClick);
    METHOD(SettingClick);
}
COMPONENT(GadgetPanelTop);

}  // namespace rovane
