/*
 * Shows the player's weapons and blueprints as cells in a paged list, remembers which are chosen,
 * and sends the chosen ones to the server to be taken apart. MakeRows builds the rows from the
 * session's records, and the choice is kept in the row, not in the cell, so it outlives a refill
 * of the cell. SetGUI has to come first, since it gives the list its callbacks. After that OnFrame
 * watches for newer records and either patches the rows or rebuilds them and drops the choice. A
 * confirmed recycle sends the request and clears the choice; the rows follow when new records
 * arrive.
 */
#include "workshop/weapons/WeaponRecycleContainer.h"

#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "data/FindById.h"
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

bool WeaponRecycleContainer::RecycleData::IsSame(const RecycleData& other) const {
    // Weapons are matched by id. Blueprints are matched by name, level and base level, so copies
    // that agree in these three are interchangeable. A weapon row and a blueprint row never match,
    // since the test below needs BData on both sides.
    if (WData && other.WData) return WData->WeaponID == other.WData->WeaponID;
    return BData && other.BData && BData->Name == other.BData->Name && BData->Level == other.BData->Level &&
           BData->BaseLevel == other.BData->BaseLevel;
}

void WeaponRecycleContainer::SetGUI(SortType order) {
    // Read before a cell is filled: OnUpdateItemRecycleData asks this formation whether a weapon
    // is in use.
    mListDoiHinh = User().GetDefaultFormation();
    rows = MakeRows(order);
    WrapRecycle->onChangePage.Set(this, [this] { OnRecycleChangePage(); });
    WrapRecycle->Init(
        rows, [this](const Ref<Object>& cell, const Row& row) { OnUpdateItemRecycleData(cell, row); },
        [this](const Ref<Object>& cell) { OnRecycleClickItem(cell); });
    ShowWholePages(WrapRecycle, rows);
    OnRecycleChangePage();
}

List<WeaponRecycleContainer::Row> WeaponRecycleContainer::MakeRows(SortType order) {
    // Noted with the reading of the records, so that OnFrame does not take for news what these
    // rows already show.
    goods.Note();
    sort = order;
    SortRecycleLabel->text = GetSortText(order);
    List<Shared<WeaponData>> weapons = User().GetOwnedWeapons();
    List<Shared<BlueprintData>> blueprints = List<Shared<BlueprintData>>::Empty();
    // A blueprint that the tables do not know gets no row. OnRecycleClick relies on this when it
    // looks up the kinds of the chosen ones.
    for (const Shared<BlueprintData>& blueprint : User().ListBlueprint)
        if (FindKind(blueprint->Name)) blueprints.Add(blueprint);
    Sort(weapons, WeaponOrder{order});
    Sort(blueprints, BlueprintOrder{order});

    List<Row> made = List<Row>::Empty();
    for (const Shared<WeaponData>& weapon : weapons) made.Add(New<RecycleData>(weapon, nullptr));
    for (const Shared<BlueprintData>& blueprint : blueprints) {
        // One cell for each copy: Quantity 3 gives three rows that share one record with Quantity
        // 1, and Quantity 0 gives none. The record is a copy, so the player's own count stays
        // untouched. That the rows share a pointer is what lets GetChosenBlueprints put them
        // together again.
        const auto piece = New<BlueprintData>(*blueprint);
        piece->Quantity = 1;
        for (int i = 0; i < blueprint->Quantity; ++i) made.Add(New<RecycleData>(nullptr, piece));
    }
    return made;
}

void WeaponRecycleContainer::ReOrder(SortType order) {
    rows = MakeRows(order);
    ShowRows();
    // The new rows begin unchosen, but the button may still be on from the old ones.
    ForgetChoice();
}

void WeaponRecycleContainer::ShowRows() {
    ShowWholePages(WrapRecycle, rows);
    ShowPaging(WrapRecycle, lblPagingRecycle, PrevBtn, NextBtn);
}

/// As long as nothing goes, all keep their places, and what is chosen stays so.
void WeaponRecycleContainer::OnFrame() {
    if (!goods.HasNews()) return;
    // On true the rows are up to date and need only be shown. On false some of them may already
    // hold newer records, which does no harm, as ReOrder builds them all anew.
    TakeNewRecords() ? ShowRows() : ReOrder(sort);
}

/// What has just been made comes last. False: the player no longer owns all that is shown.
bool WeaponRecycleContainer::TakeNewRecords() {
    // `now` begins as all that would be shown today. Each present row takes its match out, and
    // what remains is new. With rows A, B and records B, C, A the rows stay A, B and C is added
    // behind them.
    List<Row> now = MakeRows(sort);
    for (const Row& row : rows) {
        int place = 0;
        while (place < now.Count() && !row->IsSame(*now[place])) ++place;
        if (place == now.Count()) return false;
        // A blueprint row keeps its record: it says the same as the new one and is still shared
        // with the other copies.
        if (row->WData) row->WData = now[place]->WData;
        // Taken out, so that two rows cannot match the same copy. If two were shown and one is
        // left, the second finds nothing and the answer is false.
        now.RemoveAt(place);
    }
    // Appended at the end, a new blueprint could stand apart from its copies, and
    // GetChosenBlueprints would no longer count them as one entry.
    for (const Row& made : now)
        if (made->BData) return false;  // copies of one blueprint stand side by side
    rows.AddAll(now);
    return true;
}

void WeaponRecycleContainer::OnUpdateItemRecycleData(const Ref<Object>& cell, const Row& row) {
    const Ref<WeaponDragRecycleItem> item = cell->Get<WeaponDragRecycleItem>();
    if (row && row->BData)
        item->SetBlueprintsData(row->BData);
    else
        item->SetData(row ? row->WData : nullptr, row && row->WData->IsWeaponInUsed(mListDoiHinh));
    item->ShowPower(sort);
    // The row knows that it was chosen, the refilled cell does not; the click puts the mark back.
    if (row && row->isChosen) item->OnClickItem();
}

