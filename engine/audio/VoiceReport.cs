namespace Engine;

/// <summary>Where a voice stood at a frame of the output, and how it went on from there.</summary>
internal readonly record struct VoiceReport(long Frame, int Number, bool IsPlaying, double Position, double Step, int LoopFrames)
{
    public double PositionAt(long frame)
    {
        var position = Position + (frame - Frame) * Step;
        return LoopFrames > 0 && position >= LoopFrames ? position % LoopFrames : position;
    }
}
