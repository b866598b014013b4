#pragma once

#include "app/InnerService.h"
#include "core/Format.h"
#include "core/Json.h"
#include "engine/services/HttpClient.h"
#include "net/ClientScene.h"
#include "profile/Sections.h"
#include "profile/messages/AccountMessages.h"
#include "service/ServiceProcess.h"
#include "ui/views/Popups.h"

namespace rovane {

/// A game that plays through its client against the real service, at noon of 6 January 2025 until `Wait`. A
/// test acts as screens do: the player first, then the request.
class OnlineGame : public ClientScene {
public:
    /// `profile`: what he has, see service/NewPlayer.h.
    explicit OnlineGame(const std::string& profile, bool isOverHttp = false) {
        if (isOverHttp)
            BeginOutside(profile);
        else
            inside.emplace(platform, Begin(profile), "");
        ScreenManager::instance().folder = "Gallery/Screens/";  // the hub would go back into battles
        match = nullptr;
        HTTPLoginRequest request;
        request.LoginType = LoginType::DEVICE_ID;
        request.DeviceID = "tent";
        client.Login(request);
        Settle();
    }

    /// The player is away; when he comes back, the game asks for all that may have changed.
    void Wait(double seconds) {
        MoveClock(TimeSpan::FromSeconds(seconds));
        if (outside) outside->SetNow(UtcNow());
        client.GetUserInfo(UserInfo::AllProps(), false);
        Settle();
    }

    /// What goes wrong with the next requests, see service/Faults.h.
    void Order(const std::string& trouble) { EXPECT_EQ(platform.Answer("service", trouble), ""); }

    /// The player as the service has him. Ends all faults that were ordered.
    Shared<UserInfo> AskService() {
        Order("on");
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

    static inline Shared<HTTPFindMatchPvPResponse> match;  // that was found in the arena

private:
    static void TakeMatch(const Shared<HTTPFindMatchPvPResponse>& found) { match = found; }

    /// In a process of its own, with the net between them.
    void BeginOutside(const std::string& profile) {
        outside.emplace(Begin(profile), Website::Files{});
        outside->SetNow(UtcNow());
        client.BaseUrl = Format("http://127.0.0.1:{0}/Data.asmx", outside->GetPort(0));
        platform.Serve(nullptr, [this](std::string_view text) { return outside->Change(text); });
        Single<HttpClient>().HoldFrames(true);
    }
    static Service::Settings Begin(const std::string& profile) {
        Service::Settings settings;
        settings.seed = 1;
        settings.profile = profile;
        return settings;
    }

    const InPlaceOf<&TakeMatch, decltype(Popups::FoundOpponent)> search{Popups::FoundOpponent};
    std::optional<InnerService> inside;
    std::optional<ServiceProcess> outside;
};

}  // namespace rovane
