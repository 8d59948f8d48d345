using Engine;
using QuenbyCore.Persistence;

/// <summary>Lets a button delete every saved game.</summary>
public sealed class RemoveSaveData : Component
{
    public void DeleteAllSaveData() => PersistenceManager.DeleteAllSaveData();
}
