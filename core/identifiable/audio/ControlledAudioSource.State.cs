using System.Text;
using Engine;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

public partial class ControlledAudioSource
{
    private float startVolume;

    public override void SetState(IReader reader)
    {
        var flags = new BooleanReader(reader);
        var isPlaying = flags.Read();
        var hasStartVolume = flags.Read();
        var isFullOrSilent = flags.Read();
        var isAudible = flags.Read();
        var index = reader.ReadSByte();
        ClipSequence.SetState(reader);
        if (isPlaying && index >= 0)
        {
            Play(index);
            SetTimeSamples(reader.ReadInt32());
        }
        else
        {
            Stop();
            SetLastClip(index);
        }

        Volume = hasStartVolume ? startVolume : isFullOrSilent ? isAudible ? 1f : 0f : reader.ReadSingle();
    }

    /// <summary>Restores which clip was played last, because this determines the next clip in the sequence.</summary>
    private void SetLastClip(int index)
    {
        var isKnown = ClipSequence.IsInRange(index);
        if (index != GetClipIndex()) audioSource!.Clip = isKnown ? ClipSequence[index] : null;
        if (sequence == SequenceMode.StatelessRandom) return;
        ClipSequence.Index = isKnown
            ? Sequence<AudioClip>.GetNextIndex(sequence, index, ClipSequence.Count)
            : Sequence<AudioClip>.GetStartIndex(sequence, ClipSequence.Count, 0);
    }

    public override void GetState(IWriter writer)
    {
        var volume = Volume;
        var index = GetClipIndex();
        var isPlaying = IsPlaying;
        using (var flags = new BooleanWriter(writer))
        {
            flags.Write(isPlaying);
            flags.Write(volume == startVolume);
            flags.Write(volume is 0f or 1f);
            flags.Write(volume > 0f);
        }

        writer.WriteSByte(index);
        ClipSequence.GetState(writer);
        if (isPlaying && index >= 0) writer.Write(TimeSamples);
        if (volume != startVolume && volume is not (0f or 1f)) writer.Write(volume);
    }

    public override StringBuilder? ErrorCheck(StringBuilder? builder) => builder;
}
