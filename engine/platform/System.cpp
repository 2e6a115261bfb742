#include "engine/platform/System.hpp"

#include "engine/platform/Folders.hpp"

#include <SDL.h>
#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#ifdef __GLIBC__
#include <malloc.h>
#endif
#include <sys/wait.h>
#include <unistd.h>

namespace Quillmere {

bool IsPhone()
{
    const std::string_view system = SDL_GetPlatform();
    return system == "Android" || system == "iOS";
}

/// Encodes an address for the system. Characters in `kept` stay, such as "%" when the address is encoded already.
static std::string Encoded(std::string_view text, std::string_view kept)
{
    std::string encoded;
    for (const char c : text) {
        if ((c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || kept.find(c) != kept.npos)
            encoded += c;
        else
            encoded += fmt::format("%{:02X}", static_cast<unsigned char>(c));
    }
    return encoded;
}

/// Starts the system's program for opening files and addresses, without waiting for it.
static bool Open(const std::string& address)
{
    int failure[2]; // a pipe: closed when the start succeeds, else it brings the reason
    if (pipe2(failure, O_CLOEXEC) != 0)
        return false;
    const pid_t first = fork();
    if (first == 0) {
        if (fork() != 0) // the opener then belongs to the system, which takes its exit status
            _exit(0);
        setsid();
        execlp("xdg-open", "xdg-open", address.c_str(), nullptr);
        const char reason = 1;
        _exit(write(failure[1], &reason, 1) == 1 ? 1 : 2);
    }
    close(failure[1]);
    char reason = 1;
    const bool started = first > 0 && read(failure[0], &reason, 1) == 0;
    close(failure[0]);
    if (first > 0)
        waitpid(first, nullptr, 0);
    return started;
}

bool OpenAddress(std::string_view address)
{
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        return false;
    return Open(Encoded(address, "-._~:/?#[]@!$&'()*+,;=%"));
}

bool OpenFolder(const Path& folder)
{
    std::error_code error;
    const Path whole = std::filesystem::absolute(folder, error);
    return !error && std::filesystem::is_directory(whole, error) && Open("file://" + Encoded(whole.string(), "-._~/"));
}

void SetClipboard(std::string_view text)
{
    SDL_SetClipboardText(std::string(text).c_str());
}

bool ShowMessage(std::string_view title, std::string_view text)
{
    std::fputs(fmt::format("{}: {}\n", title, text).c_str(), stderr); // print throws if the terminal was closed
    return SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, std::string(title).c_str(), std::string(text).c_str(),
                                    nullptr) == 0;
}

void KeepFreedMemory()
{
#ifdef __GLIBC__
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_MMAP_THRESHOLD, 4 << 20); // larger blocks, such as pictures, are still returned to the system
#endif
}

ProgramInfo ProgramInfo::Of(const Folders& folders)
{
    return {
        .version = QUILLMERE_VERSION, .logFile = folders.data / "quillmere.log", .development = QUILLMERE_DEVELOPMENT};
}

} // namespace Quillmere
