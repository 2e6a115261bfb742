/*
 * Holds one overload of Of for each action type, and the chain of calls in it is the binary
 * layout: the order gives the offsets, the method names give the widths. DialogActionFactory picks
 * the overload by the action's type and passes its FieldReader. Since reading and writing share
 * these chains, a changed width or order changes both directions.
 */
#pragma once

#include "game/records/dialogue/DialogActions.hpp"

namespace Quillmere {

/// The fields of each dialogue action in the order of the old files. Zeros fill up the rest.
///
/// `file` is the reader or the writer.
struct DialogActionFields {
    // No chain may use more than this. SetTimerAction fills it exactly: 1 + 1 + 2 + 4.
    static constexpr int Size = 8;

    // clang-format off
    static void Of(auto&, NullDialogAction&) {}
    static void Of(auto& file, SetTextVariableAction& a) { file.U16(a.Slot).U16(a.Source).U16(a.Aux); }
    // Object and actor are single bytes here, while RemoveItemAction has a whole word for the
    // object.
    static void Of(auto& file, GiveItemAction& a) { file.U8(a.ObjectId).U8(a.Actor).U16(a.Amount).U16(a.Cost); }
    static void Of(auto& file, RemoveItemAction& a) { file.U16(a.ObjectId).U16(a.Amount); }
    static void Of(auto& file, ChangeFaceAction& a) { file.U16(a.Actor1).U16(a.Actor2).U16(a.Actor3).U16(a.Actor4); }
    static void Of(auto& file, ResizeDialogAction& a) { file.Pixels(a.Left).Pixels(a.Top).Pixels(a.Width).Pixels(a.Height); }
    static void Of(auto& file, SubAction& a) { file.U16(a.SubActionType).U16(a.Field2).U16(a.Field4).U16(a.Field6); }
    // The minimum is read with its sign, so the word FFFF gives -1 there.
    static void Of(auto& file, ApplyConditionAction& a) { file.U16(a.Target).U16(a.Condition).I16(a.MinimumAmount).U16(a.MaximumAmount); }
    static void Of(auto& file, ChangeAttributeAction& a) { file.U8(a.Target).U8(a.Type).U16(a.Attribute).I16(a.MinimumAmount).U16(a.MaximumAmount); }
    static void Of(auto& file, GetPartyAttributeAction& a) { file.U16(a.Target).U16(a.Attribute); }
    static void Of(auto& file, PlaySoundAction& a) { file.U16(a.AudioId); }
    static void Of(auto& file, PlayAudioAction& a) { file.U16(a.AudioId).U16(a.Timing); }
    static void Of(auto& file, AdvanceTimeAction& a) { file.TwoSeconds(a.Seconds); }
    static void Of(auto&, DisposeActorFacesAction&) {}
    // The offset takes four bytes, which leaves room for two words.
    static void Of(auto& file, PushDialogEntryAction& a) { file.U32(a.Offset).U16(a.Field4).U16(a.Field6); }
    static void Of(auto& file, ChangePartyAction& a) { file.U16(a.PartySize).U16(a.Member1).U16(a.Member2).U16(a.Member3); }
    static void Of(auto& file, HealAction& a) { file.U16(a.Target).I16(a.Amount); }
    static void Of(auto& file, LearnSpellAction& a) { file.U16(a.Actor).U16(a.SpellId); }
    static void Of(auto& file, TeleportAction& a) { file.I16(a.DestinationId); }
    static void Of(auto& file, SetReturnValueAction& a) { file.I16(a.Value).U16(a.Field2).U16(a.Field4).U16(a.Field6); }
    // Type has to come before TimerKey, which looks at it to decide what the key means.
    static void Of(auto& file, SetTimerAction& a) { file.U8(a.Type).U8(a.Flag).TimerKey(a).U32(a.Time); }
    static void Of(auto& file, UseItemAction& a) { file.U16(a.ObjectId).U16(a.Amount); }
    // Covers all eight bytes, so nothing of an unknown action is lost. The action's number comes
    // from outside the payload.
    static void Of(auto& file, UnknownDialogAction& a) { file.U16(a.Field2).U16(a.Field4).U16(a.Field6).U16(a.Field8); }
    // clang-format on
};

} // namespace Quillmere
