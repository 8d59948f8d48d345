using QuenbyCore.Identifiable;

/// <summary>Gives the item wheel another mood while it is open in a fight.</summary>
public sealed class PlayerInventoryActionSnapshotOverridePingable : StatelessPingable
{
    public AudioMixerSnapshotState snapshot = null!;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        var isSet = parameter.parameterType == PingParameterType.Bool && parameter.boolParameter;
        if (PlayerManager.Inventory is { } inventory) inventory.InventoryActionSnapshotStateOverrride = isSet ? snapshot : null;
    }
}
