using QuenbyCore.Identifiable;

/// <summary>Requests an action from the wind-up man when pinged.</summary>
public sealed class TrainManStatePingable : StatelessPingable
{
    public TrainManStateController.TrainManAction action;

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.None;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter) =>
        TrainManStateController.PerformAction(action);
}
