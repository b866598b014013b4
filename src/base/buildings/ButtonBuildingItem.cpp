/*
 * Fills one card of the build menu and decides whether its kind can be built. Set starts with an
 * unblocked card, then checks the allowed number and the headquarters; the first reason found is
 * the one shown. The look of the card and the click both follow from IsDisableBuild. A kind that
 * is already full hides its card, except for fields, which tell how to get more.
 */
#include "base/buildings/ButtonBuildingItem.h"

#include <algorithm>

#include "core/CodeName.h"
#include "core/DateTime.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/BuildingKey.h"
#include "data/GameConfig.h"
#include "data/RequirementInfo.h"
#include "data/config/BuildingCfg.h"
#include "engine/render/Renderer.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Sprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/show/BuildingModels.h"
#include "workshop/BuildingWork.h"

namespace rovane {

void ButtonBuildingItem::Set(const Shared<BuildingCfg>& cfg, const Choose& onClick) {
    BCfg = cfg;
    mOnClick = onClick;
    // A card can be filled again for another kind, and Block never clears this flag.
    IsDisableBuild = false;
    NameLabel->text = GameConfig::GetDisplayName(cfg->Name);
    MoTaLabel->text = L("MoTa_Building_" + cfg->Name);
    MoTaLabel->GetObject().SetActive(false);
    // Level 0 asks for the cost of the first building. Without an entry, time and food count as 0,
    // which shows "0" and hides the food.
    const Shared<ResourcesValue> cost = cfg->GetUpgradeCostByLevel(0);
    const int seconds = cost ? cost->Time : 0, food = cost ? cost->Food : 0;
    TimeLabel->text =
        seconds > 0 ? GameConfig::FormatDuration(TimeSpan::FromSeconds(seconds), ETimeParse::Long) : "0";

    // Stays for kinds other than fields; CheckField puts the real counts in its place.
    NumBuildLabel->text = Format("{0} / {1}", 0, 1);
    if (cfg->Name == "B_FarmField"_building) {
        CheckField();
    } else if (User().CountBuildings(cfg->Name).IsFull()) {
        Block(L("AlreadyBuiltMaximun"_text));
        // Ends here, without touching the model. The flag from Block still stands, so the panel
        // sorts this card behind those that can be built.
        GetObject().SetActive(false);
        return;
    }
    const std::string need = TellMissingHeadquarters(*cfg, 0);
    // A reason from CheckField is kept and not overwritten.
    if (!IsDisableBuild && !need.empty()) Block(need);

    BGOutSprite->spriteName = IsDisableBuild ? "bgr_menu_build_disable"_sprite : "bgr_menu_build"_sprite;
    NameLabel->color = IsDisableBuild ? Color{166 / 255.f, 166 / 255.f, 166 / 255.f, 1} : Color{1, 1, 1, 1};
    NormalGroup->SetActive(!IsDisableBuild);
    DisableGroup->SetActive(IsDisableBuild);
    FoodItem->SetActive(food > 0);
    FoodLabel->text = std::to_string(food);
    ShowModel();
}

void ButtonBuildingItem::Block(const std::string& reason) {
    DisableLabel->text = reason;
    IsDisableBuild = true;
}

void ButtonBuildingItem::CheckField() {
    const UserInfo& user = User();
    if (!user.FindBuilding("B_Farm"_building)) return Block(L("NeedBuildFarmFirst"_text));
    const UserInfo::KindCount fields = user.CountBuildings(BCfg->Name);
    NumBuildLabel->text = Format("{0} / {1}", fields.owned, fields.allowed);
    if (!fields.IsFull()) return;
    // With 3 of 3 fields and a highest value of 8, a better farm would allow more; with 8 of 8,
    // nothing would.
    const bool canGrow = fields.owned < Single<GameConfig>().m_buildingCfg["B_Farm"_building]->GetMaxValue();
    Block(canGrow ? L("UpdateFarmToIncreateNumBuild"_text) : L("MaxFarmFieldCanBuild"_text));
}

void ButtonBuildingItem::ShowModel() {
    // The name tells the kind, so a model of the same kind is kept and another one is dropped
    // before the new one is made.
    if (Model3D && Model3D->name != GetBuildingModelName(BCfg->Name, 1)) {
        Destroy(Model3D);
        Model3D = nullptr;
    }
    ShowBuildingModel(Model3D, ItemRootModel, BCfg->Name, 1);
    if (!Model3D) return;
    // OnInfoBtnClick may have hidden the model, while Set has just put the words away.
    Model3D->SetActive(true);
    if (const Ref<Object> people = Model3D->FindChild("NPC")) people->SetActive(false);
    FitModel();
}

/// All kinds stand there in one scale, but a mast would reach into its name.
void ButtonBuildingItem::FitModel() {
    constexpr float room = 178;  // between what it costs and its name
    // The bounds include the current scale, so it goes back to 1 before measuring; the division
    // turns the height into the card's units. A height of 356 gives 178 / 356 = 0.5, and one of
    // 100 stays at 1, as models are never enlarged.
    ItemRootModel->SetLocalScale(Vec3(1));
    const float height = Model3D->Get<Renderer>()->GetBounds().size.y / GetObject().GetScale().y;
    ItemRootModel->SetLocalScale(Vec3(std::min(1.f, room / height)));
}

void ButtonBuildingItem::OnInfoBtnClick() {
    // The words' own active state is the switch: words and model take turns.
    const bool showsWords = !MoTaLabel->GetObject().IsActiveSelf();
    MoTaLabel->GetObject().SetActive(showsWords);
    if (Model3D) Model3D->SetActive(!showsWords);
}

void ButtonBuildingItem::OnButtonClick() {
    if (!IsDisableBuild && mOnClick) mOnClick(*BCfg);
}

void ButtonBuildingItem::Describe(Class<ButtonBuildingItem>& c) {
    FIELD(BGOutSprite).Needed();
    FIELD(NameLabel).Needed();
    FIELD(MoTaLabel).Needed();
    FIELD(FoodLabel).Needed();
    FIELD(FoodItem).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(NumBuildLabel).Needed();
    FIELD(DisableLabel).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(DisableGroup).Needed();
    FIELD(ItemRootModel).Needed();
    METHOD(OnInfoBtnClick);
    METHOD(OnButtonClick);
}
COMPONENT(ButtonBuildingItem);

}  // namespace rovane
