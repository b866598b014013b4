#include "Tables.h"
#include "data/config/TutorialData.h"

namespace rovane::tables {

namespace {

// Their pictures. Texts name them: Nan, Pip, Abel, Wren, Otto, Ruth and Madam Turnpike.
constexpr const char *Cook = "NPC1", *Pedlar = "NPC2", *Watch = "NPC3", *Radio = "NPC4", *Mechanic = "NPC5",
                     *Foreman = "NPC6", *Turnpike = "NPC_Toll";

/// Its lines are "Talk_NAME_1", "Talk_NAME_2" ...
struct Conversation {
    const char* name;
    List<const char*> speakers;
};

// Battles open with the talk of their map's name; the others are called for by what happens there.
const Conversation conversations[] = {
    {"C1L0", {Foreman}},           {"C1L0_2", {Foreman, Foreman}},
    {"C1L1", {Foreman, Cook}},     {"C1L2", {Watch, Foreman}},
    {"C1L3", {Radio, Foreman}},    {"C1L4", {Mechanic, Mechanic, Foreman}},
    {"C1L5", {Foreman, Watch}},    {"C1L5_Tank", {Watch}},
    {"C2L1", {Radio, Foreman}},    {"C2L2", {Pedlar, Mechanic}},
    {"C2L3", {Turnpike, Foreman}}, {"C2L3_Free", {Pedlar}},
    {"C3L1", {Pedlar, Watch}},     {"C3L2", {Mechanic, Turnpike}},
    {"C3L3", {Radio, Foreman}},    {"C3L3_End", {Radio, Foreman, Cook}},
    {"S_School", {Cook, Watch}},   {"S_Clinic", {Watch, Cook}},
    {"FoodRun", {Cook}},           {"PartRun", {Mechanic}},
    {"Mini_Brakes", {Mechanic}},   {"Mini_Gate", {Watch}},
    {"Mini_Fence", {Watch}},
};

}  // namespace

void MakeTalk(Texts& texts) {
    Dict<Shared<ListTalkingData>> table;
    for (const Conversation& row : conversations) {
        const Shared<ListTalkingData> conversation = New<ListTalkingData>();
        for (const char* speaker : row.speakers) {
            const int number = conversation->ListData.Count() + 1;
            const bool isAnswer = std::string_view(speaker) != row.speakers[0];
            conversation->ListData.Add(New<TalkingData>(
                speaker, std::string("Talk_") + row.name + "_" + std::to_string(number), isAnswer));
        }
        table.Set(row.name, conversation);
    }
    texts.Set("Conversation", WriteReadable(table));
}

}  // namespace rovane::tables
