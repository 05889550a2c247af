/*
 * Keeps one object per type for as long as a Runtime lives. A type draws its place once per
 * process; the pointer there is filled on first use and emptied when the Runtime ends. Farewells
 * run first, then the objects go.
 */
#include "engine/core/runtime.h"

#include <csignal>
#include <stdexcept>

namespace engine {

namespace {

Runtime* running = nullptr;
// Not reset with a Runtime, because the<T>() remembers its place in a static that outlives it.
std::size_t places = 0;

} // namespace

Runtime::Runtime()
{
    if (running)
        throw std::logic_error("the program runs already");
    running = this;
    std::signal(SIGPIPE, SIG_IGN); // whoever stops listening does not end the program
}

Runtime::~Runtime()
{
    // Taken off the list before it runs, so a callback may add another, which then comes next.
    while (!farewells.empty()) {
        const std::function<void()> last = std::move(farewells.back());
        farewells.pop_back();
        last();
    }
    while (!made.empty()) {
        Slot last = std::move(made.back());
        made.pop_back();
        last.object.reset();
        objects[last.place] = nullptr;
    }
    running = nullptr;
}

bool Runtime::isRunning()
{
    return running != nullptr;
}

void Runtime::beforeEnd(std::function<void()> callback)
{
    if (!running)
        throw std::logic_error("the program does not run");
    running->farewells.push_back(std::move(callback));
}

std::size_t Runtime::newPlace()
{
    return places++;
}

void*& Runtime::at(std::size_t place)
{
    if (!running)
        throw std::logic_error("the program does not run");
    if (running->objects.size() <= place)
        running->objects.resize(place + 1);
    return running->objects[place];
}

void Runtime::keep(std::size_t place, void* object, void (*destroy)(void*))
{
    running->made.push_back({place, {object, destroy}});
    at(place) = object;
}

} // namespace engine
