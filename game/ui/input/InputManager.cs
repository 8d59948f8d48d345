using System;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

/// <summary>
/// Stands between the game and the player's devices: everybody else asks its actions, and hears from it which kind of device
/// is in use.
/// </summary>
public sealed partial class InputManager : Component
{
    public const string DEFAULT_INPUTS = "DEFAULTS";

    /// <summary>A push that is weaker moves nobody.</summary>
    public const float MINIMUM_AXIS_VALUE = 0.001f;

    private static readonly Singleton<InputManager> Single =
        new(perScene: false, static manager => manager.Initialize(), static () => ManagerManager.CreateManager<InputManager>());

    /// <summary>Owns the controls on the screen.</summary>
    public TouchManager? touchManager;

    /// <summary>Holds the controls on the screen; shown and hidden as a whole.</summary>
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

    /// <summary>Missing only until start-up has opened its template.</summary>
    public static InputManager? Instance => Single.Ensure();

    public static bool HasInstance => Single.Current is not null;
    public static InputAction GameAction => Ready.gameAction;
    public static MenuAction MenuAction => Ready.menuAction;
    public static InputSet MenuInputSet => InputSet.Menu | InputSet.Cheat;
    public static InputSet GameInputSet => InputSet.Menu | InputSet.Game | InputSet.Cheat;

    /// <summary>Who listens now.</summary>
    public static InputSet InputSet => Ready.inputSet;

    public static BindingStyle BindingStyle => CultureUtility.GetCulturalBindingStyle();
    public static KeyboardLayout KeyboardLayout { get; private set; }

    /// <summary>The launcher's screen has the input, and shows the cursor as it likes.</summary>
    public static bool QuenbyNewsActive { get; set; }

    /// <summary>Where the player steers to in this frame, as seen on the screen: x and z, up to length 1.</summary>
    public static Vector3 PrimaryVelocity => Ready.ReadSteering(out var velocity) ? velocity : default;

    public static bool PrimaryVelocityActive => Ready.ReadSteering(out _);

    /// <summary>Everything is set up.</summary>
    public bool Initialized { get; private set; }

    private static InputManager Ready =>
        Single.Ensure() ?? throw new InvalidOperationException("The input manager is asked for before start-up has opened its template.");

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
        // A desktop that took itself for a phone would open with buttons for fingers.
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

    /// <summary>The player's own bindings, as the menu has stored them; a damaged text leaves the bindings as they are.</summary>
    private void HandleGameActionConfigChange(string bindings)
    {
        if (bindings.Equals(DEFAULT_INPUTS, StringComparison.OrdinalIgnoreCase)) gameAction.Reset();
        else gameAction.Load(bindings);
    }

    /// <summary>Read when asked, so that the hero's steps before the frame's components already know it.</summary>
    private bool ReadSteering(out Vector3 velocity)
    {
        velocity = new Vector3(gameAction.Right.Value - gameAction.Left.Value, 0f, gameAction.Up.Value - gameAction.Down.Value);
        var length = velocity.Length;
        if (length > 1f) velocity /= length;
        return length >= MINIMUM_AXIS_VALUE;
    }
}
