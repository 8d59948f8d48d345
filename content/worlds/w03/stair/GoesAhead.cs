using System;
using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>
/// Moves an object to its next stop when pinged. While the hero is near, the object jerks towards that stop, to show that he should hit it.
/// The last stops form a closed loop, so that the hero can always use the object.
/// </summary>
public sealed class GoesAhead : StatelessPingable
{
    public StepMoverPingable mover = null!;

    /// <summary>The component that receives the hits. The object makes its jerky movements only while this component is active.</summary>
    public HitableStateBehaviour blows = null!;

    /// <summary>The visible part of the object.</summary>
    public Transform look = null!;
    public int firstOfRound;

    /// <summary>
    /// Duration in seconds of one cycle, in which the object jerks forward twice and then pauses: one bar of the level's waltz.
    /// </summary>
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
        // The object jerks twice and then pauses in each bar of the music.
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
