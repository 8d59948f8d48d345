using System.Text;

namespace QuenbyCore.Identifiable;

/// <summary>A saved component that has nothing to report about how it was set up.</summary>
public abstract class ErrorLessStateBehaviour : StateBehaviour
{
    public override StringBuilder? ErrorCheck(StringBuilder? builder) => null;
}
