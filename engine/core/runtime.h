#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Holds what there is one of while the program runs: the clock, the log, the scenes, the random source. Tests start
/// and stop it many times in one process.
///
///     the<Frame>().time()
class Runtime
{
public:
    Runtime();
    Runtime(const Runtime&) = delete;
    /// Ends everything, the last made first.
    ~Runtime();

    static bool isRunning();
    /// Calls back when the program ends and everything still exists; the last who asked comes first.
    static void beforeEnd(std::function<void()> callback);

private:
    struct Slot
    {
        std::size_t place;
        std::unique_ptr<void, void (*)(void*)> object;
    };
    static std::size_t newPlace();
    static void*& at(std::size_t place);
    static void keep(std::size_t place, void* object, void (*destroy)(void*));

    std::vector<void*> objects;
    std::vector<Slot> made;
    std::vector<std::function<void()>> farewells;

    template <class T>
    friend T& the();
};

/// The one T of the running program, made when it is first asked for.
template <class T>
T& the()
{
    static const std::size_t place = Runtime::newPlace();
    void* const object = Runtime::at(place);
    if (object)
        return *static_cast<T*>(object);
    Runtime::keep(place, new T(), [](void* object) { delete static_cast<T*>(object); });
    return *static_cast<T*>(Runtime::at(place));
}

} // namespace engine
