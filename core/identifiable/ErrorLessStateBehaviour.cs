using System.Text;

namespace QuenbyCore.Identifiable;

/// <summary>A saved component without a configuration check.</summary>
public abstract class ErrorLessStateBehaviour : StateBehaviour
{
    public override StringBuilder? ErrorCheck(StringBuilder? builder) => null;
}
