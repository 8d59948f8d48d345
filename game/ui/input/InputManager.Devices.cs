using System;
using Engine;
using QuenbyCore.Utility;

/// <summary>Detects the connected input devices and the type that the player uses.</summary>
public sealed partial class InputManager
{
    public const BindingSourceType FALLBACK_BINDINGSOURCETYPE = BindingSourceType.Touch;

    private readonly SafeAction<BindingSourceType> bindingSourceTypeChanged = new();
    private readonly SafeAction<InputDevice?> inputDeviceChanged = new();
    private readonly SafeAction<InputDevice, DeviceAttachmentState> inputDeviceAttachmentStateChanged = new();
    private readonly SafeAction<ScreenOrientation> deviceOrientationChanged = new();
    private InputDevice? inputDevice;
    private BindingSourceType lastBindingSourceType = FALLBACK_BINDINGSOURCETYPE;
    private ScreenOrientation currentDeviceOrientation;

    public enum DeviceAttachmentState
    {
        None = 0,
        Attached = 1,
        Detached = 2,
    }

    /// <summary>
    /// Raised with the type of the current input device when the player switches to another type or gamepad family, and when a device is
    /// connected or disconnected.
    /// </summary>
    public static event Action<BindingSourceType> BindingSourceTypeChanged
    {
        add => Ready.bindingSourceTypeChanged.Subscribe(value);
        remove => Single.Current?.bindingSourceTypeChanged.Unsubscribe(value);
    }

    public static event Action<InputDevice?> InputDeviceChanged
    {
        add => Ready.inputDeviceChanged.Subscribe(value);
        remove => Single.Current?.inputDeviceChanged.Unsubscribe(value);
    }

    public static event Action<InputDevice, DeviceAttachmentState> InputDeviceAttachmentStateChanged
    {
        add => Ready.inputDeviceAttachmentStateChanged.Subscribe(value);
        remove => Single.Current?.inputDeviceAttachmentStateChanged.Unsubscribe(value);
    }

    public static event Action<ScreenOrientation> DeviceOrientationChanged
    {
        add => Ready.deviceOrientationChanged.Subscribe(value);
        remove => Single.Current?.deviceOrientationChanged.Unsubscribe(value);
    }

    /// <summary>
    /// The type of input device that the player uses: <see cref="BindingSourceType.Device"/> for a gamepad, Key for keyboard and mouse, or
    /// Touch.
    /// </summary>
    public static BindingSourceType LastBindingSourceType => Ready.lastBindingSourceType;

    /// <summary>The gamepad that was used last.</summary>
    public static InputDevice? InputDevice => Ready.inputDevice;

    public static bool AnyInputButton => AnyKeyIsPressed || AnyMouseButtonWasPressed || AnyDeviceButtonWasPressed;
    public static bool AnyKeyIsPressed => Keyboard.AnyHeld;

    public static bool AnyMouseButtonWasPressed =>
        Mouse.IsHeld(MouseControl.RightButton) || Mouse.IsHeld(MouseControl.MiddleButton) || Mouse.IsHeld(MouseControl.LeftButton);

    /// <summary>
    /// Whether the key for using objects was pressed in this frame. It also continues and closes screens, so it is read even while the
    /// game's actions are disabled.
    /// </summary>
    public static bool UseKeyWentDown
    {
        get
        {
            // Uses an index, because a foreach loop would allocate an enumerator, and this property is read in every frame while the map is
            // shown.
            var bindings = GameAction.Use.Bindings;
            for (var i = 0; i < bindings.Count; i++)
                if (bindings[i] is KeyBinding use && Keyboard.WentDown(use.Key)) return true;
            return false;
        }
    }

    /// <summary>Whether a gamepad button was pressed or a stick was moved.</summary>
    public static bool AnyDeviceButtonWasPressed
    {
        get
        {
            // The list of devices also contains the touch controls, which aren't part of a gamepad. They always come last, so the loop ends
            // when it reaches them.
            for (var i = 0; i < InputDevices.All.Count; i++)
            {
                var device = InputDevices.All[i];
                if (device.Class == DeviceClass.TouchScreen) return false;
                if (device.CommandWentDown || device.AnyButtonWentDown || device.DirectionChanged || device.DPad != Vector2.Zero)
                    return true;
            }

            return false;
        }
    }

