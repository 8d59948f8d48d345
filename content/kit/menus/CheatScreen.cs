using Engine;
using static Vimbrel.Content.MenuParts;
using static Vimbrel.Content.PaperPicture;

namespace Vimbrel.Content;

/// <summary>Adds a screen with all developer cheats to the pause menu. It is available with "./play cheats".</summary>
internal static class CheatScreen
{
    private static readonly string[] Operations =
    [
        nameof(DeveloperCheats.HealPlayer), nameof(DeveloperCheats.HurtPlayer), nameof(DeveloperCheats.KillPlayer),
        nameof(DeveloperCheats.GiveXP),
        nameof(DeveloperCheats.ToggleInvincibility), nameof(DeveloperCheats.GiveWhatYouNeed), nameof(DeveloperCheats.GiveBatteries),
        nameof(DeveloperCheats.GiveAll), nameof(DeveloperCheats.ToggleTurboMode), nameof(DeveloperCheats.ToggleTeleport),
        nameof(DeveloperCheats.ToggleUI), nameof(DeveloperCheats.ToggleDebugLines),
        nameof(DeveloperCheats.MoveCameraToTarget), nameof(DeveloperCheats.PrintVariables), nameof(DeveloperCheats.Save),
        nameof(DeveloperCheats.Load),
        nameof(DeveloperCheats.FlushToDisk), nameof(DeveloperCheats.ReloadScene), nameof(DeveloperCheats.RestartGame),
        nameof(DeveloperCheats.TogglePiper), nameof(DeveloperCheats.SpawnTooth),
    ];

    public static void Add(MenuScreen menu, MenuPage page)
    {
        // The buttons are disabled unless developer cheats are allowed.
        var holder = Area(menu.Manager, "Developers");
        holder.Object.Add<OnlyForDevelopers>();
        var root = Area(holder, "Screen");
        root.Object.Add<Canvas>().Order = CanvasOrder.Menu + 5;
        root.Picture(null, takesPointer: true).Color = Color.Lerp(Ink, Color.Black, 0.5f).WithAlpha(0.9f);
        var screen = root.Object.Add<CheatUI>();
        screen.developerCheatMethods = [.. Operations];

        var grid = Area(root, "Buttons");
        grid.Fill();
        var cells = grid.Object.Add<GridLayoutGroup>();
        cells.CellSize = new Vector2(296f, 60f);
        cells.Spacing = new Vector2(12f, 12f);
        cells.Columns = 6;
        cells.Padding = new Edges(40f, 40f, 40f, 40f);
        screen.buttonParent = grid;
        screen.buttonTemplate = MakeButton(grid, "Template");
        screen.buttonTemplate.Object.SetActive(false);
        MakeButton(grid, "Close").Wired.Add(screen, nameof(CheatUI.HandleCheatsChanged), false);

        page.Calls("MENUITEM_DEVELOPER", screen, nameof(CheatUI.HandleCheatsChanged), true).Object.Add<OnlyForDevelopers>();
    }

    private static Button MakeButton(RectTransform grid, string name)
    {
        var place = Area(grid, name);
        place.Picture("Menu/Button", takesPointer: true);
        Area(place, "Label").Words(24f, Cream, Alignment.Center).Text = name;
        return place.Object.Add<Button>();
    }
}
