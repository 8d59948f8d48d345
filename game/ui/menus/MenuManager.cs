using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;
using Navigation = NavigationMenuComponent.Navigation;

/// <summary>A menu with several pages: the main menu, or a level's pause menu. Manages all menu components among its children.</summary>
public sealed partial class MenuManager : PingableStateBehaviour
{
    /// <summary>
    /// Number of frames after a pause in which the menu ignores input, because the button press that ended the pause must not start the
    /// next one.
    /// </summary>
    public const int UNPAUSE_WAIT_FRAMES = 2;

    /// <summary>The page that opens with the menu.</summary>
    public MenuContainer? initialMenu;

    public PauseEffect? pauseEffect;
    public MenuAudio? menuAudio;

    /// <summary>Whether the menu opens only on request, instead of at the start of the scene.</summary>
    public bool waitForActivation = true;

    /// <summary>Whether this is the pause menu of a level.</summary>
    public bool ingameMenu;

    /// <summary>The question about unsaved settings when the player leaves a page.</summary>
    public PopupMenuComponent.PopupOptions dirtyPopupText;

    private readonly SafeAction<Navigation, bool> onNavigationEvent = new();
    private readonly SafeAction<bool> onActivation = new();
    private readonly List<MenuContainer> menus = [];
    private readonly List<MenuComponent> menuComponents = [];
    private readonly List<ConfigMenuComponent> configurables = [];
    private readonly List<RaisePopupMenuPingable> popupRaisers = [];

    /// <summary>Menu items that are disabled until the player has answered a question or chosen a button for a new binding.</summary>
    private readonly List<MenuComponent> resting = [];

    private PopupMenuComponent? popup;
    private CanvasGroup? canvasGroup;
    private bool initialized;
    private int waitFrames;
    private bool activationPending;
    private bool takesOver;

    /// <summary>Raised with true when the menu opens, and with false when it closes.</summary>
    public event Action<bool> OnActivation
    {
        add => onActivation.Subscribe(value);
        remove => onActivation.Unsubscribe(value);
    }

    /// <summary>Raised to show (true) or hide (false) all menu items that have a certain function, such as Back.</summary>
    public event Action<Navigation, bool> OnNavigationEvent
    {
        add => onNavigationEvent.Subscribe(value);
        remove => onNavigationEvent.Unsubscribe(value);
    }

    public bool IsActive { get; private set; }

    /// <summary>Whether the menu opens in the next frame, or when the screen is uncovered.</summary>
    public bool IsRequested => activationPending;

    public override bool CanBeInvoked => true;
    public override IIdentifiableStateType StateBehaviourType => IIdentifiableStateType.NoSaveStateAndNoIdentifier;

    // Whether the menu must wait before it opens. While the screen is covered, the menu would be invisible; during a scene change, it would
    // pause the wrong scene.
    private static bool IsPictureAway => SceneManager.IsUnderWay || ScreenFadeManager.ScreenFader is { T: > 0f };

    public void SetActive(bool active) => SetActive(active, silent: false);

    public void SetActive(bool active, bool silent)
    {
        Initialize();
        if (ingameMenu && !SceneManager.IsLevelInGameWorld()) (active, silent) = (false, true);
        onNavigationEvent.Invoke(Navigation.Any, false);
        SetInteractable(active);
        SubscribeEvents(active);
        if (active)
        {
            foreach (var page in menus) page.Hide();
            ActivateInitialMenu();
        }
        else if (ingameMenu)
        {
            lastSelection = null;
            foreach (var page in menus)
                if (page.Object.ActiveInHierarchy) page.Deactivate();
        }

        pauseEffect.OrNull()?.HandlePauseChanged(active);
        InputManager.DeactivateInputSet(InputManager.InputSet);
        InputManager.ActivateInputSet(active ? InputManager.MenuInputSet : InputManager.GameInputSet);
        InputManager.ResetVibration();
        if (!active) InputManager.MouseActive = false;
        if (ingameMenu)
            menuAudio.OrNull()?.UpdateAudioSnapshot(active ? MenuAudio.SnapshotState.Open : silent
                ? MenuAudio.SnapshotState.CloseSilent : MenuAudio.SnapshotState.Close);
        Application.AllowsSleep = active;
        IsActive = active;
        onActivation.Invoke(active);
    }

    /// <summary>Opens the pause menu in the next frame, or when the screen is uncovered.</summary>
    public void ActivateMenu() => activationPending = true;

    /// <summary>
    /// Opens this pause menu in the next frame to replace another pause menu, even if that menu has left the game paused.
    /// </summary>
    public void TakeOver() => activationPending = takesOver = true;

    /// <summary>Closes the menu and continues the game.</summary>
    public void ResumeGame()
    {
        if (AskAboutChanges(ResumeGame)) return;
        SetActive(false);
        TimeManager.Instance.UnPauseGame();
    }

