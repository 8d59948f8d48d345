using QuenbyCore.State;

/// <summary>Saves and restores the audio source. Called by the component that owns the source.</summary>
public partial class ControlledAudioSource
{
    public void GetState(IWriter writer)
    {
        var index = GetClipIndex();
        writer.Write(Enabled);
        writer.WriteSByte(index);
        writer.WriteByte(ClipSequence.Index);
        if (index < 0) return;
        var isPlaying = IsPlaying;
        writer.Write(isPlaying);
        if (isPlaying) writer.Write(TimeSamples);
    }

    public void SetState(IReader reader)
    {
        var wasEnabled = reader.ReadBoolean();
        int index = reader.ReadSByte();
        int next = reader.ReadByte();

        // A save from another version may refer to clips that no longer exist.
        if (IsInRange(next)) ClipSequence.Index = next;
        var samples = index >= 0 && reader.ReadBoolean() ? reader.ReadInt32() : -1;

        // The clip that is playing now must not prevent the saved clip from playing.
        Stop();
        Enabled = wasEnabled;
        if (samples < 0 || !IsInRange(index)) return;
        Play(index);
        if (IsPlaying) SetTimeSamples(samples);
    }
}
