/*
 * Turns an exception into text: the short name of its type, its message and, if wanted, the chain
 * of its causes. DescribeWithCauses follows the chain through CauseOf and lets Describe write each
 * link.
 */
#include "game/log/ErrorText.hpp"

#include "engine/base/Errors.hpp"

#include <cstdlib>
#include <cxxabi.h>

namespace Quillmere {

std::string FullNameOf(const std::type_info& type)
{
    // The demangled name is allocated with malloc, hence free. It is null on failure, and the raw
    // name is used instead.
    const std::unique_ptr<char, decltype(&std::free)> full(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                           &std::free);
    std::string name;
    int depth = 0; // how many template brackets are open
    // Leaves out template arguments and writes a dot for "::", so "a::Box<b::C>::D" becomes
    // "a.Box.D".
    for (std::string_view rest = full ? full.get() : type.name(); !rest.empty(); rest.remove_prefix(1)) {
        depth += rest[0] == '<';
        if (depth == 0 && rest.starts_with("::")) {
            name += '.';
            rest.remove_prefix(1);
        } else if (depth == 0) {
            name += rest[0];
        }
        // Lowered only after the tests above, so the closing bracket itself is left out too.
        depth -= rest[0] == '>';
    }
    return name;
}

static std::exception_ptr CauseOf(const std::exception_ptr& error)
{
    // An exception_ptr cannot be looked into directly, so it is thrown again and caught by type.
    // Anything but an Error has no cause, which ends the chain.
    try {
        std::rethrow_exception(error);
    } catch (const Error& e) {
        return e.Cause();
    } catch (...) {
        return {};
    }
}

std::string Describe(const std::exception_ptr& error)
{
    const std::type_info* const type = error ? error.__cxa_exception_type() : nullptr;
    return fmt::format("{}: {}", type ? FullNameOf(*type) : "none", TextOf(error));
}

std::string DescribeWithCauses(std::exception_ptr error)
{
    std::string text = Describe(error);
    while ((error = CauseOf(error)))
        text += fmt::format("\nbecause of {}", Describe(error));
    return text;
}

} // namespace Quillmere
