using QuenbyCore.Identifiable;

/// <summary>Replaces the audio mood that applies while the item wheel is open in combat.</summary>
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
