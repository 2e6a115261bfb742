/*
 * Turns creatures of the old game into packages: a PNG sheet, its JSON document and a
 * creature.json. JobsFor picks the creatures, RowsOf collects their pictures by animation and
 * side, LayOut puts these on a grid, and TakeOne writes the three parts in memory. Export saves
 * the packages in folders, while Take returns one. Jobs, rows and pictures hold plain pointers
 * into the Source, which therefore has to outlive them.
 */
#include "game/resources/creatures/CreatureExporter.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/PaletteResource.hpp"
#include "game/records/creatures/CreatureAnimationResolver.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/IndexedPng.hpp"
#include "game/resources/PngEncoder.hpp"
#include "game/resources/creatures/AsepriteDocument.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/resources/creatures/CreaturePackageReader.hpp"
#include "game/resources/creatures/OriginalPixels.hpp"

#include <charconv>

namespace Quillmere {

namespace {

constexpr int Gap = 2; // pixels around and between the pictures of a sheet

/// The old game's files that an export needs.
class Source {
public:
    explicit Source(const IResourceProvider& provider) : _provider(provider)
    {
        const auto models = provider.GetResource<ZoneTable>("COMBAT.TBL");
        // Models without a level of detail are left out, so RowsOf and PixelSize can call
        // Lods.front() on whatever ModelOf finds. If an index repeats, the later entry wins.
        for (ZoneTableEntry& entry : models->Entries) {
            if (!entry.Dat.Lods.empty())
                _models[entry.Index] = std::move(entry.Dat);
        }
        Bitmaps = std::move(*provider.GetResource<CreatureBitmaps>("BNAMES.DAT"));
        Palette = provider.GetResource<PaletteResource>("Z01.PAL")->Colors;
    }

    // Null for a creature without a usable model. JobsFor drops such creatures, so the later steps
    // use the result unchecked.
    const TableDatInfo* ModelOf(int creature) const
    {
        const auto found = _models.find(creature);
        return found == _models.end() ? nullptr : &found->second;
    }

    /// The pictures for a key such as "NEW0_CS1": with `ownColors` in colour set 1, else in the base colours.
    const ImageSet& Images(const std::string& key, bool ownColors)
    {
        const auto [base, colorSet] = CreatureColorSet::ParseVariantKey(key);
        const bool isRecolored = ownColors && colorSet >= 0;
        // Sets are loaded once. The recoloured "NEW0_CS1" is stored under its whole key and the
        // base colours under "NEW0", so the two don't mix. Upper case makes keys that differ in
        // case share an entry.
        const auto [place, isNew] = _sets.try_emplace(Upper(isRecolored ? key : base));
        if (isNew) {
            place->second = _provider.GetResource<ImageSet>(base + ".BMX");
            // Done just after loading, because a second pass would map the replaced pens again.
            if (isRecolored) {
                Stream table = _provider.GetResourceStream(fmt::format("CS{}.DAT", colorSet));
                CreatureColorSet::Apply(*place->second, CreatureColorSet::ReadLut(table));
            }
        }
        // Entries are neither replaced nor removed, so the reference holds as long as the Source
        // does.
        return *place->second;
    }

