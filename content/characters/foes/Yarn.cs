using Engine;

namespace Vimbrel.Content;

/// <summary>Draws the thread from a thrown ball of wool to the hand that threw it, to show where the ball can be sent back to.</summary>
internal sealed class Yarn : Component
{
    public static readonly Color Orange = new(1f, 0.56f, 0.16f);

    public GenericBombProjectile ball = null!;
    public LineRenderer line = null!;

    public static void Tie(GenericBombProjectile ball)
    {
        var yarn = ball.Object.Add<Yarn>();
        yarn.ball = ball;
        yarn.line = ball.cachedMeshRenderer!.Object.Add<LineRenderer>();
        yarn.line.StartWidth = 0.05f;
        yarn.line.EndWidth = 0.05f;
        yarn.line.StartColor = Orange;
        yarn.line.EndColor = Orange;
        yarn.line.PointCount = 3;
    }

    protected override void OnAfterFrame()
    {
        line.Enabled = ball.cachedMeshRenderer!.Enabled;
        if (!line.Enabled || ball.Sender is not { } hand) return;
        Vector3 from = hand.Transform.Position, to = ball.cachedMeshRenderer.Transform.Position;
        line.SetPoint(0, from);
        line.SetPoint(1, (from + to) * 0.5f + Vector3.Down * 0.5f);
        line.SetPoint(2, to);
    }
}
