using QuenbyCore.Identifiable;
using QuenbyCore.State;

namespace Vimbrel.Tests.Kit;

/// <summary>Lies in a level until it is taken, and from then on in the hero's bag: never in both, and never in neither.</summary>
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
