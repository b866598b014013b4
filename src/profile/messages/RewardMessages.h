#pragma once

#include "data/Enums.h"
#include "data/config/ShopConfig.h"
#include "profile/messages/HTTPMessage.h"

// Scavenging, forays, rewards, mail, shop and missions of the day.
namespace rovane {

struct DailyMissionInfo;
struct PhanThuong;
struct PhanThuongHopData;

struct HTTPPhanThuongResponse : HTTPResponseBase {
    std::string PhanThuongTitle;  // read by nothing
    std::string PhanThuongDesc;   // read by nothing
    List<Shared<PhanThuong>> PhanThuongList = List<Shared<PhanThuong>>::Empty();

    static void Describe(Class<HTTPPhanThuongResponse>& c);
};

/// A reply with boxes to open.
struct HTTPPhanThuongMoHopResponse : HTTPResponseBase {
    std::string PhanThuongTitle;  // read by nothing
    std::string PhanThuongDesc;   // read by nothing
    List<Shared<PhanThuongHopData>> HopPhanThuongList = List<Shared<PhanThuongHopData>>::Empty();

    static void Describe(Class<HTTPPhanThuongMoHopResponse>& c);
};

/// What the opened boxes showed.
struct HttpVerifyMoHopRequest : HTTPRequestBase {
    List<Shared<PhanThuong>> ListPhanThuong = List<Shared<PhanThuong>>::Empty();

    static void Describe(Class<HttpVerifyMoHopRequest>& c);
};

/// Sends people to a scavenging site.
struct HTTPRequestScavenge : HTTPRequestBase {
    std::string MapID;
    bool Instant = false;  // gems bring them back at once

    static void Describe(Class<HTTPRequestScavenge>& c);
};

struct HTTPScavengeResponse : HTTPResponseBase {
    std::string MapID;

    static void Describe(Class<HTTPScavengeResponse>& c);
};

/// Takes one of the goods that a site has brought.
struct HTTPRequestNhanThuongScavenge : HTTPRequestBase {
    std::string MapID;
    Shared<PhanThuong> PtData;

    static void Describe(Class<HTTPRequestNhanThuongScavenge>& c);
};

/// A trip to a place near the farm; without a name it ends.
struct HTTPRequestScavengeLocation : HTTPRequestBase {
    std::string LocationName;

    static void Describe(Class<HTTPRequestScavengeLocation>& c);
};

struct HTTPResponseScavengeLocation : HTTPResponseBase {
    Shared<HTTPPhanThuongResponse> ptResponse;  // read by nothing

    static void Describe(Class<HTTPResponseScavengeLocation>& c);
};

/// The food foray, or the parts foray.
struct HTTPResetForay : HTTPRequestBase {
    bool IsResetFood = false;

    static void Describe(Class<HTTPResetForay>& c);
};

/// Claims one more foray after an advert.
struct HTTPWatchAdsForay : HTTPRequestBase {
    bool IsFood = false;

    static void Describe(Class<HTTPWatchAdsForay>& c);
};

/// Marks mails as read, or claims their gifts.
struct HTTPUseMailRequest : HTTPRequestBase {
    MAIL_TYPE Type = MAIL_TYPE::QuaTang;  // never set
    bool SetRead = false;
    List<std::string> ListID;

    static void Describe(Class<HTTPUseMailRequest>& c);
};

struct HTTPRequestBuyShop : HTTPRequestBase {
    std::string CodeName;
    ShopConfig::EShopItemType ItemType = ShopConfig::EShopItemType::Daily;

    static void Describe(Class<HTTPRequestBuyShop>& c);
};

struct HTTPResponseBuyShop : HTTPResponseBase {
    List<Shared<PhanThuong>> PhanThuongList = List<Shared<PhanThuong>>::Empty();

    static void Describe(Class<HTTPResponseBuyShop>& c);
};

struct HTTPRequestCompleteDailyMission : HTTPRequestBase {
    std::string MissionID;
    List<Shared<PhanThuong>> ListItemTrade;

    static void Describe(Class<HTTPRequestCompleteDailyMission>& c);
};

struct HHTPRequestAddDailyMission : HTTPRequestBase {
    List<Shared<DailyMissionInfo>> ListMission;

    static void Describe(Class<HHTPRequestAddDailyMission>& c);
};

struct HHTPRequestDeleteDailyMission : HTTPRequestBase {
    std::string MissionID;

    static void Describe(Class<HHTPRequestDeleteDailyMission>& c);
};

// Sent by nothing.

struct HTTPRequestOpenBoxPhanThuong : HTTPRequestBase {
    std::string MapID;
    bool IsOpenMore = false;
    int Index = 0;

    static void Describe(Class<HTTPRequestOpenBoxPhanThuong>& c);
};

struct HTTPResponseOpenBoxPhanThuong : HTTPResponseBase {
    int Index = 0;
    List<Shared<PhanThuong>> ListPhanThuong;

    static void Describe(Class<HTTPResponseOpenBoxPhanThuong>& c);
};

struct HTTPResponseSellVehicle : HTTPResponseBase {
    Shared<HTTPPhanThuongResponse> ptResponse;

    static void Describe(Class<HTTPResponseSellVehicle>& c);
};

struct HTTPRequestGetListPhanThuongSelected : HTTPRequestBase {
    List<Shared<PhanThuong>> ListPT;

    static void Describe(Class<HTTPRequestGetListPhanThuongSelected>& c);
};

struct HTTPResponseGetListPhanThuongSelected : HTTPResponseBase {
    static void Describe(Class<HTTPResponseGetListPhanThuongSelected>& c);
};

struct HttpUseMailResponse : HTTPPhanThuongResponse {
    static void Describe(Class<HttpUseMailResponse>& c);
};

}  // namespace rovane
