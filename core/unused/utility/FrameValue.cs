/*
 * Stores an absolute frame number, from which the distances to and from the current frame are
 * computed at each read. GetState and SetState form a pair: the first writes the signed distance,
 * the second adds it to the frame count at loading.
 */
using System;
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Utility;

/// <summary>A frame number. Save games contain its distance from the current frame.</summary>
[Serializable]
public struct FrameValue(int value) : IState
{
    [field: Serialized] public int Value { readonly get; set; } = value;
    public static int FrameCount => Time.FrameCount;

    public readonly int FramesUntil => Value - FrameCount;
    /// <summary>
    /// A frame in the past gives 0 instead of a negative distance.
    /// </summary>
    public readonly int ClampedFramesUntil => Math.Max(FramesUntil, 0);
    public readonly int FramesSince => FrameCount - Value;
    public readonly int ClampedFramesSince => Math.Max(FramesSince, 0);

    public void Set() => Value = FrameCount;

    /// <summary>
    /// Frame 150 saved at frame 100 is written as 50; loaded at frame 20, it becomes frame 70.
    /// </summary>
    public void SetState(IReader reader) => Value = reader.ReadInt32() + FrameCount;
    public readonly void GetState(IWriter writer) => writer.Write(FramesUntil);

    public static implicit operator int(FrameValue frame) => frame.Value;
    public static FrameValue operator +(FrameValue a, FrameValue b) => new(a.Value + b.Value);
    public static FrameValue operator -(FrameValue a, FrameValue b) => new(a.Value - b.Value);
    public static FrameValue operator +(FrameValue frame, int frames) => new(frame.Value + frames);
    public static FrameValue operator +(int frames, FrameValue frame) => new(frame.Value + frames);
    public static FrameValue operator -(FrameValue frame, int frames) => new(frame.Value - frames);
}
