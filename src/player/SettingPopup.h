#pragma once

#include "app/settings/SettingsData.h"
#include "core/List.h"
#include "ui/popups/SinglePopup.h"

namespace rovane {

class Button;
class Label;
class PopupList;
class Slider;
class Toggle;

/// Sound, picture, language and account. What can be seen or heard changes at once; the cross saves it all.
/// After the back key it stays so until the game ends, and only the graphics level is saved.
class SettingPopup final : public SinglePopup<SettingPopup> {
public:
    static void Create();
    static void CreateBattle();  // over a battle: without language and account

    void Set();

    // Buttons and controls of the template.
    void OnMusicChange();
    void OnSoundChange();
    void OnGraphLvlChange();
    void OnGoreEffectChange();
    void OnAutoPlayMessage();
    void OnLanguageChange();
    void OnCloseClick();
    void OnTermBtnClick();
    void OnLinkAccountClick();
    void OnGameCenterClick() { ShowUnfinished(); }
    void OnGooglePlayClick() { ShowUnfinished(); }
    void OnDeviceClick() { ShowUnfinished(); }
    void OnHalfResBtnClick();
    void OnFullResBtnClick();
    void OnBackBtnClick() override { Close(); }

    static void Describe(Class<SettingPopup>& c);

private:
    void SetBattleCfg();
    void SetLanguages();
    void SetAccount();
    void ShowGraphicsWarning();
    static void ShowUnfinished();

    Ref<Slider> slMusic;
    Ref<Slider> slSound;
    List<Ref<Toggle>> graphicLvls;  // by level
    Ref<Toggle> tgGoreEff;
    Ref<Toggle> tgAutoPlayMsg;
    Ref<PopupList> plLanguage;
    Ref<Object> grpLanguage;
    Ref<Object> grpConnect;
    Ref<Object> bgr;
    Ref<Object> battleBgr;
    Ref<Object> btnHalfRes;
    Ref<Object> btnFullRes;
    Ref<Label> SocialIDLabel;
    Ref<Button> IOSButton;
    Ref<Button> AndroidButton;
    Ref<Object> IOSLinkedObj;
    Ref<Object> AndroidLinkedObj;
    Ref<Object> lblGraphicWarning;
    SettingsData mSetting;
};

}  // namespace rovane
