namespace Engine;

/// <summary>The position and speed of a voice at an output frame, from which later positions can be calculated.</summary>
internal readonly record struct VoiceReport(long Frame, int Number, bool IsPlaying, double Position, double Step, int LoopFrames)
{
    public double PositionAt(long frame)
    {
        var position = Position + (frame - Frame) * Step;
        return LoopFrames > 0 && position >= LoopFrames ? position % LoopFrames : position;
    }
}
