/*
 * Plays a whole siege from a fixed seed and turns it into text that can be searched and compared.
 * The constructor loads the tables, seeds the random numbers and waits for the battle; Play then
 * steps the frames and lets Note add a line whenever a unit changes state or loses health. The
 * tests compare line numbers to prove an order of events, or whole logs to prove that a seed
 * repeats.
 */
#include <algorithm>

#include "app/StartedApp.h"
#include "battle/control/GameManager.h"
#include "battle/control/UnitRegister.h"
#include "battle/units/UnitHealth.h"
#include "battle/zombies/ZombieBase.h"
#include "core/Format.h"
#include "data/GameConfig.h"
#include "data/SampleTables.h"

namespace rovane {
namespace {

/// Everything that happens to zombies, walls and people in a yard that nobody can get into, line by line.
struct Siege : StartedApp {
    explicit Siege(std::uint64_t seed) {
        Single<GameConfig>().LoadAll(SampleTables());
        // Seeded before the scene loads, so that random choices made while loading repeat too.
        Random::Seed(seed);
        app->LoadScene("Siege", false);
        // Gives up after 200 frames, so a battle that never begins cannot hang the test.
        for (int i = 0; i < 200 && !BattleState::IsBattleOn(); ++i) Frame();
    }

    void Play(float seconds) {
        // time runs on from one Play to the next, so a second call continues the same log.
        for (const float end = time + seconds; time < end; time += 1.0f / 30) {
            Frame();
            for (const Ref<UnitBase>& unit : UnitRegister::Instance()->GetAllUnits())
                if (std::none_of(known.begin(), known.end(),
                                 [&](const Seen& seen) { return seen.unit == unit; }))
                    known.push_back({unit, unit->unitType, "", 0});
            // A unit's number is its index in known. Entries are never removed, so it stays the
            // same after the unit's death.
            for (std::size_t i = 0; i < known.size(); ++i) Note(int(i), known[i]);
        }
    }

    /// The place of the first line with all of these words.
    int Find(std::initializer_list<const char*> words) const {
        const auto line = std::find_if(lines.begin(), lines.end(), [&](const std::string& each) {
            return std::all_of(words.begin(), words.end(),
                               [&](const char* word) { return each.find(word) != std::string::npos; });
        });
        // Without a match the test fails but goes on, and the result is the number of lines.
        EXPECT_NE(line, lines.end());
        return int(line - lines.begin());
    }

    std::vector<std::string> lines;

private:
    struct Seen {
        Ref<UnitBase> unit;
        // Kept apart from the unit, because the line about its death is written when the Ref may
        // already be empty.
        UnitType kind;
        std::string state;
        float hp;
    };
    void Note(int number, Seen& seen) {
        const Ref<UnitBase>& unit = seen.unit;
        const bool isThere = unit && !unit->IsDead();
        const std::string state = isThere ? NameOf(unit->currentState) : "DEAD";
        const float hp = isThere && unit->unitHealth ? unit->unitHealth->HP : 0;
        // A unit starts with a remembered health of 0, so its first line cannot say that it is
        // hurt.
        const bool isHurt = isThere && hp < seen.hp;
        if (state != seen.state || isHurt)
            lines.push_back(Format("{0:F2} {1} {2} {3}{4}", time, NameOf(seen.kind), number, state,
                                   isHurt ? " hurt" : ""));
        seen.state = state;
        seen.hp = hp;
    }

    std::vector<Seen> known;
    float time = 0;
};

TEST(Siege, begins_with_a_bell_breaks_a_wall_and_reaches_the_people) {
    Siege siege(1);
    siege.Play(5.9f);
    // The number of lines so far is also the index of the next one, so a first CHASING line at or
    // after it came later than 5.9 s.
    const int asleep = int(siege.lines.size());
    siege.Play(30);
    const int called = siege.Find({"ZOMBIE", "CHASING"}), struck = siege.Find({"WALL", "hurt"}),
              broken = siege.Find({"WALL", "DEAD"}), bitten = siege.Find({"ALLIED", "hurt"});
    EXPECT_LE(asleep, called);  // they see nobody from where they are
    EXPECT_LT(called, struck);
    EXPECT_LT(struck, broken);
    EXPECT_LT(broken, bitten);
}

TEST(Siege, goes_the_same_way_from_the_same_seed) {
    const auto play = [](std::uint64_t seed) {
        Siege siege(seed);
        siege.Play(25);
        return siege.lines;
    };
    const std::vector<std::string> first = play(7);
    EXPECT_EQ(play(7), first);
    EXPECT_NE(play(8), first);
}

}  // namespace
}  // namespace rovane
