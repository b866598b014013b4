/*
 * Shows one scavenging site, either waiting for a team or worked by one. Set builds what stays the
 * same, such as reward cells and the team's figures, and the frame hook then moves bars and
 * clocks. Two times in the site's record steer it: a set RemoveTime means the site is still
 * waiting and takes precedence, and otherwise a set FinishTimeSca means a team is at work or done.
 * With neither set, the mark hides itself.
 */
#include "worldmap/MapScavengeItem.h"

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Numbers.h"
#include "core/Texts.h"
#include "data/GameConfig.h"
#include "data/player/MapScavengeData.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/popups/MessagePopup.h"
#include "ui/tools/SceneLoader.h"
#include "ui/views/Popups.h"
#include "worldmap/Highlight.h"
#include "worldmap/MapLookups.h"

namespace rovane {

void MapScavengeItem::Set(const Shared<MapScavengeData>& site, const std::string&) {
    const DateTime now = ServerNow();
    UserInfo& user = User();
    // Read once here; ShowRun measures its progress bar against this length.
    totalTimeSca = user.GetScavengeTime();
    ScaBgrPtItem->SetActive(true);
    if (!ChapterNameLabel)
        if (const Ref<Object> label = GetObject().FindChild("ChapterLabel"))
            ChapterNameLabel = label->Get<Label>();
    m_MapData = site;
    if (ChapterNameLabel) ChapterNameLabel->text = L("GUI_Scavenge"_text);

    // An unset time is not later than now, so it counts as not waiting.
    const bool isWaiting = site->RemoveTime > now;
    ProgressBar->GetObject().SetActive(isWaiting);
    if (isWaiting) {
        for (const Ref<Object>& old : std::vector(GridReward->Children())) Destroy(old);
        for (const Shared<PhanThuong>& reward : site->ListPhanThuong) {
            const Ref<PhanThuongItem> cell =
                PlaceItem<PhanThuongItem>("GUI/Items/MapRewardItem"_template, GridReward);
            if (!cell) continue;
            cell->GetObject().SetLocalScale(Vec3(0.5f));
            cell->Set(reward, true, false);
            cell->DisplayInfo("");
        }
        if (const Ref<Grid> grid = GridReward->Get<Grid>()) grid->Reposition();
    } else {
        TimeLabel->text.clear();
    }

    ScaProgressBar->GetObject().SetActive(site->FinishTimeSca != DateTime());
    // From here on a team is at the site: its figures replace the name and background. ShowRun
    // brings the label back when the run is over.
    if (site->FinishTimeSca == DateTime()) return;
    if (const Ref<Object> original =
            SceneLoader::Instance()->LoadTemplate("Prefabs/AnimScavenger"_template)) {
        const Ref<Object> people = Instantiate(original, AnimGrp);
        people->SetLocalScale(Vec3(1));
        people->SetLocalPosition(Vec3(0));
        people->SetLocalRotation(Quat());
        people->SetLayer(AnimGrp->GetLayer(), true);
    }
    if (ChapterNameLabel) ChapterNameLabel->GetObject().SetActive(false);
    ScaBgrPtItem->SetActive(false);
}

void MapScavengeItem::ShowPlace() {
    ScaBgrPtItem->SetActive(true);
    SetEnabled(false);
}

void MapScavengeItem::OnItemClick() {
    // A mark that only shows a place has no site, so its click does nothing.
    if (m_MapData) Popups::OpenScavenging(m_MapData);
}

void MapScavengeItem::SpeedUp() {
    if (m_MapData) ServerApiClient::Instance()->Scavenge(*m_MapData, true);
}

void MapScavengeItem::OnStart() {
    // The rings are made once, below ParticleParent; ShowRun later shows or hides them by
    // switching that parent.
    if (ParticleParent) ShowHighlight(ParticleParent);
}

void MapScavengeItem::OnFrame() {
    if (!m_MapData) return;
    const DateTime now = ServerNow();
    if (m_MapData->RemoveTime != DateTime())
        ShowWaiting(now);
    else if (m_MapData->FinishTimeSca == DateTime())
        GetObject().SetActive(false);
    else
        ShowRun(now);
}

void MapScavengeItem::ShowWaiting(DateTime now) {
    // The exact moment already counts as gone, in step with the test in Set. This check comes
    // before the ticker, so the mark vanishes without waiting for the next beat.
    if (m_MapData->RemoveTime <= now) {
        ProgressBar->GetObject().SetActive(false);
        TimeLabel->text.clear();
        GetObject().SetActive(false);
        // The player is told only if the window he has open is for this very site; other sites
        // vanish quietly.
        if (Popups::GetScavengingSite() != m_MapData->ID) return;
        Popups::CloseScavenging();  // before his eyes
        MessagePopup::Create(L("Mes_ScavengeGone"_text));
        return;
    }
    if (!m_count.IsDue()) return;
    const TimeSpan remaining = m_MapData->RemoveTime - now;
    TimeLabel->text = GameConfig::FormatDuration(remaining, ETimeParse::Short);
    const int life = User().GetFarmMissionTime();
    // With a life of 3600 seconds and 900 left, the bar stands at 2700 / 3600 = 0.75. A life of
    // zero is skipped, as it would divide by zero.
    if (life > 0) ProgressBar->Set(float(life - Truncate(remaining.TotalSeconds())) / float(life));
}

void MapScavengeItem::ShowRun(DateTime now) {
    if (m_MapData->FinishTimeSca < now) {
        const std::string finished = L("GUI_ScaComplete"_text);
        // The finished text doubles as the sign that the change is done, so what follows runs once
        // and not on each frame. Set writes another text and so makes it possible again.
        if (!ChapterNameLabel || ChapterNameLabel->text == finished) return;
        ChapterNameLabel->GetObject().SetActive(true);
        ChapterNameLabel->text = finished;
        ScaProgressBar->GetObject().SetActive(false);
        AnimGrp->SetActive(false);
        if (ParticleParent) ParticleParent->SetActive(true);
        return;
    }
    if (!m_count.IsDue()) return;
    const TimeSpan remaining = m_MapData->FinishTimeSca - now;
    // The start of the run is not stored, so the time passed is the full length less the rest:
    // 3600 - 900 = 2700 seconds.
    const TimeSpan elapsed = TimeSpan::FromSeconds(totalTimeSca) - remaining;
    ScaTimeLabel->text = GameConfig::FormatDuration(remaining, ETimeParse::Short);
    if (totalTimeSca > 0) ScaProgressBar->Set(float(Truncate(elapsed.TotalSeconds())) / float(totalTimeSca));
    // The price depends on the seconds still to go, so it is worked out again on each beat.
    GemLabel->text = std::to_string(GameConfig::GetGemCost(Truncate(remaining.TotalSeconds())));
    if (ParticleParent) ParticleParent->SetActive(false);
}

void MapScavengeItem::Describe(Class<MapScavengeItem>& c) {
    FIELD(ChapterNameLabel);
    FIELD(ProgressBar).Needed();
    FIELD(TimeLabel).Needed();
    FIELD(ScaProgressBar).Needed();
    FIELD(ScaTimeLabel).Needed();
    FIELD(GemLabel).Needed();
    FIELD(GridReward).Needed();
    FIELD(ScaBgrPtItem).Needed();
    FIELD(ParticleParent);
    FIELD(AnimGrp).Needed();
    METHOD(OnItemClick);
    METHOD(SpeedUp);
}
COMPONENT(MapScavengeItem);

}  // namespace rovane