    public static bool HasGamePad => InputDevices.All.Count > 0 && InputDevices.All[0].Class != DeviceClass.TouchScreen;
    public static bool HasTouch => InputDevices.All.Count > 0 && InputDevices.All[^1].Class == DeviceClass.TouchScreen;

    private static bool FingerWentDown
    {
        get
        {
            for (var i = 0; i < Touches.Count; i++)
                if (Touches.Get(i).Phase == TouchPhase.Began) return true;
            return false;
        }
    }

    private static bool MouseWentDown =>
        Mouse.WentDown(MouseControl.LeftButton) || Mouse.WentDown(MouseControl.RightButton) || Mouse.WentDown(MouseControl.MiddleButton);

    private static bool DeviceWentDown
    {
        get
        {
            for (var i = 0; i < InputDevices.All.Count; i++)
            {
                var device = InputDevices.All[i];
                if (device.Class == DeviceClass.TouchScreen) return false;
                if (device.CommandWentDown || device.AnyButtonWentDown || device.DirectionWentOut) return true;
            }

            return false;
        }
    }

    // Known devices are first in the list.
    private static bool HasKnownDevice => InputDevices.All.Count > 0 && InputDevices.All[0].IsKnown;

    private void UpdateInputDevice()
    {
        if (ReferenceEquals(inputDevice, InputDevices.Active)) return;
        var before = inputDevice;
        inputDevice = InputDevices.Active;
        inputDeviceChanged.Invoke(inputDevice);
        // The new gamepad belongs to another family, so its buttons have other icons.
        if (lastBindingSourceType == BindingSourceType.Device && before?.Family != inputDevice?.Family)
            bindingSourceTypeChanged.Invoke(lastBindingSourceType);
    }

    /// <summary>
    /// Detects when the player changes to another type of input device. Only new presses count: while a key and a stick are held together,
    /// the type and all button icons would otherwise change in every frame.
    /// </summary>
    private void UpdateLastActiveBindingType()
    {
        var type = lastBindingSourceType switch
        {
            BindingSourceType.Touch when DeviceWentDown => BindingSourceType.Device,
            BindingSourceType.Touch when Keyboard.AnyWentDown => BindingSourceType.Key,
            BindingSourceType.Key or BindingSourceType.Device when FingerWentDown => BindingSourceType.Touch,
            BindingSourceType.Key when DeviceWentDown => BindingSourceType.Device,
            BindingSourceType.Device when Keyboard.AnyWentDown || MouseWentDown => BindingSourceType.Key,
            var same => same,
        };
        if (type == lastBindingSourceType) return;
        // The touch controls are hidden first, so that the event's handlers find them already hidden.
        if (type == BindingSourceType.Device) SetTouchActive(false);
        ChangeBindingType(type);
    }

    private void ChangeBindingType(BindingSourceType type)
    {
        lastBindingSourceType = type;
        bindingSourceTypeChanged.Invoke(type);
        SetTouchActive(type == BindingSourceType.Touch);
    }

    private void HandleDeviceAttached(InputDevice device) => HandleAttachmentChange(device, DeviceAttachmentState.Attached);
    private void HandleDeviceDetached(InputDevice device) => HandleAttachmentChange(device, DeviceAttachmentState.Detached);

    private void HandleAttachmentChange(InputDevice device, DeviceAttachmentState state)
    {
        inputDeviceAttachmentStateChanged.Invoke(device, state);
        // When its last gamepad is disconnected, a desktop computer switches to the keyboard. Switching to touch, as phones do, would close
        // an open pause menu and continue the game.
        ChangeBindingType(HasGamePad ? BindingSourceType.Device : DeviceInfo.IsHandheld
            ? FALLBACK_BINDINGSOURCETYPE : BindingSourceType.Key);
        if (HasGamePad) AnalyticsManager.SendEvent(Analytic.ControllerAttached, ("Scene", SceneManager.Scene));
    }
}
