using QuenbyCore.State;

/// <summary>The state that whoever owns the source saves with its own.</summary>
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

        // A save from another day may know more clips than there are now.
        if (IsInRange(next)) ClipSequence.Index = next;
        var samples = index >= 0 && reader.ReadBoolean() ? reader.ReadInt32() : -1;

        // What is heard now has no say in what was heard then.
        Stop();
        Enabled = wasEnabled;
        if (samples < 0 || !IsInRange(index)) return;
        Play(index);
        if (IsPlaying) SetTimeSamples(samples);
    }
}
