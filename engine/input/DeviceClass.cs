/*
 * Classifies devices, so that InputDevice.Read can report touch screen controls separately.
 */
namespace Engine;

public enum DeviceClass
{
    Unknown,
    Controller,
    Keyboard,
    Mouse,
    TouchScreen,
}
