/*
 * Changes an environment variable and puts its old state back on destruction, where unset and
 * empty are different states.
 */
#pragma once

#include <cstdlib>
#include <optional>
#include <string>

namespace Quillmere {

/// An environment variable for one test. Null: unset.
class Variable {
public:
    Variable(const char* name, const char* value) : _name(name)
    {
        // Copied before Set, because setenv may invalidate the text that getenv points to.
        if (const char* const old = std::getenv(name))
            _old = old;
        Set(value);
    }
    Variable(const Variable&) = delete;
    ~Variable() { Set(_old ? _old->c_str() : nullptr); }

private:
    void Set(const char* value) { value ? setenv(_name, value, 1) : unsetenv(_name); }

    // Only the pointer is kept, so the name must outlive this object.
    const char* _name;
    std::optional<std::string> _old;
};

} // namespace Quillmere
