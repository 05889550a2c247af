/*
 * Times the writing and reading of 5000 test models, once through the database's own binary format
 * and once through cereal with functions written by hand, then the beginning of a save and a whole
 * load. Each benchmark builds its own Program before its timed loop, which registers the type,
 * fills the dynamic database and keeps a list of the models. The write benchmarks also report the
 * size of their output, so that the two formats can be compared by bytes as well as by time.
 */
#include "Database/AssetReferences.h"
#include "Database/DB.h"
#include "Database/LocalizedThing.h"
#include "Database/ObjectStream.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"

#include <benchmark/benchmark.h>
#include <cereal/archives/portable_binary.hpp>
#include <cereal/types/string.hpp>
#include <cereal/types/vector.hpp>
#include <sstream>

using namespace nightlatch;

namespace {

/// As many fields as the game's items have.
class Loot : public Model
{
public:
    LocalizedThing displayName;
    SpriteRef icon;
    Property<int> kind;
    ModelReference<Model> sound;

    Property<std::string> customData;
    Property<int> price, experience, count = 1, weight, limit, replaceState;
    ModelReference<Model> spawnpoint;
    Property<bool> isFake, isTrash, wasSold;

    void describe(Description& d)
    {
        Model::describe(d);
        d.authored(NAMED(displayName, icon, kind, sound));
        d.saved(NAMED(customData, price, experience, count, weight, limit, replaceState, spawnpoint, isFake, isTrash,
                      wasSold));
    }

    /// The saved fields by hand, without names and types.
    template <class Archive>
    void save(Archive& archive) const
    {
        // The order is the format: load has to read the same fields in the same order, as nothing
        // in the stream names them. References go out as ids.
        archive(Id(), isUnique, baseModel.Id(), customData.get(), price.get(), experience.get(), count.get(),
                weight.get(), limit.get(), replaceState.get(), spawnpoint.Id(), isFake.get(), isTrash.get(),
                wasSold.get());
    }
    template <class Archive>
    void load(Archive& archive)
    {
        // A property is changed through set, so the archive first fills a local of the property's
        // own type, which the lambda deduces from its argument.
        const auto set = [&]<class T>(const Property<T>& property) {
            T value;
            archive(value);
            property.set(std::move(value));
        };
        const auto refer = [&](ModelReference<Model>& reference) {
            std::string id;
            archive(id);
            reference.SetId(std::move(id));
        };
        std::string id;
        archive(id, isUnique);
        SetId(std::move(id));
        refer(baseModel);
        set(customData);
        for (const auto& number : {price, experience, count, weight, limit, replaceState})
            set(number);
        refer(spawnpoint);
        for (const auto& flag : {isFake, isTrash, wasSold})
            set(flag);
    }
};

struct Program
{
    Program()
    {
        the<Types>().add<Loot>();
        DB::Static().InitializeEmpty();
        DB::Dynamic().InitializeEmpty();
        // One kind serves for all instances, which then differ in price and customData: number 42
        // has the price 42 and the text "data 42". Their spawnpoint refers to the kind, so that
        // reference field is filled as well.
        const auto kind = DB::Static().Insert(Model::Create<Loot>());
        for (int i = 0; i < 5000; ++i) {
            const auto loot = DB::Dynamic().Instantiate(*kind);
            loot->price.set(i);
            loot->customData.set("data " + std::to_string(i));
            loot->spawnpoint.SetModel(kind);
        }
        models = DB::Dynamic().ToList();
    }
    // Stands before the models, so it is built first and destroyed last: they are released while
    // the runtime still exists.
    engine::Runtime runtime;
    std::vector<ModelPtr<Model>> models;
};

std::string withCereal(const Program& program)
{
    std::ostringstream stream;
    cereal::PortableBinaryOutputArchive archive(stream);
    // The cast is not checked. It relies on Program having instantiated nothing but Loot.
    for (const ModelPtr<Model>& model : program.models)
        archive(static_cast<Loot&>(*model));
    return stream.str();
}

void Write5000Models(benchmark::State& state)
{
    const Program program;
    std::size_t size = 0;
    // The size is used after the loop, where the last pass supplies the counter.
    for (auto _ : state)
        size = WriteModels(program.models, FieldKind::Saved).size();
    state.counters["bytes"] = double(size);
}

void Write5000ModelsWithCereal(benchmark::State& state)
{
    const Program program;
    std::size_t size = 0;
    for (auto _ : state)
        size = withCereal(program).size();
    state.counters["bytes"] = double(size);
}

void Read5000Models(benchmark::State& state)
{
    const Program program;
    // Written once before the loop, so that only the reading is timed.
    const Bytes bytes = WriteModels(program.models, FieldKind::Saved);
    for (auto _ : state)
        ReadModels(bytes, FieldKind::Saved);
}

void Read5000ModelsWithCereal(benchmark::State& state)
{
    const Program program;
    const std::string bytes = withCereal(program);
    for (auto _ : state) {
        // Reading uses a stream up, so each pass needs a new one; copying the bytes into it is
        // part of the time.
        std::istringstream stream(bytes);
        cereal::PortableBinaryInputArchive archive(stream);
        std::vector<ModelPtr<Model>> models;
        // The stream holds no count, so this number must match the one in Program. With one model
        // more, cereal would run out of data and throw.
        for (int i = 0; i < 5000; ++i) {
            const auto loot = Model::Create<Loot>();
            archive(*loot);
            models.push_back(loot);
        }
    }
}

/// What a save costs the frame in which it begins.
void BeginSaveOf5000Models(benchmark::State& state)
{
    const Program program;
    for (auto _ : state) {
        const Task<Bytes> save = DB::BuildSaveBinary(false);
        // The clock stands still while the workers finish, so the time covers only what happens
        // before BuildSaveBinary returns, and leftover work does not slow the next pass.
        state.PauseTiming();
        the<Workers>().finish();
        state.ResumeTiming();
    }
}

/// All that a load does on the main thread.
void Load5000Models(benchmark::State& state)
{
    const Program program;
    const Bytes bytes = WriteModels(program.models, FieldKind::Saved);
    for (auto _ : state) {
        // Emptied in each pass, so that a load does not start with the models of the pass before.
        // This is timed too.
        DB::Dynamic().InitializeEmpty();
        DB::Dynamic().LoadDirect(bytes, FetchType::Replace);
    }
}

} // namespace

BENCHMARK(Write5000Models)->Unit(benchmark::kMillisecond);
BENCHMARK(Write5000ModelsWithCereal)->Unit(benchmark::kMillisecond);
BENCHMARK(Read5000Models)->Unit(benchmark::kMillisecond);
BENCHMARK(Read5000ModelsWithCereal)->Unit(benchmark::kMillisecond);
BENCHMARK(BeginSaveOf5000Models)->Unit(benchmark::kMillisecond);
BENCHMARK(Load5000Models)->Unit(benchmark::kMillisecond);
