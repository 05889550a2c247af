#pragma once

#include <cstdint>
#include <vector>

namespace nightlatch {

/// Values by weight, the lowest first. Where a value goes among equal weights is fixed but not its order of coming:
/// whoever needs a particular order gives distinct weights.
template <class T>
class OrderedList
{
public:
    std::size_t Count() const { return _values.size(); }
    const T& operator[](std::size_t position) const { return _values.at(position); }
    /// These throw std::out_of_range when there is none.
    const T& First() const { return _values.at(0); }
    T PopFirst()
    {
        T first = First();
        RemoveAt(0);
        return first;
    }

    void Add(T value, std::int32_t weight)
    {
        // The new value stands in front of the first equal weight that the search meets.
        std::ptrdiff_t low = 0, high = std::ptrdiff_t(Count()) - 1;
        while (low <= high) {
            const std::ptrdiff_t middle = low + (high - low) / 2;
            const std::int32_t found = _weights[std::size_t(middle)];
            if (found == weight) {
                low = middle;
                break;
            }
            if (found < weight)
                low = middle + 1;
            else
                high = middle - 1;
        }
        _values.insert(_values.begin() + low, std::move(value));
        _weights.insert(_weights.begin() + low, weight);
    }

    /// All that are equal to it; false if there was none.
    bool Remove(const T& value)
    {
        return RemoveIf([&](const T& each) { return each == value; });
    }
    template <class Condition>
    bool RemoveIf(Condition condition)
    {
        const std::size_t count = Count();
        for (std::size_t i = count; i-- > 0;)
            if (condition(_values[i]))
                RemoveAt(i);
        return Count() < count;
    }
    void RemoveAt(std::size_t position)
    {
        _values.erase(_values.begin() + std::ptrdiff_t(position));
        _weights.erase(_weights.begin() + std::ptrdiff_t(position));
    }

    auto begin() const { return _values.begin(); }
    auto end() const { return _values.end(); }

private:
    std::vector<T> _values;
    std::vector<std::int32_t> _weights; // of the values at the same positions
};

} // namespace nightlatch
