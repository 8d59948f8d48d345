using Engine;

namespace QuenbyCore.Managers;

/// <summary>Data that a manager prepares before use.</summary>
public abstract class ManagerData : DataAsset
{
    public abstract void Initialize();
}
