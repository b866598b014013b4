/*
 * Carries out a script's steps one after the other on the running engine. Targets and conditions
 * are looked up on the present screen, fingers and keys go into InputFeed, and Frame then lets the
 * game react to them. Steps that need time call Frame in a loop, which is also where the film's
 * pictures are taken and where logged errors and the end of the game are noticed. A step fails by
 * throwing, and the outer Play adds the script's line to the message and stops there.
 */
#include "engine/runs/Player.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <sstream>
#include <utility>

#include "core/Clock.h"
#include "core/Format.h"
#include "core/Host.h"
#include "core/Texts.h"
#include "core/Time.h"
#include "engine/Engine.h"
#include "engine/input/InputFeed.h"
#include "engine/render/Screen.h"
#include "engine/resources/OpenContent.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"
#include "engine/runs/Legibility.h"
#include "engine/runs/Property.h"
#include "engine/runs/RunLog.h"
#include "engine/runs/Sight.h"
#include "engine/runs/Target.h"
#include "engine/runs/Wanderer.h"
#include "engine/scene/Scenes.h"
#include "engine/services/Device.h"
#include "engine/services/Platform.h"
#include "engine/widgets/InputField.h"
#include "engine/widgets/Touches.h"
#include "engine/widgets/UiRoot.h"