    public void SetInteractable(bool interactable)
    {
        if (canvasGroup.Exists()) canvasGroup.Interactable = interactable;
    }

    /// <summary>Disables all items, or restores their previous states.</summary>
    public void SetAllInteractable(bool interactable)
    {
        if (interactable)
        {
            // This includes items that have been hidden since they were disabled, because the input device has changed.
            foreach (var item in resting)
                if (item.Exists()) item.SetInteractive(true);
            resting.Clear();
            return;
        }

        foreach (var item in menuComponents)
        {
            if (!item.Exists() || !item.Object.ActiveSelf || resting.Contains(item)) continue;
            item.SetInteractive(false);
            resting.Add(item);
        }
    }

    public void LoadLastSave() => SaveManager.Instance.LoadAsync();

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) SetActive(parameter.boolParameter);
        else LogWrongTypeError(parameter);
    }

    public override void GetState(IWriter writer)
    {
    }

    public override void SetState(IReader reader)
    {
    }

    protected override void OnStart()
    {
        base.OnStart();
        Initialize();
        if (!waitForActivation) SetActive(true);
        if (ingameMenu) SaveManager.OnPostLoad += HandlePostLoad;
        TimeManager.PauseStateChanged += HandlePauseChanged;
    }

    protected override void OnFrame()
    {
        if (waitFrames > 0)
        {
            waitFrames--;
            return;
        }

        // After the player has chosen another scene, the menu accepts no more input.
        SetInteractable(IsActive && !SceneManager.IsUnderWay);
        if (ingameMenu) CheckForInput();
        ValidateSelection();
    }

    protected override void OnFocusChanged(bool hasFocus)
    {
        // Pauses the game when it loses the focus.
        if (!hasFocus && ingameMenu && !IsActive) ActivateMenu();
    }

    private void Initialize()
    {
        if (!initialized)
        {
            initialized = true;
            popup = GetInChildren<PopupMenuComponent>(includeInactive: true);
            canvasGroup = Get<CanvasGroup>();
            GetAllInChildren(menus, includeInactive: true);
            GetAllInChildren(menuComponents, includeInactive: true);
            GetAllInChildren(popupRaisers, includeInactive: true);
            GetAllInChildren(configurables, includeInactive: true);
            foreach (var item in menuComponents) places[item.Object] = (item, item.GetInParents<MenuContainer>(includeInactive: true));
            foreach (var page in menus) page.Hide();
        }

        if (ingameMenu && !SceneManager.IsChangingScene && !SceneManager.IsLevelInGameWorld()) Object.SetActive(false);
    }

    private void SubscribeEvents(bool active)
    {
        // Removes the handlers first, because the menu can be opened several times.
        foreach (var page in menus)
        {
            page.OnRequestActivation -= OnMenuActivate;
            if (active) page.OnRequestActivation += OnMenuActivate;
        }

        foreach (var item in menuComponents)
        {
            item.OnRequestAllInteractable -= SetAllInteractable;
            item.OnHighlightChanged -= HandleMenuComponentHighlightChanged;
            if (active) item.OnRequestAllInteractable += SetAllInteractable;
            if (active) item.OnHighlightChanged += HandleMenuComponentHighlightChanged;
            if (item is not NavigationMenuComponent navigation) continue;
            navigation.OnRequestNavigationAction -= HandleNavigationRequest;
            OnNavigationEvent -= navigation.HandleNavigationEvent;
            if (active) navigation.OnRequestNavigationAction += HandleNavigationRequest;
            if (active) OnNavigationEvent += navigation.HandleNavigationEvent;
        }

        foreach (var raiser in popupRaisers)
        {
            raiser.OnRequestPopup -= DoPopup;
            if (active) raiser.OnRequestPopup += DoPopup;
        }
    }

    private void CheckForInput()
    {
        var pause = InputManager.GameAction.Pause;
        activationPending |= !IsActive && pause.WasPressed;
        if (activationPending && IsPictureAway) return;
        if (activationPending && (!TimeManager.IsPaused || takesOver) && SceneManager.IsLevelInGameWorld())
        {
            PauseAndActivate();
            if (pause.WasPressed && pause.LastInputType == BindingSourceType.Key) InputManager.MouseActive = true;
        }
        else if (IsActive && TimeManager.IsPaused && InputManager.MenuAction.Close.WasPressed)
        {
            ResumeGame();
        }

        activationPending = takesOver = false;
    }

    private void PauseAndActivate()
    {
        TimeManager.Instance.PauseGame();
        SetActive(true);
    }

    private void HandlePostLoad()
    {
        if (!IsActive) return;
        SetActive(false);
        // If a scene transition covers the screen, the game stays paused until the screen has faded in again.
        if (!SceneManager.IsUnderWay) TimeManager.Instance.UnPauseGame();
    }

    private void HandlePauseChanged(bool paused)
    {
        if (!paused) waitFrames = UNPAUSE_WAIT_FRAMES;
    }
}
