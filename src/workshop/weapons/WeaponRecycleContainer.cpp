#include "workshop/weapons/WeaponRecycleContainer.h"

#include "core/Clock.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/WeaponCfg.h"
#include "data/player/WeaponData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "ui/lists/Pages.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/YesNoPopup.h"

#include "workshop/weapons/WeaponDragRecycleItem.h"

namespace rovane {

static Shared<WeaponCfg> FindKind(const std::string& code) {
    return Single<GameConfig>().m_weaponCfg.Find(code);
}

// --- the cells

void WeaponRecycleContainer::SetGUI(SortType order) {
    UserInfo& user = User();
    mListDoiHinh = user.GetDefaultFormation();
    ListSortedWeapon = user.GetOwnedWeapons();
    ListSortedBlueprints = List<Shared<BlueprintData>>::Empty();
    for (const Shared<BlueprintData>& blueprint : user.ListBlueprint)
        if (FindKind(blueprint->Name)) ListSortedBlueprints.Add(blueprint);

    List<RecycleData> rows = MakeRows(order);
    WrapRecycle->onChangePage.Set(this, [this] { OnRecycleChangePage(); });
    WrapRecycle->Init(
        rows, [this](const Ref<Object>& cell, const RecycleData& row) { OnUpdateItemRecycleData(cell, row); },
        [this](const Ref<Object>& cell) { OnRecycleClickItem(cell); });
    ShowWholePages(WrapRecycle, rows);
    OnRecycleChangePage();
}

List<WeaponRecycleContainer::RecycleData> WeaponRecycleContainer::MakeRows(SortType order) {
    sort = order;
    SortRecycleLabel->text = GetSortText(order);
    Sort(ListSortedWeapon, WeaponOrder{order});
    Sort(ListSortedBlueprints, BlueprintOrder{order});
    List<RecycleData> rows = List<RecycleData>::Empty();
    for (const Shared<WeaponData>& weapon : ListSortedWeapon) rows.Add({weapon, nullptr});
    for (const Shared<BlueprintData>& blueprint : ListSortedBlueprints) {
        const auto piece = New<BlueprintData>(*blueprint);
        piece->Quantity = 1;
        for (int i = 0; i < blueprint->Quantity; ++i) rows.Add({nullptr, piece});
    }
    return rows;
}

void WeaponRecycleContainer::ReOrder(SortType order) {
    List<RecycleData> rows = MakeRows(order);
    ShowWholePages(WrapRecycle, rows);
    ForgetChoice();
}

void WeaponRecycleContainer::OnUpdateItemRecycleData(const Ref<Object>& cell, const RecycleData& row) {
    const Ref<WeaponDragRecycleItem> item = cell->Get<WeaponDragRecycleItem>();
    if (row.BData)
        item->SetBlueprintsData(row.BData);
    else
        item->SetData(row.WData, row.WData && row.WData->IsWeaponInUsed(mListDoiHinh));
    item->ShowPower(sort);
}

void WeaponRecycleContainer::OnRecycleChangePage() {
    lblPagingRecycle->text = GetPageText(WrapRecycle);
    ForgetChoice();
    WrapRecycle->Reposition();
}

// --- the choice

void WeaponRecycleContainer::ForgetChoice() {
    mListIdRecycle = List<Shared<WeaponData>>::Empty();
    mListBlueprintRecycle = List<Shared<BlueprintData>>::Empty();
    recycleBtn->isInteractable = false;
}

/// So many pieces more, or fewer, of that kind.
static void Count(List<Shared<BlueprintData>>& chosen, const BlueprintData& piece, int change) {
    int place = 0;
    const auto isOther = [&piece](const BlueprintData& each) {
        return each.Name != piece.Name || each.Level != piece.Level || each.BaseLevel != piece.BaseLevel;
    };
    while (place < chosen.Count() && isOther(*chosen[place])) ++place;
    if (place == chosen.Count()) {
        chosen.Add(New<BlueprintData>(piece));
        chosen.Last()->Quantity = 0;
    }
    chosen[place]->Quantity += change;
    if (chosen[place]->Quantity < 1) chosen.RemoveAt(place);
}

void WeaponRecycleContainer::OnRecycleClickItem(const Ref<Object>& object) {
    const Ref<WeaponDragRecycleItem> item = object->Get<WeaponDragRecycleItem>();
    if (const Shared<WeaponData> weapon = item->WData) {
        if (item->InUse) return MessagePopup::Create(L("Mes_CantRecycleWeaponInDoiHinh"));
        if (weapon->FinishTime > ServerNow())
            return MessagePopup::Create(L("Mes_CantRecycleWeaponUpgrading"));
        item->OnClickItem();
        // As the cell shows it: what looks kept must never be taken apart.
        mListIdRecycle.Remove(weapon);
        if (item->IsSelect) mListIdRecycle.Add(weapon);
    } else if (item->BData) {
        item->OnClickItem();
        Count(mListBlueprintRecycle, *item->BData, item->IsSelect ? 1 : -1);
    }
    recycleBtn->isInteractable = CountChosen() > 0;
}

// --- taken apart

/// "rare/epic" for a choice with such pieces in it; empty when all are plain.
static std::string NameRarities(const List<Shared<WeaponCfg>>& kinds) {
    static constexpr struct {
        RarityType rarity;
        const char* key;
    } names[] = {{RarityType::RARE, "GUI_NotifyRarityRare"},
                 {RarityType::EPIC, "GUI_NotifyRarityEpic"},
                 {RarityType::LEGEND, "GUI_NotifyRarityLegend"}};
    std::string text;
    for (const auto& [rarity, key] : names)
        for (const Shared<WeaponCfg>& kind : kinds)
            if (kind->Rarity == rarity) {
                text += (text.empty() ? "" : "/") + L(key);
                break;
            }
    return text;
}

void WeaponRecycleContainer::OnRecycleClick() {
    List<std::string> weapons = List<std::string>::Empty();
    List<Shared<PhanThuong>> blueprints = List<Shared<PhanThuong>>::Empty();
    List<Shared<WeaponCfg>> kinds = List<Shared<WeaponCfg>>::Empty();
    for (const Shared<WeaponData>& weapon : mListIdRecycle)
        if (const Shared<WeaponCfg> kind = FindKind(weapon->WeaponName)) {
            weapons.Add(weapon->WeaponID);
            kinds.Add(kind);
        }
    for (const Shared<BlueprintData>& blueprint : mListBlueprintRecycle) {
        // The service knows them as blueprints, whatever kind this says.
        const Shared<PhanThuong> given = PhanThuong::Make(LoaiPhanThuong::Scrap, blueprint->Quantity);
        given->Name = blueprint->Name;
        given->Level = blueprint->Level;
        given->BaseLevel = blueprint->BaseLevel;
        blueprints.Add(given);
        kinds.Add(FindKind(blueprint->Name));
    }
    if (kinds.IsEmpty()) return;

    const std::string rarities = NameRarities(kinds);
    const auto recycle = [this, weapons, blueprints] {
        ServerApiClient::Instance()->RecycleWeapon(weapons, blueprints);
        OnRecycleChangePage();  // a refusal leaves everything here, and nothing chosen
    };
    YesNoPopup::Create(
        {.message = rarities.empty() ? L("Mes_AreYouSureWantRecycle") : L("Mes_NotifyRecycleItem", rarities),
         .yesAction = {this, recycle}});
}

void WeaponRecycleContainer::Describe(Class<WeaponRecycleContainer>& c) {
    FIELD(WrapRecycle).Needed();
    FIELD(lblPagingRecycle).Needed();
    FIELD(SortRecycleLabel).Needed();
    FIELD(recycleBtn).Needed();
    METHOD(OnRecycleClick);
    METHOD(CountChosen);
}
COMPONENT(WeaponRecycleContainer);

}  // namespace rovane
