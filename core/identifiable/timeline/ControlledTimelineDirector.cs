/*
 * Forwards playback calls and settings to a Director and stores its wrap mode, time and update
 * mode as three consecutive values. All three are written whether or not they have changed, so the
 * data needs no flags, but GetState and SetState must keep the same order. The timeline asset
 * isn't part of the state.
 */
using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Plays a timeline and saves its position and settings, but not whether it is playing.</summary>
public sealed class ControlledTimelineDirector : StateBehaviour, IControlledTimelineDirector, IController
{
    /// <summary>
    /// The playback methods, the forwarded properties and the state methods need this to be set;
    /// ControlledObject and ErrorCheck accept null.
    /// </summary>
    public Director? director;

    [InvokableVariable(VariableAccess.Read, "Duration", "The duration of the referenced playable")]
    public double Duration => director!.Duration;

    [InvokableVariable(VariableAccess.ReadWrite, "Extrapolationmode",
        "Determines what the playable does when it reaches the end of the timeline")]
    public DirectorWrap WrapMode
    {
        get => director!.WrapMode;
        set => director!.WrapMode = value;
    }

    public Timeline? Asset
    {
        get => director!.Asset;
        set => director!.Asset = value;
    }

    [InvokableVariable(VariableAccess.Read, "State", "The current state (Playing, paused, etc.) of the playable")]
    public DirectorState State => director!.State;

    [InvokableVariable(VariableAccess.ReadWrite, "Time", "The current time of the playable")]
    public double Time
    {
        get => director!.Time;
        set => director!.Time = value;
    }

    [InvokableVariable(VariableAccess.ReadWrite, "UpdateMode", "The current update mode (Scaled time, unscaled time, etc.)")]
    public DirectorClock UpdateMethod
    {
        get => director!.UpdateMode;
        set => director!.UpdateMode = value;
    }

    public object? ControlledObject
    {
        get => director.OrNull();
        // The result is dropped here; call SetControlledObject to learn whether the object was
        // accepted.
        set => SetControlledObject(value);
    }

    public bool SetControlledObject(object? controlledObject) => ControlledField.TrySet(ref director, controlledObject);

    [InvokableMethod("Play")]
    public void Play() => director!.Play();

    [InvokableMethod("Pause")]
    public void Pause() => director!.Pause();

    [InvokableMethod("Resume")]
    public void Resume() => director!.Resume();

    [InvokableMethod("Stop")]
    public void Stop() => director!.Stop();

    public override void SetState(IReader reader)
    {
        WrapMode = (DirectorWrap)reader.ReadByte();
        // The time applies to whatever asset the director has when the state is loaded, because
        // the save doesn't name one.
        Time = reader.ReadDouble();
        UpdateMethod = (DirectorClock)reader.ReadByte();
    }

    public override void GetState(IWriter writer)
    {
        // Both enums are stored as one byte, so their values must stay within 0 to 255.
        writer.Write((byte)WrapMode);
        writer.Write(Time);
        writer.Write((byte)UpdateMethod);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        builder = builder.AddToBuilderNotNull(director);
        // The asset can only be reached through an existing director, so a missing director is
        // reported alone.
        return director.Exists() ? builder.AddToBuilderNotNull(director.Asset) : builder;
    }

    protected override void OnReset() => director = Get<Director>();
}
