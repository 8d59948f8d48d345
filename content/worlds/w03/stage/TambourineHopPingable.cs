using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>
/// Moves the tambourine to the next bar of the xylophone when pinged, or to the previous one if the hero hits it towards the left. If the
/// toad hovers there, it will slip.
/// </summary>
public sealed class TambourineHopPingable : StatelessPingable
{
    /// <summary>The hero hits towards the left if the horizontal part of his direction is below this value.</summary>
    private const float Left = -0.5f;

    /// <summary>Largest distance in metres between the middle of a bar and a toad that hovers above it.</summary>
    private const float Above = 0.5f;

    public StepMoverPingable hops = null!;

    /// <summary>Has an output for each move to the next bar. Its index is that of the bar on which the tambourine lies.</summary>
    public CycleRelayPingable lies = null!;

    public Creep toad = null!;

    /// <summary>
    /// Whether the tambourine can be moved. It can't once the toad is about to slip on it, or has started to drop beside it, until the toad
    /// is gone. A queued action means that the toad will hover in the next moment, and can't be told to slip yet.
    /// </summary>
    private bool CanMove => toad is { CurrentAction: null, State: CreepState.Hidden or CreepState.LoomingCrush or CreepState.Hiding };

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!CanMove) return;
        var bars = lies.targets.Length;
        var from = lies.Index;
        // There is nothing to the left of the first bar.
        var to = from > 0 && PlayerManager.Forward.x < Left ? from - 1 : (from + 1) % bars;
        lies.Index = (to + bars - 1) % bars;
        lies.AppearPinged(this, new PingParameter());
        hops.SetDestination(to, 0f);
        if (Vector3.Distance(W03L03.Bar(to + 1), toad.Position) < Above) toad.Slip();
    }
}
