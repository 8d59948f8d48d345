using Engine;
using QuenbyCore.Identifiable;

namespace Vimbrel.Content.W03;

/// <summary>
/// Moves the tambourine to the next bar of the xylophone when pinged, or to the previous one if the hero hits it towards the left.
/// </summary>
public sealed class TambourineHopPingable : StatelessPingable
{
    /// <summary>The hero hits towards the left if the horizontal part of his direction is below this value.</summary>
    private const float Left = -0.5f;

    public StepMoverPingable hops = null!;

    /// <summary>Has an output for each move to the next bar. Its index is that of the bar on which the tambourine lies.</summary>
    public CycleRelayPingable lies = null!;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        var bars = lies.targets.Length;
        var from = lies.Index;
        // There is nothing to the left of the first bar.
        var to = from > 0 && PlayerManager.Forward.x < Left ? from - 1 : (from + 1) % bars;
        lies.Index = (to + bars - 1) % bars;
        lies.AppearPinged(this, new PingParameter());
        hops.SetDestination(to, 0f);
    }
}
