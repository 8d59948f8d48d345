using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Content.W02;

/// <summary>
/// Workers in the shape of light bulbs. In the dark, only their eyes are visible; they come closer with every second beat, but do no harm.
/// When the great lamp is lit, they run to their workbenches.
/// </summary>
public sealed class NightShift : PingableStateBehaviour
{
    private const float SecondBeat = 1.6f, Stride = 1.1f, Nearest = 3f, Pace = 5f;

    public Transform[] workers = [];

    /// <summary>Position of each worker at his workbench.</summary>
    public Vector3[] benches = [];

    private Vector3[] from = [];
    private Vector3[] to = [];
    private Work work;
    private float since;

    private enum Work
    {
        Away = 0,
        Watching = 1,
        AtTheBench = 2,
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        (from, to) = (new Vector3[workers.Length], new Vector3[workers.Length]);
    }

    protected override void OnStart()
    {
        base.OnStart();
        Begin(work);
    }

    protected override void OnFrame()
    {
        if (work == Work.Away) return;
        since += Time.Delta;
        if (work == Work.Watching && since >= SecondBeat) Approach();
        for (var i = 0; i < workers.Length; i++)
        {
            var way = to[i] - from[i];
            var share = Math.Clamp(since / (work == Work.Watching ? 0.22f : 0.2f + way.Length / Pace), 0f, 1f);
            // The workers jump for joy at their workbenches.
            var hop = share < 1f ? MathF.Abs(MathF.Sin(since * 14f)) * 0.16f : work == Work.AtTheBench
                ? MathF.Max(0f, MathF.Sin(since * 7.85f + i)) * 0.22f : 0f;
            workers[i].Position = from[i] + way * share + Vector3.Up * hop;
        }
    }

    /// <summary>
    /// Accepts pings with a Boolean, which set whether the workers approach in the dark, and pings without a parameter, which send the
    /// workers to their workbenches for good.
    /// </summary>
    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (work == Work.AtTheBench) return;
        Begin(parameter.parameterType != PingParameterType.Bool ? Work.AtTheBench : parameter.boolParameter ? Work.Watching : Work.Away);
    }

    public override void SetState(IReader reader)
    {
        work = (Work)reader.ReadByte();
        Begin(work);
        // After a save has been loaded, the workers continue from their saved positions instead of appearing far away again.
        for (var i = 0; i < workers.Length && work != Work.Away && reader.HasMore(); i++) from[i] = to[i] = reader.ReadVector3();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteByte((int)work);
        if (work == Work.Away) return;
        foreach (var place in to) writer.Write(place);
    }

    private void Begin(Work next)
    {
        (work, since) = (next, 0f);
        for (var i = 0; i < workers.Length; i++)
        {
            from[i] = to[i] = next != Work.Away && !workers[i].Object.ActiveSelf ? Around(i, 11f) : to[i];
            if (next == Work.AtTheBench) to[i] = benches[i];
            workers[i].Object.SetActive(next != Work.Away);
        }
    }

    private void Approach()
    {
        since -= SecondBeat;
        for (var i = 0; i < workers.Length; i++)
        {
            var away = (to[i] - PlayerManager.Position) with { y = 0f };
            var distance = away.Length;
            from[i] = to[i];
            to[i] += away / MathF.Max(distance, 0.1f) * Math.Clamp(Nearest + i % 3 * 0.5f - distance, -Stride, Stride * 2f);
        }
    }

    /// <summary>Returns a position on a wide ring around the hero.</summary>
    private static Vector3 Around(int number, float radius) =>
        PlayerManager.Position with { y = 0f } + Quaternion.Euler(0f, number * 30f + 11f, 0f) * Vector3.Forward * (radius + number % 3);
}
