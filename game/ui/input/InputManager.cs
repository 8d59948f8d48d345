using System;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

/// <summary>Provides the input actions, and reports which type of input device is in use.</summary>
public sealed partial class InputManager : Component
{
    public const string DEFAULT_INPUTS = "DEFAULTS";

    /// <summary>Minimum length of the movement input. The hero doesn't react to weaker input.</summary>
    public const float MINIMUM_AXIS_VALUE = 0.001f;

    private static readonly Singleton<InputManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<InputManager>());

    public TouchManager? touchManager;

    /// <summary>The parent of all touch controls, shown and hidden as a whole.</summary>
    public SceneObject? touchObjects;

    private InputAction gameAction = null!;
    private MenuAction menuAction = null!;
    private InputSet inputSet;
    private ValueStore<string> gameActionConfig = null!;
    private ValueStore<bool> fullScreen = null!;

    static InputManager() => CleanStart.Register(static () =>
    {
        KeyboardLayout = KeyboardLayout.Qwerty;
        QuenbyNewsActive = false;
    });

    /// <summary>Null only until the manager's template has been loaded at start-up.</summary>
    public static InputManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static InputAction GameAction => Ready.gameAction;
    public static MenuAction MenuAction => Ready.menuAction;
    public static InputSet MenuInputSet => InputSet.Menu | InputSet.Cheat;
    public static InputSet GameInputSet => InputSet.Menu | InputSet.Game | InputSet.Cheat;

    /// <summary>The enabled groups of input actions.</summary>
    public static InputSet InputSet => Ready.inputSet;

    public static BindingStyle BindingStyle => CultureUtility.GetCulturalBindingStyle();
    public static KeyboardLayout KeyboardLayout { get; private set; }

    /// <summary>Whether the launcher's screen is open. It then receives the input and controls the mouse pointer.</summary>
    public static bool QuenbyNewsActive { get; set; }

    /// <summary>The direction in which the player moves the hero, relative to the screen: x and z, with a length of up to 1.</summary>
    public static Vector3 PrimaryVelocity => Ready.ReadSteering(out var velocity) ? velocity : default;

    public static bool PrimaryVelocityActive => Ready.ReadSteering(out _);

    public bool Initialized { get; private set; }

    private static InputManager Ready =>
        Single.Ensure() ?? throw new InvalidOperationException(
            "InputManager can't be used before its template has been loaded at start-up.");

    public static void EnsureExistence() => Single.Ensure();

    public static void ActivateInputSet(InputSet set) => Ready.UpdateInputSets(Ready.inputSet | set);
    public static void DeactivateInputSet(InputSet set) => Ready.UpdateInputSets(Ready.inputSet & ~set);

    protected override void OnStart()
    {
        if (Single.Claim(this)) return;
        this.Warning("Multiple Input Managers in scene.");
        Object.Destroy();
    }

    protected override void OnFrame()
    {
        UpdateMouseCursor();
        UpdateInputDevice();
        UpdateLastActiveBindingType();
        UpdateVibrations();
        UpdateTouch();
    }

    protected override void OnFocusChanged(bool hasFocus) => ResetVibration();

    protected override void OnDestroyed()
    {
        InputDevices.Attached -= HandleDeviceAttached;
        InputDevices.Detached -= HandleDeviceDetached;
    }

    private void Initialize()
    {
        Transform.SetParent(ManagerRoot.PersistentRoot);
        if (touchManager is { } touch) touch.Enabled = touch.ControlsEnabled = true;
        touchEnabled = true;
        fullScreen = SaveManager.Configuration.FullScreen;
        fullScreen.OnValueChanged += UpdateCursorLock;
        UpdateCursorLock(fullScreen);
        vibrationConfig = SaveManager.Configuration.VibrationLevel;
        vibrationConfig.OnValueChanged += HandleVibrationLevelChange;
        TimeManager.PauseStateChanged += HandlePauseStateChanged;
        SaveManager.OnPostLoad += HandlePostLoad;
        inputDevice = InputDevices.Active;
        InputDevices.Attached += HandleDeviceAttached;
        InputDevices.Detached += HandleDeviceDetached;

        var initialInputType = HasKnownDevice ? BindingSourceType.Device : BindingSourceType.Key;
        // A desktop computer must not start with touch as its input type, because it would show touch controls.
        lastBindingSourceType = DeviceInfo.IsHandheld ? FALLBACK_BINDINGSOURCETYPE : initialInputType;
        gameAction = new InputAction(initialInputType);
        menuAction = new MenuAction(initialInputType);
        UpdateInputSets(GameInputSet);
        gameActionConfig = SaveManager.Configuration.GameActionSet;
        gameActionConfig.OnValueChanged += HandleGameActionConfigChange;
        HandleGameActionConfigChange(gameActionConfig);
        currentDeviceOrientation = Display.Orientation;
        if (Get<InputModuleActionAdapter>() is null) Object.Add<InputModuleActionAdapter>();
        Initialized = true;
        MouseActive = false;
        SetTouchActive(lastBindingSourceType == BindingSourceType.Touch);
    }

    private void UpdateInputSets(InputSet set)
    {
        inputSet = set;
        gameAction.IsEnabled = (set & InputSet.Game) != 0;
        menuAction.IsEnabled = (set & InputSet.Menu) != 0;
    }

    /// <summary>Applies the player's stored bindings. Invalid data leaves them unchanged.</summary>
    private void HandleGameActionConfigChange(string bindings)
    {
        if (bindings.Equals(DEFAULT_INPUTS, StringComparison.OrdinalIgnoreCase)) gameAction.Reset();
        else gameAction.Load(bindings);
    }

    /// <summary>
    /// Reads the player's movement input, and returns whether it is strong enough to move the hero. Read on each access, because the hero's
    /// physics steps need the current value before the components' frame updates.
    /// </summary>
    private bool ReadSteering(out Vector3 velocity)
    {
        velocity = new Vector3(gameAction.Right.Value - gameAction.Left.Value, 0f, gameAction.Up.Value - gameAction.Down.Value);
        var length = velocity.Length;
        if (length > 1f) velocity /= length;
        return length >= MINIMUM_AXIS_VALUE;
    }
}
