#pragma once

#include <cstdint>

namespace Quillmere {

/// A number that is unique in the process. A copied object gets a new one.
class Identity {
public:
    Identity() = default;
    Identity(const Identity&) {}
    Identity& operator=(const Identity&) { return *this; }

    operator std::uint64_t() const { return _number; }

private:
    static std::uint64_t Next()
    {
        static std::uint64_t last = 0;
        return ++last;
    }

    std::uint64_t _number = Next();
};

} // namespace Quillmere
