/*
 * Tries to read every file of known type in a game copy and reports what fails, worst first, in a
 * few lines. Losses does the work in its constructor: Read tries a file, Add strips the message of
 * private parts and joins it with others of its kind, and WorstFirst sorts the groups. Describe
 * turns a group into a line, and Unreadable limits how many there are. Files lost as a whole carry
 * a size; parts left out of a file that was otherwise read don't, and the two are never joined.
 */
#include "engine/base/Errors.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/LeaveOut.hpp"
#include "tools/copy/CopySections.hpp"

#include <regex>
#include <set>

namespace Quillmere::Tools {

namespace {

using CopySections::Lines;

/// What went wrong alike in files of one kind.
struct Loss {
    // The words of the first loss in the group; later ones may differ in file name and numbers.
    std::string Why;
    std::set<std::string> Files;
    // Counts losses, not files, so it exceeds the size of Files when one file has several.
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
        // Appends a zero byte to a copy in memory; the file itself stays as it is.
        longer.emplace_back();
        Stream whole(std::move(longer));
        // The record is thrown away, as only the absence of an exception matters.
        type.Extract(id, whole);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

/// Takes out what isn't for others: where the copy lies, and its own words, which stand between quotation marks.
std::string ForOthers(std::string why, const Path& folder)
{
    // Greedy, and `[^]` matches line breaks too, so all from the first quotation mark to the last
    // goes: `bad "a" and "b" here` becomes `bad here`.
    static const std::regex ownWords(R"( "[^]*")");
    const std::string place = (folder / "").string();
    for (std::size_t at = why.find(place); at != why.npos; at = why.find(place))
        why.erase(at, place.size());
    return std::regex_replace(why, ownWords, "");
}

class Losses {
public:
    /// Reads all files.
    Losses(const Path& folder, const IResourceProvider& files) : _folder(folder)
    {
        using enum IResourceProvider::Kind;
        for (const auto& [name, place] : files.GetDictionary(General))
            Read(files, name, name, place.Size);
        for (const auto& [number, place] : files.GetDictionary(Audio))
            Read(files, number, "Sound " + number, place.Size);
        if (files.CanProvideResource(NewGame))
            Read(files, NewGame, NewGame, 0);
        // These come without a size, so they sort behind the files that are lost as a whole.
        for (const auto& [file, losses] : AllLeftOut()) {
            for (const std::string& loss : losses)
                Add(file, loss);
        }
    }

    std::vector<Loss> WorstFirst() const
    {
        std::vector<Loss> all;
        for (const auto& [key, loss] : _losses) {
            all.push_back(loss);
            const auto kind = _kinds.find(std::get<const RecordType*>(key));
            // A kind that Read never counted has no total to divide by and is taken as wholly
            // affected.
            all.back().Share = kind == _kinds.end() ? 1 : static_cast<double>(loss.Files.size()) / kind->second;
        }
        // Whole files come first, then the greater share of their kind, then the greater count: 3
        // of 4 files (0.75) stand before 10 of 100 (0.1).
        std::ranges::stable_sort(all, std::greater(), [](const Loss& loss) {
            return std::tuple(loss.Size.has_value(), loss.Share, loss.Count);
        });
        return all;
    }

private:
    static constexpr const char* NewGame = "STARTUP.GAM";

    void Add(const std::string& file, std::string why, std::optional<std::int64_t> size = {})
    {
        why = ForOthers(std::move(why), _folder);
        // "A1.DAT: row 12 is bad" and "A2.DAT: row 7 is bad" both shrink to ": row  is bad" and
        // share a group. The name has to go before the digits, or it would no longer be found.
        std::string essence = why; // without what differs between reasons that are alike
        if (const std::size_t at = essence.find(file); at != essence.npos)
            essence.erase(at, file.size());
        std::erase_if(essence, [](char letter) { return letter >= '0' && letter <= '9'; });
        Loss& loss = _losses[{ExtractorFactory::FindByFile(file), size.has_value(), essence}];
        // Count is 0 only for a group that the lookup has just created.
        if (loss.Count++ == 0) {
            loss.Why = why;
            loss.Size = size;
        }
        loss.Files.insert(file);
    }

    /// `size` counts when the file is torn; a loose one has another.
    void Read(const IResourceProvider& files, const std::string& id, const std::string& name, std::int64_t size)
    {
        const RecordType* const type = ExtractorFactory::FindByFile(id);
        if (!type)
            return;
        // Counted by the shown name rather than the id, because Add files its losses that way, and
        // the share divides one by the other.
        _kinds[ExtractorFactory::FindByFile(name)]++;
        try {
            // Stands inside the try: if the stream can't even be opened, the size passed in
            // remains for the report.
            size = files.GetResourceStream(id).Length();
            files.GetResource(type->Record, id);
        } catch (const std::exception& error) {
            // The second attempt is worth making only when the data ran out; another error
            // wouldn't go away with one more byte.
            const bool endsEarly = dynamic_cast<const Errors::EndOfStream*>(&error);
            const std::string_view more = endsEarly && LacksAByte(files, id, *type) ? " It lacks one byte." : "";
            return Add(name, fmt::format("{}{}", error.what(), more), size);
        }
        // Reached only if the record could be read, so this catches a saved game that was read
        // without its data.
        if (id == NewGame && !files.GetResource<SaveGame>(id)->Data)
            Add(name, "It is too short, so no game can begin.", size);
    }

    // Only a reference, so the path must outlive this object.
    const Path& _folder;
    std::map<const RecordType*, int> _kinds; // how many files there are of each
    std::map<std::tuple<const RecordType*, bool, std::string>, Loss> _losses;
};

std::string Describe(const Loss& loss)
{
    const std::string names = CopySections::ListNames({loss.Files.begin(), loss.Files.end()}, 8);
    // Five losses in two files add "(5 such)"; with one loss per file the names say enough.
    if (!loss.Size)
        return fmt::format("{} {}{}", names, loss.Why,
                           loss.Count > std::ssize(loss.Files) ? fmt::format(" ({} such)", loss.Count) : "");
    return fmt::format("{}: {} ({}{} bytes)", names, loss.Why, loss.Files.size() > 1 ? "the first of " : "",
                       *loss.Size);
}

} // namespace

Lines CopySections::Unreadable(const Path& folder, const IResourceProvider& files)
{
    constexpr std::size_t mostLines = 16;
    const std::vector<Loss> all = Losses(folder, files).WorstFirst();
    Lines lines;
    for (const Loss& loss : std::span(all).first(std::min(all.size(), mostLines)))
        lines.push_back(Describe(loss));
    // With 20 groups, 16 are described and the last line says "and 4 lines more".
    if (all.size() > mostLines)
        lines.push_back(fmt::format("and {} lines more", all.size() - mostLines));
    return lines;
}

} // namespace Quillmere::Tools
