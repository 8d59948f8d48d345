using System;
using Engine;
using QuenbyCore.Identifiable;

/// <summary>Changes the companion's distance to the hero and its speed, or makes it stop.</summary>
public sealed class CompanionNavigationSettingsPingable : StatelessPingable
{
    public Data newValues = new() { playerDistance = 1.2f, moveSpeed = 10f, brakeDistance = 5f };

    private CompanionNavigation? companion;
    private Data originalValues;

    [Serializable]
    public struct Data
    {
        public float playerDistance;
        public float moveSpeed;
        public float brakeDistance;
    }

    public void SetCompanion(Data data)
    {
        if (companion.OrNull() is { } found)
            (found.playerDistance, found.moveSpeed, found.brakeDistance) = (data.playerDistance, data.moveSpeed, data.brakeDistance);
    }

    public void FreezeCompanion(bool canMove) => companion.OrNull()?.CanMove = canMove;

    protected override void OnStart()
    {
        base.OnStart();
        companion = CompanionManager.Navigation;
        if (companion is { } found)
            originalValues = new()
            {
                playerDistance = found.playerDistance, moveSpeed = found.moveSpeed, brakeDistance = found.brakeDistance
            };
    }

    protected override bool Accepts(PingParameterType type) =>
        type is PingParameterType.None or PingParameterType.Bool or PingParameterType.Reset;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) FreezeCompanion(parameter.boolParameter);
        else SetCompanion(parameter.parameterType == PingParameterType.Reset ? originalValues : newValues);
    }
}
