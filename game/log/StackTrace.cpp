/*
 * Collects the calling thread's return addresses and describes each by its symbol, else by its
 * file, else by the bare address.
 */
#include "game/log/StackTrace.hpp"

#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace Quillmere {

static std::string Frame(void* address)
{
    Dl_info found = {};
    if (dladdr(address, &found) == 0)
        return fmt::format("at {}", address);
    const std::string file = std::filesystem::path(found.dli_fname ? found.dli_fname : "").filename().string();
    // The offset from where the file was loaded stays the same from run to run, unlike the
    // address.
    if (!found.dli_sname)
        return fmt::format("at {} + {:#x}", file, static_cast<char*>(address) - static_cast<char*>(found.dli_fbase));
    // The demangled name is allocated with malloc, hence free. It is null for names that aren't
    // mangled, such as C functions, and then the symbol is shown as it is.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(found.dli_sname, nullptr, nullptr, nullptr), &std::free);
    return fmt::format("at {} + {:#x}", name ? name.get() : found.dli_sname,
                       static_cast<char*>(address) - static_cast<char*>(found.dli_saddr));
}

std::string StackTrace()
{
    std::array<void*, 1024> addresses;
    const int count = backtrace(addresses.data(), static_cast<int>(addresses.size()));
    std::vector<std::string> lines;
    // Leaves out the first address, which lies in StackTrace itself.
    for (void* const address : std::span(addresses).first(static_cast<std::size_t>(count)).subspan(1))
        lines.push_back(Frame(address));
    return fmt::format("{}", fmt::join(lines, "\n"));
}

} // namespace Quillmere
