/*
 * Provides the fixture for tests of models: it registers the types, empties the tables and
 * collects log entries. make and makeList fill the authored tables, while restart sends the
 * player's models through a save.
 */
#pragma once

#include <gmock/gmock.h>

#include "Data/RegisterTypes.h"
#include "Database/DB.h"
#include "Database/ObjectStream.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"

/// A running program with empty tables.
namespace nightlatch {

class Data : public testing::Test
{
protected:
    Data()
    {
        RegisterDataTypes(types);
        the<Log>().shown = LogLevel(3);
        the<Log>().written.connect(owner, [this](const LogEntry& entry) { log.push_back(entry.text); });
        // The casts bring the different table classes to their common base, so that one loop can
        // go over them.
        for (ModelDatabase* table : {(ModelDatabase*)&DB::Static(), (ModelDatabase*)&DB::Templates(),
                                     (ModelDatabase*)&DB::DataLists(), (ModelDatabase*)&DB::Dynamic()})
            table->InitializeEmpty();
    }

    /// An authored model.
    template <class T>
    ModelPtr<T> make(const char* name = "")
    {
        const ModelPtr<T> model = Model::Create<T>();
        model->name.set(name);
        // Types derived from ITemplate go to the templates, all others to the static table.
        ModelDatabase& table = std::is_base_of_v<ITemplate, T> ? (ModelDatabase&)DB::Templates() : DB::Static();
        table.AddModel(model);
        return model;
    }

    /// An authored list.
    template <class Reference>
    ListReference<Reference> makeList(std::vector<Reference> references)
    {
        const auto list = Model::Create<DataList<Reference>>();
        list->list = std::move(references);
        DB::DataLists().AddModel(list);
        return ListReference<Reference>(list);
    }

    /// The player's models are saved and loaded again.
    void restart()
    {
        // Only fields of the saved kind are written, so other state does not survive this round
        // trip.
        const auto save = WriteModels(DB::Dynamic().ToList(), FieldKind::Saved);
        DB::Dynamic().InitializeEmpty();
        ASSERT_TRUE(DB::Dynamic().LoadDirect(save, FetchType::Replace));
    }

    // Must stay above types, whose initialiser already asks for the running program's Types.
    engine::Runtime runtime;
    Owner owner;
    std::vector<std::string> log;
    Types& types = the<Types>();
};

} // namespace nightlatch
