/*
 * Starts the program, then checks the content or plays the game, and turns the result into an end
 * code. Play opens the save folder, the service and the screen before it builds the Engine, then
 * chooses one function that plays a frame, either by the real clock in a window or in equal steps
 * of simulated time. That same function carries the loading of a trial scene, a script, or the
 * loop that lasts until the player quits. Errors thrown on the way are caught in Main, which
 * prints them.
 */
#include <SDL.h>

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "app/InnerService.h"
#include "app/ServiceLink.h"
#include "app/TrialStart.h"
#include "core/Clock.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Log.h"
#include "core/ProgramFolders.h"
#include "core/Random.h"
#include "core/Saved.h"
#include "core/bytes/SharedSecrets.h"
#include "engine/Engine.h"
#include "engine/audio/AudioMixer.h"
#include "engine/input/WindowInput.h"
#include "engine/render/Screen.h"
#include "engine/resources/CheckContent.h"
#include "engine/resources/Packer.h"
#include "engine/resources/Resources.h"
#include "engine/runs/Options.h"
#include "engine/runs/Player.h"
#include "engine/runs/RunLog.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"
#include "engine/services/Files.h"
#include "engine/services/Platform.h"
#include "service/ServiceAddress.h"
#include "service/ServiceProcess.h"

namespace rovane {

// Failed stands for a thrown error or faults in the content, Misused for options that cannot be
// read, NoDisplay for a window that did not open.
constexpr int Failed = 1, Misused = 2, NoDisplay = 3;  // end codes
constexpr int StepsPerSecond = 30;                     // of simulated time

/// Frames at the speed of the player's clock.
class WindowFrames {
public:
    explicit WindowFrames(Engine& engine) : engine(engine) {}

    void Play() {
        input.Pump();
        // While the window is hidden the engine rests and input alone is pumped. Quitting also
        // ends the wait, so a hidden game can still be closed.
        if (input.IsHidden()) {
            engine.Pause(true);
            // A battle keeps the screen on only for whoever sees it.
            const bool isKeptOn = !SDL_IsScreenSaverEnabled();
            SDL_EnableScreenSaver();
            while (input.IsHidden() && !Device::IsQuitting()) input.Pump();
            if (isKeptOn) SDL_DisableScreenSaver();
            engine.Pause(false);
            // Leaves the hidden time out: without this, ten minutes in the background would reach
            // the engine as one frame of ten minutes.
            last = Clock::now();
        }
        const auto now = Clock::now();
        engine.Show(std::chrono::duration<float>(now - last).count());
        // Marks the start of this frame, not its end, so the sleep below counts towards the length
        // of the next one.
        last = now;
        // At 60 frames a second a frame has 16666 microseconds; if showing it took 6000, 10666 are
        // left and the delay is cut to 10 milliseconds.
        const auto rest = now + std::chrono::microseconds(1'000'000 / Device::GetFrameRate()) - Clock::now();
        // A late frame leaves a negative rest, which would become a huge delay once cast to an
        // unsigned number.
        if (rest > rest.zero())
            SDL_Delay(Uint32(std::chrono::duration_cast<std::chrono::milliseconds>(rest).count()));
    }

private:
    using Clock = std::chrono::steady_clock;
    Engine& engine;
    WindowInput input;
    Clock::time_point last = Clock::now();
};

/// Frames that follow each other at once and always last the same.
class SimulatedFrames {
public:
    // Each run begins at the same fixed moment, so the time the game sees does not depend on the
    // machine's clock.
    explicit SimulatedFrames(Engine& engine) : engine(engine) {
        SetClock(DateTime::At(2025, 1, 6, 12));
        Single<HttpClient>().HoldFrames(true);
    }

