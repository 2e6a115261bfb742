#pragma once

#include <exception>
#include <string>
#include <string_view>

/// Errors by kind. `what()` is the sentence that logs, reports and players see; each kind has a default. Malformed
/// data, input-output and denied access are three kinds, because catchers tell them apart.
namespace Quillmere::Errors {

class Error : public std::exception {
public:
    explicit Error(std::string text, std::exception_ptr cause = {});

    const char* what() const noexcept override { return _text.c_str(); }

    /// The error that led to this one. Null when there was none.
    const std::exception_ptr& Cause() const { return _cause; }

private:
    std::string _text;
    std::exception_ptr _cause;
};

class Argument : public Error {
public:
    Argument(std::string_view parameter, std::string text);

    const std::string& Parameter() const { return _parameter; }

private:
    std::string _parameter;
};

/// Says "'session' is missing."
class ArgumentNull : public Argument {
public:
    explicit ArgumentNull(std::string_view parameter);
};

/// Says "'width' is out of range."
class ArgumentOutOfRange : public Argument {
public:
    explicit ArgumentOutOfRange(std::string_view parameter);
    ArgumentOutOfRange(std::string_view parameter, std::string text);
};

#define QUILLMERE_ERROR(Kind, Base, Text)                                                                              \
    class Kind : public Base {                                                                                         \
    public:                                                                                                            \
        explicit Kind(std::string text = Text, std::exception_ptr cause = {})                                          \
            : Base(std::move(text), std::move(cause))                                                                  \
        {                                                                                                              \
        }                                                                                                              \
    };

QUILLMERE_ERROR(IndexOutOfRange, Error, "The index is outside the list.")
QUILLMERE_ERROR(InvalidOperation, Error, "This can't be done now.")
QUILLMERE_ERROR(InvalidData, Error, "The data are damaged.")
QUILLMERE_ERROR(Serialization, Error, "The document doesn't fit.") // also a document that doesn't parse
QUILLMERE_ERROR(NotFound, Error, "Not found.")
QUILLMERE_ERROR(MissingKey, Error, "The key is missing.")
QUILLMERE_ERROR(DuplicateKey, Error, "The key is there already.")
QUILLMERE_ERROR(TypeMismatch, Error, "This has another type.")
QUILLMERE_ERROR(NotSupported, Error, "This is not supported.")
QUILLMERE_ERROR(NotImplemented, Error, "This is not implemented.")
QUILLMERE_ERROR(Format, Error, "This is not a number.")
QUILLMERE_ERROR(Overflow, Error, "The number is too large.")
QUILLMERE_ERROR(DivideByZero, Error, "Division by zero.")
QUILLMERE_ERROR(AccessDenied, Error, "Access is denied.")

#undef QUILLMERE_ERROR

class InputOutput : public Error {
public:
    explicit InputOutput(std::string text, int code = 0, std::exception_ptr cause = {});

    /// The system's error number, such as ENOSPC for a full disk. 0 when it isn't known.
    int Code() const { return _code; }

private:
    int _code;
};

class EndOfStream : public InputOutput {
public:
    explicit EndOfStream(std::string text = "The data end too early.", std::exception_ptr cause = {});
};

/// Throws AccessDenied or InputOutput in the system's words, with the path.
[[noreturn]] void ThrowSystemError(int code, std::string_view path);

/// Ends a flow that is no longer wanted. It is no std::exception, so code that handles errors doesn't catch it.
class Cancelled final {
public:
    const char* what() const noexcept { return "The operation was cancelled."; }
};

} // namespace Quillmere::Errors

namespace Quillmere {

using Errors::Error;

/// The sentence of any error. Empty for null.
std::string TextOf(const std::exception_ptr& error);

} // namespace Quillmere
