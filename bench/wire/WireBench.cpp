// This program compares the codec with a general MessagePack library, both on one config of about a megabyte. Each line
// says how many times as fast the first of two ways is; the times themselves depend on the machine.

#include <cstdint>
#include <string>
#include <vector>

#include <msgpack.hpp>

#include "bench/SecondsOf.h"
#include "model/quests/QuestTemplates.h"
#include "wire/Codec.h"
#include "wire/Framing.h"
#include "wire/Records.h"
#include "wire/Serializer.h"

namespace {

using namespace Shared::Messages;

/// Records like the game's own, declared as the MessagePack library wants it.
struct TheirQuest {
    int32_t QuestLevel, DurationType, QuestType;
    std::string Id;
    int32_t Condition;
    int64_t QuestStatTargetCounter;
    std::string Name;
    uint32_t RewardPoints, GoldReward, SilverReward;
    MSGPACK_DEFINE_MAP(QuestLevel, DurationType, QuestType, Id, Condition, QuestStatTargetCounter, Name, RewardPoints,
                       GoldReward, SilverReward);
};
struct TheirConfig {
    std::vector<TheirQuest> QuestTemplates;
    std::string Hash;
    int32_t ConfigTarget;
    MSGPACK_DEFINE_MAP(QuestTemplates, Hash, ConfigTarget);
};

struct Fixture {
    Configs::QuestsConfig Config;
    std::vector<uint8_t> Plain;
    Shared::Bytes Framed;
    TheirConfig Theirs;
    const Wire::RecordType& Type = Wire::TypeOf(typeid(Configs::QuestsConfig));
    std::shared_ptr<ISerializer> Serializer = Orvel::Vesk::Serializer::Serializer::Create();

    Fixture()
    {
        for (int i = 0; i < 7000; ++i) {
            auto quest = std::make_shared<Quests::Template::QuestTemplate>();
            quest->QuestLevel = i / 100;
            quest->Id = "quest_" + std::to_string(i * 7919 % 100'000);
            quest->Name = "QUEST_TITLE_" + std::to_string(i);
            quest->QuestStatTargetCounter = i * 37;
            quest->RewardPoints = i % 50;
            quest->SilverReward = i * 100;
            Config.QuestTemplates.push_back(quest);
        }
        Plain = Write();
        Framed = Serializer->Compress(Config);
        Theirs = msgpack::unpack(reinterpret_cast<const char*>(Plain.data()), Plain.size()).get().as<TheirConfig>();
    }

    std::vector<uint8_t> Write()
    {
        thread_local Wire::Writer writer;
        writer.Clear();
        Wire::WriteRecord(writer, Type, &Config);
        return writer.Joined();
    }
};

/// Runs both ways in turn, so that other work on the machine hits both.
template <class First, class Second>
void Compare(benchmark::State& state, const First& first, const Second& second)
{
    double firstSeconds = 0.0;
    double secondSeconds = 0.0;
    for (auto _ : state) {
        firstSeconds += SecondsOf(first);
        secondSeconds += SecondsOf(second);
    }
    state.counters["times_as_fast"] = secondSeconds / firstSeconds;
}

Fixture& Data()
{
    static Fixture fixture;
    return fixture;
}

void ReadPlain()
{
    Wire::Reader reader(Data().Plain);
    benchmark::DoNotOptimize(Wire::ReadRecord(reader, Data().Type));
}

void ReadAgainstLibrary(benchmark::State& state)
{
    Compare(state, ReadPlain, [] {
        const auto& plain = Data().Plain;
        const msgpack::object_handle handle =
            msgpack::unpack(reinterpret_cast<const char*>(plain.data()), plain.size());
        benchmark::DoNotOptimize(handle.get().as<TheirConfig>());
    });
    state.counters["megabytes"] = Data().Plain.size() / 1e6;
}

void WriteAgainstLibrary(benchmark::State& state)
{
    Compare(
        state, [] { benchmark::DoNotOptimize(Data().Write()); },
        [] {
            msgpack::sbuffer buffer(Data().Plain.size());
            msgpack::pack(buffer, Data().Theirs);
            benchmark::DoNotOptimize(buffer.data());
        });
}

/// The result should be at least 0.67.
void ReadFramedAgainstPlain(benchmark::State& state)
{
    Compare(
        state, [] { benchmark::DoNotOptimize(Data().Serializer->Decompress<Configs::QuestsConfig>(Data().Framed)); },
        ReadPlain);
}

} // namespace

BENCHMARK(ReadAgainstLibrary);
BENCHMARK(WriteAgainstLibrary);
BENCHMARK(ReadFramedAgainstPlain);
