using System.Text;
using Engine;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>A component with an identifier that is unique in its scene and stays the same in later builds.</summary>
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

    /// <summary>Prepares the component before it is registered.</summary>
    protected virtual void StartSetup()
    {
    }

    protected virtual void Register() => IdentifiableManager.Add(this);
}
