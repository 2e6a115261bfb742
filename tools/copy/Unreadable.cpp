#include "engine/base/Errors.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "tools/copy/CopySections.hpp"

#include <set>

namespace Quillmere::Tools {

namespace {

using CopySections::Lines;

/// What went wrong alike in files of one kind.
struct Loss {
    std::string Why;
    std::set<std::string> Files;
    int Count = 0;
    bool IsWholeFile = false;
    double Share = 0; // of all files of this kind
};

class Losses {
public:
    /// Reads all files.
    explicit Losses(const IResourceProvider& files)
    {
        auto names = files.GetDictionary();
        names.emplace("STARTUP.GAM", ArchiveLocation());
        for (const auto& [name, place] : names)
            _kinds[ExtractorFactory::FindByFile(name)]++;
        for (const auto& [name, place] : names) {
            const RecordType* const type = ExtractorFactory::FindByFile(name);
            try {
                if (type)
                    files.GetResource(type->Record, name);
            } catch (const std::exception& error) {
                Add(name, error.what(), true);
            }
        }
    }

    void Add(const std::string& file, const std::string& why, bool isWholeFile)
    {
        const RecordType* const type = ExtractorFactory::FindByFile(file);
        std::string essence = why; // without what differs between reasons that are alike
        if (const std::size_t at = essence.find(file); at != essence.npos)
            essence.erase(at, file.size());
        std::erase_if(essence, [](char letter) { return letter >= '0' && letter <= '9'; });
        Loss& loss = _losses[{type, isWholeFile, essence}];
        if (loss.Count++ == 0)
            loss.Why = why;
        loss.Files.insert(file);
        loss.IsWholeFile = isWholeFile;
        loss.Share = static_cast<double>(loss.Files.size()) / std::max(_kinds[type], 1);
    }

    std::vector<Loss> WorstFirst() const
    {
        std::vector<Loss> all;
        for (const auto& [key, loss] : _losses)
            all.push_back(loss);
        std::ranges::stable_sort(all, std::greater(),
                                 [](const Loss& loss) { return std::tuple(loss.IsWholeFile, loss.Share, loss.Count); });
        return all;
    }

private:
    std::map<const RecordType*, int> _kinds; // how many files there are of each
    std::map<std::tuple<const RecordType*, bool, std::string>, Loss> _losses;
};

} // namespace

Lines CopySections::Unreadable(const IResourceProvider& files, const Lines& leftOut)
{
    constexpr std::string_view between = " goes without ";
    Losses losses(files);
    for (const std::string& line : leftOut) {
        const std::size_t end = line.find(between);
        losses.Add(line.substr(0, end), line.substr(end + 1), false);
    }
    constexpr std::size_t mostLines = 16;
    Lines lines;
    const std::vector<Loss> all = losses.WorstFirst();
    for (const Loss& loss : std::span(all).first(std::min(all.size(), mostLines))) {
        const std::string names = ListNames({loss.Files.begin(), loss.Files.end()}, 8);
        lines.push_back(fmt::format("{}{} {}", names, loss.IsWholeFile ? ":" : "", loss.Why));
        if (loss.Count > std::ssize(loss.Files))
            lines.back() += fmt::format(" ({} such)", loss.Count);
    }
    if (all.size() > mostLines)
        lines.push_back(fmt::format("and {} lines more", all.size() - mostLines));
    return lines;
}

} // namespace Quillmere::Tools
