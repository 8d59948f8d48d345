using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>A component with an identifier that is unique in its scene and stays the same from build to build.</summary>
public abstract class IdentifiableBehaviour : Component, IIdentifiable, IErrorCheck
{
    [Serialized] private short identifier;

    public virtual short Identifier
    {
        get => identifier;
        set => identifier = value;
    }

    public abstract StringBuilder? ErrorCheck(StringBuilder? builder);

    protected override void OnStart()
    {
        StartSetup();
        Register();
    }

    /// <summary>What must be true before others can find this component.</summary>
    protected virtual void StartSetup()
    {
    }

    protected virtual void Register() => IdentifiableManager.Add(this);
}
