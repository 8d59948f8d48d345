using Engine;

namespace Vimbrel.Content;

/// <summary>
/// Returns an object to its pool when a save is loaded. For enemies and bombs that nobody saves: they would otherwise still attack the hero
/// after his death.
/// </summary>
public sealed class GoneAfterLoading : Component, IPoolable
{
    public void Allocate() => SaveManager.OnPostLoad += Return;
    public void Free() => SaveManager.OnPostLoad -= Return;
    private void Return() => PoolManager.Free(this);
}
