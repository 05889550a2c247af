#pragma once

#include "Database/AssetResource.h"
#include "engine/core/content.h"
#include "engine/graph/graph.h"

namespace nightlatch {

/// A macro that goes on over many frames, such as the script of a mission. Letting go of the handler does not stop it.
class CoroutineHandler
{
public:
    CoroutineHandler() = default;
    explicit CoroutineHandler(const std::shared_ptr<Flow>& flow) : flow(flow) {}

    /// While the macro has not ended, nor left the list of those that can be stopped.
    bool isValid() const;
    /// Stops it with all that split off it. The wait that it is in is cancelled.
    void Dispose();

private:
    std::weak_ptr<Flow> flow;
};

/// Runs graphs as if they were functions. What a graph calls Input and Result are the argument and the answer.
///
/// Whatever goes wrong is logged, with the graph's file and line, and reaches the caller.
class MacroRunner
{
public:
    /// To its end. Such a macro cannot wait.
    static void DoCall(const AssetResource& asset, const Value& input = {});
    template <class T>
    static T DoGetValue(const AssetResource& asset, const Value& input = {})
    {
        T result{};
        readValue(typeOf<T>, &result, GetValue(asset, input), asset.guid, "Result");
        return result;
    }

    /// Runs it up to its first wait; it goes on by itself.
    CoroutineHandler DoCallCoroutine(const AssetResource& asset, const Value& input = {});
    static CoroutineHandler CallCoroutine(const AssetResource& asset, const Value& input = {});
    void StopAllMacroCoroutines();

    // The flows that can be stopped: those of macros, and what graphs add. See CoroutineFlowUnits.h.
    /// Throws std::logic_error for a flow that cannot wait.
    void Register(Flow& flow);
    void Unregister(const Flow& flow);
    bool IsRegistered(const Flow& flow) const;

    /// So that the first call need not read it.
    static void PreloadGraph(const AssetResource& asset);

private:
    static Value GetValue(const AssetResource& asset, const Value& input);
    std::vector<std::weak_ptr<Flow>> running;
};

} // namespace nightlatch
