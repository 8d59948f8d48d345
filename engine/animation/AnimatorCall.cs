namespace Engine;

/// <summary>One report of an evaluation, kept until the evaluation is finished.</summary>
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
