namespace Engine;

/// <summary>A callback that is queued until the animator has finished its update.</summary>
internal readonly record struct AnimatorCall(AnimatorCallKind Kind, AnimatorBehaviour? Behaviour, PlayingState State, int Layer,
    ClipEvent? Event = null);

internal enum AnimatorCallKind
{
    StateEnter,
    StateUpdate,
    StateExit,
    MachineEnter,
    MachineExit,
    ClipEvent,
}
