#pragma once

#include "data/player/MapData.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"
#include "ui/views/MapView.h"

namespace rovane {

class Button;
class Camera;
class FoodForay;
class Label;
class MapIconItem;
class MapScavengeItem;
class PartForay;
class TextureView;
class Widget;
struct ListUserChapter;

/// The world map's picture: one chapter with its road of main missions, the side missions, forays, scavenging
/// sites and missions of the day. Built anew whenever something on it changes. What the player does there is
/// MapScreen's.
class ChapterMap : public MapView {
public:
    void OnActive() override;
    void OnComeBack() override;
    void OnFrame() override;
    void LockMapCamera(bool isLocked) override;

    // --- The chapter that is shown
    void InitListScene(int chapterIdx, const std::string& newMapScoutID, bool changeChap) override;
    void SetMapItem(const Shared<ChapterData>& chapter, bool changeChap);
    void SetMapItemFinished(
        const Shared<ChapterData>& chapter);  // as it looked when its last mission was won
    void NextChapterClick();
    void PreviousChapterClick();
    void onMapChangeState();  // shows the main missions alone, and back
    void SetDefaultZoom();

    // --- Parts of it
    Ref<Widget> DrawLine(Vec3 start, Vec3 end, float offset);
    void UpdateDailyMission(const Shared<ChapterData>& chapter);  // none: no markers
    void SetScavengeButton();
    void FadeInScavengeBtn();
    void FadeOutScavengeBtn();
    void setDiffBtn(int difficulty);
    void setDisplayDiffBtn();
    void setBgr();
    void EndFade();

    // Data may bind these; they do nothing.
    void showPosition() {}
    void CheckTraderStackMission() {}
    void UpdateTimeFarm2() {}
    void EndFadeBgr() {}

    List<std::string> Tell() const;  // each mission's name, kind and place, for scripted runs

    static void Describe(Class<ChapterMap>& c);

protected:
    /// A build that the player asked for ends what the screen itself was showing.
    virtual void StopCeremony() {}
    virtual bool IsCeremony() const { return false; }
    Routine LoadBgr(Shared<ChapterData> chapter);
    void BeginFade();
    bool IsCurrentChapter(const ChapterData& chapter) const;
    const Shared<ListUserChapter>& GetCampaign() const;

    void MeasureMark();
    Vec3 parseVector3(const std::string& text) const;  // places of mission marks
    /// A mark at a main mission's place; none when the tables have no such place.
    std::optional<Vec3> GetMainPlace(const std::string& chapter, int index) const;
    Ref<MapIconItem> PlaceOpenMission(const ChapterData& chapter, const Shared<MapData>& map);
    /// Each open side mission takes one of the chapter's places that are still free.
    struct SidePlaces {
        List<std::string> all, free;
    };
    SidePlaces GetSidePlaces(const std::string& chapter) const;
    Ref<MapIconItem> PlaceSideMission(const ChapterData& chapter, const Shared<MapData>& map,
                                      SidePlaces& places);
    List<Shared<MapData>> GetOpenSideMissions(const std::string& chapter) const;
    // The runs start from the newest chapter alone. Both say whether they are shown.
    bool ShowFoodForay(const ChapterData& chapter, bool isCurrent);
    bool ShowPartForay(const ChapterData& chapter, bool isCurrent);

    Ref<Label> ChapterLabel;
    Ref<Object> DiffBtn;
    Ref<MapIconItem> MainMissionMap;
    Ref<FoodForay> FoodForayGrp;
    Ref<PartForay> PartForayGrp;
    Ref<Object> ItemRoot;
    Ref<Object> DailyMissionObj;  // copied for each
    Ref<Object> TestSideMapGrp;
    ChapterSelectState enumSelect = ChapterSelectState::SideMap;
    float odd = 0;  // by how much marks of missions stand to the lower left of their places
    bool isFade = false;
    bool EndNextChap = true;  // nothing is being built: the player may turn the page
    List<Ref<MapIconItem>> mListMainMap = List<Ref<MapIconItem>>::Empty();
    List<Ref<MapIconItem>> mListSideMap = List<Ref<MapIconItem>>::Empty();
    List<Ref<MapScavengeItem>> mListScavengeMap = List<Ref<MapScavengeItem>>::Empty();
    List<Ref<Object>> mListDailyMap = List<Ref<Object>>::Empty();
    List<Ref<Widget>> mListLineMaps = List<Ref<Widget>>::Empty();

private:
    void FitPaper();
    void Begin(const Shared<ChapterData>& chapter, int difficulty);
    void PlaceMainMissions(const ChapterData& chapter, const Shared<MapData>& open);
    void PlaceLines(const std::string& chapter);
    void PlaceScavengeSites(const std::string& chapter);
    void End(const Shared<ChapterData>& chapter);
    void ShowNews();

    Ref<Camera> Cam2D;
    Ref<Widget> FadeBgr;
    Ref<TextureView> BgrSprite;
    Vec2 paperScreen{0};  // that it fills
    Ref<Object> OwnBgr;   // children named like chapters: what each has over a background that it shares
    Ref<Label> DiffLabel;
    Ref<Object> ClearChapLabel;
    Ref<Widget> LineObj;  // copied for each
    Ref<Object> ItemRootDM;
    Ref<Button> PreviousBtn, NextBtn;
    Ref<Object> NotiChapter;
    Ref<Widget> scavengeBtn;
    Ref<Label> scavengeDeployed;
    Ref<Label> scavengeTime;
    Ref<Widget> scavengeGem;
    SectionWatch places{Section::Chapter};
    SectionWatch missions{Section::DailyMission};
    Ticker updateGUIInterval{.period = 0.5f, .isUnscaled = true};
};

}  // namespace rovane
