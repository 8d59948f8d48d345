using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>Adds or removes an item in the hero's inventory.</summary>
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

    // There is nothing to save, but the saves of levels have always contained an empty record for this component.
    public override void SetState(IReader reader)
    {
    }

    public override void GetState(IWriter writer)
    {
    }
}
