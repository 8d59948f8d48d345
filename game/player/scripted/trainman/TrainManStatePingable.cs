using QuenbyCore.Identifiable;

/// <summary>Tells the wind-up man what to do.</summary>
public sealed class TrainManStatePingable : StatelessPingable
{
    public TrainManStateController.TrainManAction action;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        TrainManStateController.PerformAction(action);
}
