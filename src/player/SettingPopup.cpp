/*
 * Fills the controls from a copy of the app's settings and writes each change back into that copy,
 * mSetting. Sound, graphics level and language also go to the app at once, while the cross hands
 * over the whole copy to be saved. Both forms of the popup share one way of filling: the battle's
 * hides language and account, and the full one runs it first and then shows them again.
 */
#include "player/SettingPopup.h"

#include "app/BaseManager.h"
#include "app/SoundManager.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Saved.h"
#include "core/Texts.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/PopupList.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Toggle.h"
#include "net/LoginManager.h"
#include "player/LanguageChoice.h"
#include "ui/ScreenManager.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/TOSPopup.h"
#include "ui/views/Popups.h"

namespace rovane {

/// None in samples of the interface, which then show what the template says.
static Ref<BaseManager> App() {
    return Scenes::Find<BaseManager>();
}

// Takes none as well, because a template may leave out the parts that Describe does not mark as
// Needed.
static void Show(const Ref<Object>& object, bool isShown) {
    if (object) object->SetActive(isShown);
}

void SettingPopup::Create() {
    const Ref<SettingPopup> popup = Open();
    if (!popup) return;
    Show(popup->btnHalfRes, false);
    Show(popup->btnFullRes, false);
    popup->Set();
}

void SettingPopup::CreateBattle() {
    const Ref<SettingPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    Show(popup->btnHalfRes, false);
    Show(popup->btnFullRes, false);
    popup->SetBattleCfg();
}

// --- what the controls show

void SettingPopup::SetBattleCfg() {
    Show(battleBgr, true);
    for (const Ref<Object>& only : {bgr, grpLanguage, grpConnect, lblGraphicWarning}) Show(only, false);
    // Without an app the controls keep what the template gave them, and mSetting stays as it was.
    if (!App()) return;
    // The copy comes before the controls and the graphics warning, which all read from it.
    mSetting = App()->GetSettings();
    slMusic->Set(mSetting.MusicVolume, true);
    slSound->Set(mSetting.SoundVolume, true);
    for (int level = 0; level < graphicLvls.Count(); ++level)
        graphicLvls[level]->Set(level == mSetting.GraphicLevel, true);
    tgGoreEff->Set(mSetting.GoreEffect, true);
    tgAutoPlayMsg->Set(mSetting.AutoPlayMessage, true);
    ShowGraphicsWarning();
}

void SettingPopup::Set() {
    // Has to run first, since it hides what the next lines show again. The graphics warning is not
    // among those: ShowGraphicsWarning has already decided about it.
    SetBattleCfg();
    Show(battleBgr, false);
    for (const Ref<Object>& also : {bgr, grpLanguage, grpConnect}) Show(also, true);
    SetLanguages();
    SetAccount();
}

void SettingPopup::SetLanguages() {
    // Fill may answer with another language than the one it was asked for. Without keeping the
    // answer, the list would show one language and the cross would save another.
    mSetting.Language = LanguageChoice::Fill(*plLanguage, mSetting.Language);
}

void SettingPopup::SetAccount() {
    const Ref<LoginManager> manager = LoginManager::Instance();
    // Empty stands for both cases, no manager and no linked account, and the lines below treat
    // them alike.
    const std::string account = manager ? manager->LinkedAccountName : "";
    SocialIDLabel->text = account.empty() ? L("GUI_Connect"_text) : account;
    for (const Ref<Object>& mark : {IOSLinkedObj, AndroidLinkedObj}) Show(mark, !account.empty());
    // Linking is offered only as long as nothing is linked; afterwards the button is still seen
    // but no longer reacts.
    for (const Ref<Button>& button : {IOSButton, AndroidButton})
        if (button) button->isInteractable = account.empty();
    if (IOSButton) IOSButton->GetObject().SetActive(false);
    if (AndroidButton) AndroidButton->GetObject().SetActive(true);
}

/// The level that is set asks for more, or less, than what the game was started with.
void SettingPopup::ShowGraphicsWarning() {
    // Level 1 goes with quality 3, level 2 with quality 4 and any other level with 0. So level 2
    // on a device that runs at 3 shows the warning, and at 4 hides it.
    const int quality = mSetting.GraphicLevel == 1 ? 3 : mSetting.GraphicLevel == 2 ? 4 : 0;
    Show(lblGraphicWarning, Device::GetQuality() != quality);
}

// --- what the player changes

void SettingPopup::OnMusicChange() {
    mSetting.MusicVolume = slMusic->value;
    if (App()) App()->SetMusicVolume(mSetting.MusicVolume);
}

void SettingPopup::OnSoundChange() {
    mSetting.SoundVolume = slSound->value;
    if (App()) App()->SetSoundVolume(mSetting.SoundVolume);
    // The effects' volume is a static value beside the app's own, and is set only when there is a
    // SoundManager.
    if (SoundManager::instance) SoundManager::SFXVolume = mSetting.SoundVolume;
}

void SettingPopup::OnGraphLvlChange() {
    for (int level = 0; level < graphicLvls.Count(); ++level) {
        // Passes over toggles that are off and the level already in force, so the event of a
        // toggle going off changes nothing. With level 1 in force and only toggle 2 on, just level
        // 2 gets through.
        if (!graphicLvls[level]->isOn || level == mSetting.GraphicLevel) continue;
        mSetting.GraphicLevel = level;
        if (App()) App()->ApplyGraphicsLevel(level, false);
        ShowGraphicsWarning();
        Saved::SetInt("GraphicLvl", level);
    }
}

void SettingPopup::OnGoreEffectChange() {
    // Changes the copy alone: the app hears of it through SaveSettings in OnCloseClick, which the
    // back key passes by. The same goes for OnAutoPlayMessage.
    mSetting.GoreEffect = tgGoreEff->isOn;
}

void SettingPopup::OnAutoPlayMessage() {
    mSetting.AutoPlayMessage = tgAutoPlayMsg->isOn;
}

void SettingPopup::OnLanguageChange() {
    mSetting.Language = plLanguage->GetValue();
    if (!App()) return;
    App()->SetLanguage(mSetting.Language);
    // Whatever the code has written speaks it, too: here, and in the screen below.
    SetLanguages();
    SetAccount();
    ScreenManager& screens = ScreenManager::instance();
    screens.SetScreen(screens.CurrentScreen(), true);
}

void SettingPopup::OnCloseClick() {
    if (App()) App()->SaveSettings(mSetting);
    Close();
}

void SettingPopup::OnTermBtnClick() {
    TOSPopup::Create(true);
}

void SettingPopup::OnLinkAccountClick() {
    if (const Ref<LoginManager> manager = LoginManager::Instance()) manager->LinkAccount();
}

void SettingPopup::ShowUnfinished() {
    MessagePopup::Create("Tinh nang chua hoan thien");
}

void SettingPopup::OnHalfResBtnClick() {
    if (App()) App()->SetHalfResolution();
}

void SettingPopup::OnFullResBtnClick() {
    if (App()) App()->SetFullResolution();
}

// The methods use what is Needed without asking whether it is there. Each of the other parts goes
// through Show or a test for null, so a part that loses its Needed here needs such a test as well.
void SettingPopup::Describe(Class<SettingPopup>& c) {
    c.Base<PopupBase>();
    FIELD(slMusic).Needed();
    FIELD(slSound).Needed();
    FIELD(graphicLvls).Needed();
    FIELD(tgGoreEff).Needed();
    FIELD(tgAutoPlayMsg).Needed();
    FIELD(plLanguage).Needed();
    FIELD(grpLanguage);
    FIELD(grpConnect);
    FIELD(bgr);
    FIELD(battleBgr);
    FIELD(btnHalfRes);
    FIELD(btnFullRes);
    FIELD(SocialIDLabel).Needed();
    FIELD(IOSButton);
    FIELD(AndroidButton);
    FIELD(IOSLinkedObj);
    FIELD(AndroidLinkedObj);
    FIELD(lblGraphicWarning);
    METHOD(OnMusicChange);
    METHOD(OnSoundChange);
    METHOD(OnGraphLvlChange);
    METHOD(OnGoreEffectChange);
    METHOD(OnAutoPlayMessage);
    METHOD(OnLanguageChange);
    METHOD(OnCloseClick);
    METHOD(OnTermBtnClick);
    METHOD(OnLinkAccountClick);
    METHOD(OnGameCenterClick);
    METHOD(OnGooglePlayClick);
    METHOD(OnDeviceClick);
    METHOD(OnHalfResBtnClick);
    METHOD(OnFullResBtnClick);
}
COMPONENT(SettingPopup);

static void RefreshWhenOpen() {
    // The request may come while no popup is open; then there is nothing to fill, and the next one
    // reads the settings when it is created.
    if (SettingPopup::instance) SettingPopup::instance->Set();
}
ANSWERS(RefreshSettings, &RefreshWhenOpen);

}  // namespace rovane
