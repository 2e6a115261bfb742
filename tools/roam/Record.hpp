#pragma once

#include "engine/base/Stream.hpp"

#include <fstream>
#include <map>
#include <mutex>
#include <set>

namespace Quillmere::Roam {

/// Collects what a random player has done and reached, and what went wrong. Errors in the log count as faults.
class Record {
public:
    /// `file` always holds what was done in the present round, also after a crash.
    explicit Record(Path file);
    Record(const Record&) = delete;
    Record& operator=(const Record&) = delete;
    ~Record();

    void BeginRound(int seed);
    void Did(std::string_view deed);
    void Reached(const std::string& what);
    /// Notes a frame in which something happened, and how long the processor worked on it.
    void Took(const std::string& what, double milliseconds);
    /// Prints a fault with what was done before; each fault once.
    void Fault(const std::string& what);

    /// The log's errors since the last call.
    std::vector<std::string> TakeErrors();
    int Faults() const { return static_cast<int>(_faults.size()); }
    int Seed() const { return _seed; }
    bool hasEnough = false; // true stops noting deeds that only repeat themselves
    /// How often each thing was reached, and the longest frames.
    std::string Text() const;

private:
    const Path _path;
    std::ofstream _file;
    int _seed = 0;
    std::set<std::string> _faults;
    mutable std::mutex _lock; // other threads write to the log, too
    std::map<std::string, int> _reached;
    std::vector<std::string> _errors;
    struct Frames {
        int count = 0;
        double longest = 0;
        int round = 0; // the round with the longest frame
    };
    std::map<std::string, Frames> _frames;
};

} // namespace Quillmere::Roam
