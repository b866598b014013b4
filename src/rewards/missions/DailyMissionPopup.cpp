/*
 * Shows one daily mission with its texts, rewards and progress, and lets the player complete or
 * remove it. SetGUI finds the config, fills the fixed parts and, for trades, copies the goods to
 * be handed over into mListItemSelected; ShowProgress then chooses the view for the mission's
 * type. When the player's missions change, OnFrame looks this one up again and redraws its
 * progress alone, so weapons and vehicles already picked stay picked. Completing the mission sends
 * that list to the service.
 */
#include "rewards/missions/DailyMissionPopup.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Format.h"
#include "core/Texts.h"
#include "data/FindById.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/DailyMissionCfg.h"
#include "data/player/DailyMissionInfo.h"
#include "data/player/GamerData.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "formation/SelectVehiclePopup.h"
#include "formation/SelectWeaponPopup.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/missions/DailyMissionProcessItem.h"
#include "ui/goods/ItemAvatarPopup.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/lists/Cells.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/Popups.h"

namespace rovane {

ANSWERS(OpenDailyMission, &DailyMissionPopup::Create);

// Both kinds of trade share a character, and types without a case of their own get the last one.
static const char* GetCharacter(EDailyMissionType type) {
    switch (type) {
        case EDailyMissionType::FindResource: return "NPC1"_sprite;
        case EDailyMissionType::Trader:
        case EDailyMissionType::TraderStack: return "NPC2"_sprite;
        case EDailyMissionType::Wait: return "NPC3"_sprite;
        case EDailyMissionType::CallSurvivor: return "NPC4"_sprite;
        case EDailyMissionType::UpgradeVehicle: return "NPC5"_sprite;
        default: return "NPC6"_sprite;
    }
}

static bool IsPicked(LoaiPhanThuong kind) {  // by the player, one by one
    return kind == LoaiPhanThuong::Weapon || kind == LoaiPhanThuong::Vehicle;
}

void DailyMissionPopup::Create(const Shared<DailyMissionInfo>& mission) {
    if (const Ref<DailyMissionPopup> popup = Open()) popup->SetGUI(mission);
}

void DailyMissionPopup::SetGUI(const Shared<DailyMissionInfo>& mission) {
    mInfo = mission;
    // Noted before the first drawing, so OnFrame reacts to changes that come after it.
    missions.Note();
    LogView();
    mCfg = mission->FindCfg();
    // The goal, the texts and the rewards depend on the config, so there is nothing to show
    // without it. OnFrame tests mCfg as well, since this return leaves it empty.
    if (!mCfg) {
        MessagePopup::Create(L("Mes_DailyMissionNotExist"_text));
        return Close();
    }
    const std::string type = NameOf(mission->MissionType);
    // Title and description go by the mission's own name or by its type, as the config says; the
    // short text goes by type in both cases.
    const std::string code = mCfg->ShowInfoByCodeName ? mission->MissionName : type;
    TitleLabel->text = GameConfig::GetDisplayName(code);
    MoTaLabel->text = GameConfig::GetDescription(code);
    ShortDesLabel->text = L("MoTa_Short_" + type);
    NPCSprite->spriteName = GetCharacter(mission->MissionType);

    const bool isStack = mission->MissionType == EDailyMissionType::TraderStack;
    if (isStack || mission->MissionType == EDailyMissionType::Trader) {
        // A copy, because the player's picks are written into these entries and must not change
        // the config or the mission. The IDs of weapons and vehicles are cleared, since an empty
        // ID means further down that nothing has been picked yet.
        mListItemSelected = CloneRewards(isStack ? mission->ListItemProcess : mCfg->ListItemNeed);
        for (const Shared<PhanThuong>& entry : mListItemSelected)
            if (IsPicked(entry->Loai)) entry->ID.clear();
    }
    // A TraderStack mission brings its own rewards; the other types take theirs from the config.
    const Entries& rewards = isStack ? mission->ListItemTraderStack : mCfg->ListPhanThuong;
    const List<Ref<PhanThuongItem>> cells =
        ShowCells<PhanThuongItem>(&ItemRootPT->GetObject(), rewards.Count(), PTItem);
    for (int i = 0; i < rewards.Count(); ++i) cells[i]->Set(rewards[i], true, false);
    ShowProgress();
}

/// The makers hear of it once a day.
void DailyMissionPopup::LogView() const {
    GamerData& gamer = *User().Gamer;
    // The name is part of the key, so each mission is counted for itself. Once the key is in the
    // day's log, opening the popup again sends nothing.
    const std::string entry = "Daily_" + mInfo->MissionName;
    if (gamer.HasLogInDayEntry(entry)) return;
    AnalyticsTracker::LogViewDailyMission(mInfo->MissionName);
    gamer.AddLogInDayEntry(entry);
    ServerApiClient::Instance()->UpdateLogInDay();
}

// --- how far the player has come

void DailyMissionPopup::ShowProgress() {
    const EDailyMissionType type = mInfo->MissionType;
    const bool isFound = type == EDailyMissionType::FindResource;
    const bool isTrade = type == EDailyMissionType::Trader || type == EDailyMissionType::TraderStack;
    // Found or traded goods are shown as a list of cells, the remaining types as a slider with a
    // text.
    ScrollViewGroup->SetActive(isFound || isTrade);
    SliderGroup->SetActive(!isFound && !isTrade);
    if (isFound) return ShowFound();
    if (isTrade) return ShowTrade();
    type == EDailyMissionType::Wait ? ShowWait() : ShowCount();
}

void DailyMissionPopup::ShowDone(bool isDone) {
    // One of the two shows at a time, so the button for completing the mission appears only when
    // isDone is true.
    NormalGroup->SetActive(!isDone);
    DoneBtn->SetActive(isDone);
}

void DailyMissionPopup::ShowCount() {
    CountLabel->text = Format("{0} / {1}", mInfo->CountProcess, mCfg->CountNeed);
    // Divided as floats, because whole numbers would give 0 until the goal is reached: 3 of 4
    // gives 0.75.
    CountSlider->Set(float(mInfo->CountProcess) / float(mCfg->CountNeed));
    ShowDone(mInfo->IsDone());
}

void DailyMissionPopup::ShowWait() {
    // Held at zero, so that no negative time is shown once the end has passed.
    const TimeSpan left = std::max(TimeSpan(), mInfo->TimeProcess - ServerNow());
    CountLabel->text = GameConfig::FormatDuration(left, ETimeParse::Short);
    // This is the share of time still left, so the slider runs down: with 600 needed and 150 left
    // it stands at 0.25.
    CountSlider->Set(float(left.TotalSeconds()) / float(mCfg->TimeNeed));
    ShowDone(mInfo->IsDone());
}

void DailyMissionPopup::OnFrame() {
    if (missions.HasNews()) ShowNews();
    // The time left changes without any news, so a waiting mission is drawn again in each frame.
    if (mCfg && mInfo->MissionType == EDailyMissionType::Wait) ShowWait();
}

/// It may have come further, or have ended with its day.
void DailyMissionPopup::ShowNews() {
    // Looked up by ID, as the player's list may hold a new object for the same mission.
    const auto mission = FindById(&DailyMissionInfo::ID, mInfo->ID, User().ListDailyMission);
    if (!mission) {
        MessagePopup::Create(L("Mes_DailyMissionNotExist"_text));
        return Close();
    }
    mInfo = mission;
    // Not SetGUI, which would copy the goods anew and so lose what the player has picked.
    ShowProgress();
}

List<Ref<DailyMissionProcessItem>> DailyMissionPopup::ShowProcessCells(int count) {
    Run(ArrangeCells());
    return ShowCells<DailyMissionProcessItem>(&ItemRootProcess->GetObject(), count, DMProcessItem);
}

Routine DailyMissionPopup::ArrangeCells() {
    // ShowProcessCells starts this routine before it makes the cells; the wait gives them time to
    // be there when the grid is arranged.
    co_await Seconds(0.2f);
    ItemRootProcess->Reposition();
}

void DailyMissionPopup::ShowFound() {
    const Entries &found = mInfo->ListItemProcess, &wanted = mCfg->ListItemNeed;
    // Found and wanted goods belong together by position. The shorter list sets the count, so
    // neither is read past its end.
    const int count = std::min(found.Count(), wanted.Count());
    const List<Ref<DailyMissionProcessItem>> cells = ShowProcessCells(count);
    for (int i = 0; i < count; ++i) {
        cells[i]->Set(i, wanted[i], DailyMissionInfo::IsEnough(*found[i], *wanted[i]), false);
        cells[i]->SetFound(found[i]->Count);
    }
    ShowDone(mInfo->IsDone());
}

void DailyMissionPopup::ShowTrade() {
    const UserInfo& user = User();
    const List<Ref<DailyMissionProcessItem>> cells = ShowProcessCells(mListItemSelected.Count());
    bool isDone = true;
    for (int i = 0; i < mListItemSelected.Count(); ++i) {
        const Shared<PhanThuong>& entry = mListItemSelected[i];
        // isMet tells whether an entry is fulfilled, isAsked whether it can hold up the mission.
        // An entry that is not asked for still gets a cell, but does not keep the mission from
        // being done.
        bool isMet = false, isAsked = true, canSelect = false, canTap = false;
        switch (entry->Loai) {
            case LoaiPhanThuong::Food:
            case LoaiPhanThuong::Survivor:
            // An amount of 0 asks for nothing: the entry stays unmet but blocks nothing. With 50
            // food wanted and 30 owned, it is asked for and unmet, and the mission stays open.
            // Blueprints join below this test, so they are asked for whatever their count.
            case LoaiPhanThuong::Gem: isAsked = entry->Count > 0; [[fallthrough]];
            case LoaiPhanThuong::BluePrints:
                isMet = isAsked && user.GetOwnedAmount(*entry) >= entry->Count;
                break;
            case LoaiPhanThuong::VatPhamTieuThu:
                isMet = user.GetOwnedAmount(*entry) >= entry->Count;
                // Can be tapped even when there is enough, because the tap only shows what the
                // item is.
                canSelect = canTap = true;
                break;
            case LoaiPhanThuong::Weapon:
            case LoaiPhanThuong::Vehicle:
                // Owning a fitting piece is not enough, the player has to pick it. The cell can
                // still be tapped afterwards, so he can change his mind.
                isMet = !entry->ID.empty();
                canSelect = !isMet;
                canTap = true;
                break;
            default: isAsked = false;  // scrap is never asked back
        }
        if (isAsked && !isMet) isDone = false;
        const Ref<DailyMissionProcessItem> cell = cells[i];
        cell->Set(i, entry, isMet, canSelect);
        if (canTap) cell->SetTap({this, [this, cell] { OnProcessItemClick(cell); }});
    }
    ShowDone(isDone);
}

// --- what is handed over

List<std::string> DailyMissionPopup::GetIgnoreList(LoaiPhanThuong kind) const {
    // The IDs picked so far for one kind, given to the selection popup so that one piece need not
    // serve two entries. Entries without a pick add an empty string.
    List<std::string> ids = List<std::string>::Empty();
    for (const Shared<PhanThuong>& entry : mListItemSelected)
        if (entry->Loai == kind) ids.Add(entry->ID);
    return ids;
}

void DailyMissionPopup::OnProcessItemClick(const Ref<DailyMissionProcessItem>& cell) {
    // Kept here because the selection popup gives back an ID and not the entry it was meant for.
    mIndexSelect = cell->Index;
    const PhanThuong& wanted = *cell->PT;
    if (wanted.Loai == LoaiPhanThuong::VatPhamTieuThu)
        return ItemAvatarPopup::Create(wanted.Name, int(wanted.Count));
    // The choice comes back later, when this popup may be gone, so the reference is tested before
    // use.
    const auto select = [popup = Ref<DailyMissionPopup>(this)](const std::string& id) {
        if (popup) popup->OnItemSelected(id);
    };
    const List<std::string> ignored = GetIgnoreList(wanted.Loai);
    if (wanted.Loai == LoaiPhanThuong::Weapon)
        SelectWeaponPopup::Create(select, ignored, wanted.Name, wanted.Level);
    else if (wanted.Loai == LoaiPhanThuong::Vehicle)
        SelectVehiclePopup::Create(select, ignored, wanted.Name, wanted.Level);
}

void DailyMissionPopup::OnItemSelected(const std::string& id) {
    // An empty ID means nothing was chosen; the place is forgotten and an earlier pick stays as it
    // was.
    if (id.empty()) {
        mIndexSelect = -1;
        return;
    }
    // The index may be -1 after a choice that was given up. With three entries, 0 to 2 pass.
    if (mIndexSelect < 0 || mIndexSelect >= mListItemSelected.Count()) return;
    const Shared<PhanThuong>& entry = mListItemSelected[mIndexSelect];
    if (!IsPicked(entry->Loai)) return;
    // The ID goes into the popup's own copy. ShowTrade then takes the entry as met and shows the
    // button if it was the last one open.
    entry->ID = id;
    ShowTrade();
}

void DailyMissionPopup::OnDoneBtnClick() {
    // The list carries the picked IDs, which is how the service learns which weapons and vehicles
    // are handed over. Nothing is taken from the player here, and the popup closes without waiting
    // for the reply.
    ServerApiClient::Instance()->CompleteDailyMission(mInfo->ID, mListItemSelected);
    Close();
}

void DailyMissionPopup::OnDeleteBtnClick() {
    ServerApiClient::Instance()->RemoveDailyMission(mInfo->ID);
    Close();
}

void DailyMissionPopup::Describe(Class<DailyMissionPopup>& c) {
    c.Base<PopupBase>();
    FIELD(NPCSprite).Needed();
    FIELD(TitleLabel).Needed();
    FIELD(MoTaLabel).Needed();
    FIELD(ShortDesLabel).Needed();
    FIELD(SliderGroup).Needed();
    FIELD(CountLabel).Needed();
    FIELD(CountSlider).Needed();
    FIELD(ScrollViewGroup).Needed();
    FIELD(ItemRootProcess).Needed();
    FIELD(DMProcessItem).Needed();
    FIELD(ItemRootPT).Needed();
    FIELD(PTItem).Needed();
    FIELD(NormalGroup).Needed();
    FIELD(DoneBtn).Needed();
    METHOD(OnDoneBtnClick);
    METHOD(OnDeleteBtnClick);
    METHOD(OnGoBtnClick);
}
COMPONENT(DailyMissionPopup);

}  // namespace rovane
