#include "player/tutorial/TutorialPopup.h"

#include "app/RemoteKeys.h"
#include "app/ScreenSound.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/player/GamerData.h"
#include "engine/scene/Scenes.h"
#include "engine/services/RemoteConfig.h"
#include "engine/tweens/TweenAlpha.h"
#include "engine/tweens/TweenScale.h"
#include "engine/widgets/Control.h"
#include "engine/widgets/HitArea.h"
#include "engine/widgets/HoleMask.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Typewriter.h"
#include "engine/widgets/Ui.h"
#include "net/AnalyticsTracker.h"
#include "net/ServerApiClient.h"
#include "player/tutorial/DragTipItem.h"
#include "player/tutorial/TipLabelItem.h"
#include "player/tutorial/TutTalkingItem.h"
#include "player/tutorial/TweenCenterSprite.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/rules/Tutorial.h"
#include "ui/popups/GoToStorePopup.h"
#include "ui/popups/MessagePopup.h"
#include "ui/popups/PopupManager.h"
#include "ui/popups/YesNoPopup.h"
#include "ui/show/ScreenPlace.h"
#include "ui/tools/Countdown.h"
#include "ui/views/BaseMapView.h"
#include "ui/views/Popups.h"

namespace rovane {

// --- opening

static bool IsSkippable(const std::string& step) {
    if (RemoteConfig::GetText(RemoteKeys::EnableSkipTutorial) == "false") return false;
    const std::string fixed = RemoteConfig::GetText(RemoteKeys::NoSkipTutorial);
    try {
        return fixed.empty() || !Json::Read<List<std::string>>(fixed).Contains(step);
    } catch (const Json::Error& error) {
        Log::Warning(std::string("the steps that cannot be skipped: ") + error.what());
        return true;
    }
}

Ref<TutorialPopup> TutorialPopup::Create(const std::string& step, const Shared<TutorialData>& data,
                                         bool canSkip) {
    const Ref<TutorialPopup> popup = SinglePopup::Open({.isAlwaysOnTop = true});
    if (!popup) return nullptr;
    popup->btnSkip->alpha = canSkip && IsSkippable(step) ? 1 : 0;
    popup->mTutName = step;
    popup->mData = data;
    popup->Begin();
    return popup;
}

void TutorialPopup::Open(const std::string& step) {
    if (const Shared<TutorialData> data = Single<GameConfig>().OtherCfg->Tutorials.Find(step))
        Create(step, data, true);
}

bool TutorialPopup::IsPending() {
    return instance && !instance->mIsTapped &&
           PopupManager::Instance()->GetOpen().Contains(Ref<PopupBase>(instance));
}

static bool IsBuilding(const Ref<Object>& object) {
    const Ref<BaseMapView> base = BaseMapView::Find();
    return base && base->IsBuilding(object);
}

static void Tap(const Ref<Object>& target) {
    if (IsBuilding(target))
        BaseMapView::Find()->TapBuilding(target);
    else
        target->Send("OnClick");
}

/// What the player could use now. Buildings stand behind every other screen, too.
static Ref<Object> FindActive(const std::string& path) {
    const Ref<Object> found = path.empty() ? nullptr : Scenes::FindPath(path);
    return found && (BaseMapView::IsCurrent() || !IsBuilding(found)) ? found : nullptr;
}

void TutorialPopup::Begin() {
    const TutorialData::TipConfig& tip = mData->Tip;
    tipHandle->GetObject().SetLocalPosition({tip.X, tip.Y, 0});
    tipSprite->SetCentre({tip.X, tip.Y});
    Light({tip.W, tip.H});

    const bool isDrag = mData->TargetClick.empty() && !mData->DragStart.empty() && !mData->DropHolder.empty();
    if (isDrag) {
        objDrag = FindActive(mData->DragStart);
        objDropHolder = FindActive(mData->DropHolder);
        holderItem->isInteractable = false;
    }
    FindTarget();

    const bool isTransparent = !mData->TargetClick.empty() && !mData->BlackScreen;
    screenClick->alpha = 1;
    tipHandle->alpha = 0;
    tipSprite->GetObject().SetActive(false);
    blackSprite->GetObject().SetActive(!isTransparent);
    dragItem->GetObject().SetActive(false);
    holderItem->GetObject().SetActive(false);
    if (mData->Talk.Count() > 1 && !isTransparent) FadeIn(*blackSprite);
    mData->Talk.IsEmpty() ? OnEndTalking() : ShowTalk();
}

/// The base is still opening when it begins a step: then its camera turns to the building a frame later.
void TutorialPopup::FindTarget() {
    mTargetClick = FindActive(mData->TargetClick);
    if (!mTargetClick) return;
    if (!(seen == mTargetClick) && BaseMapView::IsCurrent()) {
        seen = mTargetClick;
        BaseMapView::Find()->LookAtBuilding(seen);
    }
    PointAt(mTargetClick);
}

/// The dark comes late, for steps that begin with something to see.
void TutorialPopup::FadeIn(Widget& widget) {
    if (mData->TimeFadeInBlack <= 0) return;
    constexpr float Duration = 0.5f, Beginning = 0.05f;
    const float full = widget.alpha;
    widget.alpha = Beginning;
    const Ref<TweenAlpha> fade = TweenAlpha::Begin(&widget.GetObject(), Duration, full);
    fade->delay = mData->TimeFadeInBlack;
    fade->ignoresTimeScale = true;
}

// --- talk

void TutorialPopup::OnScreenClick() {
    const Ref<Object> tapped = FindTapped();
    CanUse(tapped) ? Tap(tapped) : ShowTalk();
}

void TutorialPopup::ShowTalk() {
    if (!mTextCompleted) return curWriter->Finish();
    if (++mIndex >= mData->Talk.Count()) return OnEndTalking();
    const bool isOnlyTalk =
        mData->TargetClick.empty() && mData->DragStart.empty() && mData->TipLabels.IsEmpty();
    if (isOnlyTalk && BaseMapView::IsCurrent()) {  // of something that is to be seen
        BaseMapView::Find()->ReleaseBuildings();
        blackSprite->alpha = 0;
    }
    const TalkingData& line = *mData->Talk[mIndex];
    const int place = int(line.Pos);
    Object& bubble = talkItem->GetObject();
    bubble.SetActive(true);
    bubble.SetParent(anchors[place >= 0 && place < anchors.Count() ? place : 0], false);
    bubble.SetLocalPosition(Vec3(0));
    mTextCompleted = false;
    curWriter = talkItem->Show(line);
    talkItem->hint->SetActive(true);
    if (mIndex + 1 < mData->Talk.Count()) return;
    // With the last line the player may act at once.
    if (mTargetClick)
        ShowTip();
    else if (objDrag)
        ShowDragTip();
}

void TutorialPopup::OnEndTalking() {
    talkItem->GetObject().SetActive(false);
    if (mTargetClick)
        ShowTip();
    else if (objDrag)
        ShowDragTip();
    else if (!mData->TipLabels.IsEmpty())
        ShowTipLabel();
    else
        Close();
}

// --- what the player is to use

/// The hole reaches as far again as the place that the hand points at. All that is lit can be tapped.
void TutorialPopup::Light(Vec2 size) {
    tipSprite->SetHalfSize(size);
    tipHandle->width = size.x;
    tipHandle->height = size.y;
    tipHandle->GetObject().Get<HitArea>()->size = size * 2.0f;
}

/// Where the step wants a yes, no is an answer, too.
static Ref<Object> FindNo(const Ref<Object>& target) {
    const Ref<Object> question = target && target->name == "YesBtn" ? target->GetParent() : nullptr;
    return question ? question->FindChild("NoBtn") : nullptr;
}

Vec2 TutorialPopup::FindOnScreen(const Object& target) {
    ScreenPlace::PutOver(tipHandle->GetObject(), target);
    const Vec3 place = tipHandle->GetObject().GetLocalPosition();
    return {place.x, place.y};
}

/// Light and tap follow it. Where the step names no size, the control is lit whole.
void TutorialPopup::PointAt(const Ref<Object>& target) {
    constexpr float Border = 10;
    const Ref<Widget> frame = Widget::FrameOf(*target);
    if (mData->Tip.W <= 0 && frame) Light(frame->GetSize() * 0.5f + Vec2(Border));
    const Ref<Object> no = FindNo(target);
    const Ref<Widget> noFrame = no ? Widget::FrameOf(*no) : nullptr;
    const Vec2 other = noFrame ? FindOnScreen(*no) : Vec2(0);
    const Vec2 place = FindOnScreen(*target);
    tipSprite->SetCentre(place);
    if (!noFrame || !frame) return;
    const float left = other.x - noFrame->GetSize().x / 2 - Border;
    const float right = place.x + frame->GetSize().x / 2 + Border;
    tipSprite->SetCentre({(left + right) / 2, place.y});
    tipSprite->SetHalfSize({(right - left) / 2, tipSprite->GetHalfSize().y});
}

/// Work can be finished for gems, or later for nothing.
bool TutorialPopup::CostsGems() const {
    return mData->Hurries != Deed::None && Countdown(GetEndOf(mData->Hurries, User())).gems > 0;
}

bool TutorialPopup::CanWait() const {
    return mTargetClick && mData->CanWait;
}

bool TutorialPopup::IsStrict() {
    return instance && !instance->CanWait();
}

bool TutorialPopup::PointsPast(const Ref<Object>& root) {
    if (!IsPending() || !instance->isWaiting || !instance->mTargetClick || instance->CanWait()) return false;
    for (Ref<Object> each = instance->mTargetClick; each; each = each->GetParent())
        if (each == root) return false;
    return true;
}

/// Beside the button stands what it costs and brings.
static bool IsInBuilding() {
    switch (ScreenManager::instance().CurrentScreen()) {
        case GAME_SCREEN::HeadquartersScreen:
        case GAME_SCREEN::VehicleWorkshopScreen:
        case GAME_SCREEN::WeaponWorkshopScreen: return true;
        default: return false;
    }
}

void TutorialPopup::ShowTip() {
    isWaiting = true;
    talkItem->hint->SetActive(false);
    tipSprite->GetObject().SetActive(true);
    // A popup brings a veil of its own, and is to be read, too.
    if (FindPlace() || IsInBuilding() || CanWait()) tipSprite->color.a = 0;
    if (mData->Talk.Count() == 1 && mData->BlackScreen) FadeIn(*tipSprite);
    blackSprite->GetObject().SetActive(false);
    PointAt(mTargetClick);
    screenClick->alpha = 0;
    tipHandle->alpha = 1;
    for (const Ref<Object>& hand : tipHands) hand->SetActive(false);
}

/// Once the control stands still: a hand that slides across the screen points at everything on its way. Gems
/// are the player's own, and neither hand nor frame asks for them.
void TutorialPopup::ShowHand() {
    const Vec3 now = tipHandle->GetObject().GetLocalPosition();
    const bool isStill = Distance(now, place) < 0.5f;
    place = now;
    const int side = int(mData->Tip.Hand);
    tipSprite->isFramed = !CostsGems();
    if (isStill && side > 0 && side <= tipHands.Count()) tipHands[side - 1]->SetActive(tipSprite->isFramed);
}

void TutorialPopup::ShowTipLabel() {
    isWaiting = true;
    const bool isDark = blackSprite->GetObject().IsActiveSelf();
    const Ref<Object> named =
        mData->TipLabels.Count() == 1 ? FindActive(mData->TipLabels[0].GUIObj) : nullptr;
    if (named) {
        if (BaseMapView::IsCurrent()) BaseMapView::Find()->LookAtBuilding(named);
        PointAt(named);
    }
    if (isDark) tipSprite->GetObject().SetActive(bool(named));
    if (named) blackSprite->GetObject().SetActive(false);
    tipSprite->isFramed = false;  // the label brings a frame
    screenClick->alpha = 0;
    tipHandle->alpha = 1;
    tipHandle->GetObject().SetLocalPosition(Vec3(0));
    const Vec2 all = blackSprite->GetSize();
    tipHandle->width = all.x;
    tipHandle->height = all.y;
    tipHandle->GetObject().Get<HitArea>()->size = all;
    for (const Ref<Object>& hand : tipHands) hand->SetActive(false);
    for (const TutorialData::TipLabel& label : mData->TipLabels) {
        const Ref<Object> item = Instantiate(&sampleItem->GetObject(), sampleItem->GetObject().GetParent());
        item->SetActive(true);
        item->Get<TipLabelItem>()->Show(label.GUIObj, int(label.Side), label.Text);
        if (named) hint = item;
    }
}

/// As large as the real thing, and over it.
static void Cover(const Ref<DragTipItem>& hint, const Ref<Object>& real) {
    const Ref<Widget> own = hint->GetObject().Get<Widget>();
    own->alpha = 1;
    if (const Ref<Widget> frame = Widget::FrameOf(*real)) {
        own->width = frame->GetSize().x;
        own->height = frame->GetSize().y;
    }
    ScreenPlace::PutOver(hint->GetObject(), *real);
}

static void ShowCopy(const Ref<DragTipItem>& hint, const Ref<Object>& real, int depth) {
    hint->GetObject().SetActive(true);
    hint->visualPanel->depth = depth;
    hint->SetTargetItem(real);
}

void TutorialPopup::ShowDragTip() {
    isWaiting = true;
    talkItem->hint->SetActive(false);
    tipSprite->isFramed = false;  // the frames stay with what is dragged and where it belongs
    tipHandle->alpha = screenClick->alpha = 0;
    if (blackSprite->GetObject().IsActiveSelf()) {
        blackSprite->GetObject().SetActive(false);
        tipSprite->GetObject().SetActive(true);
    }
    objDrag = FindActive(mData->DragStart);
    objDropHolder = FindActive(mData->DropHolder);
    const int depth = GetObject().Get<Panel>()->depth;
    if (objDrag) ShowCopy(dragItem, objDrag, depth + 2);
    if (objDropHolder) ShowCopy(holderItem, objDropHolder, depth + 1);
    FollowDrag();
    if (!objDrag || !objDropHolder) return;
    constexpr float Duration = 2;
    const Ref<TweenCenterSprite> guide = TweenCenterSprite::Begin(&tipSprite->GetObject(), Duration, curDrag);
    guide->style = Tween::Style::Loop;
    guide->ignoresTimeScale = true;
}

/// Both lie in lists that may still be moving.
void TutorialPopup::FollowDrag() {
    if (objDrag) {
        PointAt(objDrag);
        Cover(dragItem, objDrag);
    }
    if (objDropHolder) Cover(holderItem, objDropHolder);
    if (!objDrag || !objDropHolder) return;
    const Vec3 start = tipHandle->GetObject().GetLocalPosition();
    const Vec3 end = holderItem->GetObject().GetLocalPosition();
    const float bend = Distance(start, end) / 4;
    curDrag.Set(start, start + Vec3(0, bend, 0), end - Vec3(bend, 0, 0), end);
    if (const Ref<TweenCenterSprite> guide = tipSprite->GetObject().Get<TweenCenterSprite>())
        guide->curve = curDrag;
}

// --- as time goes by

void TutorialPopup::OnFrame() {
    FindTarget();
    // It may come while the last line is spoken.
    if (mTargetClick && !isWaiting && mIndex + 1 == mData->Talk.Count()) ShowTip();
    if (mTargetClick && isWaiting) ShowHand();
    const bool showsWay = objDrag && isWaiting && !mIsDragging;
    guideHand->SetActive(showsWay);
    if (showsWay) {
        guideHand->SetLocalPosition(Vec3(tipSprite->GetCentre(), 0));
        FollowDrag();
    }
    CheckTargets();
}

/// What stands over the base has moved with the camera by now.
void TutorialPopup::OnLateFrame() {
    if (mTargetClick) PointAt(mTargetClick);
    if (hint) tipSprite->SetCentre(Vec2(hint->GetLocalPosition()));
}

/// A screen that closes takes its controls along. Nobody is to wait in front of a dark screen. But where work
/// has come to its end by itself, it takes a moment until that is noticed, and opens the next step.
void TutorialPopup::CheckTargets() {
    constexpr float Patience = 3;  // seconds
    const bool isTap = !mData->TargetClick.empty();
    const auto isThere = [](const Ref<Object>& object) { return object && object->IsActive(); };
    const bool isDone = !isWaiting || mIsDragging || !mData->TipLabels.IsEmpty() ||
                        (isTap ? bool(mTargetClick) : isThere(objDrag) && isThere(objDropHolder));
    missing = isDone ? 0 : missing + Time::UnscaledDelta();
    if (missing > Patience) Close();
}

/// Shown again after something that came first. What was being dragged is back in its place, and the player
/// may have chosen another language.
void TutorialPopup::OnEnable() {
    mIsDragging = false;
    if (mData && mIndex >= 0 && mIndex < mData->Talk.Count())
        curWriter = talkItem->Show(*mData->Talk[mIndex]);
    if (objDrag && isWaiting) ShowDragTip();
}

/// What stands just below the root on the way to a step's target: its popup or screen.
static Ref<Object> FindBelow(std::string_view root, const std::string& target) {
    return Scenes::FindPath(target.substr(0, target.find('/', root.size())));
}

/// The popup that the step points into; none: it is for the screen.
Ref<PopupBase> TutorialPopup::FindPlace() const {
    constexpr std::string_view popups = "UI/PopupManager/";
    if (!mData->TargetClick.starts_with(popups)) return nullptr;
    const Ref<Object> popup = FindBelow(popups, mData->TargetClick);
    return popup ? popup->Get<PopupBase>() : nullptr;
}

/// What the player has found comes first; then the step goes on.
void TutorialPopup::AwaitTurn() {
    GetObject().SetActive(PopupManager::Instance()->IsFree(FindPlace()));
}

// --- the end

void TutorialPopup::RequestEndTut() {
    const Shared<UserInfo>& user = Single<Session>().user;
    if (!user || !user->Gamer) return;
    user->Gamer->CompleteTutorial(mTutName);
    if (mData->RequestEndTut) ServerApiClient::Instance()->UpdateTut(mTutName);
}

static std::string GetCurrentStep() {
    const Shared<UserInfo>& user = Single<Session>().user;
    return user && user->Gamer ? user->Gamer->CurTut : "";
}

/// What tells the player that he cannot have what he tapped.
static Ref<PopupBase> FindRefusal() {
    if (GoToStorePopup::instance) return GoToStorePopup::instance;
    return MessagePopup::instance;
}

/// Besides widgets, buildings can be tapped.
static Ref<Object> FindAt(Vec2 point) {
    const Ref<Object> widget = Ui::FindAt(point);
    return widget || !BaseMapView::IsCurrent() ? widget : BaseMapView::Find()->FindBuildingAt(point);
}
static bool TakesTaps(const Ref<Object>& object) {
    return object && (IsBuilding(object) || Ui::TakesTaps(*object));
}

/// A hint takes taps wherever they are. Whoever has tapped something that can be used means that, too.
static void TapBelow() {
    const Shared<Touch> touch = Ui::GetTouch();
    const Ref<Object> under = touch ? FindAt(touch->position) : nullptr;
    if (TakesTaps(under)) Tap(under);
}

void TutorialPopup::OnTipClick() {
    const std::string before = GetCurrentStep();
    const Ref<PopupBase> older = FindRefusal();
    mIsTapped = true;
    if (mTargetClick) Tap(mTargetClick);
    // What it does may have moved the player on by itself, perhaps by several steps.
    if (GetCurrentStep() == before) {
        const Ref<PopupBase> refusal = FindRefusal();
        if (refusal && refusal != older) return Close();
        RequestEndTut();
    }
    GoOn();
    if (!mData->TipLabels.IsEmpty() && !instance) TapBelow();
}

/// Below the overlay.
Ref<Object> TutorialPopup::FindTapped() {
    const Shared<Touch> touch = Ui::GetTouch();
    if (!touch) return nullptr;
    List<Ref<HitArea>> areas = List<Ref<HitArea>>::Empty();
    for (const Ref<HitArea>& area : GetObject().GetAllInChildren<HitArea>())
        if (area->IsEnabled()) areas.Add(area);
    for (const Ref<HitArea>& area : areas) area->SetEnabled(false);
    const Ref<Object> tapped = FindAt(touch->position);
    for (const Ref<HitArea>& area : areas) area->SetEnabled(true);
    return tapped;
}

bool TutorialPopup::IsNo(const Ref<Object>& tapped) const {
    return tapped == FindNo(mTargetClick) || (FindPlace() && tapped->name == "CloseBtn");
}

bool TutorialPopup::CanUse(const Ref<Object>& tapped) const {
    if (!tapped) return false;
    const Ref<PopupBase> place = FindPlace();
    const bool isInPlace = place && tapped->Get<Control>() && tapped->GetInParents<PopupBase>() == place;
    return isInPlace || tapped->name == "SettingBtn";
}

void TutorialPopup::OnAsideClick() {
    const Ref<Object> tapped = FindTapped();
    if (tapped && IsNo(tapped)) return SayNo(tapped);
    if (CanUse(tapped)) return Tap(tapped);
    if (CanWait() && TakesTaps(tapped)) {
        mIsTapped = true;
        if (const Ref<Object> no = FindNo(mTargetClick)) TakeBack(no);  // he walks away from the question
        Tap(tapped);
        return Close();
    }
    // Nobody is to think that the game hangs.
    ScreenSound::Play("GUI_Refuse"_sound);
    constexpr float Leap = 1.6f;
    TweenScale::Jump(objDrag ? guideHand : Ref<Object>(&tipHandle->GetObject()), Leap);
}

/// The nearest thing to drag that stands in one row with another.
static Ref<Object> FindBeside(const Ref<Object>& found, const Ref<Object>& other) {
    const Ref<DragItem> item = found ? found->GetInParents<DragItem>() : nullptr;
    const bool isBeside = item && other && item->GetObject().GetParent() == other->GetParent();
    return isBeside ? Ref<Object>(&item->GetObject()) : nullptr;
}

/// Another card will do as well: the hint goes there, into the player's hand.
void TutorialPopup::OnAsidePress(bool isPressed) {
    const Ref<Object> card = isPressed && isWaiting && objDrag ? FindBeside(FindTapped(), objDrag) : nullptr;
    if (!card) return;
    objDrag = card;
    ShowCopy(dragItem, card, dragItem->visualPanel->depth);
    FollowDrag();
    const Shared<Touch> touch = Ui::GetTouch();
    touch->current = touch->pressed = &dragItem->GetObject();
    dragItem->OnPress(true);
}

Ref<Object> TutorialPopup::FindHolder() {
    return FindBeside(FindTapped(), objDropHolder);
}

/// The player stands at the step before the question again.
bool TutorialPopup::TakeBack(const Ref<Object>& no) {
    const Dict<Shared<TutorialData>>& steps = Single<GameConfig>().OtherCfg->Tutorials;
    const int place = steps.IndexOf(mTutName);
    if (place < 1) return false;
    Tap(no);
    User().Gamer->CurTut = steps.At(place - 1).key;
    return true;
}

void TutorialPopup::SayNo(const Ref<Object>& no) {
    if (TakeBack(no)) Open(GetCurrentStep());
}

void TutorialPopup::OnDragDropSuccess() {
    mIsDragging = false;
    RequestEndTut();
    GoOn();
}

/// The next step, if this one asks for it. Otherwise what the player has done may have opened one already.
void TutorialPopup::GoOn() {
    onFinish.Fire();
    Close();
    if (!mData->OpenNextTut) return;
    const std::string next = GetCurrentStep();
    IsNeedless(next, User()) ? Single<Session>().GetEffects().RunBaseMapChecks() : Open(next);
}

void TutorialPopup::OnDragDropFail() {
    mIsDragging = false;
    Run(ShowDragTipAgain());
}

/// The card may need a moment to get back into its list.
Routine TutorialPopup::ShowDragTipAgain() {
    for (int look = 0; look < 3; ++look) {
        co_await RealSeconds(0.2f);
        if (FindActive(mData->DragStart)) break;
    }
    ShowDragTip();
}

/// Whichever step is open by then.
static void LeaveTutorial() {
    const Ref<TutorialPopup> open = TutorialPopup::instance;
    AnalyticsTracker::LogSkipTut(open ? open->TutName() : GetCurrentStep());
    User().Gamer->CurTut = TutorialSteps::Skipped;
    ServerApiClient::Instance()->UpdateTut(TutorialSteps::Skipped);
    TutorialPopup::DestroyPopup();
}

void TutorialPopup::SkipTut() {
    YesNoPopup::Create({.message = L("Mes_SkipTut"_text), .yesAction = LeaveTutorial});
}

void TutorialPopup::Describe(Class<TutorialPopup>& c) {
    c.Base<PopupBase>();
    FIELD(tipSprite).Needed();
    FIELD(blackSprite).Needed();
    FIELD(screenClick).Needed();
    FIELD(tipHandle).Needed();
    FIELD(tipHands).Needed();
    FIELD(anchors).Needed();
    FIELD(talkItem).Needed();
    FIELD(dragItem).Needed();
    FIELD(holderItem).Needed();
    FIELD(btnSkip).Needed();
    FIELD(sampleItem).Needed();
    FIELD(guideHand).Needed();
    FIELD(mTutName).ReadOnly();
    METHOD(OnScreenClick);
    METHOD(OnFinishTypeWriter);
    METHOD(OnTipClick);
    METHOD(OnAsideClick);
    METHOD(OnAsidePress);
    METHOD(SkipTut);
}
COMPONENT(TutorialPopup);

// --- for those who don't know the class

static std::string GetOpenStep() {
    return TutorialPopup::instance ? TutorialPopup::instance->TutName() : "";
}
static void CompleteOpenStep() {
    if (TutorialPopup::instance) TutorialPopup::instance->RequestEndTut();
}
static void CloseTutorial() {
    TutorialPopup::DestroyPopup();
}
/// What is to be done on another screen waits until the base leads there.
static void OpenHere(const std::string& step) {
    constexpr std::string_view screens = "UI/ScreenContainer/";
    const Shared<TutorialData> data = Single<GameConfig>().OtherCfg->Tutorials.Find(step);
    if (data && data->TargetClick.starts_with(screens)) {
        const Ref<Object> screen = FindBelow(screens, data->TargetClick);
        if (!screen || !screen->IsActive()) return;
    }
    TutorialPopup::Open(step);
}

ANSWERS(GetTutorialStep, &GetOpenStep);
ANSWERS(OpenTutorial, &OpenHere);
ANSWERS(CompleteTutorial, &CompleteOpenStep);
ANSWERS(CloseTutorial, &CloseTutorial);

}  // namespace rovane
