/*
 * Turns a dialogue action's number and its eight bytes of payload into an action object. Build
 * cuts the payload out of the file's reader, looks the number up in a map of functions and lets
 * the one it finds decode the bytes. For most types that function is Read, which hands a
 * FieldReader to the layout in DialogActionFields; flag and global changes are decoded through
 * GlobalRef instead. A number without an entry becomes an UnknownDialogAction that keeps its raw
 * words.
 */
#include "game/resources/dialogue/DialogActionFactory.hpp"

#include "game/resources/CanonicalSpace.hpp"
#include "game/resources/dialogue/DialogActionFields.hpp"
#include "game/resources/state/GlobalRef.hpp"

namespace Quillmere {

namespace {

class FieldReader {
public:
    explicit FieldReader(BinaryReader& reader) : _reader(reader) {}

    template <class T>
    FieldReader& U8(T& field)
    {
        return Set(field, _reader.U8());
    }
    template <class T>
    FieldReader& U16(T& field)
    {
        return Set(field, _reader.U16());
    }
    FieldReader& I16(int& field) { return Set(field, _reader.I16()); }
    template <class T>
    FieldReader& U32(T& field)
    {
        return Set(field, _reader.U32());
    }
    // The file counts in steps of two seconds, so a stored 1800 gives 3600.
    FieldReader& TwoSeconds(std::uint32_t& seconds) { return Set(seconds, 2 * _reader.U32()); }
    FieldReader& Pixels(LayoutLength& length) { return Set(length, LayoutLength::Px(_reader.U16())); }

    /// The key is a flag for timers that set or clear one, and a plain number for all others.
    FieldReader& TimerKey(SetTimerAction& timer)
    {
        // Type must have been read before this call, because it decides where the key goes.
        const int key = _reader.U16();
        if (timer.Type != TimerType::SetFlag && timer.Type != TimerType::ClearFlag)
            return Set(timer.TimerTarget, key);
        auto effect = std::make_shared<SetFlagEffect>();
        effect->Flag = key;
        effect->Set = timer.Type == TimerType::SetFlag;
        return Set(timer.OnExpiry, std::move(effect));
    }

private:
    // The cast lets enum fields take raw numbers, without a check that such an enumerator exists.
    // Returning the reader is what allows the layouts to be written as chains.
    template <class T, class Value>
    FieldReader& Set(T& field, Value value)
    {
        field = static_cast<T>(value);
        return *this;
    }

    BinaryReader& _reader;
};

template <class Action>
std::shared_ptr<Action> Read(BinaryReader& payload)
{
    auto action = std::make_shared<Action>();
    FieldReader fields(payload);
    DialogActionFields::Of(fields, *action);
    return action;
}

// Must stay above ReadersOf, which would otherwise instantiate the general template for this type
// and leave out the conversion by CanonicalSpace.
template <>
std::shared_ptr<ResizeDialogAction> Read(BinaryReader& payload)
{
    auto action = std::make_shared<ResizeDialogAction>();
    FieldReader fields(payload);
    DialogActionFields::Of(fields, *action);
    CanonicalSpace::Apply(*action);
    return action;
}

DialogActionPtr ReadGlobalValue(BinaryReader& payload)
{
    // Locals fix the order of the reads, which function arguments would not.
    const int key = payload.U16();
    const int andMask = payload.U8();
    const int orMask = payload.U8();
    const int xorMask = payload.U8();
    // This byte isn't used, but has to be passed over to reach the last word.
    payload.U8();
    auto action = std::make_shared<GlobalEffectAction>();
    action->Effect = GlobalRef::DecodeEffect(key, andMask, orMask, xorMask, payload.U16());
    return action;
}

DialogActionPtr ReadTemporaryFlag(BinaryReader& payload)
{
    const int key = payload.I32();
    auto action = std::make_shared<GlobalEffectAction>();
    action->Effect = GlobalRef::DecodeTemporaryEffect(key, payload.U32());
    return action;
}

DialogActionPtr ReadUnknown(int actionType, BinaryReader& payload)
{
    auto action = Read<UnknownDialogAction>(payload);
    // The number isn't part of the payload, so it is added here to keep it with the raw words.
    action->Field0 = actionType;
    return action;
}

using Reader = DialogActionPtr (*)(BinaryReader& payload);

/// The functions that read each type of action, by its number.
template <class... Actions>
std::map<int, Reader> ReadersOf(Family<DialogActionBase, Actions...>)
{
    std::map<int, Reader> readers{
        {static_cast<int>(DialogActionType::SetGlobalValue), ReadGlobalValue},
        {static_cast<int>(DialogActionType::SetTemporaryFlag), ReadTemporaryFlag},
    };
    const auto add = [&]<class Action>(std::type_identity<Action>) {
        // Types without a Number get no entry here.
        if constexpr (requires { Action::Number; })
            readers[static_cast<int>(Action::Number)] = [](BinaryReader& payload) -> DialogActionPtr {
                return Read<Action>(payload);
            };
    };
    (add(std::type_identity<Actions>()), ...);
    return readers;
}

} // namespace

DialogActionPtr DialogActionFactory::Build(int actionType, BinaryReader& reader)
{
    static const auto readers = ReadersOf(FamilyOf<DialogActionBase>());

    // Takes the full eight bytes before decoding, so the outer reader ends up at the same place
    // even if a layout uses fewer, such as the four of RemoveItemAction.
    const Data bytes = reader.Bytes(DialogActionFields::Size);
    Stream stream = Stream::Over(bytes);
    BinaryReader payload(stream);
    const auto known = readers.find(actionType);
    return known == readers.end() ? ReadUnknown(actionType, payload) : known->second(payload);
}

} // namespace Quillmere
