#pragma once

#include <string>
#include <vector>

namespace Quillmere {

/// Collects what is logged while it lives, in place of printing it: "Warning Core.Saves: Slot 3 is empty".
class LogLines {
public:
    LogLines();
    LogLines(const LogLines&) = delete;
    LogLines& operator=(const LogLines&) = delete;
    ~LogLines();

    const std::vector<std::string>& All() const { return _lines; }
    /// All lines as one text, for a single comparison.
    std::string Text() const;

private:
    std::vector<std::string> _lines;
};

} // namespace Quillmere
