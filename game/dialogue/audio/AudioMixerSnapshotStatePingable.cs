/*
 * Translates a Bool ping into a call to the audio manager: true adds the AudioMixerSnapshotState
 * found on this object at creation, false removes it. SetState and GetState are empty because the
 * request isn't saved.
 */
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Requests a mood (a setting of the audio mixer) or withdraws the request when pinged.</summary>
public sealed class AudioMixerSnapshotStatePingable : PingableStateBehaviour
{
    private AudioMixerSnapshotState? state;

    public AudioMixerSnapshotState? State => state.OrNull();
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveState;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        // The type is checked first, so a ping of another type is logged and never taken for a
        // withdrawal.
        if (parameter.parameterType != PingParameterType.Bool) LogWrongTypeError(parameter);
        else if (parameter.boolParameter) DeprecatedAudioManager.Instance?.AddAudioMixerSnapshotState(State);
        else DeprecatedAudioManager.Instance?.RemoveAudioMixerSnapshotState(State);
    }

    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }

    protected override void OnCreated() => state = Get<AudioMixerSnapshotState>();
}
