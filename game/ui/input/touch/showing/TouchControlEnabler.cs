using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>
/// Shows a touch control where it is useful. It is more opaque when it can be used, and almost transparent while the player is inactive.
/// </summary>
public class TouchControlEnabler : Component
{
    /// <summary>The situations in which the control can be visible.</summary>
    public TouchControlContext enabledStates = TouchControlContext.Ingame;

    public float inactiveAlpha = 0.2f;
    public float defaultAlpha = 0.5f;
    public float activeAlpha = 0.8f;

    /// <summary>Factor for the control's opacity after <see cref="idleFadeoutTime"/> seconds without input.</summary>
    public float idleFadeoutAlpha = 0.15f;
    public float idleFadeoutTime = 10f;

    public ExtendedCurve stateTransitionCurve = new();
    public float stateTransitionDuration = 0.18f;
    public bool showInCinematic;

    /// <summary>Whether the control stays visible while the HUD is hidden.</summary>
    public bool overrideUIEnabled;

    /// <summary>Seconds after the start of a level until the control appears.</summary>
    public float sceneStartDelay;

    private TouchControlContext currentContext = TouchControlContext.Ingame;
    private ITInterpolatee? alphaInterpolatee;
    private bool isActive;
    private float currentAlpha;
    private float startAlpha;
    private float endAlpha;
    private float fadeStart;
    private float idleTime;
    private float delayedUntil;
    private bool isFading;

    public TouchControlState CurrentState { get; private set; }

    protected virtual bool IsActive => true;

    private float IdleAlphaMultiplier =>
        1f - (1f - idleFadeoutAlpha) * (idleFadeoutTime > 0f ? Math.Clamp(idleTime / idleFadeoutTime, 0f, 1f) : 1f);

    public void SetState(TouchControlState state)
    {
        if (state == CurrentState) return;
        CurrentState = state;
        SwitchState();
    }

    public void SetActive(bool active)
    {
        isActive = active;
        SwitchState();
    }

    protected virtual void InitializeInternal()
    {
    }

    protected virtual void UpdateInternal()
    {
    }

    protected override void OnStart()
    {
        alphaInterpolatee = Get<ITInterpolatee>();
        // Uses the global update event, because the object of a hidden control is inactive and isn't updated.
        Updater.UpdateEvent += UpdateControl;
        Updater.UpdateEvent += CheckForIdle;
        SaveManager.OnPostLoad += Initialize;
        SceneManager.OnLevelFadeIn += Delay;
        IngameUIManager.OnUITypeChanged += HandleUIType;
        Initialize();
    }

    protected override void OnDestroyed()
    {
        Updater.UpdateEvent -= UpdateControl;
        Updater.UpdateEvent -= CheckForIdle;
    }

    private void Initialize()
    {
        if (!IngameUIManager.Exists) return;
        if (PlayerManager.PlayerManagerAndPlayerExists && PlayerManager.Inventory is { } inventory)
        {
            inventory.InventoryChanged -= HandleInventory;
            inventory.InventoryChanged += HandleInventory;
        }

        FollowDisplay();
        (currentContext, CurrentState) = (TouchControlContext.Ingame, TouchControlState.Default);
        InitializeInternal();
        SwitchState();
    }

    /// <summary>
    /// Subscribes to the menus of the current HUD, which is replaced whenever the player switches to another type of input device.
    /// </summary>
    private void FollowDisplay()
    {
        // Reading the HUD's properties would create a HUD, even in the main menu.
        if (!IngameUIManager.Exists) return;
        if (IngameUIManager.PauseMenu is { } menu)
        {
            menu.OnActivation -= HandleMenu;
            menu.OnActivation += HandleMenu;
        }

        if (IngameUIManager.PhotoBooth is not { } booth) return;
        booth.PhotoBoothActivated -= HandlePhotoBooth;
        booth.PhotoBoothActivated += HandlePhotoBooth;
    }

    private void SwitchState()
    {
        startAlpha = currentAlpha;
        endAlpha = !isActive ? 0f : CurrentState switch
        {
            TouchControlState.Active => activeAlpha,
            TouchControlState.Inactive => inactiveAlpha,
            _ => defaultAlpha
        };
        (fadeStart, isFading) = (Time.SinceStart, true);
    }

    private void UpdateControl()
    {
        if (!PlayerManager.PlayerManagerAndPlayerExists)
        {
            if (!Object.ActiveSelf) return;
            (isActive, currentAlpha, isFading) = (false, 0f, false);
            Object.SetActive(false);
            return;
        }

        var isShown = IsActive && (showInCinematic || !IngameUIManager.CinematicPlaying) && (currentContext & ~enabledStates) == 0
            && (IngameUIManager.UIEnabled || overrideUIEnabled) && Time.SinceStart >= delayedUntil;
        if (isShown != isActive) SetActive(isShown);
        if (isFading) Fade();
        var alpha = currentAlpha * IdleAlphaMultiplier;
        if (alphaInterpolatee is not null && MathF.Abs(alphaInterpolatee.T - alpha) > 0.001f) alphaInterpolatee.T = alpha;
        UpdateInternal();
    }

    private void Fade()
    {
        var share = stateTransitionDuration > 0f ? Math.Clamp((Time.SinceStart - fadeStart) / stateTransitionDuration, 0f, 1f) : 1f;
        currentAlpha = stateTransitionCurve.Get(startAlpha, endAlpha, share);
        if (currentAlpha > float.Epsilon != Object.ActiveSelf) Object.SetActive(currentAlpha > float.Epsilon);
        isFading = share < 1f;
    }

    private void CheckForIdle()
    {
        var isIdle = !InputManager.AnyInputButton && !TimeManager.IsPaused && PlayerManager.PlayerManagerAndPlayerExists
            && PlayerManager.State == 0 && !InputManager.PrimaryVelocityActive;
        idleTime = isIdle ? idleTime + Time.Delta : 0f;
    }

    private void Delay() => delayedUntil = Time.SinceStart + sceneStartDelay;
    private void HandleUIType(IngameUIManager.UIType type) => FollowDisplay();
    private void HandleMenu(bool isOpen) => currentContext = isOpen ? TouchControlContext.Menu : TouchControlContext.Ingame;
    private void HandlePhotoBooth(bool isOpen) => currentContext = isOpen ? TouchControlContext.Photobooth : TouchControlContext.Ingame;

    private void HandleInventory(InventoryUpdateState state)
    {
        if (state != InventoryUpdateState.Updated)
            currentContext = state == InventoryUpdateState.Opened ? TouchControlContext.Inventory : TouchControlContext.Ingame;
    }
}
