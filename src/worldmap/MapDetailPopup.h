#pragma once

#include "data/player/MapData.h"
#include "profile/rules/PlayerRules.h"
#include "ui/popups/SinglePopup.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Grid;
class Label;
class Texture;
class TextureView;
class Toggle;
class ToolTipItem;

/// Tells of one mission before the player chooses a column for it: a main mission, a side mission, or the run
/// for food with the times it can still be made.
class MapDetailPopup final : public SinglePopup<MapDetailPopup> {
public:
    static Ref<MapDetailPopup> Create(const Shared<MapData>& map, const std::string& chapName,
                                      ChapterSelectState state);

    void SetMainMap();
    void SetSideMap();  // anything else
    void SetFarmMap();  // called by nothing

    void OnBtnGoClick();
    void OnNormalFarmClick() { OnBtnGoClick(); }
    void OnBonusFarmClick() { OnBtnGoClick(); }
    void OnBtnFarmScheduleClick();
    void StartConversation();  // on the map; at its end this popup opens again
    void ConversationClick() { Close(); }
    void OnCloseClick() { Close(); }
    void OnBackBtnClick() override { Close(); }
    void OnDesLabelClickTap();
    void OnPowerClick(Ref<Object> plate);  // says what the column has, and lacks

    void Close() override;
    void OnFrame() override;
    static void Describe(Class<MapDetailPopup>& c);

private:
    void SetFarmWave();
    void SetCampainMap();
    void ShowNames();
    void ShowPicture(const std::string& address);
    void OnLoadTexture(const Shared<Texture>& picture);
    void ShowRewards(const List<Shared<PhanThuong>>& rewards);
    void SetToggle(int runs);
    PlayerRules::PowerBalance WeighColumn() const;
    void SetPowerRecommend();
    void UpdateTimeScan();
    void ActiveDragScrollview();
    std::string GetMainPicture() const;      // addresses; empty without a configuration
    std::string GetTacticalPicture() const;  // of a side mission

    bool HasForay() const;  // or it is none
    void AskForForay();
    void ResetFoodForay();
    void RequestWatchAds();
    static void WatchAdsSuccess();  // the run is earned, also when the popup has closed

    Ref<Label> strDes;
    Ref<Label> TotalPowerRecommendlbl;
    Ref<ToolTipItem> ToolTipObj;
    Ref<Label> DescriptionLabel;
    Ref<Grid> victoryGrp;
    Ref<Object> ItemPrefab;
    Ref<Label> FullStoreLabel;
    Ref<TextureView> TextTureMap;
    Ref<Object> DesLabelStartPos;
    Ref<Object> DesLabelEndPos;
    Ref<Object> GridLeftPos;
    Ref<Object> MainMapGrp;
    Ref<Object> FarmMapGrp;
    Ref<Label> gemForayLabel;
    Ref<Label> timeForayLabel;
    Ref<Object> conversationBtn;
    int MaxLinePerPage = 5;
    int LineHeight = 50;
    float TimePerLine = 1;
    std::string m_Chapter;
    Ticker timecount{.passed = 1};
    ChapterSelectState m_selectedState = ChapterSelectState::MainMap;
    Shared<MapData> m_MapData;
    Shared<MapCfg> mMapCfg;
    Ref<Toggle> Toggle1, Toggle2, Toggle3;
    float loadTextureDuration = 0.3f;
};

}  // namespace rovane
