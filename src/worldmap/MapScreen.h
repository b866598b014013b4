#pragma once

#include "worldmap/ChapterCeremony.h"

namespace rovane {

class LockedButton;

/// The world map: the player chooses a mission, scouts for more, sends scavengers and enters the arena.
class MapScreen final : public ChapterCeremony {
public:
    void Scout();
    void OnScanMissionClick();   // the run for food
    void OnScanFarm2Click();     // the run for parts
    void OnScanScavengeClick();  // the scavengers look for new sites
    void RequestNextMapOnClick();
    void FarmScheduleClick();
    bool GotoPvP();  // false: the arena is still closed

    // --- People talk before a mission
    void StarConversation(const Shared<MapData>& map, const std::string& chapName, ChapterSelectState state);
    void EndConversation();  // the next line; after the last one the mission's popup opens
    void PlayConversation() {}

    void TestSideMapClick();  // shows all places of the chapter, for whoever moves them: MapLayoutPreview.cpp

    void InitListScene(int chapterIdx, const std::string& newMapScoutID, bool changeChap) override;
    void OnCreate() override;
    void OnActive() override;
    bool IsTelling() const override { return ConversationGrp->IsActive() || IsCeremony(); }
    static void Describe(Class<MapScreen>& c);

private:
    void ShowPlaces();
    void ShowLocks();
    void AskForScan(bool isGem);
    std::string GetLine() const;  // the key of the line that is due

    Ref<Object> ConversationGrp;
    Ref<Label> ConversationLabel;
    int conversation_idx = 0;
    Shared<MapData> m_MapData;
    ChapterSelectState m_enumMap = ChapterSelectState::MainMap;
    bool TestSideMap = false;
    Ref<Object> TestSideMapBtn;
    Ref<LockedButton> ScoutBtn, ArenaBtn, ScavengeLock;
    Ref<Label> scoutCost;
    Ref<Object> farmBonus;  // its button
};

}  // namespace rovane
