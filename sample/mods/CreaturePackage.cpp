/*
 * Describes a fighter's pictures as a sheet that mods can bring: the list of pictures, the JSON
 * that places them and the PNG itself. TagsOf lays out the sheet, one row for each run and octant,
 * and ForEachFrame numbers its pictures from 0 across the rows. Creature, Sheet and Png each build
 * that list afresh from the creature's name, so their keys and places agree only as long as they
 * all go through these two functions.
 */
#include "sample/mods/CreaturePackage.hpp"

#include "engine/base/Text.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/resources/PngEncoder.hpp"
#include "sample/art/people/Creatures.hpp"

namespace Quillmere::Sample {

namespace {

/// A picture on the sheet, and in one of the old sets.
struct Frame {
    int row = 0;
    int column = 0;
    int set = 0;
    int number = 0;
    int duration = 0;
};

struct Tag {
    std::string name; // "swing_2": seen from its left
    AnimationRule rule;
    std::vector<Frame> frames;
};

std::vector<Tag> TagsOf(std::string_view creature)
{
    const CreatureAnimationRules rules = CreatureAnimationRules::CreateShipped();
    std::vector<Tag> tags;
    for (int set = 0; set < FighterSets; set++) {
        // Runs on through the octants and runs of a set and starts again at 0 with the next set.
        // If a run has two octants of 3 pictures, the second holds numbers 3 to 5.
        int next = 0; // picture of the set
        for (const ActionRun& run : RunsOf(creature, set)) {
            const AnimationRule& rule = rules.Animations.at(run.action);
            const int duration = rule.Duration.Ms.value_or(rule.Duration.Min.value_or(0));
            for (const int octant : run.octants) {
                // The rule is copied into the tag, because the table it comes from is gone once
                // the list is returned.
                Tag tag{.name = fmt::format("{}_{}", Lower(ToText(run.action)), octant), .rule = rule};
                // The tag joins the list only after this loop, so the list's size is still the row
                // of this tag.
                for (int i = 0; i < run.frames; i++)
                    tag.frames.push_back({static_cast<int>(tags.size()), i, set, next++, duration});
                tags.push_back(std::move(tag));
            }
        }
    }
    return tags;
}

template <class See>
void ForEachFrame(const std::vector<Tag>& tags, See see)
{
    int number = 0;
    for (const Tag& tag : tags)
        for (const Frame& frame : tag.frames)
            see(frame, number++);
}

/// Pixels between two pictures on the sheet.
constexpr int Gap = 2;
// Where a picture begins, or the size of the sheet if index is the number of pictures. With size
// 80, pictures begin at 2, 84 and 166, and three of them need 248 pixels, the last gap included.
int At(int index, int size)
{
    return Gap + index * (size + Gap);
}

Json Area(int x, int y, int width, int height)
{
    Json area = Json::Object();
    for (const auto& [name, number] : {std::pair{"x", x}, {"y", y}, {"w", width}, {"h", height}})
        area.Set(name, number);
    return area;
}

} // namespace

Json CreaturePackage::Creature() const
{
    Json creature = Json::Object();
    creature.Set("Scale", finer);
    creature.Set("Anchor",
                 Json::Array({static_cast<int>(FighterFeet.x) * finer, static_cast<int>(FighterFeet.y) * finer}));
    if (byReference) {
        Json& images = creature.Set("FromOriginal", Json::Object());
        ForEachFrame(TagsOf(name), [&](const Frame& frame, int number) {
            Json& image = images.Set(fmt::format("{} {}", name, number), Json::Object());
            image.Set("Image", fmt::format("{}{}#{}", name, frame.set, frame.number));
            // Shifts the trimmed picture so that its feet land on the anchor: feet at 40 in the
            // full picture and at 12 in the trimmed one give 28.
            const Vec2 edge = FighterFeet - DrawTrimmed(name, frame.set, frame.number).feet;
            image.Set("At", Json::Array({static_cast<int>(edge.x), static_cast<int>(edge.y)}));
        });
    }
    return creature;
}

Json CreaturePackage::Sheet() const
{
    const int width = FighterWidth * finer, height = FighterHeight * finer;
    Json frames = Json::Object();
    const std::vector<Tag> all = TagsOf(name);
    ForEachFrame(all, [&](const Frame& frame, int number) {
        Json& shown = frames.Set(fmt::format("{} {}", name, number), Json::Object());
        shown.Set("frame", Area(At(frame.column, width), At(frame.row, height), width, height));
        shown.Set("duration", frame.duration);
    });
    Json tags = Json::Array();
    // Tags give their first and last frame, both included, counted as in ForEachFrame. After a tag
    // of 4 frames, one of 3 goes from 4 to 6.
    int first = 0;
    for (const Tag& tag : all) {
        Json& named = tags.Items().emplace_back(Json::Object());
        named.Set("name", tag.name);
        named.Set("from", first);
        first += static_cast<int>(tag.frames.size());
        named.Set("to", first - 1);
        named.Set("direction", tag.rule.Direction == PlayDirection::PingPong ? "pingpong" : "forward");
        // A rule with a Min must have a Max as well. Without a First, the first time is the Min.
        if (const AnimationDuration& duration = tag.rule.Duration; duration.Min)
            named.Set("data", fmt::format(R"({{"random":[{},{}],"first":{}}})", *duration.Min, *duration.Max,
                                          duration.First.value_or(*duration.Min)));
    }
    Json sheet = Json::Object();
    sheet.Set("frames", std::move(frames));
    Json& meta = sheet.Set("meta", Json::Object());
    meta.Set("image", name + ".png");
    meta.Set("frameTags", std::move(tags));
    return sheet;
}

Data CreaturePackage::Png() const
{
    // Pictures in the widest row. RunsOf must not give a longer run, as this number fixes the
    // sheet's width.
    constexpr int longest = 4;
    const int width = FighterWidth * finer, height = FighterHeight * finer;
    const std::vector<Tag> tags = TagsOf(name);
    const Palette colors = MakeZonePalette({}, ZoneGround::Valley);
    IndexedImage sheet{.Width = At(longest, width),
                       .Height = At(static_cast<int>(tags.size()), height),
                       .Palette = {colors.begin(), colors.end()},
                       .Alpha = Data(1)};
    // Fills the sheet with index 0, which stays in the gaps and, for a creature by reference,
    // everywhere.
    sheet.Indices.resize(static_cast<std::size_t>(sheet.Width * sheet.Height));
    if (!byReference) {
        ForEachFrame(tags, [&](const Frame& frame, int) {
            Picture picture(width, height);
            DrawFighter(picture, name, frame.set, frame.number);
            for (int y = 0; y < height; y++)
                for (int x = 0; x < width; x++)
                    sheet.Indices[(At(frame.row, height) + y) * sheet.Width + At(frame.column, width) + x] =
                        std::byte{picture.At(x, y)};
        });
    }
    return PngEncoder::Indexed(sheet);
}

} // namespace Quillmere::Sample
