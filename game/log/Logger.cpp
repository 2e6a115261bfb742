/*
 * Renders the message and passes it on through Log::Write, named in full because Logger's own
 * Write hides it.
 */
#include "game/log/Logger.hpp"

#include "game/log/MessageTemplate.hpp"

namespace Quillmere {

void Logger::WriteLine(LogLevel level, const std::exception_ptr& error, std::string_view message,
                       std::span<const LogValue> values) const
{
    Log::Write(level, MessageTemplate::Render(message, values), error);
}

} // namespace Quillmere
