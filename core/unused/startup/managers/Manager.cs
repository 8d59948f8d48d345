using Engine;

namespace QuenbyCore.Managers;

/// <summary>A service that is created from data when the game starts.</summary>
public abstract class Manager : DataAsset
{
    public void Initialize() => InitializeManager();

    protected internal abstract void InitializeManager();
}