namespace rovane {

constexpr float TargetPatience = 10;  // seconds until a target must be there
// Seconds that a finger stays down in a plain tap; each half of a double tap lasts half as long.
constexpr float TapTime = 0.1f;

Player::Player(Engine& engine, RunLog& log, std::function<void()> playFrame, std::string pictures,
               std::string small)
    : engine(engine),
      log(log),
      playFrame(std::move(playFrame)),
      pictures(std::move(pictures)),
      small(std::move(small)) {}

void Player::Play(const std::vector<Step>& steps) {
    for (const Step& step : steps) {
        try {
            Play(step);
            // Frame asks the log too, but steps such as Call or Expect play no frame. Without this
            // their errors would be blamed on a later step.
            if (const std::string error = log.TakeError(); !error.empty())
                throw RunError("logged error: " + error);
        } catch (const std::exception& error) {
            // Taken before the exception goes on, while the screen still shows what the step
            // failed at.
            if (!pictures.empty()) Screen::SavePicture(pictures + "/failed.png");
            throw RunError(step.line + ": " + error.what());
        }
    }
}

void Player::Play(const Step& step) {
    using Kind = Step::Kind;
    // The kind decides which entries of texts and numbers are read, without looking whether they
    // are there: a Step must come with all that its kind needs.
    switch (step.kind) {
        case Kind::Tap:
        // A hold is a tap that lasts numbers[0] seconds; Tap tells them apart by the kind.
        case Kind::Hold: return Tap(step);
        case Kind::DoubleTap: return DoubleTap(step);
        case Kind::Drag: return Drag(step);
        case Kind::Pinch: return Pinch(step);
        case Kind::Back: return PressBack();
        case Kind::Type: return Type(step.texts[0]);
        case Kind::Follow: return Follow(step);
        case Kind::Wait: return WaitSeconds(step.numbers[0]);
        case Kind::WaitFor: return WaitFor(step.condition, step.numbers[0]);
        case Kind::Expect: return Expect(step.condition);
        case Kind::ExpectLegible: return ExpectLegible();
        case Kind::Print: {
            const std::string value = Property::Find(step.texts[0]).ToText();
            std::printf("%s = %s\n", step.texts[0].c_str(), value.c_str());
            return;
        }
        // The first text is the path of the method, the others are its arguments.
        case Kind::Call: return Property::Call(step.texts[0], std::span(step.texts).subspan(1));
        case Kind::Clock: return PassTime(step.numbers[0], false);
        case Kind::Away: return PassTime(step.numbers[0], true);
        case Kind::Answer: {
            const std::string fault = Single<Platform>().Answer(step.texts[0], step.texts[1]);
            if (!fault.empty()) throw RunError(fault);
            return;
        }
        case Kind::Allow: return log.Allow(step.texts[0]);
        case Kind::Picture: return SavePicture(step.texts[0]);
        case Kind::Film: return Film(step.texts[0], step.numbers[0]);
        case Kind::Scene: return LoadScene(step.texts[0]);
        case Kind::Show: return ShowTemplate(step.texts[0]);
        case Kind::Wander: return Wander(int(step.numbers[0]));
        case Kind::LoseGraphics: return LoseGraphics();
    }
}

void Player::Frame() {
    // Asked before the frame is played, so a step whose last frame ends the game still passes, and
    // the next one that needs a frame fails.
    if (Device::IsQuitting()) throw RunError("the game has ended itself");
    playFrame();
    if (!film.empty() && Time::Real() >= filmDue) {
        // Counted from now and not from the time that was due, so one long frame does not bring a
        // row of pictures after it.
        filmDue = Time::Real() + filmEvery;
        SavePicture(Format("{0}-{1:000}", film, ++filmed));
    }
    if (const std::string error = log.TakeError(); !error.empty()) throw RunError("logged error: " + error);
}

void Player::WaitSeconds(float seconds) {
    // Half a frame is taken off. With frames of 0.1 s a wait of 1 s ends at 0.95 s, so ten frames
    // are enough even if their sum is 0.9999; without it an eleventh would be played.
    const float end = Time::Real() + seconds - Time::UnscaledDelta() / 2;  // sums of frames are not exact
    while (Time::Real() < end) Frame();
}

// --- fingers

Vec2 Player::WaitForTarget(const std::string& text) {
    const Target target = Target::Read(text);
    // Where the target was one frame ago; empty in the first round and whenever it was not found.
    std::optional<Vec2> before;
    std::string obstacle;
    for (const float end = Time::Real() + TargetPatience; Time::Real() < end; Frame()) {
        const std::optional<Vec2> point = target.Find(obstacle);
        // Without an earlier point the way counts as a movement above the limit of 0.5, so a
        // target has to be found in two rounds running, nearly at the same place. This keeps taps
        // off things that are still sliding in. Ground is exempt and may be taken at once.
        const Vec2 way = point && before ? *point - *before : Vec2(1);
        const bool isStill = target.IsGround() || std::abs(way.x) + std::abs(way.y) <= 0.5f;
        before = point;
        if (point && !isStill) obstacle = "does not come to rest";
        // A point alone is not enough, since Find can give one and still name an obstacle. The
        // last obstacle goes into the message when patience runs out.
        if (point && obstacle.empty()) return *point;
    }
    throw RunError(Format("{0} {1} after {2:F0} s; {3}", text, obstacle, TargetPatience, Sight::Describe()));
}

// Each finger is a function from the share of the time that has passed, 0 to 1, to a point on the
// screen. A move of 0.1 s with frames of 0.04 s asks for the shares 0, 0.4, 0.8 and 1, so both
// ends are touched exactly. With no time at all there is a single round, at share 1.
void Player::Move(const std::vector<Finger>& fingers, float seconds) {
    const float begin = Time::Real();
    for (float share = 0; share < 1;) {
        share = seconds > 0 ? std::min((Time::Real() - begin) / seconds, 1.0f) : 1;
        for (std::size_t i = 0; i < fingers.size(); ++i) InputFeed::Touch(int(i), fingers[i](share));
        Frame();
    }
    // The fingers leave together after the frame at share 1, and the game needs one more frame to
    // see it. When Move returns, the touch is over and the next step can begin a new one.
    for (std::size_t i = 0; i < fingers.size(); ++i) InputFeed::Lift(int(i));
    Frame();
}

void Player::Tap(const Step& step) {
    // The loop below lets frames pass as long as Touches would count a tap here as the second of a
    // double tap. Two Tap steps at one place thus remain two single taps.
    const Vec2 point = WaitForTarget(step.texts[0]);
    while (Single<Touches>().IsDoubleTap(point)) Frame();
    Move({[point](float) { return point; }}, step.kind == Step::Kind::Hold ? step.numbers[0] : TapTime);
}

/// Out of habit, whatever the first tap does.
void Player::DoubleTap(const Step& step) {
    const Vec2 point = WaitForTarget(step.texts[0]);
    // Move lifts the finger and plays a frame after each round, so these are two touches. Tap's
    // waiting loop is left out on purpose, as it would pull them apart.
    for (int i = 0; i < 2; ++i) Move({[point](float) { return point; }}, TapTime / 2);
}

void Player::Drag(const Step& step) {
    const Vec2 from = WaitForTarget(step.texts[0]);
    std::string cover;  // the end may lie under something: what is dragged covers it soon
    // Looked for once, without the patience that the start gets. A cover is no failure as long as
    // there is a point; the text is needed only when there is none.
    const std::optional<Vec2> to = Target::Read(step.texts[1]).Find(cover);
    if (!to) throw RunError(step.texts[1] + " " + cover);
    Move({[from, to](float share) { return from + (*to - from) * share; }}, step.numbers[0]);
}

void Player::Pinch(const Step& step) {
    const Vec2 middle = WaitForTarget(step.texts[0]);
    // The step gives the distance between the fingers in canvas units, and each finger has half of
    // it. From 200 to 400 at 1.5 pixels per unit, unit is 0.75 and each finger goes from 150 to
    // 300 pixels off the middle, so they are 300 and then 600 pixels apart.
    const float unit = Sight::GetPixelsPerUnit() / 2;
    const float from = step.numbers[0] * unit, to = step.numbers[1] * unit;
    // Side is -1 or 1: the fingers lie left and right of the middle, at the same height.
    const auto finger = [=](float side) {
        return [=](float share) { return middle + Vec2(side * (from + (to - from) * share), 0); };
    };
    Move({finger(-1), finger(1)}, step.numbers[2]);
}

void Player::PressBack() {
    InputFeed::SetBack(true);
    Frame();
    Frame();  // nobody is quicker
    // The release gets a frame too, so that a later PressBack is a new press.
    InputFeed::SetBack(false);
    Frame();
}

void Player::Type(const std::string& text) {
    if (!InputField::GetSelected()) throw RunError("no field has the focus: tap one first");
    // Line ends become the Enter key: "a\nb" is sent as a, Enter, b, and an empty line as Enter
    // alone. All of it is in the feed before the single frame below is played.
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t end = std::min(text.find('\n', i), text.size());
        if (end > i) InputFeed::Type({text.substr(i, end - i), Input::Key::None, false});
        if (end < text.size()) InputFeed::Type({"", Input::Key::Enter, false});
        i = end + 1;
    }
    Frame();
}