    void Play() {
        constexpr std::int64_t second = 10'000'000;
        ++count;
        // Takes the difference of two rounded totals, so rounding never adds up: the first three
        // frames move the clock by 333333, 333333 and 333334, and thirty make exactly one second.
        MoveClock({second * count / StepsPerSecond - second * (count - 1) / StepsPerSecond});
        engine.Frame(1.0f / StepsPerSecond);
    }

private:
    Engine& engine;
    std::int64_t count = 0;
};

/// A second game of the same player would sign the first one out, in the middle of a battle.
static void TakeAlone(const std::string& folder) {
    MakeFolder(folder);
    // Tries 31 times with 30 pauses between, so it gives up after about three seconds.
    for (int tries = 0; !TakeFolder(folder); ++tries) {
        if (tries == 30) throw std::runtime_error("The game is open already: another one plays in " + folder);
        std::this_thread::sleep_for(std::chrono::milliseconds(100));  // it may be about to end
    }
}

/// Where all is kept that the player saves. A script's is forgotten unless it names a folder.
static void OpenFolder(const Options& options) {
    if (options.data.empty() && !options.run.empty()) return;
    // A named folder wins over the player's own. If neither is found, the game goes on with a
    // warning and keeps nothing.
    const std::string folder = options.data.empty() ? FindPlayerFolder() : options.data;
    if (folder.empty())
        return Log::Warning("You have no home folder: what you do is forgotten when the game ends.");
    if (options.scene.empty()) TakeAlone(folder);  // who tries a scene signs in nowhere
    // Comes after the folder has been taken, so a second game that gets refused never reaches
    // this.
    Single<Platform>().KeepIn(folder);
}

/// A script's web service: it needs nothing but this program.
class OwnService {
public:
    // Fills exactly one of the two members. The separate process needs both a headless run and the
    // HTTP option; a run in a window gets the inner service even if HTTP was asked for.
    explicit OwnService(const Options& options) {
        Service::Settings accounts;
        accounts.content = FindContentFolder();
        // The same default as for the game's own random numbers in Play.
        accounts.seed = options.seed.value_or(1);
        if (!options.data.empty()) accounts.database = options.data + "/accounts.db";
        const std::string packs = Files::GetPackagedFolder() + "/..";
        Platform& platform = Single<Platform>();
        if (!options.isHeadless || !options.isOverHttp) {
            inside.emplace(platform, accounts, packs);
            return;
        }
        outside.emplace(accounts, Website::Files{packs, packs + "/../pictures"});
        // The process picks its own ports, so requests for the two fixed ones are led to wherever
        // it listens.
        for (int i : {0, 1})
            Single<HttpClient>().Reroute(Format("127.0.0.1:{0}", 8420 + i),
                                         Format("127.0.0.1:{0}", outside->GetPort(i)));
        // Keeps a pointer to this object, which therefore must not move; Play builds it in place
        // inside its optional.
        platform.Serve(nullptr, [this](std::string_view text) { return outside->Change(text); });
    }

