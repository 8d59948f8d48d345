using Engine;

namespace QuenbyCore.Managers;

/// <summary>A service that is created from data when the game starts.</summary>
public abstract class Manager : DataAsset
{
    public void Initialize() => InitializeManager();

    /// <summary>Creates the state that the manager needs at run time.</summary>
    protected internal abstract void InitializeManager();
}