// --- conditions

/// "" when it holds, else what was found in its place.
std::string Player::FindMiss(const Condition& condition) {
    const std::string name = condition.name;
    if (condition.kind == Condition::Kind::Property) {
        const Property property = Property::Find(name);
        // Comparing with isNot turns the answer round for a negated condition. A path that leads
        // nowhere throws instead, negated or not.
        return property.Is(condition.comparison, condition.value) != condition.isNot
                   ? ""
                   : "it is " + property.ToText();
    }
    if (condition.kind == Condition::Kind::Object) {
        if (bool(Sight::Find(name)) != condition.isNot) return "";
        return condition.isNot ? "it is there" : Sight::Describe();
    }
    const std::vector<std::string> texts = Sight::GetTexts();
    // The interpreter decides whether a text on the screen says what the script asks for. The
    // first that does is quoted when it should not have been there.
    const auto found =
        std::ranges::find_if(texts, [&](const std::string& text) { return interpreter.Says(text, name); });
    if ((found != texts.end()) != condition.isNot) return "";
    return condition.isNot ? "there is \"" + *found + "\"" : Sight::Describe();
}

/// The same while what is asked may not exist yet.
std::string Player::FindMissYet(const Condition& condition) {
    try {
        return FindMiss(condition);
    } catch (const RunError& error) {
        // The error's words serve as the miss, so the callers go on waiting. A negated condition
        // is not met by a missing property either. Exceptions of other types still end the step.
        return error.what();
    }
}

