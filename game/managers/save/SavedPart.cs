using System;
using QuenbyCore.Identifiable;
using QuenbyCore.State;

/// <summary>An object that exists only once in the game and has its own data block in every save.</summary>
internal sealed class SavedPart(Identifier identifier, string name, Func<object?> find, Action<object, IWriter> write,
    Action<object, IReader> read)
{
    /// <summary>Managers with the player's overall progress, in the order in which they are saved and loaded.</summary>
    public static readonly SavedPart[] Global =
    [
        Of(Identifier.GlobalInventory, nameof(InventoryManager), static () => InventoryManager.Instance),
        Of(Identifier.GlobalAchievements, nameof(AchievementManager), static () => AchievementManager.Instance),
        new(Identifier.GlobalVariableManager, nameof(VariableManager), static () => VariableManager.Instance,
            static (_, writer) => VariableManager.GetState(writer), static (_, reader) => VariableManager.SetState(reader)),
        Of(Identifier.GlobalSceneManager, nameof(SceneManager), static () => SceneManager.Instance),
        Of(Identifier.GlobalObjectives, nameof(ObjectiveManager), static () => ObjectiveManager.Instance),
    ];

    /// <summary>
    /// The hero's components whose state belongs to the overall progress instead of a single level. They only exist while a level is open.
    /// </summary>
    public static readonly SavedPart[] Hero =
    [
        Of(Identifier.GlobalPlayerAppearance, nameof(PlayerAppearance), static () => PlayerManager.PlayerAppearance),
        Of(Identifier.GlobalHealth, nameof(PlayerHealth), static () => PlayerManager.Health),
    ];

    public static readonly SavedPart Collectibles = Of(Identifier.CollectiblesCollected, nameof(CollectibleManager),
        static () => CollectibleManager.Instance);

    public Identifier Identifier => identifier;
    public string Name => name;

    /// <summary>The object to save, or null while it doesn't exist.</summary>
    public object? Owner => find();

    public Action<object, IWriter> Write => write;
    public Action<object, IReader> Read => read;

    private static SavedPart Of(Identifier identifier, string name, Func<object?> find) => new(identifier, name, find,
        static (owner, writer) => (owner as IState)?.GetState(writer), static (owner, reader) => (owner as IState)?.SetState(reader));
}
