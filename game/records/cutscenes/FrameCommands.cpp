/*
 * Gives access to the arguments of any cut-scene command without code for each command. A table
 * built once maps a command's runtime type to its description and to a function that collects
 * pointers to its fields; Values, and through it ToText, go by that table. The file also compares
 * frames and converts the raw angles of rotated images.
 */
#include "game/records/cutscenes/FrameCommands.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/cutscenes/AnimationResource.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<std::shared_ptr<const FrameCommand>>();
template const TypeInfo& TypeOf<AnimationResource>();

namespace {

using Value = FrameCommand::Value;

/// Whether a field only names a thing for documents, and is no argument of the command.
bool IsName(std::string_view field)
{
    return field == "Id" || field == "TargetKey";
}

template <class Command>
std::vector<Value> ValuesOf(FrameCommand& command)
{
    using namespace boost::describe;
    std::vector<Value> values;
    boost::mp11::mp_for_each<describe_members<Command, mod_public | mod_inherited>>([&](auto member) {
        // A field whose pointer type Value can't hold is left out silently, so a command with a
        // new type of field needs Value extended too.
        if constexpr (std::is_constructible_v<Value, decltype(&(static_cast<Command&>(command).*member.pointer))>) {
            if (!IsName(member.name))
                values.push_back(&(static_cast<Command&>(command).*member.pointer));
        }
    });
    return values;
}

struct Kind {
    const TypeInfo& type;
    std::vector<Value> (*valuesOf)(FrameCommand&);
};

template <class... Commands>
std::map<std::type_index, Kind> KindsOf(Family<FrameCommand, Commands...>)
{
    return {{typeid(Commands), Kind{TypeOf<Commands>(), ValuesOf<Commands>}}...};
}

const Kind& KindOf(const FrameCommand& command)
{
    static const auto kinds = KindsOf(FrameCommands::All());
    // typeid looks at the object behind the reference, so the derived command is found. A command
    // missing from FrameCommands::All makes at() throw.
    return kinds.at(typeid(command));
}

} // namespace

bool Frame::operator==(const Frame& other) const
{
    // Commands holds shared pointers, whose own comparison would tell only whether the objects are
    // the same. Comparing the JSON compares their contents.
    return Tag == other.Tag && Key == other.Key && ToJson(Commands) == ToJson(other.Commands);
}

// The pointers lead into this command, so writing through them changes it, and they must not
// outlive it.
std::vector<Value> FrameCommand::Values()
{
    return KindOf(*this).valuesOf(*this);
}

std::vector<FrameCommand::ConstValue> FrameCommand::Values() const
{
    std::vector<ConstValue> values;
    // Casting const away does no harm, as collecting only takes addresses and each pointer is made
    // const again before it is handed out.
    for (const Value& value : const_cast<FrameCommand*>(this)->Values())
        std::visit([&](auto* field) { values.emplace_back(std::as_const(field)); }, value);
    return values;
}

std::string FrameCommand::ToText() const
{
    std::string text = fmt::format("{}(", KindOf(*this).type.name);
    std::string_view comma;
    for (const ConstValue& value : Values()) {
        // The first round adds nothing and leaves ", " for the later ones.
        text += std::exchange(comma, ", ");
        if (const auto* file = std::get_if<const std::string*>(&value))
            text += fmt::format("'{}'", **file);
        else
            std::visit([&](const auto* plain) { text += Quillmere::ToText(*plain); }, value);
    }
    const bool isTag = typeid(*this) == typeid(FrameCommands::TagFrame);
    return text + (isTag ? ") ;" : ");");
}

float FrameCommands::DrawImageRotated::DegreesFromRaw(std::uint16_t raw)
{
    // Raw angles run the other way: a quarter turn gives 270 degrees, and raw 0 gives 360, not 0.
    // The lowest RawShift bits are dropped.
    return static_cast<float>((UnitsPerTurn - (raw >> RawShift)) * 360) / UnitsPerTurn;
}

std::uint16_t FrameCommands::DrawImageRotated::RawFromDegrees(float degrees)
{
    constexpr float unitsPerDegree = UnitsPerTurn / 360.f;
    // The minus sign reverses the direction again, and Wrap brings the negative product into 16
    // bits.
    return Wrap<std::uint16_t>(-RoundEven(degrees * unitsPerDegree) * (1 << RawShift));
}

} // namespace Quillmere