    const CreatureAnimationRules Rules = CreatureAnimationRules::CreateShipped();
    CreatureBitmaps Bitmaps;
    decltype(PaletteResource::Colors) Palette = {};

private:
    const IResourceProvider& _provider;
    std::map<int, TableDatInfo> _models;
    std::map<std::string, std::shared_ptr<ImageSet>> _sets;
};

// One package to make. With OwnColors the creature keeps the colour set of its key, otherwise it
// is drawn in the base colours.
struct Job {
    std::string Id; // the package's id
    const CreatureSprite* Creature;
    bool OwnColors = false;
};

// Two creatures with equal stems differ at most in their colour sets: "NEW0_CS1" and "NEW0_CS2"
// both give "NEW0".
std::vector<std::string> BaseStems(const CreatureSprite& creature)
{
    std::vector<std::string> stems;
    for (const std::string& key : creature.SpriteKeys)
        stems.push_back(CreatureColorSet::ParseVariantKey(key).first);
    return stems;
}

// The whole text has to be a number that fits an int. "12a", "-5" and an empty text give nothing,
// and JobsFor then takes them for the name of a set.
std::optional<int> NumberOf(std::string_view text)
{
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool isNumber = !text.empty() && text[0] != '-' && error == std::errc() && end == text.data() + text.size();
    return isNumber ? std::optional(number) : std::nullopt;
}

// A number selects one creature, and the package is called by that number. Other text selects a
// set by name, or each set for "all". `ownColors` takes effect for a number alone, since the
// packages of a set are shared by creatures in several colours.
std::vector<Job> JobsFor(const Source& source, std::string_view setOrNumber, bool ownColors)
{
    std::vector<const CreatureSprite*> candidates;
    for (const CreatureSprite& creature : source.Bitmaps.Creatures) {
        if (!creature.SpriteKeys.empty() && source.ModelOf(creature.CreatureId))
            candidates.push_back(&creature);
    }
    // Puts the lowest id first in each set, and that creature lends its pictures to the package
    // named after the set.
    std::ranges::stable_sort(candidates, {}, &CreatureSprite::CreatureId);

    if (const auto number = NumberOf(setOrNumber)) {
        const auto found = std::ranges::find(candidates, *number, &CreatureSprite::CreatureId);
        if (found == candidates.end())
            throw Errors::Argument("setOrNumber",
                                   fmt::format("Creature {} has no bitmaps or no COMBAT.TBL entry.", *number));
        return {{std::to_string(*number), *found, ownColors}};
    }

    std::vector<std::pair<std::string, std::vector<const CreatureSprite*>>> sets; // in the order of their first members
    for (const CreatureSprite* const creature : candidates) {
        // The first key alone decides the set a creature belongs to.
        const std::string name = CreatureExporter::SetOf(creature->SpriteKeys.front());
        auto set = std::ranges::find_if(sets, [&](const auto& one) { return SameIgnoringCase(one.first, name); });
        if (set == sets.end())
            set = sets.insert(sets.end(), {name, {}});
        set->second.push_back(creature);
    }
    std::vector<Job> jobs;
    for (const auto& [name, members] : sets) {
        if (!SameIgnoringCase(setOrNumber, "all") && !SameIgnoringCase(setOrNumber, name))
            continue;
        jobs.push_back({name, members.front()});
        for (const CreatureSprite* const other : members) { // those in other colours share the package
            // The first member equals itself and so gets no second job. Others with different
            // stems have different pictures and need packages of their own, named by their ids.
            if (BaseStems(*other) != BaseStems(*members.front()))
                jobs.push_back({std::to_string(other->CreatureId), other});
        }
    }
    if (jobs.empty())
        throw Errors::Argument("setOrNumber", fmt::format("No creature is drawn from a set '{}'.", setOrNumber));
    return jobs;
}

// One frame to be drawn, with what is needed to place it, scale it and name its origin.
struct Picture {
    const SpriteBMeshFace* Face;
    OriginalPixels Pixels;
    double Size = 0; // world units per old pixel
    std::string Key; // the key of its set
};

// One row of the sheet: an animation seen from one side, which becomes one tag.
struct TagRow {
    CreatureAnimationKind Kind{};
    std::string Tag;
    const AnimationRule* Rule;
    std::vector<Picture> Pictures;
};

double WorldPerOriginalPixel(const SpriteBMeshFace& face, const TableDatInfo& model, const BmImage& image)
{
    return face.WorldPerOriginalPixel(model.Extent, image.Width, image.Height);
}

/// The faces of an animation, without those whose picture is missing.
std::vector<const SpriteBMeshFace*> RunFaces(const MeshRecord& mesh, const CreatureAnimationResolver::OriginalRun& run,
                                             std::size_t images, std::string_view what)
{
    std::vector<const SpriteBMeshFace*> faces;
    // The run is cut off at the end of the mesh, so it may give fewer faces than run.Frames.
    const auto end = std::min(mesh.MeshFaces.size(), static_cast<std::size_t>(run.Start + run.Frames));
    for (auto i = static_cast<std::size_t>(run.Start); i < end; i++) {
        const MeshFaceRecord& record = *mesh.MeshFaces[i];
        const auto* const face = dynamic_cast<const SpriteBMeshFace*>(&record);
        if (!face)
            throw Errors::InvalidData(
                fmt::format("{}: face {} of the run is a {}, not a bitmap face.", what, i,
                            dynamic_cast<const SpriteAMeshFace*>(&record) ? "SpriteAMeshFace" : "PolygonMeshFace"));
        if (face->BitmapIndex < images)
            faces.push_back(face);
    }
    return faces;
}

// Collects the rows in the order of the rules and, within a rule, of the octants. An animation is
// skipped if the model has no mesh for its slot or the creature no key for it.
std::vector<TagRow> RowsOf(Source& source, const Job& job)
{
    const TableDatInfo& model = *source.ModelOf(job.Creature->CreatureId);
    std::vector<TagRow> rows;
    for (const auto& [kind, rule] : source.Rules.Animations) {
        const auto& meshes = model.Lods.front().Meshes;
        const auto mesh = std::ranges::find(meshes, rule.Slot, &MeshRecord::RuntimeFlagsIndex);
        const std::string key = job.Creature->KeyFor(rule.Slot, model);
        if (mesh == meshes.end() || key.empty())
            continue;
        const ImageSet& set = source.Images(key, job.OwnColors);
        std::optional<CreatureAnimationResolver::OriginalRun> last;
        for (int octant = 0; octant <= 4; octant++) {
            const auto run = CreatureAnimationResolver::RunAmong(kind, mesh->MeshFaces.size(), octant);
            // Compares this octant's run with the one before. Runs A, A, B, B, C for octants 0 to
            // 4 give the three rows _0, _2 and _4. `last` starts empty, so octant 0 is not skipped
            // here.
            if (std::exchange(last, run) == run)
                continue; // it isn't drawn from this side
            TagRow row{.Kind = kind, .Tag = fmt::format("{}_{}", Lower(ToText(kind)), octant), .Rule = &rule};
            for (const SpriteBMeshFace* const face :
                 RunFaces(*mesh, run, set.Images.size(), fmt::format("Creature {} {}", job.Id, row.Tag))) {
                const BmImage& image = set.Images[face->BitmapIndex];
                // The key names the colours in which the picture was loaded, as LayOut may write
                // it down as a reference.
                row.Pictures.push_back({face, OriginalPixels::Of(image), WorldPerOriginalPixel(*face, model, image),
                                        job.OwnColors ? key : CreatureColorSet::ParseVariantKey(key).first});
            }
            // Empty rows are dropped, so each tag covers at least one frame.
            if (!row.Pictures.empty())
                rows.push_back(std::move(row));
        }
    }
    // LayOut relies on this check, because the largest element of an empty range is undefined.
    if (rows.empty())
        throw Errors::InvalidData(
            fmt::format("Creature {} has no animation the rules know.", job.Creature->CreatureId));
    return rows;
}

/// The grid of the sheet. All cells have the same size, and the creature stands at the same place in each.
struct Cells {
    SheetPoint Anchor;
    SheetSize Size{1, 1};

