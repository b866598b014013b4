#include <algorithm>
#include <map>

#include "core/Clock.h"
#include "core/CodeName.h"
#include "core/Host.h"
#include "core/Json.h"
#include "data/GameConfig.h"
#include "data/config/OtherConfig.h"
#include "data/config/TutorialData.h"
#include "data/player/GamerData.h"
#include "data/player/MailData.h"
#include "service/Account.h"
#include "service/Accounts.h"
#include "service/Campaign.h"
#include "service/Conversation.h"
#include "service/Handlers.h"
#include "service/NewPlayer.h"

// The start of the game, the login, and the small records of an account.
namespace rovane::Handlers {

constexpr std::size_t longestIdentity = 200, longestLog = 20'000;

std::string StartGame(Conversation& conversation, const HTTPStartGameRequest&, HTTPStartGameResponse& reply) {
    const Service& service = conversation.service;
    reply.LastestVer = service.settings.gameVersion;
    reply.UpdateURL = service.settings.updateAddress;
    reply.ConfigURL = service.address + "/config/";
    reply.ResourceURL = service.address + "/rovane_pub/";
    return "";
}

/// The account of whoever signs in like this; 0: a new player. A games account that nobody has yet belongs to
/// the player of this device, unless he has another one.
static std::int64_t FindAccount(Accounts& accounts, const HTTPLoginRequest& request) {
    const std::int64_t ofDevice = request.DeviceID.empty() ? 0 : accounts.Find("device", request.DeviceID);
    if (request.GoogleID.empty()) return ofDevice;
    if (const std::int64_t account = accounts.Find("google", request.GoogleID)) return account;
    return ofDevice && !accounts.HasIdentity(ofDevice, "google") ? ofDevice : 0;
}

/// What the player has not seen yet.
static List<BulletinMessage> GetNews(const std::string& news, DateTime lastLogin) {
    List<BulletinMessage> unseen = List<BulletinMessage>::Empty();
    if (news.empty()) return unseen;
    for (const BulletinMessage& message : Json::Read<List<BulletinMessage>>(news))
        if (message.Time > lastLogin && message.Time <= ServerNow()) unseen.Add(message);
    return unseen;
}

/// When somebody new has called in the last hour, by his machine's address.
struct Newcomers {
    std::multimap<std::string, DateTime> times;
};

/// A stranger could fill the disk with accounts.
static bool MayJoin(const std::string& caller) {
    constexpr std::size_t most = 20;  // from one address: a household and its guests
    if (caller.empty()) return true;
    auto& times = Single<Newcomers>().times;
    const DateTime now = UtcNow();
    std::erase_if(times, [now](const auto& each) {
        return each.second > now || now - each.second > TimeSpan::FromHours(1);
    });
    if (times.count(caller) >= most) return false;
    times.emplace(caller, now);
    return true;
}

std::string Login(Conversation& conversation, const HTTPLoginRequest& request, HTTPLoginResponse& reply) {
    if ((request.DeviceID.empty() && request.GoogleID.empty()) ||
        std::max(request.DeviceID.size(), request.GoogleID.size()) > longestIdentity)
        return "Mes_InvalidRequest"_text;
    Accounts& accounts = conversation.service.GetAccounts();
    const Service::Settings& settings = conversation.service.settings;
    std::int64_t number = FindAccount(accounts, request);
    const bool isNew = number == 0;
    if (isNew && !MayJoin(conversation.service.caller)) return "Mes_TooManyNewcomers"_text;
    if (isNew) number = accounts.Create();
    const auto link = [&](const char* kind, const std::string& identity) {
        if (!identity.empty() && !accounts.Find(kind, identity)) accounts.Link(number, kind, identity);
    };
    link("device", request.DeviceID);
    link("google", request.GoogleID);

    Account account(accounts.database, number);
    if (isNew) BeginPlayer(account, settings.isGuided, settings.profile);
    const std::string token = Accounts::MakeToken(
        request.DeviceID.empty() ? request.GoogleID : request.DeviceID, conversation.number);
    conversation.Run(account, {TypeFor<HTTPLoginResponse>::Get(), &reply, reply}, [&](Account&) {
        SortMaps(*account.user->listChapter);  // accounts of earlier versions have them as they came
        reply.GID = account.gid;
        reply.IsNewUser = isNew;
        reply.BulletinMessages = GetNews(settings.news, accounts.GetLastLogin(number));
        accounts.SetToken(number, token);
        return "";
    });
    reply.AccessToken = token;  // only now: what is in the reply before is kept in the file
    reply.uInfo->GID = reply.GID;
    reply.uInfo->LastLoginTime = ServerNow();
    return "";
}

std::string GetUserInfo(Account& account, const HTTPRequestGetUserInfo& request, HTTPResponseBase&) {
    for (const std::string& key : request.ListProps) account.asked |= Section::Find(key);
    return "";
}

std::string UpdateTut(Account& account, const HTTPUpdateTutRequest& request, HTTPResponseBase&) {
    const auto& steps = Single<GameConfig>().OtherCfg->Tutorials;
    GamerData& gamer = *account.user->Gamer;
    const std::string before = gamer.CurTut;
    if (request.TutStep.size() > 100) return "Mes_InvalidRequest"_text;
    if (!steps.Has(request.TutStep)) {
        gamer.CurTut = request.TutStep;
        return "";
    }

    gamer.CompleteTutorial(request.TutStep);
    if (gamer.CurTut.empty()) gamer.CurTut = TutorialSteps::Done;
    // Whoever has left the table's steps behind, or is further on, stays there.
    const bool isOver = !before.empty() && !steps.Has(before);
    if (isOver || (steps.Has(gamer.CurTut) && steps.IndexOf(gamer.CurTut) < steps.IndexOf(before)))
        gamer.CurTut = before;
    return "";
}

std::string AssignName(Account& account, const HTTPAssignNameRequest& request, HTTPResponseBase&) {
    const std::string refusal = GameConfig::GetNameRefusal(request.DisplayName);
    if (refusal.empty()) account.user->Gamer->DisplayName = request.DisplayName;
    return refusal;
}

std::string UpdateAccLog(Account& account, const HTTPUpdateTutRequest& request, HTTPResponseBase&) {
    if (request.TutStep.size() > longestLog) return "Mes_InvalidRequest"_text;
    account.user->Gamer->AccLog = request.TutStep;
    return "";
}

std::string UpdateLogInDay(Account& account, const HTTPUpdateTutRequest& request, HTTPResponseBase&) {
    if (request.TutStep.size() > longestLog) return "Mes_InvalidRequest"_text;
    // The player's marks are his; for which adverts and harvests he has been paid is not.
    GamerData& gamer = *account.user->Gamer;
    std::string log;
    const auto take = [&log](std::string_view entries, bool ofPay) {
        while (!entries.empty()) {
            const std::string_view entry = entries.substr(0, entries.find(';'));
            entries.remove_prefix(std::min(entry.size() + 1, entries.size()));
            const bool isOfPay = entry.starts_with("Ads") || entry.starts_with(GameConfig::FarmBonus);
            if (!entry.empty() && isOfPay == ofPay) log.append(entry).append(";");
        }
    };
    take(gamer.LogInDay, true);
    take(request.TutStep, false);
    gamer.LogInDay = log;
    return "";
}

}  // namespace rovane::Handlers
