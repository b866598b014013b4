#pragma once

#include "app/InnerService.h"
#include "core/Json.h"
#include "engine/services/Http.h"
#include "net/ClientScene.h"
#include "profile/Sections.h"
#include "profile/messages/AccountMessages.h"

namespace rovane {

/// A game that plays through its client against the real service, at noon of 6 January 2025 until `Wait`. A
/// test acts as screens do: the player first, then the request.
class OnlineGame : public ClientScene {
public:
    /// `profile`: what he has, see service/NewPlayer.h.
    explicit OnlineGame(const std::string& profile) : service(platform, Begin(profile), "") {
        ScreenManager::instance().folder = "Gallery/Screens/";  // the hub would go back into battles
        HTTPLoginRequest request;
        request.LoginType = LoginType::DEVICE_ID;
        request.DeviceID = "tent";
        client.Login(request);
        Settle();
    }

    /// The player is away; when he comes back, the game asks for all that may have changed.
    void Wait(double seconds) {
        MoveClock(TimeSpan::FromSeconds(seconds));
        client.GetUserInfo(UserInfo::AllProps(), false);
        Settle();
    }

    /// The player as the service has him. Ends all faults that were ordered.
    Shared<UserInfo> AskService() {
        service.GetSite().Change("on");
        HTTPRequestGetUserInfo question;
        question.GID = user.GID;
        question.AccessToken = user.AccessToken;
        question.ListProps = UserInfo::AllProps();
        const Shared<HttpRequest> request = New<HttpRequest>();
        request->method = "POST";
        request->address = client.BaseUrl + "/GetUserInfo";
        request->form.Set("data", Json::Write(question));
        request->Send();
        while (!request->IsDone()) Frame();
        return Json::Read<HTTPResponseBase>(request->text).uInfo;
    }
    /// The keys of the sections in which game and service do not agree.
    std::vector<std::string> GetDifferences() {
        Settle();
        const Shared<UserInfo> theirs = AskService();
        user.GetDailyActivity();  // counters that follow the clock when they are looked at
        theirs->GetDailyActivity();
        std::vector<std::string> keys;
        for (const Section::Info& section : Section::List()) {
            const auto write = [&section](UserInfo& info) {
                return Json::WriteValue(*section.field->type, section.field->In(&info));
            };
            if (write(user) != write(*theirs)) keys.emplace_back(section.key);
        }
        return keys;
    }

    InnerService service;

private:
    static Service::Settings Begin(const std::string& profile) {
        Service::Settings settings;
        settings.seed = 1;
        settings.profile = profile;
        return settings;
    }
};

}  // namespace rovane
