using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Gives access to the HUD and the menus of a level. There is one HUD for touch and one for all other input devices.</summary>
public sealed partial class IngameUIManager : Component
{
    /// <summary>Shows or hides the whole interface.</summary>
    public CanvasGroup? uiEnabledGroup;

    private static readonly Singleton<IngameUIManager> Single = new(perScene: true, static manager => manager.Initialize(), Create);
    private static readonly SafeAction<UIType> onUITypeChanged = new();
    private static readonly SafeAction<bool> onUIEnabled = new();
    private static bool uiEnabled;

    private MenuManager? pauseMenu;
    private BarUIController? barUIs;
    private LevelTextUI? levelText;
    private SubtitleContainer? subtitles;
    private BlackBars? blackBars;
    private SafeZone? safeZone;
    private InventoryUI? inventory;
    private CollectibleUIController? collectibleUI;
    private PhotoBooth? photoBooth;
    private ButtonHint? buttonHint;

    static IngameUIManager() => CleanStart.Register(Forget);

    public static event Action<UIType> OnUITypeChanged
    {
        add => onUITypeChanged.Subscribe(value);
        remove => onUITypeChanged.Unsubscribe(value);
    }

    public static event Action<bool> OnUIEnabled
    {
        add => onUIEnabled.Subscribe(value);
        remove => onUIEnabled.Unsubscribe(value);
    }

    /// <summary>Null while the manager's template is loading.</summary>
    public static IngameUIManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static bool Exists => HasInstance;

    public static bool UIEnabled
    {
        get => uiEnabled;
        set
        {
            uiEnabled = value;
            Single.Current?.ShowEnabled();
            onUIEnabled.Invoke(value);
        }
    }

    public static MenuManager? PauseMenu => Instance?.pauseMenu.OrNull();
    public static BarUIController? BarUIs => Instance?.barUIs.OrNull();
    public static LevelTextUI? LevelText => Instance?.levelText.OrNull();
    public static SubtitleContainer? Subtitles => Instance?.subtitles.OrNull();
    public static BlackBars? BlackBars => Instance?.blackBars.OrNull();
    public static SafeZone? SafeZone => Instance?.safeZone.OrNull();
    public static InventoryUI? Inventory => Instance?.inventory.OrNull();
    public static CollectibleUIController? CollectibleUI => Instance?.collectibleUI.OrNull();
    public static PhotoBooth? PhotoBooth => Instance?.photoBooth.OrNull();
    public static bool IsAnimatingInventory => Inventory?.IsAnimatingInventory == true;

    /// <summary>Whether the story controls the hero or black bars cover part of the image.</summary>
    public static bool CinematicPlaying
    {
        get
        {
            if (!PlayerManager.PlayerManagerAndPlayerExists) return false;
            var isBusyByHimself = PlayerManager.CanWalk
                || PlayerManager.Interact is { interactionState: not PlayerInteract.InteractionState.Idle }
                || PlayerManager.State.IsAny(PlayerState.KnockedBack, PlayerState.Jumping)
                || PlayerManager.IsInventoryOpen;
            return !isBusyByHimself || BlackBars?.LastTarget > 0f;
        }
    }

    public static void EnsureExistence() => Single.Ensure();

    /// <summary>Shows what the buttons currently do. The titles are text ids. Ignored for touch controls.</summary>
    public static void SetButtonHint(ButtonHintType hint, string interactableTitle, string useItemTitle, string useTitle)
    {
        if (CurrentUIType != UIType.Controller) return;
        Instance?.buttonHint.OrNull()?.SetHint(hint, interactableTitle, useItemTitle, useTitle, force: false);
    }

    public static void SetButtonHint(ButtonHintType hint, string interactableTitle, string useTitle) =>
        SetButtonHint(hint, interactableTitle, "ACTION_OPEN_INVENTORY", useTitle);

    public static void DisableButtonHint() => SetButtonHint(0, "EMPTY", "EMPTY", "EMPTY");

    public void SetButtonHintForInventoryState(InventoryUpdateState state)
    {
        if (state == InventoryUpdateState.Closed) DisableButtonHint();
        else SetButtonHint(ButtonHintType.Use | ButtonHintType.UseItem, "EMPTY", "ACTION_CLOSE_INVENTORY", "ACTION_USE");
    }

    protected override void OnStart()
    {
        if (!Single.Claim(this))
        {
            this.Warning("Multiple Ingame UI Managers in scene.");
            Object.Destroy();
            return;
        }

        InputManager.BindingSourceTypeChanged += ChangeUIType;
        if (PlayerManager.IsManagerLoaded && PlayerManager.Inventory is { } wheel) wheel.InventoryChanged += SetButtonHintForInventoryState;
    }

    private static void Forget()
    {
        onUITypeChanged.Clear();
        onUIEnabled.Clear();
        uiEnabled = false;
        (currentUIType, wantedUIType, leftBars) = (null, null, null);
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.SceneRoot);
        blackBars = GetInChildren<BlackBars>();
        buttonHint = GetInChildren<ButtonHint>();
        inventory = GetInChildren<InventoryUI>();
        barUIs = GetInChildren<BarUIController>();
        levelText = GetInChildren<LevelTextUI>();
        collectibleUI = GetInChildren<CollectibleUIController>();
        photoBooth = GetInChildren<PhotoBooth>();
        subtitles = GetInChildren<SubtitleContainer>();
        pauseMenu = GetInChildren<MenuManager>();
        safeZone = GetInChildren<SafeZone>();
        if (leftBars is null) uiEnabled = true;
        ShowEnabled();
        if (leftBars is null) onUIEnabled.Invoke(true);
        else TakeOver();
    }

    private void ShowEnabled() => uiEnabledGroup.OrNull()?.Alpha = uiEnabled ? 1f : 0f;
}
