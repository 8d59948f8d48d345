using System.Text;
using QuenbyCore.State;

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
        }

        Volume = hasStartVolume ? startVolume : isFullOrSilent ? isAudible ? 1f : 0f : reader.ReadSingle();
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