    // Finds the largest extent on either side of the anchors. Widths 10 and 12 with anchors at 4
    // and 8 give Anchor.X = 8 and 6 pixels beyond it, so cells are 14 wide, though neither picture
    // is. The minimum of 1 keeps a cell from being empty.
    explicit Cells(const std::vector<TagRow>& rows)
    {
        SheetSize beyond;
        for (const TagRow& row : rows) {
            for (const Picture& picture : row.Pictures) {
                Anchor.X = std::max<int>(Anchor.X, picture.Face->AnchorX);
                Anchor.Y = std::max<int>(Anchor.Y, picture.Face->AnchorY);
                beyond.W = std::max(beyond.W, picture.Pixels.Width - picture.Face->AnchorX);
                beyond.H = std::max(beyond.H, picture.Pixels.Height - picture.Face->AnchorY);
            }
        }
        Size = {std::max(1, Anchor.X + beyond.W), std::max(1, Anchor.Y + beyond.H)};
    }

    // With cells 14 wide and a gap of 2, column 0 begins at 2 and column 1 at 18. Column 2 would
    // begin at 34, which is also the full width of a sheet of two columns, with its right margin.
    SheetRect At(std::size_t row, std::size_t column) const
    {
        return {Gap + static_cast<int>(column) * (Size.W + Gap), Gap + static_cast<int>(row) * (Size.H + Gap), Size.W,
                Size.H};
    }
    // Moves a picture so that its anchor falls on the cell's. With Anchor.X = 8, a picture
    // anchored at 4 starts at 4 and one anchored at 8 starts at 0. The result isn't negative,
    // since Anchor is the maximum.
    SheetPoint Place(const Picture& picture) const
    {
        return {Anchor.X - picture.Face->AnchorX, Anchor.Y - picture.Face->AnchorY};
    }
};

// Puts what a tag can't otherwise express into its data text. Min 200, Max 500 and First 100 give
// {"random":[200,500],"first":100}. A lone Min or Max adds nothing here, but LayOut can still use
// it as the frame's duration.
std::optional<std::string> TagData(const AnimationDuration& duration)
{
    std::string data;
    if (duration.Min && duration.Max)
        data += fmt::format("\"random\":[{},{}]", *duration.Min, *duration.Max);
    if (duration.First)
        data += fmt::format("{}\"first\":{}", data.empty() ? "" : ",", *duration.First);
    return data.empty() ? std::nullopt : std::optional("{" + data + "}");
}

/// The sheet's document, its pixels, and what creature.json says of its frames.
struct Sheet {
    AsepriteSheet Document;
    IndexedImage Image;
    Json FrameSizes = Json::Object();
    Json FromOriginal = Json::Object();
};

// Copies row by row without clipping, so the picture has to lie within `to`. Cells ensures this,
// as its size covers the widest reach to each side of the anchor.
void Draw(const OriginalPixels& pixels, IndexedImage& to, int left, int top)
{
    for (int y = 0; y < pixels.Height; y++) {
        const auto row = pixels.Pens.begin() + std::ptrdiff_t{y} * pixels.Width;
        std::copy_n(row, pixels.Width, to.Indices.begin() + std::ptrdiff_t{top + y} * to.Width + left);
    }
}

// Gives each row of pictures one line of the grid and one tag. By reference the sheet keeps its
// full size but stays blank, and FromOriginal tells which old picture belongs where in each cell.
Sheet LayOut(const Source& source, const std::string& id, const std::vector<TagRow>& rows, bool isByReference)
{
    const Cells cells(rows);
    // The longest row sets the width. Shorter rows leave blank cells at their end, which get no
    // frames.
    const std::size_t columns =
        std::ranges::max(rows, {}, [](const TagRow& row) { return row.Pictures.size(); }).Pictures.size();
    const SheetRect end = cells.At(rows.size(), columns); // where the next cell would begin

    Sheet sheet;
    // The indices start at zero, so gaps and blank cells have pen 0, which Painted makes
    // transparent.
    sheet.Image = {.Width = end.X,
                   .Height = end.Y,
                   .Indices = Data(static_cast<std::size_t>(end.X) * static_cast<std::size_t>(end.Y)),
                   .Palette = {source.Palette.begin(), source.Palette.end()},
                   .Alpha = Data(1)};
    AsepriteSheet& document = sheet.Document;
    document.Image = id + ".png";
    document.Size = {end.X, end.Y};
    AsepriteSlice anchor{.Name = "anchor"};
    for (std::size_t row = 0; row < rows.size(); row++) {
        const TagRow& shown = rows[row];
        const AnimationDuration& duration = shown.Rule->Duration;
        // Tags count frames over the whole sheet. If the first row has 3 pictures, its tag is 0..2
        // and the next one starts at 3.
        const auto first = static_cast<int>(document.Frames.size());
        document.Tags.push_back({.Name = shown.Tag,
                                 .From = first,
                                 .To = first + static_cast<int>(shown.Pictures.size()) - 1,
                                 .Direction = shown.Rule->Direction,
                                 .Data = TagData(duration)});
        for (std::size_t column = 0; column < shown.Pictures.size(); column++) {
            const Picture& picture = shown.Pictures[column];
            const auto number = static_cast<int>(document.Frames.size());
            // The running number makes the name unique. The same name is the key in FrameSizes,
            // FromOriginal and the document, so all three have to use it unchanged.
            const std::string name = fmt::format("{} {}", id, number);
            const SheetRect cell = cells.At(row, column), whole{0, 0, cell.W, cell.H};
            const SheetPoint at = cells.Place(picture);
            if (isByReference) {
                Json& original = sheet.FromOriginal.Set(name, Json::Object());
                original.Set("Image", fmt::format("{}#{}", picture.Key, picture.Face->BitmapIndex));
                original.Set("At", Json::Array({at.X, at.Y}));
            } else {
                Draw(picture.Pixels, sheet.Image, cell.X + at.X, cell.Y + at.Y);
            }
            sheet.FrameSizes.Set(name, picture.Size);
            // Each frame gets its own key, though the pivot is the same in all of them because
            // every cell has the creature at the same place.
            anchor.Keys.push_back({.Frame = number, .Bounds = whole, .Pivot = cells.Anchor});
            // Frames fill their cells and count as untrimmed. The duration is the first one
            // present of Ms, Min and Max, else 60 ms.
            document.Frames.push_back(
                {.Name = name,
                 .Frame = cell,
                 .SpriteSourceSize = whole,
                 .SourceSize = cells.Size,
                 .DurationMs = duration.Ms.value_or(duration.Min.value_or(duration.Max.value_or(60)))});
        }
    }
    document.Slices.push_back(std::move(anchor));
    return sheet;
}

Data Painted(const IndexedImage& image)
{
    Data rgba;
    rgba.reserve(image.Indices.size() * 4);
    for (const std::byte pen : image.Indices) {
        const Color& color = image.Palette[std::to_integer<std::size_t>(pen)];
        // Alpha comes from the pen and not from its colour: pen 0 is transparent, whatever the
        // palette holds there, and the others are opaque.
        for (const int part : {int{color.R}, int{color.G}, int{color.B}, pen == std::byte{0} ? 0 : 255})
            rgba.push_back(static_cast<std::byte>(part));
    }
    return PngEncoder::Rgba(image.Width, image.Height, rgba);
}

/// World units per old pixel: the median of all pictures of the creature.
double PixelSize(Source& source, const CreatureSprite& creature)
{
    const TableDatInfo& model = *source.ModelOf(creature.CreatureId);
    std::vector<double> sizes;
    // Goes through all meshes of the first level of detail, including those that no animation rule
    // uses.
    for (const MeshRecord& mesh : model.Lods.front().Meshes) {
        const std::string key = creature.KeyFor(mesh.RuntimeFlagsIndex, model);
        if (key.empty())
            continue;
        // Base colours will do, since a colour set changes pens and not the size of a picture.
        const ImageSet& set = source.Images(key, false);
        for (const auto& record : mesh.MeshFaces) {
            const auto* const face = dynamic_cast<const SpriteBMeshFace*>(record.get());
            if (face && face->BitmapIndex < set.Images.size())
                sizes.push_back(WorldPerOriginalPixel(*face, model, set.Images[face->BitmapIndex]));
        }
    }
    const auto middle = CreatureAnimationResolver::WorldPerSheetPixel({}, std::move(sizes));
    // The median is missing when no bitmap face had a picture.
    if (!middle)
        throw Errors::InvalidData(fmt::format("Creature {} has no frames to size it from.", creature.CreatureId));
    return *middle;
}

/// The animations that one can't see from the front, the side and behind.
Json Fallbacks(const CreatureAnimationRules& rules, const std::vector<TagRow>& rows)
{
    Json names = Json::Array();
    for (const auto& [kind, rule] : rules.Animations) {
        // Counts the rows of RowsOf, where equal neighbouring octants were merged. An animation
        // with the same run on all sides has one row and is listed, as is one that was skipped
        // altogether.
        if (std::ranges::count(rows, kind, &TagRow::Kind) < 3)
            names.Items().emplace_back(Lower(ToText(kind)));
    }
    return names;
}

// Builds the three parts of a package without touching the disk. The pixel format named in the
// sheet and the encoder of the PNG both follow `isPainted`, so they agree.
CreatureExporter::Package TakeOne(Source& source, const Job& job, CreatureExporter::Pixels pixels)
{
    const std::vector<TagRow> rows = RowsOf(source, job);
    Sheet sheet = LayOut(source, job.Id, rows, pixels == CreatureExporter::Pixels::ByReference);
    const bool isPainted = pixels == CreatureExporter::Pixels::Rgba;

    Json creature = Json::Object();
    creature.Set("Scale", 1);
    // One size for the whole creature, while FrameSizes holds that of each frame.
    creature.Set("PixelSize", PixelSize(source, *job.Creature));
    creature.Set("FrameSizes", std::move(sheet.FrameSizes));
    if (Json fallbacks = Fallbacks(source.Rules, rows); !fallbacks.Items().empty())
        creature.Set("Fallbacks", std::move(fallbacks));
    // LayOut fills this by reference alone, so packages with drawn pixels lack the member.
    if (!sheet.FromOriginal.Members().empty())
        creature.Set("FromOriginal", std::move(sheet.FromOriginal));
    return {.Id = job.Id,
            .Creature = creature.Write() + "\n",
            .Sheet = AsepriteWriter::Write(sheet.Document, isPainted ? "RGBA8888" : "I8"),
            .Png = isPainted ? Painted(sheet.Image) : PngEncoder::Indexed(sheet.Image)};
}

} // namespace

// Drops the colour set first, then the digits at the end: "NEW0_CS1" becomes "NEW0" and then
// "NEW". In the other order the digits of the colour set would go and its mark would stay.
std::string CreatureExporter::SetOf(std::string_view spriteKey)
{
    std::string name = CreatureColorSet::ParseVariantKey(spriteKey).first;
    while (!name.empty() && name.back() >= '0' && name.back() <= '9')
        name.pop_back();
    return name;
}

auto CreatureExporter::Export(const IResourceProvider& provider, std::string_view setOrNumber, const Path& outDir,
                              Pixels pixels) -> std::vector<Exported>
{
    Source source(provider);
    std::vector<Exported> folders;
    for (const Job& job : JobsFor(source, setOrNumber, pixels == Pixels::Rgba)) {
        // JoinInside gives nothing for an id that can't be a folder here, and the export stops.
        // Folders finished before that remain.
        const auto place = JoinInside(outDir / "Creatures", job.Id);
        if (!place)
            throw Errors::InvalidData(fmt::format("No folder can be called '{}'.", job.Id));
        // Whether the folder is new has to be found out before it is created below. Existing
        // folders are listed in the result too, but nothing in them is changed.
        const auto& [folder, isNew] = folders.emplace_back(*place, !std::filesystem::exists(*place));
        if (!isNew)
            continue;
        // Built before the folder is made, so a creature that can't be converted leaves no empty
        // folder to be taken for a finished one next time.
        const Package package = TakeOne(source, job, pixels);
        std::filesystem::create_directories(folder);
        WriteFile(folder / (job.Id + ".png"), package.Png);
        WriteFile(folder / (job.Id + ".json"), package.Sheet);
        WriteFile(folder / "creature.json", package.Creature);
    }
    return folders;
}

// Passes the number through JobsFor as text, which gives exactly one job or throws. A negative one
// is read as a set's name and matches none, since SetOf leaves no digits at the end of a name.
auto CreatureExporter::Take(const IResourceProvider& provider, int creature, Pixels pixels) -> Package
{
    Source source(provider);
    return TakeOne(source, JobsFor(source, std::to_string(creature), pixels == Pixels::Rgba).front(), pixels);
}

CreaturePackage CreatureExporter::Package::Read() const
{
    std::shared_ptr<const IndexedImage> indexed;
    // `indexed` stays null when the PNG has no palette form to read, as with painted pixels. The
    // PNG itself is handed over in both cases.
    if (auto image = IndexedPng::TryRead(Png))
        indexed = std::make_shared<IndexedImage>(std::move(*image));
    return CreaturePackageReader::Read(Id, Creature, Sheet, std::move(indexed), Png);
}

} // namespace Quillmere
