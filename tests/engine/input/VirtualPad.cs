using System;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine.Tests;

/// <summary>A virtual gamepad that SDL treats like a real one. <see cref="Dispose"/> disconnects it.</summary>
internal sealed unsafe class VirtualPad : IDisposable
{
    private static (ushort Low, ushort High) lastRumble;
    private readonly SDL_JoystickID id;
    private readonly SDL_Joystick* joystick;
    private bool isPulled;

    public VirtualPad(string name, bool isKnown = true)
    {
        var text = Marshal.StringToCoTaskMemUTF8(name);
        var description = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)(isKnown ? SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD : SDL_JoystickType.SDL_JOYSTICK_TYPE_FLIGHT_STICK),
            naxes = 6,
            nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
            vendor_id = 0x1234,

            // SDL caches names by product, so each name needs its own product number.
            product_id = name[0],
            Rumble = &Rumble,
            name = (byte*)text,
        };
        id = SDL_AttachVirtualJoystick(&description);
        Marshal.FreeCoTaskMem(text);
        if (id == 0) throw new InvalidOperationException(SDL_GetError());
        joystick = SDL_OpenJoystick(id);
    }

    public static (ushort Low, ushort High) LastRumble => lastRumble;

    public void Set(SDL_GamepadAxis axis, short value) => SDL_SetJoystickVirtualAxis(joystick, (int)axis, value);
    public void Set(SDL_GamepadButton button, bool isDown) => SDL_SetJoystickVirtualButton(joystick, (int)button, isDown);

    public void Dispose()
    {
        if (isPulled) return;
        isPulled = true;
        SDL_DetachVirtualJoystick(id);
        SDL_CloseJoystick(joystick);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Rumble(nint data, ushort low, ushort high)
    {
        lastRumble = (low, high);
        return true;
    }
}
