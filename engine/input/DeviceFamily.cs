namespace Engine;

/// <summary>The gamepad family, which determines the button icons. The numbers are stored with the icons and must not change.</summary>
public enum DeviceFamily
{
    Unknown = 0,
    Xbox360 = 1,
    XboxOne = 2,
    PlayStation2 = 3,
    PlayStation3 = 4,
    PlayStation4 = 5,
    PlayStation5 = 6,
    PlayStationVita = 7,
    PlayStationMove = 8,
    Ouya = 9,
    Steam = 10,
    AppleMFi = 11,
    AmazonFireTV = 12,
    NVIDIAShield = 13,
    NintendoNES = 14,
    NintendoSNES = 15,
    Nintendo64 = 16,
    NintendoGameCube = 17,
    NintendoWii = 18,
    NintendoWiiU = 19,
    NintendoSwitch = 20,
    GoogleStadia = 21,
    Vive = 22,
    Oculus = 23,
}
