using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>
/// Goes on to its next stop when it is told to, and makes for it as soon as he comes near, though it doesn't get away by itself. Until it
/// has gone once it is eager from afar, so that nobody climbs past it. From the last stop it goes back to the first of its round: nobody is
/// left above without it.
/// </summary>
public sealed class GoesAhead : StatelessPingable
{
    public StepMoverPingable mover = null!;

    /// <summary>It is eager only while a blow would send it.</summary>
    public HitableStateBehaviour blows = null!;

    /// <summary>What one sees of it.</summary>
    public Transform look = null!;
    public int firstOfRound;

    /// <summary>Seconds from one start to the next: a bar of the waltz.</summary>
    private const float Pause = 1.5f;
    private const float Near = 4f, Far = 10f, Lean = 16f, Start = 0.45f;

    private bool hasGone;
    private float eager;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        hasGone = true;
        mover.SetDestination(Next(), 0f);
    }

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    protected override void OnFrame()
    {
        var isCalling = blows.IsActive && PlayerManager.PlayerExists
            && Vector3.Distance(PlayerManager.Position, Transform.Position) < (hasGone ? Near : Far);
        eager += ((isCalling ? 1f : 0f) - eager) * MathF.Min(1f, 6f * Time.Delta);
        // Two short starts, and a rest.
        var beat = Time.Now % Pause / Pause;
        var pull = beat < 0.6f ? eager * MathF.Abs(MathF.Sin(beat / 0.3f * MathF.PI)) : 0f;
        var way = mover.stateParent.GetChild(Next()).Position - Transform.Position;
        way = way == default ? default : way.Normalized * pull;
        look.LocalPosition = way * Start;
        look.LocalRotation = Quaternion.Euler(way.z * Lean, 0f, -way.x * Lean);
    }

    private int Next()
    {
        var (stops, here) = (mover.stateParent, 0);
        for (var i = 1; i < stops.ChildCount; i++)
            if (Vector3.Distance(stops.GetChild(i).Position, Transform.Position)
                < Vector3.Distance(stops.GetChild(here).Position, Transform.Position)) here = i;
        return here + 1 < stops.ChildCount ? here + 1 : firstOfRound;
    }
}
