using System;
using System.Collections.Generic;
using System.Threading.Tasks;
using Engine;

/// <summary>
/// Finds the sign of the button, key or finger's control that works an action now. Signs come from the pool; whoever shows one
/// gives it back there before he asks again.
/// </summary>
public static partial class ButtonHintUtility
{
    /// <summary>For pads without signs of their own, and while there is none.</summary>
    public const DeviceFamily FALLBACK_DEVICE_STYLE = DeviceFamily.XboxOne;

    private static readonly Dictionary<DeviceControlMapping, DeviceControlArt> None = [];
    private static Dictionary<DeviceControlMapping, DeviceControlArt>? deviceMappings;

    static ButtonHintUtility() => CleanStart.Register(static () => deviceMappings = null);

    /// <summary>What stands for an action without a sign.</summary>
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

    /// <summary>Reads all signs anew. A missing bundle leaves the game without signs, and playable.</summary>
    public static async Task InitializeDeviceMappings()
    {
        // Asked for again until it is there.
        if (PersistentUIManager.Instance?.buttonHintsBundle is not { } bundle) return;
        var found = deviceMappings = [];
        try
        {
            foreach (var template in await bundle.LoadAllAssets<SceneObject>())
                if (template.Get<DeviceControlArt>() is { } art) found[art.mapping] = art;
        }
        catch (Exception error)
        {
            Log.WarningNoContext("The signs of the buttons are missing: {0}", error.Message);
        }
    }

    /// <summary>The sign for whatever the player uses now.</summary>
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

    /// <summary>One sign for each binding of that kind, in their order.</summary>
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
        KeyBinding key => GetKeyboardButton(KeyToString(key.Key)),
        MouseBinding mouse => GetMouseButton(mouse.Control),
        _ => null,
    };

    /// <summary>Nobody sees a question mark for a button that he has: what a family lacks is taken from the common signs.</summary>
    public static SceneObject? GetButtonHint(DeviceControlMapping mapping) => DeviceMappings.TryGetValue(mapping, out var art)
        || (mapping.style != DeviceFamily.Unknown && DeviceMappings.TryGetValue(mapping with { style = FALLBACK_DEVICE_STYLE }, out art))
        ? LoadButtonResource(art) : null;

    /// <summary>The control on the screen that does the same.</summary>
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

    /// <summary>The family of the first pad whose buttons have names.</summary>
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

    /// <summary>A copy from the pool, in the shape of its template: the last owner may have stretched it.</summary>
    public static SceneObject? CreateInstance(SceneObject template)
    {
        if (PoolManager.Allocate(template) is not { } sign) return null;
        if (sign.Transform is not RectTransform area || template.Transform is not RectTransform original) return sign;
        (area.LocalScale, area.LocalRotation) = (original.LocalScale, original.LocalRotation);
        area.SetAnchors(original.AnchorMin, original.AnchorMax, original.OffsetMin, original.OffsetMax);
        return sign;
    }
}
