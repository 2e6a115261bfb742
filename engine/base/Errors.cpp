/*
 * Fills in the error classes and translates between them and other forms of failure. The
 * constructors hand their text up to Error, which keeps it for what(). ThrowSystemError turns a
 * system error number into one of two kinds, and TextOf goes the other way, from a stored
 * exception back to a sentence.
 */
#include "engine/base/Errors.hpp"

#include <cerrno>
#include <cstring>

namespace Quillmere::Errors {

Error::Error(std::string text, std::exception_ptr cause) : _text(std::move(text)), _cause(std::move(cause)) {}

Argument::Argument(std::string_view parameter, std::string text) : Error(std::move(text)), _parameter(parameter) {}

ArgumentNull::ArgumentNull(std::string_view parameter) : Argument(parameter, fmt::format("'{}' is missing.", parameter))
{
}

ArgumentOutOfRange::ArgumentOutOfRange(std::string_view parameter)
    : ArgumentOutOfRange(parameter, fmt::format("'{}' is out of range.", parameter))
{
}

ArgumentOutOfRange::ArgumentOutOfRange(std::string_view parameter, std::string text)
    : Argument(parameter, std::move(text))
{
}

InputOutput::InputOutput(std::string text, int code, std::exception_ptr cause)
    : Error(std::move(text), std::move(cause)), _code(code)
{
}

EndOfStream::EndOfStream(std::string text, std::exception_ptr cause) : InputOutput(std::move(text), 0, std::move(cause))
{
}

void ThrowSystemError(int code, std::string_view path)
{
    std::string text = fmt::format("{}: {}", path, std::strerror(code));
    // These codes become AccessDenied, which carries no number. Others, such as ENOSPC, become
    // InputOutput and keep theirs.
    if (code == EACCES || code == EPERM || code == EROFS)
        throw AccessDenied(std::move(text));
    throw InputOutput(std::move(text), code);
}

} // namespace Quillmere::Errors

namespace Quillmere {

std::string TextOf(const std::exception_ptr& error)
{
    if (!error)
        return {};
    try {
        // Rethrowing brings back the type inside the pointer. Cancelled needs a catch of its own,
        // since the one for std::exception passes it by.
        std::rethrow_exception(error);
    } catch (const std::exception& e) {
        return e.what();
    } catch (const Errors::Cancelled& e) {
        return e.what();
    } catch (...) {
        return "An error without a text.";
    }
}

} // namespace Quillmere
