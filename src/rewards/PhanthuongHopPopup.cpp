/*
 * Shows what the player gets from boxes: either all prizes at once in a row, or chest after chest,
 * each opened by a tap. The chest show is a chain of routines that wait on two flags: isClick, set
 * by the tap on the chest, and isPTSelect, set by the choice of a card. Prizes are gathered in
 * ListPTVerify on the way, and closing sends them to the server. Cards start at the chest, pass
 * the middle and end in the row, which is scaled anew with each arrival. The game's time scale
 * serves as the show's speed.
 */
#include "rewards/PhanthuongHopPopup.h"

#include "app/BaseManager.h"
#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/config/RuongConfig.h"
#include "data/config/WeaponCfg.h"
#include "engine/tweens/TweenPosition.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Listener.h"
#include "engine/widgets/Ui.h"
#include "net/ServerApiClient.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "rewards/GridPhanThuong.h"
#include "rewards/SelectPhanThuongItem.h"
#include "ui/ScreenManager.h"
#include "ui/goods/PhanThuongItem.h"
#include "ui/popups/FullStore.h"
#include "ui/show/ChestAnimation.h"
#include "ui/views/Popups.h"

namespace rovane {

using Boxes = List<Shared<PhanThuongHopData>>;

/// What comes late, during a battle, stays with what waits for the player at home.
static bool IsInBattle() {
    return ScreenManager::instance().CurrentScreen() == GAME_SCREEN::PlayScreen;
}

// The show goes on long after this call has returned, so it works on its own copy of the list.
void PhanthuongHopPopup::CreateMultiHop(const Boxes& boxes) {
    if (boxes.IsEmpty() || IsInBattle()) return;
    const Ref<PhanthuongHopPopup> popup = Open({.isAlwaysOnTop = true});
    if (popup) popup->Run(popup->CoShowAllHop(boxes.Copy()));
}

// Without a choice to make, all prizes appear together and no chest is shown. A single entry with
// more than one prize is enough to send all the boxes through CreateMultiHop instead.
void PhanthuongHopPopup::Create(const Boxes& boxes) {
    if (IsInBattle()) return;
    List<Shared<PhanThuong>> all = List<Shared<PhanThuong>>::Empty();
    for (const Shared<PhanThuongHopData>& box : boxes)
        for (const Shared<HopData>& entry : box->ListPhanThuong) {
            if (entry->ListPt.Count() > 1) return CreateMultiHop(boxes);
            all.AddAll(entry->ListPt);
        }
    if (all.IsEmpty()) return;
    const Ref<PhanthuongHopPopup> popup = Open({.isAlwaysOnTop = true});
    if (!popup) return;
    // The row shows merged rewards, but what goes to the server is the list as it was before
    // merging.
    popup->ListPTVerify = all;
    for (const Shared<PhanThuong>& reward : GameConfig::MergeRewards(all)) {
        const Ref<Object> card = popup->MakeCard(popup->PTItem);
        card->Get<PhanThuongItem>()->Set(reward, true, false);
        popup->ShowInRow(card);
    }
    popup->End();
}

// --- one box after the other

Routine PhanthuongHopPopup::CoShowAllHop(Boxes boxes) {
    // Each box is awaited to its last card before the next chest is loaded, as they share
    // ChestItem_ and both flags.
    for (const Shared<PhanThuongHopData>& box : boxes) co_await CoShowHop(box);
    co_await Seconds(1);
    End();
}

Routine PhanthuongHopPopup::CoShowHop(Shared<PhanThuongHopData> box) {
    // Cleared for each box; otherwise the tap that opened the last chest would open this one as
    // well.
    isClick = false;
    LoadChest(box->HopName);
    ReceiveGrp->SetActive(true);
    co_await Seconds(0.3f);
    // Without a model there is no chest to drop or open, but the tap is still awaited and the
    // prizes still come.
    if (ChestItem_) {
        ChestItem_->GetObject().SetActive(true);
        ChestItem_->PlayDrop();
        ScreenSound::Play("Impact_Wood"_sound);
    }
    TapToOpenLabel->SetActive(true);
    const std::function<bool()> tapped = [this] { return isClick; };
    co_await Until(tapped);

    TapToOpenLabel->SetActive(false);
    // A reference of its own for the waits below. If the chest is gone meanwhile, the condition
    // holds as well, so the routine doesn't wait for an opening that can't come.
    if (const Ref<ChestAnimation> chest = ChestItem_) {
        TweenPosition::Begin(&chest->GetObject(), 0.35f, Box3dTargetShow->GetLocalPosition());
        co_await Seconds(0.35f);
        chest->PlayOpen();
        ScreenSound::Play("Door"_sound);
        const std::function<bool()> opened = [chest] { return !chest || chest->isMo; };
        co_await Until(opened);
    }
    co_await CoShowAllPT(box->ListPhanThuong);
}

// Puts the model for this code under ItemRoot3D. An unknown code, an empty ModelName or a model
// that can't be loaded leads to Chest_Iron; if that is missing too, ChestItem_ stays null.
void PhanthuongHopPopup::LoadChest(const std::string& code) {
    if (ChestItem_) {  // that of the box before sinks away
        TweenPosition::Begin(&ChestItem_->GetObject(), 0.3f, Vec3(0, -3, -3));
        Destroy(&ChestItem_->GetObject(), 0.3f);
        // The old chest lives on for 0.3 seconds, but is let go at once so that the new one can
        // take its place.
        ChestItem_ = nullptr;
    }
    const std::string folder = "Prefabs/Chest/", usual = "Chest_Iron";
    const Shared<RuongConfig> cfg = Single<GameConfig>().DicRuongCfg.Find(code);
    const Ref<BaseManager> app = BaseManager::Instance();
    Ref<Object> model =
        app->LoadAsset<Object>(folder + (cfg && !cfg->ModelName.empty() ? cfg->ModelName : usual));
    if (!model) model = app->LoadAsset<Object>(folder + usual);
    if (!model) return;
    const Ref<Object> chest = Instantiate(model, ItemRoot3D);
    chest->SetLayer(ItemRoot3D->GetLayer(), true);
    chest->SetLocalPosition({0, 1, 1});
    chest->SetLocalScale(Vec3(1));
    chest->SetLocalRotation(Euler(0, 180, 0));
    chest->SetActive(false);  // until it drops
    ChestItem_ = chest->Get<ChestAnimation>();
}

// One button with two uses: the first tap opens the chest, later ones speed up the show. Taps
// before the label appears do nothing, so a chest can't be opened while it is still being brought
// in.
void PhanthuongHopPopup::ChestOpenClick() {
    if (isClick)
        FastFowardClick();
    else if (TapToOpenLabel->IsActive())
        isClick = true;
}

// --- its cards

/// A card of its own, at the chest. It only shows: what lies in it hears no finger.
Ref<Object> PhanthuongHopPopup::MakeCard(const Ref<Object>& sample) {
    const Ref<Object> card = Instantiate(sample, CardRoot);
    card->SetActive(true);
    card->SetLocalPosition(TargetBox->GetLocalPosition());
    card->SetLocalScale(Vec3(0.5f));
    for (const Ref<HitArea>& area : card->GetAllInChildren<HitArea>(true)) area->SetEnabled(false);
    return card;
}

/// Only weapons, and what crafts them, are more or less rare here.
static RarityType GetRarity(const PhanThuong& reward) {
    // A blueprint is looked up by its name in the same table as a weapon. What isn't found there
    // counts as common.
    const bool isWeapon = reward.Loai == LoaiPhanThuong::Weapon || reward.Loai == LoaiPhanThuong::BluePrints;
    const Shared<WeaponCfg> weapon = isWeapon ? Single<GameConfig>().m_weaponCfg.Find(reward.Name) : nullptr;
    return weapon ? weapon->Rarity : RarityType::COMMON;
}

// PlayEffect gives this name to the lasting glow only, so that FadeEffect can find it among a
// card's children. Effects with an ending are named after that ending.
constexpr const char* GlowName = "glow";

/// "FX_GUI_Card_Rare", "FX_GUI_Card_Rare_Open" ... below this object; none when there is no such effect.
static Ref<Object> PlayEffect(const Ref<Object>& parent, RarityType rarity, const std::string& ending = "") {
    // The order must follow the values of RarityType, which serve as index. A value outside the
    // five names yields no effect.
    static constexpr const char* names[] = {"Common", "UnCommon", "Rare", "Epic", "Legend"};
    if (std::size_t(rarity) >= std::size(names)) return nullptr;
    const Ref<Object> effect = BaseManager::Instance()->LoadAsset<Object>(
        std::string("FX1/Prefabs/FX_GUI_Card_") + names[std::size_t(rarity)] + ending);
    if (!effect) return nullptr;
    const Ref<Object> playing = Instantiate(effect, parent);
    playing->name = ending.empty() ? GlowName : ending;
    playing->SetLayer(parent->GetLayer(), true);
    playing->SetLocalPosition(Vec3(0));
    return playing;
}

// An entry with one prize is recorded and flown to the row here. One with several waits for the
// player, and SelectItemClick records the chosen one, so each entry adds one prize at most.
Routine PhanthuongHopPopup::CoShowAllPT(List<Shared<HopData>> entries) {
    for (const Shared<HopData>& entry : entries) {
        if (entry->ListPt.IsEmpty()) continue;
        if (entry->ListPt.Count() > 1) {
            Time::SetScale(1);  // nobody shall choose in haste
            co_await CoShowItemSelect(entry);
            co_await Seconds(0.6f);
            continue;
        }
        const Shared<PhanThuong> reward = entry->ListPt.First();
        const Ref<Object> card = MakeCard(PTItem);
        card->Get<PhanThuongItem>()->Set(reward, true, false);
        ListPTVerify.Add(reward);
        PlayEffect(ItemRoot3D, GetRarity(*reward), "_Open");
        co_await ItemFly(card, reward);
    }
}

/// The glow of a card that leaves for the row.
static void FadeEffect(const Ref<Object>& card, RarityType rarity) {
    const Ref<Object> glow = card->FindChild(GlowName);
    if (!glow) return;
    Destroy(glow);
    PlayEffect(card, rarity, "_Fade");
}

// Brings the card from the chest to the middle, lets it stay there, then hands it to ItemFly2 for
// the row.
Routine PhanthuongHopPopup::ItemFly(Ref<Object> card, Shared<PhanThuong> reward) {
    const RarityType rarity = GetRarity(*reward);
    TweenPosition::Begin(card, 0.2f, TargetShowItem->GetLocalPosition());
    TweenScale::Begin(card, 0.2f, TargetShowItem->GetLocalScale());
    PlayEffect(card, rarity);
    // The rarer, the longer it is admired.
    co_await Seconds(rarity == RarityType::LEGEND ? 0.9f
                     : rarity == RarityType::EPIC ? 0.8f
                     : rarity == RarityType::RARE ? 0.7f
                                                  : 0.6f);
    // Together with the wait above, a legendary card takes 0.9 + 0.35 = 1.25 seconds until it
    // leaves, a common one 0.95. The flight of 0.2 seconds is part of that.
    co_await Seconds(0.35f);
    co_await ItemFly2(card);
}

// The last leg for single prizes and chosen ones alike. The wait of 0.45 seconds outlasts the
// flight of 0.3, so the tweens are through before the card gets a new parent.
Routine PhanthuongHopPopup::ItemFly2(Ref<Object> card) {
    FadeEffect(card, GetRarity(*card->GetInChildren<PhanThuongItem>()->PhanThuongData));
    TweenPosition::Begin(card, 0.3f, TargetScreen->GetLocalPosition());
    TweenScale::Begin(card, 0.3f, GridPhanThuong_->GetObject().GetLocalScale());
    co_await Seconds(0.45f);
    // The card may have been destroyed during the wait, for example along with the popup.
    if (card) ShowInRow(card);
}

void PhanthuongHopPopup::ShowInRow(const Ref<Object>& card) {
    // Only a card from a choice has this part; its mark is taken off before it joins the others.
    if (const Ref<SelectPhanThuongItem> choice = card->Get<SelectPhanThuongItem>()) choice->SetChecked(false);
    card->SetParent(&GridPhanThuong_->GetObject());
    // The row itself carries the scale, so each card in it stays at 1.
    card->SetLocalScale(Vec3(1));
    FitRow();
}

/// The prizes are as large as can be without covering what is to be chosen, or the button below them.
void PhanthuongHopPopup::FitRow() {
    constexpr float width = 1800, largest = 1.3f, smallest = 0.3f, step = 0.05f;
    // The height depends on what is active at this moment. Whoever shows or hides the choice or
    // the store label must do so first and call FitRow afterwards.
    const float height = GridCenter->GetObject().IsActiveSelf() ? 260
                         : FullStoreLabel->IsActiveAndEnabled() ? 640
                                                                : 720;
    Grid& row = *GridPhanThuong_;
    const int cards = int(row.GetObject().Children().size());
    // One step too large, since the loop takes a step off before it measures; the first size tried
    // is 1.3.
    float scale = largest + step;
    int rows = 0;
    do {
        scale -= step;
        row.columns = int(width / (row.cellWidth * scale));
        // Rounded up. Take 14 cards of 200 by 200 and a height of 720: at 1.3 there are 6 columns
        // and 3 rows, 780 high, too much. At 1.25 there are 7 columns and 2 rows, 500 high, and
        // the search ends. At about 0.3 it ends even if the rows don't fit.
        rows = (cards + row.columns - 1) / row.columns;
    } while (scale > smallest && float(rows) * row.cellHeight * scale > height);
    row.GetObject().SetLocalScale(Vec3(scale));
    row.Reposition();
}

// --- a choice

Routine PhanthuongHopPopup::CoShowItemSelect(Shared<HopData> entry) {
    GridCenter->GetObject().SetActive(true);
    FitRow();
    List<Ref<Object>> cards;
    // The cards are dealt one by one, each taking 0.5 + 0.6 seconds, so three need 3.3. None can
    // be chosen before the last one lies there.
    for (const Shared<PhanThuong>& reward : entry->ListPt) {
        const Ref<Object> card = MakeCard(SelectPTItem);
        card->Get<SelectPhanThuongItem>()->setData(reward, entry->isBonus);
        PlayEffect(ItemRoot3D, GetRarity(*reward), "_Open");
        PlayEffect(card, GetRarity(*reward));
        TweenPosition::Begin(card, 0.4f, CenterTarget1->GetLocalPosition());
        TweenScale::Begin(card, 0.4f, GridCenter->GetObject().GetLocalScale());
        co_await Seconds(0.5f);
        card->SetParent(&GridCenter->GetObject());
        const Ref<TweenScale> pulse = TweenScale::Begin(card, 1, Vec3(1));
        // The card swings between 1.1 and 1 from here on, to show that it can be tapped.
        pulse->from = Vec3(1.1f);
        pulse->style = Tween::Style::PingPong;
        GridCenter->Reposition();
        cards.Add(card);
        co_await Seconds(0.6f);
    }
    // Must be false before the cards listen, or SelectItemClick would turn the tap away and the
    // wait below would already be over.
    isPTSelect = false;
    for (const Ref<Object>& card : cards) {
        // MakeCard switched off each area in the card; only the one on the card itself is turned
        // on again.
        const Ref<HitArea> area = card->Get<HitArea>();
        if (area) area->SetEnabled(true);
        Ui::Listen(card)->onClick.Set(this, [this](Ref<Object> chosen) { SelectItemClick(chosen); });
    }
    ChooseRewardLabel->SetActive(true);
    const std::function<bool()> chosen = [this] { return isPTSelect; };
    co_await Until(chosen);
}

void PhanthuongHopPopup::SelectItemClick(const Ref<Object>& card) {
    // Only the first tap counts, so a choice never yields two prizes.
    if (isPTSelect) return;
    isPTSelect = true;
    const Ref<SelectPhanThuongItem> chosen = card->Get<SelectPhanThuongItem>();
    chosen->SetChecked(true);
    ListPTVerify.Add(chosen->mData);
    // The chosen card has to leave the grid before the rest of its children are destroyed.
    card->SetParent(CardRoot);
    card->Get<HitArea>()->SetEnabled(false);
    // Runs over a copy, because destroying children may change the list that is being walked.
    for (const Ref<Object>& other : std::vector(GridCenter->GetObject().Children())) Destroy(other);
    GridCenter->GetObject().SetActive(false);
    FitRow();
    ChooseRewardLabel->SetActive(false);
    // Back to the speed the player had before the choice set it to 1.
    Time::SetScale(currTimeScale);
    // Runs beside CoShowAllPT, which waits 0.6 seconds after a choice: enough for the 0.45 that
    // this card needs to reach the row.
    Run(ItemFly2(card));
}

// --- how fast, and the end

void PhanthuongHopPopup::FastFowardClick() {
    constexpr float fastest = 3;
    if (!isClick || !isPTSelect) return Time::SetScale(1);
    // At speed 1 a tap gives 1 + 3 = 4. That is no longer below 3, so further taps change nothing.
    // The speed is remembered for the time after a choice.
    if (Time::GetScale() < fastest) Time::SetScale(currTimeScale = Time::GetScale() + fastest);
}

void PhanthuongHopPopup::ShowFullStore() {
    FullStoreLabel->text =
        TellFullStore(UserInfo::SumResourceCosts(ListPTVerify).food, "Mes_RestComesByMail"_text);
    // No text means the label is hidden. It has to be switched before FitRow, which leaves the row
    // less height while the label is visible.
    FullStoreLabel->GetObject().SetActive(!FullStoreLabel->text.empty());
    FitRow();
}

// Both ways lead here, the chest show and the prizes shown at once: normal speed, then the closing
// view with its note on the store.
void PhanthuongHopPopup::End() {
    isFinish = true;
    Time::SetScale(1);
    ReceiveGrp->SetActive(false);
    Tweensprt->SetActive(true);
    ShowFullStore();
}

void PhanthuongHopPopup::OnCloseClick() {
    // Taken before Close, so that sending doesn't depend on the popup still being there. Without
    // prizes nothing is sent.
    const List<Shared<PhanThuong>> received = ListPTVerify;
    ScreenManager::BackLastGadgetsMask();
    Close();
    if (!received.IsEmpty()) ServerApiClient::Instance()->VerifyMoHop(received);
}

/// However it ends, the game goes on at its own pace.
void PhanthuongHopPopup::OnDisable() {
    if (Time::GetScale() > 1) Time::SetScale(1);
}

void PhanthuongHopPopup::Describe(Class<PhanthuongHopPopup>& c) {
    c.Base<PopupBase>();
    FIELD(TargetScreen).Needed();
    FIELD(TargetBox).Needed();
    FIELD(TargetShowItem).Needed();
    FIELD(CenterTarget1).Needed();
    FIELD(Box3dTargetShow).Needed();
    FIELD(ItemRoot3D).Needed();
    FIELD(CardRoot).Needed();
    FIELD(GridPhanThuong_).Needed();
    FIELD(GridCenter).Needed();
    FIELD(PTItem).Needed();
    FIELD(SelectPTItem).Needed();
    FIELD(ReceiveGrp).Needed();
    FIELD(Tweensprt).Needed();
    FIELD(ChooseRewardLabel).Needed();
    FIELD(TapToOpenLabel).Needed();
    FIELD(FullStoreLabel).Needed();
    FIELD(ListPTVerify).ReadOnly();
    FIELD(isFinish).ReadOnly();
    METHOD(ChestOpenClick);
    METHOD(FastFowardClick);
    METHOD(OnCloseClick);
}
COMPONENT(PhanthuongHopPopup);

// OpenBoxes always plays the chests, while OpenChests does so only if there is something to
// choose.
ANSWERS(OpenBoxes, &PhanthuongHopPopup::CreateMultiHop);
ANSWERS(OpenChests, &PhanthuongHopPopup::Create);

}  // namespace rovane
