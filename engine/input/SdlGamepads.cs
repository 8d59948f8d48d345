/*
 * Translates SDL's gamepad types and buttons into the engine's device families and controls.
 * SdlInput calls FamilyOf once when it opens a gamepad, stores the result, and passes it to
 * ControlOf with each button event, because some buttons have a different control in each family.
 * No state is kept here, and both lookups have a fallback, so an unlisted type or button gives a
 * value instead of an exception.
 */
using System;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Determines the family of a gamepad and maps its buttons.</summary>
internal static unsafe class SdlGamepads
{
    /// <summary>
    /// The type reported by SDL decides first, and the name is searched only if that type isn't
    /// listed. A gamepad of an unlisted type with "steam" in its name, in any case, becomes Steam,
    /// but one reported as PS4 stays PlayStation4 whatever its name is. The rest count as XboxOne
    /// and so get View and Menu as their middle buttons.
    /// </summary>
    public static DeviceFamily FamilyOf(SDL_Gamepad* gamepad, string name) => SDL_GetGamepadType(gamepad) switch
    {
        SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOX360 => DeviceFamily.Xbox360,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_PS3 => DeviceFamily.PlayStation3,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_PS4 => DeviceFamily.PlayStation4,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5 => DeviceFamily.PlayStation5,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_GAMECUBE => DeviceFamily.NintendoGameCube,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_LEFT
            or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_RIGHT
                or SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_PAIR => DeviceFamily.NintendoSwitch,
        _ when name.Contains("Steam", StringComparison.OrdinalIgnoreCase) => DeviceFamily.Steam,
        _ when name.Contains("Stadia", StringComparison.OrdinalIgnoreCase) => DeviceFamily.GoogleStadia,
        _ => DeviceFamily.XboxOne,
    };

    /// <summary>
    /// The four action buttons go by position, not by their label, so the lower one is Action1 in
    /// each family. On a PlayStation5 gamepad the back button is already Share, so MISC1 needs
    /// another control there, or two buttons would drive the same one. None marks a button without
    /// a control, and SdlInput.Send drops it.
    /// </summary>
    public static DeviceControl ControlOf(SDL_GamepadButton button, DeviceFamily family) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => DeviceControl.Action1,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => DeviceControl.Action2,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_WEST => DeviceControl.Action3,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_NORTH => DeviceControl.Action4,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_BACK => BackOf(family),
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_START => StartOf(family),
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_GUIDE => DeviceControl.System,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_STICK => DeviceControl.LeftStickButton,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_STICK => DeviceControl.RightStickButton,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_SHOULDER => DeviceControl.LeftBumper,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_SHOULDER => DeviceControl.RightBumper,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => DeviceControl.DPadUp,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => DeviceControl.DPadDown,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => DeviceControl.DPadLeft,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => DeviceControl.DPadRight,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_TOUCHPAD => DeviceControl.TouchPadButton,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_MISC1 =>
            family == DeviceFamily.PlayStation5 ? DeviceControl.Button0 : family == DeviceFamily.NintendoSwitch
                ? DeviceControl.Capture : DeviceControl.Share,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_PADDLE1 => DeviceControl.Button10,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_PADDLE1 => DeviceControl.Button11,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_RIGHT_PADDLE2 => DeviceControl.Button12,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_LEFT_PADDLE2 => DeviceControl.Button13,
        _ => DeviceControl.None,
    };

    /// <summary>
    /// Families without a case of their own, such as Xbox360 and Steam, get Back.
    /// </summary>
    private static DeviceControl BackOf(DeviceFamily family) => family switch
    {
        DeviceFamily.XboxOne => DeviceControl.View,
        DeviceFamily.PlayStation3 => DeviceControl.Select,
        DeviceFamily.PlayStation4 or DeviceFamily.PlayStation5 => DeviceControl.Share,
        DeviceFamily.NintendoSwitch => DeviceControl.Minus,
        _ => DeviceControl.Back,
    };

    /// <summary>
    /// PlayStation3 has no case here, unlike in BackOf, so its middle buttons are Select and Start.
    /// </summary>
    private static DeviceControl StartOf(DeviceFamily family) => family switch
    {
        DeviceFamily.XboxOne => DeviceControl.Menu,
        DeviceFamily.PlayStation4 or DeviceFamily.PlayStation5 => DeviceControl.Options,
        DeviceFamily.NintendoSwitch => DeviceControl.Plus,
        _ => DeviceControl.Start,
    };
}
