using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

/// <summary>
/// Finds the icon of the button, key or touch control that currently triggers an action. Icons are pooled, so callers must return one
/// before they request the next.
/// </summary>
public static partial class ButtonHintUtility
{
    /// <summary>The gamepad family whose icons are used for gamepads without their own, and while none is connected.</summary>
    public const DeviceFamily FALLBACK_DEVICE_STYLE = DeviceFamily.XboxOne;

    private static readonly Dictionary<DeviceControlMapping, DeviceControlArt> None = [];
    private static Dictionary<DeviceControlMapping, DeviceControlArt>? deviceMappings;

    static ButtonHintUtility() => CleanStart.Register(static () => deviceMappings = null);

    /// <summary>What to show for an action without an icon.</summary>
    public enum PlaceHolderStrategy
    {
        PlaceHolder = 0,
        Dot = 1,
        Null = 2,
    }

    public static IReadOnlyDictionary<DeviceControlMapping, DeviceControlArt> DeviceMappings
    {
        get
        {
            if (deviceMappings is null) _ = InitializeDeviceMappings();
            return deviceMappings ?? None;
        }
    }

    /// <summary>Loads all icons. Without their bundle, the game continues without icons.</summary>
    public static async Task InitializeDeviceMappings()
    {
        // If the bundle isn't available yet, the next access tries again.
        if (PersistentUIManager.Instance?.buttonHintsBundle is not { } bundle) return;
        var found = deviceMappings = [];
        try
        {
            foreach (var template in await bundle.LoadAllAssets<SceneObject>())
                if (template.Get<DeviceControlArt>() is { } art) found[art.mapping] = art;
        }
        catch (Exception error)
        {
            Log.WarningNoContext("The button symbols can't be loaded: {0}", error.Message);
        }
    }

    /// <summary>Returns the icon of an action for the current input device.</summary>
    public static SceneObject? GetButtonHint(Engine.InputAction action) =>
        GetButtonHint(action, InputManager.LastBindingSourceType, PlaceHolderStrategy.PlaceHolder);

    public static SceneObject? GetButtonHint(Engine.InputAction action, BindingSourceType source, PlaceHolderStrategy strategy)
    {
        if (source == BindingSourceType.Touch && InputManager.TouchEnabled && GetTouchButton(action) is { } touched) return touched;
        if (source == BindingSourceType.Key && !ContainsBindingSourceType(action.Bindings, BindingSourceType.Key))
            source = BindingSourceType.Mouse;
        foreach (var binding in action.Bindings)
            if (binding.SourceType == source && GetButtonHint(binding) is { } sign) return sign;
        return GetPlaceHolder(strategy);
    }

    /// <summary>Returns an icon for each binding of the given type, in the order of the bindings.</summary>
    public static List<SceneObject?> GetButtonHints(Engine.InputAction action, BindingSourceType source, PlaceHolderStrategy strategy)
    {
        var signs = new List<SceneObject?>();
        foreach (var binding in action.Bindings)
            if (binding.SourceType == source) signs.Add(GetButtonHint(binding) ?? GetPlaceHolder(strategy));
        return signs;
    }

    public static SceneObject? GetButtonHint(InputBinding binding) => binding switch
    {
        DeviceBinding device => GetButtonHint(new DeviceControlMapping(GetDeviceStyle(device), device.Control)),
        UnknownDeviceBinding device => GetButtonHint(new DeviceControlMapping(DeviceFamily.Unknown, device.Control)),
        KeyBinding key => GetKeyboardButton(WordStart.Replace(KeyToString(key.Key), " ")),
        MouseBinding mouse => GetMouseButton(mouse.Control),
        _ => null,
    };

    /// <summary>
    /// Returns the icon of a gamepad control. If the gamepad's family has no icon for it, returns that of the default family, so that the
    /// player never sees a question mark for an existing button.
    /// </summary>
    public static SceneObject? GetButtonHint(DeviceControlMapping mapping) => DeviceMappings.TryGetValue(mapping, out var art)
        || (mapping.style != DeviceFamily.Unknown && DeviceMappings.TryGetValue(mapping with { style = FALLBACK_DEVICE_STYLE }, out art))
        ? LoadButtonResource(art) : null;

    /// <summary>Returns the icon of the on-screen control that triggers the given action.</summary>
    public static SceneObject? GetTouchButton(Engine.InputAction action)
    {
        var control = action == InputManager.GameAction.Dodge ? DeviceControl.Action2
            : action == InputManager.GameAction.Attack ? DeviceControl.Action3
            : action == InputManager.MenuAction.Select ? DeviceControl.Select
            : action == InputManager.MenuAction.Up ? DeviceControl.Start
            : DeviceControl.Action1;
        return GetButtonHint(new DeviceControlMapping(DeviceFamily.Unknown, control));
    }

    public static SceneObject? GetPlaceHolder(PlaceHolderStrategy strategy) => strategy switch
    {
        PlaceHolderStrategy.PlaceHolder => GetButtonHint(new DeviceControlMapping(DeviceFamily.Unknown, DeviceControl.None)),
        PlaceHolderStrategy.Dot => GetButtonHint(new DeviceControlMapping(DeviceFamily.Unknown, DeviceControl.Power)),
        _ => null,
    };

    /// <summary>
    /// Returns the gamepad family whose icons are shown: that of the current gamepad, or else of the first known gamepad.
    /// </summary>
    public static DeviceFamily GetDeviceStyle(DeviceBinding binding)
    {
        if (InputManager.InputDevice is { IsKnown: true, IsAttached: true } inHands) return inHands.Family;
        foreach (var device in InputDevices.All)
            if (device is { IsKnown: true, IsAttached: true }) return device.Family;
        return FALLBACK_DEVICE_STYLE;
    }

    public static bool ContainsBindingSourceType(IReadOnlyList<InputBinding> bindings, BindingSourceType type)
    {
        foreach (var binding in bindings)
            if (binding.SourceType == type) return true;
        return false;
    }

    public static SceneObject? LoadButtonResource(DeviceControlArt? art) => art.Exists() ? CreateInstance(art.Object) : null;

    /// <summary>
    /// Returns a copy of the template from the pool. The copy's size is reset, because its previous user may have changed it.
    /// </summary>
    public static SceneObject? CreateInstance(SceneObject template)
    {
        if (PoolManager.Allocate(template) is not { } sign) return null;
        if (sign.Transform is not RectTransform area || template.Transform is not RectTransform original) return sign;
        (area.LocalScale, area.LocalRotation) = (original.LocalScale, original.LocalRotation);
        area.SetAnchors(original.AnchorMin, original.AnchorMax, original.OffsetMin, original.OffsetMax);
        return sign;
    }
}
