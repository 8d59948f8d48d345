using System.Threading.Tasks;
using Engine;

/// <summary>Replaces the HUD when the player switches between touch and gamepad or keyboard.</summary>
public sealed partial class IngameUIManager
{
    private static UIType? currentUIType;

    /// <summary>The layout to which the HUD must still be switched, or null.</summary>
    private static UIType? wantedUIType;

    /// <summary>
    /// State of the black bars when the previous HUD was removed: the fraction of the screen that they covered, and whether they were
    /// appearing (1) or disappearing (0).
    /// </summary>
    private static (float Cover, float Target)? leftBars;

    /// <summary>
    /// Whether the new HUD opens the pause menu, because it was open before or the player has just pressed the pause button.
    /// </summary>
    private static bool wantsPause;

    /// <summary>The current layout of the HUD, or the one that a new HUD would have.</summary>
    public static UIType CurrentUIType => currentUIType ?? TypeFor(InputManager.LastBindingSourceType);

    /// <summary>Replaces the HUD when the player switches between touch and any other input device.</summary>
    public static void ChangeUIType(BindingSourceType source)
    {
        var wanted = TypeFor(source);
        if (!HasInstance)
        {
            currentUIType = wanted;
            onUITypeChanged.Invoke(wanted);
            return;
        }

        wantedUIType = wanted == CurrentUIType ? null : wanted;
        Single.Current!.FollowPlayer();
    }

    protected override void OnFrame()
    {
        if (wantedUIType is not null) FollowPlayer();
    }

    private static UIType TypeFor(BindingSourceType source) => source == BindingSourceType.Touch ? UIType.Touch : UIType.Controller;

    private static async Task<IngameUIManager?> Create()
    {
        var type = leftBars is null ? TypeFor(InputManager.LastBindingSourceType) : CurrentUIType;
        currentUIType = type;
        var display = await ManagerManager.CreateManager<IngameUIManager>(type == UIType.Touch ? ManagerManager.MobileVariantName : "");
        display.OrNull()?.Name = type == UIType.Touch ? "IngameUIManager(Mobile)" : "IngameUIManager(Standard)";
        return display;
    }

    /// <summary>
    /// Switches the HUD to the requested layout, but never during a scene transition, because the code that uncovers the screen afterwards
    /// may depend on the current HUD.
    /// </summary>
    private void FollowPlayer()
    {
        if (wantedUIType is not { } wanted || SceneManager.IsUnderWay || !ReferenceEquals(Single.Current, this)) return;
        wantedUIType = null;
        if (PlayerManager.PlayerManagerAndPlayerExists) PlayerManager.Inventory?.CloseInventory();
        leftBars = blackBars.OrNull() is { } bars ? (bars.Cover, bars.LastTarget) : (0f, 0f);
        if (CurrentUIType == UIType.Touch) photoBooth.OrNull()?.CloseBooth();
        collectibleUI.OrNull()?.ShowLargeUI(false);
        // If a menu is open, the new HUD opens the pause menu, because the player has only changed the input device and doesn't want to
        // continue yet.
        wantsPause = InputManager.GameAction.Pause.WasPressed || pauseMenu.OrNull() is { IsActive: true } or { IsRequested: true };
        if (pauseMenu.OrNull() is { IsActive: true } menu) menu.SetActive(false, silent: true);
        Object.Destroy();
        currentUIType = wanted;
        Single.Ensure();
    }

    private void TakeOver()
    {
        var (cover, target) = leftBars!.Value;
        leftBars = null;
        blackBars?.SetCover(cover, target);
        if (wantsPause) pauseMenu.OrNull()?.TakeOver();
        onUITypeChanged.Invoke(CurrentUIType);
    }
}
