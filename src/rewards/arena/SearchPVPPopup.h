#pragma once

#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Label;
class PVPItem;
class YesNoPopup;
struct HTTPFindMatchPvPResponse;
struct NewPvPBattleData;

/// Looks for two opponents, shows them and the zombies of their arena, and leads on to the player's column.
class SearchPVPPopup final : public SinglePopup<SearchPVPPopup> {
public:
    using Match = Shared<HTTPFindMatchPvPResponse>;

    static void Create();
    static void ReOpen(const Match& pvpResponse);         // for whoever comes back from his column
    static void OnGotResponse(const Match& pvpResponse);  // nobody may be waiting for it any more

    void SearchBtnOnClick();
    void GoBtnOnClick();
    void CancelBtnClick() { Close(); }
    void OnItemClick(const Ref<Object>&) { Close(); }
    void Abaddon() { Close(); }
    void OnCloseClick();
    void OnBackBtnClick() override { OnCloseClick(); }

    static void Describe(Class<SearchPVPPopup>& c);

private:
    struct Opponent {
        Ref<PVPItem> item;
        Ref<Object> model;
        Ref<Object> waiting;
    };

    Routine CoSearching();
    void Set();
    void SetEnemy1Data(const NewPvPBattleData& data);
    void SetEnemy2Data(const NewPvPBattleData& data);
    void ShowOpponent(const NewPvPBattleData& data, const Opponent& place);
    void SetZombie();
    void SetAllZombie();
    void ShowZombie(int group, const std::string& kind);

    Ref<Object> ItemRootModel1;  // the player's first vehicle stands here, and those of the others below
    Ref<Object> ItemRootModel2;
    Ref<Object> ItemRootModel3;
    Ref<Object> BtnCancel;
    Ref<Object> BtnGo;
    Ref<Object> ZombieIcon1;
    Ref<Object> ZombieIcon2;
    Ref<Object> ZombieIcon3;
    Ref<Object> ZombieIcon4;
    Ref<Label> lblSearching;
    Ref<Label> lblwaiting1;
    Ref<Label> lblwaiting2;
    Ref<PVPItem> MyItem;
    Ref<PVPItem> Enemy1ITem;
    Ref<PVPItem> Enemy2ITem;
    List<std::string> ListZombie = List<std::string>::Empty();  // still to be shown
    Ref<YesNoPopup> question;                                   // whether he gives up this match
    Match m_response;
    int setZombieCount = 1;  // the next group of icons
    bool setFirstEnemy = false;
    float timeWait = 0;
    bool gotResponseFindMatch = false;
    float intervalGUI = 0.5f;
};

}  // namespace rovane
