using Engine;

namespace QuenbyCore.Managers;

/// <summary>A service that is made from data when the game starts.</summary>
public abstract class Manager : DataAsset
{
    public void Initialize() => InitializeManager();

    /// <summary>Builds the state that the manager needs while the game runs.</summary>
    protected internal abstract void InitializeManager();
}
