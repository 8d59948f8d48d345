using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Tests.Kit;

/// <summary>An item that is either in the level or in the hero's inventory, never in both or in neither.</summary>
public sealed class Treasure : StateBehaviour
{
    public Variable placeInBag;

    public bool IsTaken { get; private set; }
    public bool IsInBag => VariableManager.Get(placeInBag) != 0;

    public void Take()
    {
        IsTaken = true;
        VariableManager.Set(placeInBag, 1);
    }

    public override void SetState(IReader reader) => IsTaken = reader.ReadBoolean();
    public override void GetState(IWriter writer) => writer.Write(IsTaken);
    public override System.Text.StringBuilder? ErrorCheck(System.Text.StringBuilder? builder) => builder;
}
