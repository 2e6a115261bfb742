#pragma once

#include <memory>

namespace Quillmere {

/// Tells a flow whether it is still the newest of its kind. Ask after each wait.
class Turn {
public:
    bool IsCurrent() const { return *_newest == _number; }

private:
    friend class Generation;
    explicit Turn(std::shared_ptr<const long> newest) : _newest(std::move(newest)), _number(*_newest) {}

    std::shared_ptr<const long> _newest;
    long _number;
};

/// Hands out turns to flows that may overlap, such as redraws: the newest wins.
class Generation {
public:
    Generation() = default;
    Generation(const Generation&) = delete;
    Generation& operator=(const Generation&) = delete;
    ~Generation() { ++*_newest; }

    /// Begins a new turn. The one before is no longer current.
    Turn Next()
    {
        ++*_newest;
        return Turn(_newest);
    }

private:
    std::shared_ptr<long> _newest = std::make_shared<long>(0);
};

} // namespace Quillmere