void WeaponRecycleContainer::OnRecycleChangePage() {
    ShowPaging(WrapRecycle, lblPagingRecycle, PrevBtn, NextBtn);
    // Forgotten before Reposition, so that a cell filled from here on finds its row unchosen.
    ForgetChoice();
    WrapRecycle->Reposition();
}

// --- the choice

void WeaponRecycleContainer::ForgetChoice() {
    for (const Row& row : rows) row->isChosen = false;
    recycleBtn->isInteractable = false;
}

void WeaponRecycleContainer::OnRecycleClickItem(const Ref<Object>& object) {
    const int place = object->Get<WrapListItem>()->GetIndex();
    // Pages are shown whole, so the last one can have cells beyond the end of `rows`.
    if (place >= rows.Count()) return;  // blank
    const Ref<WeaponDragRecycleItem> item = object->Get<WeaponDragRecycleItem>();
    // Choosing a weapon is checked, taking the choice back is not. The clicked weapon is judged
    // together with those already chosen, because the answer may depend on the whole set. A
    // refusal leaves cell and row as they were.
    if (item->WData && !item->IsSelect) {
        List<std::string> given = {item->WData->WeaponID};
        for (const Shared<WeaponData>& chosen : GetChosenWeapons()) given.Add(chosen->WeaponID);
        if (ShowRefusal(User().CheckRecycleWeapons(given))) return;
    }
    item->OnClickItem();
    // Read back from the cell, since the same click also takes a choice back.
    rows[place]->isChosen = item->IsSelect;
    recycleBtn->isInteractable = CountChosen() > 0;
}

List<Shared<WeaponData>> WeaponRecycleContainer::GetChosenWeapons() const {
    List<Shared<WeaponData>> chosen = List<Shared<WeaponData>>::Empty();
    for (const Row& row : rows)
        if (row->isChosen && row->WData) chosen.Add(row->WData);
    return chosen;
}

List<Shared<BlueprintData>> WeaponRecycleContainer::GetChosenBlueprints() const {
    List<Shared<BlueprintData>> chosen = List<Shared<BlueprintData>>::Empty();
    // Copies of one blueprint stand side by side, and share their record.
    const BlueprintData* last = nullptr;
    for (const Row& row : rows) {
        if (!row->isChosen || !row->BData) continue;
        // Three chosen rows with one record become one entry: the first adds a copy with Quantity
        // 1, the next two raise it to 3. It must be a copy, or the count would be raised in the
        // record that the rows share. Unchosen rows in between are skipped and leave `last` as it
        // is.
        if (row->BData.Get() == last)
            ++chosen.Last()->Quantity;
        else
            chosen.Add(New<BlueprintData>(*row->BData));
        last = row->BData.Get();
    }
    return chosen;
}

// --- taken apart

/// "rare/epic" for a choice with such pieces in it; empty when all are plain.
static std::string NameRarities(const List<Shared<WeaponCfg>>& kinds) {
    static constexpr struct {
        RarityType rarity;
        const char* key;
    } names[] = {{RarityType::RARE, "GUI_NotifyRarityRare"_text},
                 {RarityType::EPIC, "GUI_NotifyRarityEpic"_text},
                 {RarityType::LEGEND, "GUI_NotifyRarityLegend"_text}};
    std::string text;
    // The table sets the order of the words, not the choice, and the break names a rarity once
    // however many pieces have it.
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
    for (const Shared<WeaponData>& weapon : GetChosenWeapons())
        if (const Shared<WeaponCfg> kind = FindKind(weapon->WeaponName)) {
            weapons.Add(weapon->WeaponID);
            kinds.Add(kind);
        }
    for (const Shared<BlueprintData>& blueprint : GetChosenBlueprints()) {
        // The service knows them as blueprints, whatever kind this says.
        const Shared<PhanThuong> given = PhanThuong::Make(LoaiPhanThuong::Scrap, blueprint->Quantity);
        given->Name = blueprint->Name;
        given->Level = blueprint->Level;
        given->BaseLevel = blueprint->BaseLevel;
        blueprints.Add(given);
        // Not tested for null as the weapons are: MakeRows made no row for a blueprint without a
        // kind.
        kinds.Add(FindKind(blueprint->Name));
    }
    if (kinds.IsEmpty()) return;

    const std::string rarities = NameRarities(kinds);
    // The lists are captured by value, so what is sent is what was chosen at the click, even if
    // the rows are rebuilt while the question is open.
    const auto recycle = [this, weapons, blueprints] {
        ServerApiClient::Instance()->RecycleWeapon(weapons, blueprints);
        OnRecycleChangePage();  // a refusal leaves everything here, and nothing chosen
    };
    YesNoPopup::Create({.message = rarities.empty() ? L("Mes_AreYouSureWantRecycle"_text)
                                                    : L("Mes_NotifyRecycleItem"_text, rarities),
                        .yesAction = {this, recycle}});
}

void WeaponRecycleContainer::Describe(Class<WeaponRecycleContainer>& c) {
    FIELD(WrapRecycle).Needed();
    FIELD(lblPagingRecycle).Needed();
    FIELD(PrevBtn).Needed();
    FIELD(NextBtn).Needed();
    FIELD(SortRecycleLabel).Needed();
    FIELD(recycleBtn).Needed();
    METHOD(OnRecycleClick);
    METHOD(CountChosen);
}
COMPONENT(WeaponRecycleContainer);

}  // namespace rovane
