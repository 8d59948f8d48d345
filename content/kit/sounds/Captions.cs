using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>What those read who can't hear: sounds that warn or tell something, and their texts.</summary>
internal static class Captions
{
    private static readonly (string Text, string[] Sounds)[] All =
    [
        ("FIGHT", ["FightOn"]),
        ("BELOW", ["RatRise", nameof(Sounds.TentacleRise)]),
        ("SPIDER_LEAP", [nameof(Sounds.SpiderAttack)]),
        ("SPIDER_SPIT", ["SpiderRear"]),
        ("RAT", ["RatAim"]),
        ("TENTACLE", ["TentacleAim"]),
        ("BOMB", ["BombFuse"]),
        ("DARKNESS", ["DarkWave"]),
        ("TOOTH", [nameof(Sounds.ToothFall)]),
        ("TOAD", ["BossLoom"]),
        ("HEART", ["HeartBeat"]),
        ("KNOCK", ["Knock"]),
        ("WIND", ["MillTurn"]),
        ("WRONG", ["TileWrong"]),
        ("TOCK", ["TownMinute"]),
        ("TOAD_HUMS", [nameof(Sounds.ToadHums)]),
        ("INTRO_01", ["LampOn"]),
        ("INTRO_02", ["StepsPass"]),
        ("OUTRO_01", ["Applause"]),
        ("OUTRO_02", ["DoorCreak"]),
        ("OUTRO_03", ["DragonRoar"]),
        ("OUTRO_04", ["ChildLaugh"]),
    ];

    /// <summary>Writes down which clip has which text, one in each line.</summary>
    internal static void Add(Workshop workshop)
    {
        var lines = All.SelectMany(static caption => caption.Sounds.SelectMany(Sounds.Of), Line).Concat(Album.HumAll().Select(
            static hum => $"{hum.Name} SOUND_PICTURE"));
        workshop.Resources.Add("Dialogue/Captions", new TextAsset(string.Join('\n', lines)) { Name = nameof(Captions) });
    }

    private static string Line((string Text, string[] Sounds) caption, AudioClip clip) => $"{clip.Name} SOUND_{caption.Text}";
}