void Player::WaitFor(const Condition& condition, float seconds) {
    // The condition is looked at before the time, so it is tested at least once even with 0
    // seconds, and once more after the last frame.
    for (const float end = Time::Real() + seconds;; Frame()) {
        const std::string miss = FindMissYet(condition);
        if (miss.empty()) return;
        if (Time::Real() >= end) throw RunError(Format("not after {0} s; {1}", seconds, miss));
    }
}

/// The middle of the first object of this name that a finger can reach.
static std::optional<Vec2> FindOpen(const std::string& name) {
    for (const Ref<Object>& object : Sight::FindAll(name))
        if (const std::optional<Vec2> point = Sight::GetMiddle(*object);
            point && Sight::FindCover(*object, *point).empty())
            return point;
    // Objects without a middle or under a cover have been passed over; empty means that none was
    // left.
    return {};
}

/// Somebody who is led: of the things named he taps the first that he can, until he is where he wants to be.
void Player::Follow(const Step& step) {
    constexpr float Pause = 0.3f;  // he needs a moment to look
    std::istringstream names(step.texts[0]);
    // Names are separated by blanks, and their order is their rank: an earlier one is preferred
    // whenever it can be tapped.
    const std::vector<std::string> targets(std::istream_iterator<std::string>(names), {});
    // Where each target was when last looked at, empty if it was out of reach then.
    std::map<std::string, std::optional<Vec2>> before;
    std::string trail;
    const float end = Time::Real() + step.numbers[0];
    for (float next = 0; !FindMissYet(step.condition).empty(); Frame()) {
        if (Time::Real() >= end)
            throw RunError(
                Format("not after {0} s, having tapped{1}; {2}", step.numbers[0], trail, Sight::Describe()));
        for (const std::string& target : targets) {
            // The new place is stored even during the pause after a tap, so a target that has come
            // to rest meanwhile can be tapped as soon as the pause is over.
            const std::optional<Vec2> point = FindOpen(target), last = std::exchange(before[target], point);
            const bool isStill = point && last && Distance(*point, *last) < 0.5f;
            if (!isStill || Time::Real() < next) continue;
            Move({[point](float) { return *point; }}, TapTime);
            trail += " " + target;
            next = Time::Real() + Pause;
            // The tap may have changed the screen, so the condition is asked again and the search
            // starts anew with the first name.
            break;
        }
    }
}

void Player::Expect(const Condition& condition) {
    // Asked once, as the screen is now, without playing a frame. A property that does not exist
    // fails the step, where WaitFor would wait for it.
    const std::string miss = FindMiss(condition);
    if (!miss.empty()) throw RunError(miss);
}

void Player::ExpectLegible() {
    // All faults are gathered first, so that one run shows the whole list.
    std::string all;
    for (const std::string& fault : Legibility::FindFaults()) all += "\n    " + fault;
    if (!all.empty()) throw RunError("not to be read or hit on a phone:" + all);
}

// --- the world around the game

void Player::PassTime(float seconds, bool isAway) {
    // The engine is paused before the clock jumps and woken after it, as when a player leaves the
    // game and comes back later. Without isAway the clock jumps under a running game. The frame at
    // the end lets the game react to the new time.
    if (isAway) engine.Pause(true);
    MoveClock(TimeSpan::FromSeconds(double(seconds)));
    if (isAway) engine.Pause(false);
    Frame();
}

void Player::LoadScene(const std::string& name) {
    // Frames have to be played for the load to get on. Whether it failed is asked once it is done.
    const Shared<SceneLoad> load = Scenes::Load(name);
    while (!load->IsDone()) Frame();
    if (load->HasError()) throw RunError("the scene cannot be loaded");
}

/// The words that the game would have taken over at its start.
static void LoadTexts(const OpenContent& content) {
    for (const std::string_view path : content.builtIn->GetPaths(AssetKindOf<TextAsset>()))
        if (path.starts_with("Localization/Localization_"))
            Texts::Merge(content.builtIn->Load<TextAsset>(path)->text);
}

