using System.Threading.Tasks;
using Engine;

/// <summary>The display follows the player's hands from touch to gamepad or keyboard, and back.</summary>
public sealed partial class IngameUIManager
{
    private static UIType? currentUIType;

    /// <summary>What the player uses, while the display still has to follow.</summary>
    private static UIType? wantedUIType;

    /// <summary>How far the black bars covered the display that has just gone.</summary>
    private static (float Cover, float Target)? leftBars;

    /// <summary>The menu of the display that has just gone was open, or the press that brought the new one has asked for it.</summary>
    private static bool wantsPause;

    /// <summary>Before there is a display, it is the one that would be made.</summary>
    public static UIType CurrentUIType => currentUIType ?? TypeFor(InputManager.LastBindingSourceType);

    /// <summary>Makes the display anew when the player changes between touch and everything else.</summary>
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
    /// Not while the screen is covered or a way leads elsewhere: whoever would uncover it again may hang on the present display.
    /// </summary>
    private void FollowPlayer()
    {
        if (wantedUIType is not { } wanted || SceneManager.IsUnderWay || !ReferenceEquals(Single.Current, this)) return;
        wantedUIType = null;
        if (PlayerManager.PlayerManagerAndPlayerExists) PlayerManager.Inventory?.CloseInventory();
        leftBars = blackBars.OrNull() is { } bars ? (bars.Cover, bars.LastTarget) : (0f, 0f);
        if (CurrentUIType == UIType.Touch) photoBooth.OrNull()?.CloseBooth();
        collectibleUI.OrNull()?.ShowLargeUI(false);
        // With an open menu the game stands still until the next one is there: the player has only taken something else into his hands.
        wantsPause = InputManager.GameAction.Pause.WasPressed || pauseMenu.OrNull() is { IsActive: true } or { TakesOver: true };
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
