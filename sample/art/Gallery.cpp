/*
 * Collects the drawings and picture sizes that other code registers, and turns them into finished
 * pictures. The constructors of SetAdded and DrawingAdded fill one registry, keyed by file name,
 * and DrawAll makes blank pictures from it and has several threads fill them. Registration must be
 * over before DrawAll starts, since its threads read the registry without a lock.
 */
#include "sample/art/Gallery.hpp"

#include "engine/base/Errors.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/screens/Letters.hpp"

#include <atomic>
#include <thread>

namespace Quillmere::Sample {

namespace {

struct Drawn {
    Drawing draw;
    std::string place;
};

// Numbers go on from run to run: six pictures of 3 x 3 and one of 56 x 45 have the numbers 0 to 5
// and 6.
struct File {
    std::vector<PictureRun> runs;
    std::map<int, Drawn> drawings;
    bool isScreen = false;
};

// The map is made at the first call, so it is ready for static objects in whatever order they are
// constructed.
std::map<std::string, File, std::less<>>& Files()
{
    static std::map<std::string, File, std::less<>> files;
    return files;
}

/// Stands in for a picture that isn't drawn yet.
void DrawPlainStone(Picture& to, int number)
{
    Stone(to, {0, 0, to.width, to.height}, Pens::Linen, 0.5, number);
    Bevel(to, {0, 0, to.width, to.height}, Pens::Linen);
    const std::string text = std::to_string(number);
    // The number is left out where it doesn't fit.
    if (to.height >= 8 && TextWidth(text) < to.width)
        WriteCentred(to, 0, to.width, (to.height - 7) / 2, text, Pens::Cream, Pens::Shadow);
}

DrawnFile Prepare(const std::string& name, const File& file)
{
    DrawnFile drawn{.name = name, .isScreen = file.isScreen};
    if (file.isScreen)
        drawn.pictures.push_back(name.starts_with("BOOK") ? Picture(640, 350) : Picture(320, 200));
    for (const auto& run : file.runs)
        for (int i = 0; i < run.count; i++)
            drawn.pictures.emplace_back(run.width, run.height);
    // The keys are sorted, so checking the highest is enough. The check waits until here because a
    // drawing may be registered before its set.
    if (!file.drawings.empty()) {
        const auto& [last, drawing] = *file.drawings.rbegin();
        if (last >= static_cast<int>(drawn.pictures.size()))
            throw Errors::IndexOutOfRange(fmt::format("{}: {} has no picture {}", drawing.place, name, last));
    }
    return drawn;
}

void Add(std::string_view place, Drawing draw, std::string_view name, int first, int last, bool isScreen)
{
    // The ending keeps a screen and a set of the same name apart, as with ENCAMP.
    File& file = Files()[std::string(name) + (isScreen ? ".SCX" : ".BMX")];
    file.isScreen = isScreen;
    for (int number = first; number <= last; number++) {
        // The path is cut to start at "sample/", which it must contain. An earlier drawing of the
        // same number stays, and the clash is reported with both places.
        const auto [there, isNew] =
            file.drawings.try_emplace(number, Drawn{draw, std::string(place.substr(place.find("sample/")))});
        if (!isNew)
            throw Errors::DuplicateKey(
                fmt::format("{}#{} is drawn in {} and in {}", name, number, there->second.place, place));
    }
}

} // namespace

std::vector<DrawnFile> DrawAll()
{
    // Holds an index into the files because their vector still grows while jobs are gathered.
    // Entries of the registry's map stay where they are, so a pointer will do there.
    struct Job {
        const File* file;
        std::size_t drawn;
        int number;
    };
    std::vector<DrawnFile> all;
    std::vector<Job> jobs;
    for (const auto& [name, file] : Files()) {
        all.push_back(Prepare(name, file));
        for (int number = 0; number < static_cast<int>(all.back().pictures.size()); number++) {
            jobs.push_back({&file, all.size() - 1, number});
            if (!file.drawings.contains(number))
                all.back().plain.push_back(number);
        }
    }

    // Pictures don't depend on each other, so several threads draw them.
    const Drawing plainStone = DrawPlainStone;
    std::atomic<std::size_t> next = 0;
    std::vector<std::exception_ptr> errors(jobs.size());
    const auto work = [&] {
        // Each index goes to one thread only, so pictures and errors can be written without a
        // lock.
        for (std::size_t i = 0; (i = next++) < jobs.size();) {
            const Job& job = jobs[i];
            const auto drawing = job.file->drawings.find(job.number);
            const Drawing& draw = drawing == job.file->drawings.end() ? plainStone : drawing->second.draw;
            try {
                draw(all[job.drawn].pictures[job.number], job.number);
            } catch (...) {
                // An exception that left a thread would end the program, so it is kept for the
                // caller.
                errors[i] = std::current_exception();
            }
        }
    };
    Letters("GAME"); // read before the threads need it
    {
        // The number of processors may be reported as 0, hence at least one worker. The threads
        // join at the end of this block, before errors and pictures are read.
        std::vector<std::jthread> workers(std::max(1u, std::thread::hardware_concurrency()));
        for (auto& worker : workers)
            worker = std::jthread(work);
    }
    // The first error in the order of the jobs is thrown, whichever thread was faster; later ones
    // are dropped.
    for (const auto& error : errors)
        if (error)
            std::rethrow_exception(error);
    return all;
}

// An unknown name gets an entry without runs, which DrawAll then lists as a file without pictures.
const std::vector<PictureRun>& RunsOf(std::string_view name)
{
    return Files()[std::string(name) + ".BMX"].runs;
}

SetAdded::SetAdded(std::string_view name, std::vector<PictureRun> runs)
{
    // Touches only the runs, so drawings registered earlier stay. A second set of the same name
    // replaces the first.
    Files()[std::string(name) + ".BMX"].runs = std::move(runs);
}

DrawingAdded::DrawingAdded(std::string_view place, Drawing draw, std::string_view name)
{
    // A screen has a single picture, number 0.
    Add(place, draw, name, 0, 0, true);
}

DrawingAdded::DrawingAdded(std::string_view place, Drawing draw, std::string_view name, int number)
    : DrawingAdded(place, draw, name, number, number)
{
}

DrawingAdded::DrawingAdded(std::string_view place, Drawing draw, std::string_view name, int first, int last)
{
    Add(place, draw, name, first, last, false);
}

} // namespace Quillmere::Sample
