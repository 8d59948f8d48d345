/*
 * Reads and saves two settings through value stores that are created on first use and kept in
 * static fields. Excluded types are stored as assembly-qualified names, and BlackList turns them
 * back into types once and caches the set. A clean start clears the stores and the cache, so the
 * next access loads them again.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Engine;
using QuenbyCore.Persistence;

namespace QuenbyCore.ProjectSettings;

/// <summary>Determines whether the core's own managers are created, and which of them are excluded.</summary>
public static class ManagerSettings
{
    private static ValueStore<BlackListWrapper?>? blackListWrapper;
    private static ValueStore<bool>? useQuenbyManagers;
    private static HashSet<Type>? blackList;

    static ManagerSettings() => CleanStart.Register(static () =>
    {
        blackListWrapper = null;
        useQuenbyManagers = null;
        blackList = null;
    });

    public static bool UseQuenbyManagers
    {
        get => UseStore;
        set
        {
            if (UseStore.Value == value) return;
            UseStore.Value = value;
            UseStore.Save();
        }
    }

    public static HashSet<Type> BlackList => blackList ??= DeserializeBlackList();

    public static void SetBlackList(HashSet<Type> types)
    {
        BlackListStore.Value = new BlackListWrapper { BlackList = [.. types.Select(static type => type.AssemblyQualifiedName!)] };
        BlackListStore.Save();
        // The caller's set becomes the cache itself. Later changes to it show in BlackList but
        // aren't saved until this method is called again.
        blackList = types;
    }

    /// <summary>
    /// Type.GetType returns null for a name it can't resolve, and OfType drops the nulls, so a
    /// removed manager class does no harm.
    /// </summary>
    private static HashSet<Type> DeserializeBlackList() =>
        [.. (BlackListStore.Value?.BlackList ?? []).Select(static name => Type.GetType(name)).OfType<Type>()];

    /// <summary>
    /// The key contains the names of the class and the field. Renaming either one changes the key,
    /// and the saved value is no longer found.
    /// </summary>
    private static ValueStore<BlackListWrapper?> BlackListStore =>
        blackListWrapper ??= new($"{nameof(ManagerSettings)}.{nameof(blackListWrapper)}", ResourcesStorage.GetStorage("Storage"));
    private static ValueStore<bool> UseStore =>
        useQuenbyManagers ??= new($"{nameof(ManagerSettings)}.{nameof(useQuenbyManagers)}", ResourcesStorage.GetStorage("Storage"));

    /// <summary>The type names of the excluded managers.</summary>
    [Serializable]
    public sealed class BlackListWrapper
    {
        public List<string> BlackList = [];
    }
}
