/*
 * Turns a face button into its printed label by picking a string of four labels for the gamepad
 * family and indexing it by the button's position.
 */
namespace Engine;

/// <summary>The button labels of the gamepad families.</summary>
internal static class ControlNames
{
    public static string Of(DeviceFamily family, DeviceControl control)
    {
        var names = family switch
        {
            DeviceFamily.Xbox360 or DeviceFamily.XboxOne or DeviceFamily.Steam or DeviceFamily.AppleMFi or DeviceFamily.AmazonFireTV
                or DeviceFamily.NVIDIAShield or DeviceFamily.GoogleStadia => "A B X Y",
            DeviceFamily.PlayStation2 or DeviceFamily.PlayStation3 or DeviceFamily.PlayStation4 or DeviceFamily.PlayStation5
                or DeviceFamily.PlayStationVita or DeviceFamily.PlayStationMove => "Cross Circle Square Triangle",
            DeviceFamily.NintendoSwitch or DeviceFamily.NintendoSNES or DeviceFamily.NintendoWiiU => "B A Y X",
            DeviceFamily.Ouya => "O A U Y",
            _ => null,
        };
        // Labels are ordered from Action1 to Action4: Action2 on a PlayStation4 gives index 20 -
        // 19 = 1, "Circle". Other controls, and families without labels, get the enum name.
        return names is not null && control is >= DeviceControl.Action1 and <= DeviceControl.Action4
            ? names.Split(' ')[control - DeviceControl.Action1] : control.ToString();
    }
}