/// By itself, read from the sources whether it is to be packed or not: for whoever writes it.
void Player::ShowTemplate(const std::string& path) {
    const OpenContent& content = Single<OpenContent>();
    // The sources are opened and their words merged before the preview scene and the template are
    // loaded, so that both are shown with them.
    Resources::OpenSources(std::string(content.folder));
    LoadTexts(content);
    LoadScene("Preview");
    const Ref<Object> original = AssetFile().Load<Object>(path);
    if (!original) throw RunError("there is no such template, or it has faults");
    const Ref<UiRoot> ui = Scenes::Find<UiRoot>();
    // A template with a widget in it is hung below the scene's UiRoot; others, or all if the scene
    // has no root, stand by themselves.
    if (ui && original->GetInChildren<Widget>(true))
        Instantiate(original, &ui->GetObject());
    else
        Instantiate(original);
    Frame();
}

void Player::Wander(int steps) {
    Wanderer wanderer;
    for (int i = 0; i < steps; ++i) try {
            // The wanderer's step is read like a line of a script and played by the inner Play, so
            // it passes through the same checks in Frame. One wanderer serves all steps, and its
            // trail tells how a failure was reached.
            Play(ReadStep(wanderer.GetNext()));
        } catch (const RunError& error) {
            if (!Device::IsQuitting())
                throw RunError(
                    Format("step {0}: {1}; before that{2}", i + 1, error.what(), wanderer.GetTrail()));
            // Frame throws as long as this is set, so without the reset every later step that
            // plays a frame would end here as well.
            Single<Platform>().device.isQuitting = false;  // he has found the way out, and stays
        }
}

void Player::SavePicture(const std::string& name) {
    // The letter is unsigned because isalnum is undefined for negative values, which a plain char
    // may have.
    const auto isPlain = [](unsigned char letter) {
        return std::isalnum(letter) || letter == '-' || letter == '_';
    };
    // The name becomes part of a path, so dots and slashes are refused. It is checked even when no
    // pictures are kept, so a script fails alike with and without a folder.
    if (name.empty() || !std::ranges::all_of(name, isPlain))
        throw RunError("a picture's name has letters, digits, - and _");
    const std::string file = pictures + "/" + name + ".png";
    if (!pictures.empty() && !Screen::SavePicture(file)) throw RunError("cannot write " + file);
    if (small.empty()) return;
    // Each picture adds its lines to the end, with its name in front; what the file held before
    // stays.
    std::ofstream faults(small, std::ios::app);  // the picture has made its folder
    for (const std::string& fault : Legibility::FindFaults()) faults << name << ": " << fault << "\n";
}

/// From here on, whatever the script does: nobody sees in one picture how a fight runs. "off" ends it.
void Player::Film(const std::string& name, float every) {
    film = name == "off" ? "" : name;
    filmEvery = every;
    // Due at once: the next frame takes the first picture, and the numbers start at 1 again.
    filmDue = Time::Real();
    filmed = 0;
}

/// As when a phone takes the drawing context away: what is drawn anew must look as it did.
void Player::LoseGraphics() {
    // No frame is played between the two pictures, so nothing in the game has moved and
    // differences come from the drawing alone.
    const std::vector<std::uint8_t> before = Screen::TakePicture();
    Screen::LoseContext();
    const std::vector<std::uint8_t> after = Screen::TakePicture();
    std::size_t changed = 0;
    // Counts single bytes, not pixels. Up to a thousandth may differ: 2000 in a picture of
    // 2,000,000 bytes.
    for (std::size_t i = 0; i < before.size(); ++i) changed += before[i] != after[i];
    // Sprites find another place in their textures, which rounds a few pixels at their edges another way.
    if (changed > before.size() / 1000)
        throw RunError(Format("{0} of {1} bytes of the picture are others now", changed, before.size()));
}

}  // namespace rovane
