#include "engine/base/Errors.hpp"
#include "game/records/saves/SaveGame.hpp"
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
    std::optional<std::int64_t> Size; // of the first file, when it is lost as a whole
    double Share = 0;                 // of all files of this kind
};

/// Whether a file can be read when a byte more stands at its end. Old programs didn't always write the last one.
bool LacksAByte(const IResourceProvider& files, const std::string& id, const RecordType& type)
{
    try {
        Stream file = files.GetResourceStream(id);
        Data longer(static_cast<std::size_t>(file.Length()));
        file.ReadExactly(longer);
        longer.emplace_back();
        Stream whole(std::move(longer));
        type.Extract(id, whole);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

class Losses {
public:
    /// Reads all files.
    explicit Losses(const IResourceProvider& files)
    {
        using enum IResourceProvider::Kind;
        for (const auto& [name, place] : files.GetDictionary(General))
            Read(files, name, name, place.Size);
        for (const auto& [number, place] : files.GetDictionary(Audio))
            Read(files, number, "Sound " + number, place.Size);
        if (files.CanProvideResource(NewGame))
            Read(files, NewGame, NewGame, 0);
    }

    void Add(const std::string& file, const std::string& why, std::optional<std::int64_t> size = {})
    {
        std::string essence = why; // without what differs between reasons that are alike
        if (const std::size_t at = essence.find(file); at != essence.npos)
            essence.erase(at, file.size());
        std::erase_if(essence, [](char letter) { return letter >= '0' && letter <= '9'; });
        Loss& loss = _losses[{ExtractorFactory::FindByFile(file), size.has_value(), essence}];
        if (loss.Count++ == 0) {
            loss.Why = why;
            loss.Size = size;
        }
        loss.Files.insert(file);
    }

    std::vector<Loss> WorstFirst() const
    {
        std::vector<Loss> all;
        for (const auto& [key, loss] : _losses) {
            all.push_back(loss);
            const auto kind = _kinds.find(std::get<const RecordType*>(key));
            all.back().Share = kind == _kinds.end() ? 1 : static_cast<double>(loss.Files.size()) / kind->second;
        }
        std::ranges::stable_sort(all, std::greater(), [](const Loss& loss) {
            return std::tuple(loss.Size.has_value(), loss.Share, loss.Count);
        });
        return all;
    }

private:
    static constexpr const char* NewGame = "STARTUP.GAM";

    /// `size` counts when the file is torn; a loose one has another.
    void Read(const IResourceProvider& files, const std::string& id, const std::string& name, std::int64_t size)
    {
        const RecordType* const type = ExtractorFactory::FindByFile(id);
        if (!type)
            return;
        _kinds[ExtractorFactory::FindByFile(name)]++;
        try {
            size = files.GetResourceStream(id).Length();
            files.GetResource(type->Record, id);
        } catch (const std::exception& error) {
            const bool endsEarly = dynamic_cast<const Errors::EndOfStream*>(&error);
            const std::string_view more = endsEarly && LacksAByte(files, id, *type) ? " It lacks one byte." : "";
            return Add(name, fmt::format("{}{}", error.what(), more), size);
        }
        if (id == NewGame && !files.GetResource<SaveGame>(id)->Data)
            Add(name, "It is too short, so no game can begin.", size);
    }

    std::map<const RecordType*, int> _kinds; // how many files there are of each
    std::map<std::tuple<const RecordType*, bool, std::string>, Loss> _losses;
};

std::string Describe(const Loss& loss)
{
    const std::string names = CopySections::ListNames({loss.Files.begin(), loss.Files.end()}, 8);
    if (!loss.Size)
        return fmt::format("{} {}{}", names, loss.Why,
                           loss.Count > std::ssize(loss.Files) ? fmt::format(" ({} such)", loss.Count) : "");
    return fmt::format("{}: {} ({}{} bytes)", names, loss.Why, loss.Files.size() > 1 ? "the first of " : "",
                       *loss.Size);
}

} // namespace

Lines CopySections::Unreadable(const IResourceProvider& files, const Lines& leftOut)
{
    constexpr std::string_view between = " goes without ";
    Losses losses(files);
    for (const std::string& line : leftOut) {
        const std::size_t end = line.find(between);
        losses.Add(line.substr(0, end), line.substr(end + 1));
    }
    constexpr std::size_t mostLines = 16;
    const std::vector<Loss> all = losses.WorstFirst();
    Lines lines;
    for (const Loss& loss : std::span(all).first(std::min(all.size(), mostLines)))
        lines.push_back(Describe(loss));
    if (all.size() > mostLines)
        lines.push_back(fmt::format("and {} lines more", all.size() - mostLines));
    return lines;
}

} // namespace Quillmere::Tools
