/*
 * Takes a scavenging site through three states, all read from FinishTimeSca: the default DateTime
 * means not sent, a later time means under way, and a past one means back. SetMap fills the popup
 * for a site and ends in UpdateData, which sets buttons, texts and grids for the state. OnFrame
 * counts down and calls UpdateData once when the time is up. The player then picks one found item,
 * kept in PtSelect, and the main button claims it from the server.
 */
#include "worldmap/scavenging/ScavengePopup.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/MapScavengeData.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Sprite.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/SelectPhanThuongItem.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/lists/Cells.h"
#include "ui/popups/MessagePopup.h"
#include "ui/views/Popups.h"
#include "worldmap/MapLookups.h"

namespace rovane {

ANSWERS(OpenScavenging, &ScavengePopup::Create);
ANSWERS(CloseScavenging, &ScavengePopup::DestroyPopup);
ANSWERS(GetScavengingSite, &ScavengePopup::GetSite);

void ScavengePopup::Create(const Shared<MapScavengeData>& site) {
    const Ref<ScavengePopup> popup = Open();
    if (popup) popup->SetMap(site);
}

std::string ScavengePopup::GetSite() {
    return instance && instance->m_MapData ? instance->m_MapData->ID : "";
}

// --- what it shows

void ScavengePopup::ShowGoods(const Ref<Object>& grid) {
    // m_MapData must be set by now; SetMap and UpdateData both store the site before they call
    // this.
    const List<Shared<PhanThuong>>& goods = m_MapData->ListPhanThuong;
    const auto cells = ShowCells<SelectPhanThuongItem>(grid, goods.Count(), SelectItemPrefab);
    for (int i = 0; i < cells.Count(); ++i) cells[i]->SetOwned(goods[i], false);
}

void ScavengePopup::SetMap(const Shared<MapScavengeData>& site) {
    if (!site) return;
    m_MapData = site;
    lblTitle->text = L("GUI_Scavenge"_text);
    TimeGrp->SetActive(true);
    LblSurvivorCount->text = std::to_string(site->Survivor);
    LblSurvivorBack->text = Format("+{0}", site->Survivor);
    LblDispatch->text = L("GUI_ScaDisPatch"_text);
    // This is the full length of a trip, shown before the team leaves. Once it is under way,
    // OnFrame writes the time left over it.
    LblTimeScavenge->text =
        GameConfig::FormatDuration(TimeSpan::FromSeconds(User().GetScavengeTime()), ETimeParse::Long);
    ShowGoods(RewardGrid);
    // Goes last, because for a team that is back it clears the time, changes the title and hides
    // groups that were set up above.
    UpdateData(site);
}

void ScavengePopup::UpdateData(const Shared<MapScavengeData>& site) {
    if (!site) return;
    m_MapData = site;
    const bool isSent = site->FinishTimeSca != DateTime();
    // With a finish at 10:30, the site is sent and running at 10:00, and sent but no longer
    // running at 10:30 sharp.
    const bool isRunning = site->FinishTimeSca > ServerNow();
    // Blocked only during the trip: before it the button sends the team, after it the button
    // claims the goods.
    DispatchBtn->isInteractable = !isRunning;
    FinishGemBtn->SetActive(isRunning);
    TypingLbl->GetObject().SetActive(isRunning);
    if (isRunning) {
        TypingLbl->text = L("GUI_Scavenge_Collecting"_text);
        LblDispatch->text.clear();
    }
    // From here on the team is back, and the popup turns from a preview into a choice.
    if (isRunning || !isSent) return;

    LblTimeScavenge->text.clear();
    LblDispatch->text = L("GUI_Scavenge_SelectOnce"_text);
    lblTitle->text = L("GUI_Scavenge_Completed"_text);
    bgr->spriteName = "scavenge_comeback"_sprite;
    TimeGrp->SetActive(false);
    RewardGrid->SetActive(false);
    // Cells that are already there stay, so another update does not build them again or disturb
    // the player's choice.
    if (!SelectPTGrid->Children().empty()) return;
    ShowGoods(SelectPTGrid);
    for (const Ref<Object>& cell : SelectPTGrid->Children())
        ListenToCell(cell)->onClick.Set(this, [this](Ref<Object> chosen) { OnItemSelect(chosen); });
}

void ScavengePopup::OnFrame() {
    if (!m_MapData || m_MapData->FinishTimeSca == DateTime()) return;
    const TimeSpan remaining = m_MapData->FinishTimeSca - ServerNow();
    if (remaining.ticks > 0) {
        LblTimeScavenge->text = GameConfig::FormatDuration(remaining, ETimeParse::Short);
        // The price follows the time left in whole seconds: 90.7 counts as 90, so it is worked out
        // anew each frame.
        LblFinishGem->text = std::to_string(GameConfig::GetGemCost(Truncate(remaining.TotalSeconds())));
    } else if (!isFinish) {
        // Without the flag, UpdateData would run on every frame after the end.
        isFinish = true;
        UpdateData(m_MapData);
    }
}

// --- what the player does

bool ScavengePopup::CheckMaxScavenge() {
    // Reaching the limit is enough: with a limit of 2 and 2 teams out, a third is refused.
    return CountScavengingTeams() >= Single<GameConfig>().OtherCfg->MaxScavengeDeploy;
}

void ScavengePopup::BtnScavengeOnClick() {
    if (!m_MapData) return;
    // A site that was sent never gets to the dispatch below, and the limit on teams does not stand
    // in the way of a claim.
    if (m_MapData->FinishTimeSca != DateTime()) return BtnNhanThuong();
    if (CheckMaxScavenge())
        return MessagePopup::Create(
            L("Mes_MaxScavengeDeployed"_text, Single<GameConfig>().OtherCfg->MaxScavengeDeploy));
    ServerApiClient::Instance()->Scavenge(*m_MapData, false);
}

void ScavengePopup::BtnNhanThuong() {
    // The claim needs a finish time strictly in the past and a chosen item; otherwise the click
    // does nothing. The caller has checked m_MapData.
    const bool isBack = m_MapData->FinishTimeSca != DateTime() && m_MapData->FinishTimeSca < ServerNow();
    if (isBack && PtSelect) ServerApiClient::Instance()->NhanThuongScavenge(*m_MapData, PtSelect);
}

void ScavengePopup::SpeedUpOnClick() {
    // The same request as for sending, with the last argument true.
    if (m_MapData) ServerApiClient::Instance()->Scavenge(*m_MapData, true);
}

void ScavengePopup::OnItemSelect(const Ref<Object>& cell) {
    const Ref<SelectPhanThuongItem> chosen = cell->Get<SelectPhanThuongItem>();
    if (!chosen) return;
    // Every cell is set again, so the earlier mark goes out and exactly the tapped one is checked.
    for (const Ref<SelectPhanThuongItem>& each : SelectPTGrid->GetAllInChildren<SelectPhanThuongItem>())
        each->SetChecked(each == chosen);
    LblDispatch->text = L("GUI_Scavenge_Select"_text);
    PtSelect = chosen->ptItem->PhanThuongData;
}

void ScavengePopup::Describe(Class<ScavengePopup>& c) {
    c.Base<PopupBase>();
    FIELD(LblSurvivorCount).Needed();
    FIELD(LblSurvivorBack).Needed();
    FIELD(LblTimeScavenge).Needed();
    FIELD(LblDispatch).Needed();
    FIELD(lblTitle).Needed();
    FIELD(TypingLbl).Needed();
    FIELD(DispatchBtn).Needed();
    FIELD(FinishGemBtn).Needed();
    FIELD(LblFinishGem).Needed();
    FIELD(TimeGrp).Needed();
    FIELD(RewardGrid).Needed();
    FIELD(SelectPTGrid).Needed();
    FIELD(SelectItemPrefab).Needed();
    FIELD(bgr).Needed();
    // OnItemSelect and BtnNhanThuong are not listed: the first is attached to the cells by
    // UpdateData, the second is called from BtnScavengeOnClick.
    METHOD(BtnScavengeOnClick);
    METHOD(SpeedUpOnClick);
    METHOD(OnCloseClick);
}
COMPONENT(ScavengePopup);

}  // namespace rovane
