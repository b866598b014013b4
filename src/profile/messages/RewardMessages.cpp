/*
 * Lists the fields of the messages about scavenging, forays, rewards, mail, the shop and daily
 * missions. Each Describe names its base before its own fields, so what all requests or all
 * replies carry is described in one place. A new member of a struct needs its own FIELD line here
 * to be part of the description.
 */
#include "profile/messages/RewardMessages.h"

#include "data/PhanThuong.h"
#include "data/config/ShopConfig.h"
#include "data/player/DailyMissionInfo.h"

namespace rovane {

void HTTPPhanThuongResponse::Describe(Class<HTTPPhanThuongResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(PhanThuongTitle).NullWhenEmpty();
    FIELD(PhanThuongDesc).NullWhenEmpty();
    FIELD(PhanThuongList);
}

void HTTPPhanThuongMoHopResponse::Describe(Class<HTTPPhanThuongMoHopResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(PhanThuongTitle).NullWhenEmpty();
    FIELD(PhanThuongDesc).NullWhenEmpty();
    FIELD(HopPhanThuongList);
}

void HttpVerifyMoHopRequest::Describe(Class<HttpVerifyMoHopRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(ListPhanThuong);
}

void HTTPRequestScavenge::Describe(Class<HTTPRequestScavenge>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(MapID).NullWhenEmpty();
    FIELD(Instant);
}

void HTTPScavengeResponse::Describe(Class<HTTPScavengeResponse>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(MapID).NullWhenEmpty();
}

void HTTPRequestNhanThuongScavenge::Describe(Class<HTTPRequestNhanThuongScavenge>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(MapID).NullWhenEmpty();
    FIELD(PtData);
}

// An empty LocationName has a meaning of its own: it ends the trip, so it must not be taken for a
// forgotten value.
void HTTPRequestScavengeLocation::Describe(Class<HTTPRequestScavengeLocation>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(LocationName).NullWhenEmpty();
}

// ptResponse is a reply inside a reply, with an ErrorCode and uInfo of its own beside those of the
// base.
void HTTPResponseScavengeLocation::Describe(Class<HTTPResponseScavengeLocation>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(ptResponse);
}

// A request, though its name lacks the word, so it takes the request base with GID and
// AccessToken.
void HTTPResetForay::Describe(Class<HTTPResetForay>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(IsResetFood);
}

void HTTPWatchAdsForay::Describe(Class<HTTPWatchAdsForay>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(IsFood);
}

// One SetRead holds for the whole ListID, so marking some mails and claiming others takes two
// requests.
void HTTPUseMailRequest::Describe(Class<HTTPUseMailRequest>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(Type);
    FIELD(SetRead);
    FIELD(ListID);
}

void HTTPRequestBuyShop::Describe(Class<HTTPRequestBuyShop>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(CodeName).NullWhenEmpty();
    FIELD(ItemType);
}

void HTTPResponseBuyShop::Describe(Class<HTTPResponseBuyShop>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(PhanThuongList);
}

void HTTPRequestCompleteDailyMission::Describe(Class<HTTPRequestCompleteDailyMission>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(MissionID).NullWhenEmpty();
    FIELD(ListItemTrade);
}

void HHTPRequestAddDailyMission::Describe(Class<HHTPRequestAddDailyMission>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(ListMission);
}

void HHTPRequestDeleteDailyMission::Describe(Class<HHTPRequestDeleteDailyMission>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(MissionID).NullWhenEmpty();
}

void HTTPRequestOpenBoxPhanThuong::Describe(Class<HTTPRequestOpenBoxPhanThuong>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(MapID).NullWhenEmpty();
    FIELD(IsOpenMore);
    FIELD(Index);
}

void HTTPResponseOpenBoxPhanThuong::Describe(Class<HTTPResponseOpenBoxPhanThuong>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(Index);
    FIELD(ListPhanThuong);
}

void HTTPResponseSellVehicle::Describe(Class<HTTPResponseSellVehicle>& c) {
    c.Base<HTTPResponseBase>();
    FIELD(ptResponse);
}

void HTTPRequestGetListPhanThuongSelected::Describe(Class<HTTPRequestGetListPhanThuongSelected>& c) {
    c.Base<HTTPRequestBase>();
    FIELD(ListPT);
}

// Nothing but the base: the reply can tell of success, an error or changed sections, and does not
// repeat the list that was sent.
void HTTPResponseGetListPhanThuongSelected::Describe(Class<HTTPResponseGetListPhanThuongSelected>& c) {
    c.Base<HTTPResponseBase>();
}

// The base here is the reward reply, which names HTTPResponseBase itself, so title, text and list
// come along without being listed again.
void HttpUseMailResponse::Describe(Class<HttpUseMailResponse>& c) {
    c.Base<HTTPPhanThuongResponse>();
}

}  // namespace rovane
