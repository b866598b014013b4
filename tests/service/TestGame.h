/*
 * Plays the game against the service inside one program, with no network between them. A request
 * goes to the service as JSON, and the user info in its reply is merged into the player of the
 * session, so a test can read there what has changed. A test may also apply the game's own rules
 * to that player and then have both sides compared. Both sides must agree on the time, so it has
 * to be moved through the class here. The login comes first, as later requests carry the GID and
 * token that it brings.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/Json.h"
#include "core/TestHost.h"
#include "core/bytes/Secret.h"
#include "data/GameConfig.h"
#include "data/PhanThuong.h"
#include "data/player/GamerData.h"
#include "profile/Sections.h"
#include "profile/Session.h"
#include "profile/UserInfo.h"
#include "profile/messages/AccountMessages.h"
#include "service/Service.h"

namespace rovane {

/// A player of the second chapter with all buildings and plenty of everything.
inline std::string LateProfile() {
    std::string buildings;
    // Joins the entries with commas, the first without one, so that the text fits between the
    // brackets of ListBuilding below.
    for (const std::string name : {"B_Headquarters", "B_Tent", "B_FoodStorage", "B_WeaponWorkshop",
                                   "B_Vehicle", "B_ScoutingHut", "B_ScavengerHut"})
        buildings += (buildings.empty() ? "" : ", ") + (R"({"Level": 4, "ID": ")" + name) +
                     R"(", "Name": ")" + name + R"("})";
    // Tests count on these amounts: 5000 gems, 90 of each part and 20 survivors are where their
    // sums start. The mission "tools" begins with one step done, and "find" with 8 and 0 parts.
    return R"({"Gamer": {"Gem": 5000, "Food": 5000, "Survivor": 20, "MaxFood": 10000, "MaxSurvivor": 24},
        "ListVPTT": [{"Name": "VP_Blunt_Part", "Quantity": 90}, {"Name": "VP_Gun_Part", "Quantity": 90},
                     {"Name": "VP_Car_Part", "Quantity": 90}, {"Name": "VP_CaRot", "Quantity": 1},
                     {"Name": "VP_CaChua", "Quantity": 1}],
        "ListBlueprint": [{"Name": "HANDGUN_BASIC1", "Level": 2, "BaseLevel": 2, "Quantity": 3},
                          {"Name": "ATV_B1", "Level": 1, "BaseLevel": 1, "Quantity": 1}],
        "ListDailyMission": [
            {"ID": "trade", "MissionName": "DM_Trader", "MissionType": "Trader"},
            {"ID": "garage", "MissionName": "DM_UpgradeVehicle", "MissionType": "UpgradeVehicle"},
            {"ID": "tools", "MissionName": "DM_UpgradeWeapon", "MissionType": "UpgradeWeapon", "CountProcess": 1},
            {"ID": "find", "MissionName": "DM_FindResource", "MissionType": "FindResource", "ListItemProcess": [
                {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 8},
                {"Loai": "VatPhamTieuThu", "Name": "VP_Gun_Part", "Count": 0}]}],
        "ShopData": {"ListDailyOffer": [{"CodeName": "OF_Parts", "GemNeed": 20, "ListPT": [
            {"Loai": "VatPhamTieuThu", "Name": "VP_Blunt_Part", "Count": 12},
            {"Loai": "VatPhamTieuThu", "Name": "VP_Gun_Part", "Count": 12}]}]},
        "ListBuilding": [)" +
           buildings + R"(],
        "listChapter": {"ListChapter": [{"Idx": 0, "Name": "Chapter1", "Diff": 1},
                                        {"Idx": 1, "Name": "Chapter2", "isActive": true}],
                        "listMaps": [{"ID": "road", "CodeName": "C2L1", "Chapter": "Chapter2", "ChapIdx": 1,
                                          "IsMain": true, "Status": "true"}], "listMapScavenge": []}})";
}

/// A game and the service that it plays against, each with a player of its own, at noon of 6 January 2025
/// until `Wait`. The game applies its rules where a test calls them and takes over what replies say.
class TestGame {
public:
    // The service gets the time and the tables are loaded before the login, which is the first
    // request that it answers.
    explicit TestGame(const std::string& profile = "", Service::Settings settings = {})
        : service(Complete(settings, profile), &watch) {
        service.SetNow(UtcNow());
        Single<GameConfig>().LoadAll(GameConfig::ReadTables("content/tables"));
        Login("tent");
    }

    // May be called again with the same device, as tests do after a wait to have the service bring
    // the player up to date.
    void Login(const std::string& device) {
        HTTPLoginRequest request;
        request.LoginType = LoginType::DEVICE_ID;
        request.DeviceID = device;
        login = Ask<HTTPLoginResponse>("/Login", request);
        user->GID = login.GID;
        user->AccessToken = login.AccessToken;
        user->RegisterTime = login.uInfo->RegisterTime;
    }

    /// Sends the request and hears the reply.
    template <class Reply = HTTPResponseBase, class Request>
    Reply Ask(std::string_view endpoint, Request request) {
        // The request is a copy, so the caller's own stays as it was and can be sent again.
        request.GID = user->GID;
        request.AccessToken = user->AccessToken;
        // With `number` empty, each call gets a new one, so two equal requests are two purchases.
        // With `number` set, they are one request sent twice.
        const Service::Reply answer =
            service.Answer(endpoint, Json::Write(request), number.empty() ? MakeSecret() : number, awaited);
        const Reply reply = Json::Read<Reply>(answer.text);
        // Happens on a refusal too, so after a refused request the player still shows what its
        // reply told.
        user->MergeFromServer(reply.uInfo, false);
        return reply;
    }
    /// The key of the refusal; empty when the service did it.
    template <class Request>
    std::string Send(std::string_view endpoint, const Request& request) {
        const HTTPResponseBase reply = Ask(endpoint, request);
        return reply.ErrorCode == HTTP_ERROR_CODE::OK ? "" : reply.ErrorMsg;
    }

    /// The keys of the sections in which game and service do not agree.
    std::vector<std::string> GetDifferences() {
        // Asks the service directly and not through Ask, which would merge the reply into the
        // player and so wipe out the very differences that are looked for.
        HTTPRequestGetUserInfo request;
        request.GID = user->GID;
        request.AccessToken = user->AccessToken;
        request.ListProps = UserInfo::AllProps();
        const std::string text = service.Answer("/GetUserInfo", Json::Write(request)).text;
        const Shared<UserInfo> theirs = Json::Read<HTTPResponseBase>(text).uInfo;
        std::vector<std::string> keys;
        for (const Section::Info& section : Section::List()) {
            // Both sides are compared as written JSON, so a section differs as soon as one written
            // value does.
            const auto write = [&section](UserInfo& info) {
                return Json::WriteValue(*section.field->type, section.field->In(&info));
            };
            if (write(*user) != write(*theirs)) keys.emplace_back(section.key);
        }
        return keys;
    }

    // The service has a clock of its own and must be told. The player does not change by this:
    // what a new day brings is seen only after the next request.
    void Wait(double seconds) {
        MoveClock(TimeSpan::FromSeconds(seconds));
        service.SetNow(UtcNow());
    }

    void ExpectServiceError(std::string part) { watch.Expect(std::move(part)); }

private:
    // Seed and profile are overwritten here, so a caller's own values for these two have no
    // effect.
    static Service::Settings Complete(Service::Settings settings, const std::string& profile) {
        settings.seed = 1;
        settings.profile = profile;
        return settings;
    }

    // The order of the members matters: the service is given a pointer to the watch, so the watch
    // must be built before it and destroyed after it.
    TestHost host;
    ErrorWatch watch;

public:
    Service service;
    // The same object for the whole test: replies are merged into it and do not replace it, so a
    // reference to it, as ServiceTrade keeps one, stays good.
    Shared<UserInfo> user = Single<Session>().user;
    HTTPLoginResponse login;
    std::string number;   // of the next requests: it is one that is sent again and again
    std::string awaited;  // numbers whose answers have not come
};

}  // namespace rovane
