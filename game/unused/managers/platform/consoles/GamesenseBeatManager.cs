using System.Collections.Generic;
using Engine;

namespace GameSense;

/// <summary>Settings for keyboard lights that follow the music. Unused in this build.</summary>
public sealed class GamesenseBeatManager : Component
{
    public const string EVENT_VIBRATION = "VIBRATION";

    /// <summary>Names of the audio moods with little or no music for the keyboard lights to follow.</summary>
    public List<string> LOW_MUSIC =
        ["NoMusicMode", "GetFloat", "Inventory_Default", "Inventory_ActionMode", "Silence", "OnlyAddOnMusic", "OnlyAddOnMusic02",
            "VoiceOnly", "WinWorldMode"];

    public float beatSpeed = 2f;
    public float combatSpeed = 5f;
    public int beatVolume = 70;
    public int lowMusicVolume = 30;
    public float updateMs = 0.05f;
    public float baseBeat;
}