    // Hands the simulated time to the separate process before each headless frame; with the inner
    // service there is nothing to do.
    void SetNow() {
        if (outside) outside->SetNow(UtcNow());
    }

private:
    std::optional<InnerService> inside;
    std::optional<ServiceProcess> outside;
};

static void LoadFirstScene(const Options& options, const std::vector<Step>& steps,
                           const std::function<void()>& playFrame) {
    if (!options.scene.empty()) {
        // Checked before anything loads, so a misspelt name ends in a clear message.
        if (!std::filesystem::exists(FindContentFolder() + "/scenes/" + options.scene + ".json"))
            throw std::runtime_error("There is no scene " + options.scene + " in content/scenes.");
        const Shared<SceneLoad> trial = Scenes::Load("Trial");
        while (!trial->IsDone()) playFrame();
        return Scenes::Find<TrialStart>()->Play(options.scene);
    }
    // A script may begin in a scene of its own: then nothing else goes on behind it.
    const bool beginsElsewhere =
        !steps.empty() && (steps[0].kind == Step::Kind::Scene || steps[0].kind == Step::Kind::Show);
    // Not awaited here: the frames that the script or the main loop plays next carry it on.
    if (!beginsElsewhere) Scenes::Load("Start");
}

/// Whoever has changed a table would look for his mistake where none is.
static void TellOfOldPacks() {
    const std::string file = FindUnpacked(FindContentFolder(), Files::GetPackagedFolder() + "/..");
    if (file.empty()) return;
    std::fprintf(stderr, "content/%s is newer than its pack, from which the game reads it: build 'packs'\n",
                 file.c_str());
}

static void PlayScript(const Options& options, const std::vector<Step>& steps, Player player) {
    AudioMixer& mixer = Single<AudioMixer>();
    // Begins before the first step, so the tape covers the whole script. If a step throws, nothing
    // is saved.
    if (!options.sound.empty()) mixer.Record();
    player.Play(steps);
    if (const SoundTape* const tape = mixer.GetTape()) {
        tape->Save(options.sound);
        std::fputs(tape->Describe().c_str(), stdout);
    }
}

static int Play(const Options& options, RunLog& log) {
    const bool isRun = !options.run.empty();
    const std::vector<Step> steps = isRun ? ReadScript(options.run) : std::vector<Step>();
    OpenFolder(options);
    if (!isRun) Single<Platform>().device.UseMachine();
    // A headless game is repeatable even without a seed, as 1 is then used; in a window without a
    // seed this step is skipped.
    if (options.seed || options.isHeadless) Random::Seed(options.seed.value_or(1));
    // Declared before playFrame, which refers to it: locals end in reverse order, so the service
    // outlives the function. It exists for every headless game, which the call to SetNow relies
    // on.
    std::optional<OwnService> service;
    if (isRun || options.isHeadless) service.emplace(options);

    if (!options.language.empty()) Saved::SetText("Lang", options.language);
    Screen::SetSafeMargins({.left = float(options.notch), .right = float(options.notch)});
    // Without a window a picture shows what stands between the borders of one.
    Screen::SetSize(options.width,
                    options.isHeadless ? Screen::FitHeight(options.width, options.height) : options.height);
    if (!options.isHeadless && !Screen::OpenWindow("Rovane")) {
        std::fprintf(stderr, "no display: %s\n", SDL_GetError());
        return NoDisplay;
    }

    Engine engine;
    if (const std::string accounts = FindServiceFolder(); !isRun && !accounts.empty()) {
        const std::string own = FindService(accounts);
        // If no running service is found the address becomes empty.
        ServiceLink::SetAddress(own.empty() ? "" : own + "/Data.asmx");
    }
    // The chosen frames object lives inside this function, so its frame count or last time carries
    // over from loading the scene to what follows.
    std::function<void()> playFrame;
    if (options.isHeadless)
        playFrame = [&service, frames = SimulatedFrames(engine)]() mutable {
            service->SetNow();
            frames.Play();
        };
    else
        playFrame = [frames = WindowFrames(engine)]() mutable { frames.Play(); };
    LoadFirstScene(options, steps, playFrame);
    if (isRun)
        PlayScript(options, steps, Player(engine, log, playFrame, options.shots, options.small));
    else
        while (!Device::IsQuitting()) playFrame();
    engine.Quit();
    // Read after Quit, so errors logged while shutting down count too. A script whose steps all
    // passed still fails if something was logged as an error.
    if (const std::string error = log.TakeError(); isRun && !error.empty())
        throw RunError("logged error at the end: " + error);
    return 0;
}

static int Main(int count, const char* const* words) {
    Options options;
    try {
        options = Options::Read(count, words);
    } catch (const RunError& error) {
        std::fprintf(stderr, "%s\n%s", error.what(), Options::Usage);
        return Misused;
    }
    if (options.isHelp) return std::fputs(Options::Usage, stdout), 0;

    // The host holds a pointer to the log and the scope refers to the host, so they are declared
    // in this order and end in the opposite one.
    RunLog log;
    Host host(&log);
    HostScope scope(host);
    Resources::SetFolder(FindContentFolder());
    int code = 0;
    try {
        SharedSecrets::Get();  // a file of them that cannot be read ends the program here
        if (options.isCheck) {
            Engine engine;
            const int faults = CheckContent(FindContentFolder());
            std::printf("faults: %d\n", faults);
            // The number of faults is printed but not returned; one or a hundred of them give the
            // same end code.
            code = faults ? Failed : 0;
        } else {
            code = Play(options, log);
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        code = Failed;
        if (!options.run.empty()) TellOfOldPacks();
    }
    return code;
}

}  // namespace rovane

int main(int count, char** words) {
    return rovane::Main(count, words);
}
