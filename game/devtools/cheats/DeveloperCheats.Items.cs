using System;
using System.Collections.Generic;
using System.Globalization;
using System.Text.RegularExpressions;

/// <summary>Cheat items, which have negative numbers. Developers can add them to the inventory.</summary>
public sealed partial class DeveloperCheats
{
    /// <summary>
    /// The cheats that developers trigger by using special inventory items. Saves refer to a cheat by its position in this list, so new
    /// cheats must be added at the end.
    /// </summary>
    private static readonly Action[] Items =
    [
        DebugCameraAffectors.ToggleCameraAffectors, PreviousLevel, NextLevel, ToggleTeleport, PrintVariables, ToggleTurboMode,
        GiveWhatYouNeed,
        ToggleInvulnerable, FlushToDisk, Save, RandomTrophyProgress, RandomTrophyComplete, PersistentUIManager.ToggleFPSCounter,
    ];

    private static readonly Dictionary<int, CheatInfo> cheatMethods = Register();

    public static bool IsCheatItem(InventoryItemType item) => item < 0;
    public static bool UseCheatItem(InventoryItemType item) => UseCheatItem((int)item);

    /// <summary>Activates the cheat of an item. Returns false if the item isn't a cheat.</summary>
    public static bool UseCheatItem(int id)
    {
        if (!cheatMethods.TryGetValue(id, out var cheat)) return false;
        Log("Used cheat: {0}", cheat.name);
        cheat.method();
        return true;
    }

    public static string NicifyCheatItem(int id) =>
        cheatMethods.TryGetValue(id, out var cheat) ? cheat.name : id.ToString(CultureInfo.InvariantCulture);

    /// <summary>Splits a name into words, for example "ToggleFPSCounter" into "Toggle FPS Counter".</summary>
    public static string NicifyVariableName(string name) => WordEnds.Replace(name, " ");

    public static void Log(string format, params object?[] arguments) =>
        global::Log.DebugNoContext("[DeveloperCheats] {0}", string.Format(CultureInfo.InvariantCulture, format, arguments));

    [GeneratedRegex("(?<=[A-Z])(?=[A-Z][a-z])|(?<=[^A-Z])(?=[A-Z])|(?<=[A-Za-z])(?=[^A-Za-z])", RegexOptions.CultureInvariant)]
    private static partial Regex WordEnds { get; }

    private static Dictionary<int, CheatInfo> Register()
    {
        var registered = new Dictionary<int, CheatInfo>();
        for (var place = 0; place < Items.Length; place++)
            registered.Add(~place, new CheatInfo(NicifyVariableName(Items[place].Method.Name), ~place, Items[place]));
        return registered;
    }

    private static void CheatItemsActiveChanged(bool active)
    {
        if (InventoryManager.Instance is not { } bag) return;
        foreach (var cheat in cheatMethods.Values)
        {
            var item = new InventoryManager.InventoryItemWrapper((InventoryItemType)cheat.ID, World.None);
            if (active) bag.AddInventoryItem(item, silent: false);
            else bag.RemoveInventoryItem(item);
        }
    }
}
