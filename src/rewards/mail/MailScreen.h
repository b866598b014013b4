#pragma once

#include "data/Enums.h"
#include "ui/ScreenManager.h"
#include "ui/tools/SectionWatch.h"
#include "ui/tools/Ticker.h"

namespace rovane {

class Label;
class Toggle;
class WrapList;
struct MailData;

/// The player's mail: presents on one tab, messages on the other. Whoever leaves a tab has read it.
class MailScreen final : public GameScreen {
public:
    static Ref<MailScreen> Instance() { return ScreenManager::Find<MailScreen>(); }

    MAIL_TYPE CurrentTab = MAIL_TYPE::TinNhanHeThong;  // stays between visits

    void OnActive() override;
    void OnComeBack() override;
    void SetGUI();                       // the tab from its start
    void setStatusMail(MAIL_TYPE kind);  // all of that kind are read now
    void getInfoNewMail();               // the numbers on the tabs

    void BtnQuaTangOnClick();
    void BtnHeThongOnClick();
    void ReceiveAllOnClick();

    void OnFrame() override;
    static void Describe(Class<MailScreen>& c);

private:
    void SelectTab(MAIL_TYPE tab);
    List<Shared<MailData>> CollectMails();

    Ref<Toggle> QuaTang_tg;
    Ref<Toggle> HeThong_tg;
    Ref<Object> NotifyQuaTang;
    Ref<Object> NotifyTinNhanHeThong;
    Ref<Label> lbNewMailQuaTang;
    Ref<Label> lbNewMailHeThong;
    Ref<Object> ReceiveAllBtn;
    Ref<Object> NoMailLabel;
    Ref<WrapList> wrapList;
    SectionWatch mails{Section::Mail};
    Ticker clock{.period = 1};
};

}  // namespace rovane
