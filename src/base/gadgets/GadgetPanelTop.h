/*
 * Declares the bar for food and gems, which other code reaches through Instance once OnCreate has
 * run.
 */
#pragma once

#include "ui/Gadget.h"

namespace rovane {

class Label;
class Slider;

/// Food and gems, above every screen where they matter.
class GadgetPanelTop final : public Gadget {
public:
    // The latest bar created takes this over, without a look at an earlier one.
    static inline Ref<GadgetPanelTop> Instance;

    void UpdateInfo(const Shared<UserInfo>& gInfo, bool isTween) override;
    void SetGem(int gem, bool isTween);
    // A maxFood of 0 is allowed.
    void SetFood(std::int64_t food, std::int64_t maxFood, bool isTween);
    void OnBuyGemBtnClick();
    void SettingClick();

    void OnCreate() override { Instance = this; }
    static void Describe(Class<GadgetPanelTop>& c);

private:
    Ref<Label> FoodLabel, GemLabel;
    Ref<Slider> FoodSlider;
};

}  // namespace rovane
