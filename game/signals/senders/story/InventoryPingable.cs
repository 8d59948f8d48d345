using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Puts something into the hero's bag, or takes it out.</summary>
public sealed class InventoryPingable : PingableStateBehaviour
{
    public InventoryItemType giveItem = InventoryItemType.BATTERY_01;

    protected override bool Accepts(PingParameterType type) => type is PingParameterType.None or PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (!Accepts(parameter.parameterType)) LogWrongTypeError(parameter);
        else if (parameter.parameterType == PingParameterType.None) InventoryManager.Instance?.AddInventoryItem(giveItem, silent: false);
        else if (parameter.boolParameter) InventoryManager.Instance?.AddInventoryItem(giveItem, silent: true);
        else InventoryManager.Instance?.RemoveInventoryItem(giveItem);
    }

    // Levels have always had a block for it, with nothing inside.
    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
