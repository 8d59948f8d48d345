using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>Captions for players who can't hear: the sounds that warn or inform, and their texts.</summary>
internal static class Captions
{
    private static readonly (string Text, string[] Sounds)[] All =
    [
        ("SOUND_FIGHT", ["FightOn"]),
        ("SOUND_BELOW", ["RatRise", nameof(Sounds.TentacleRise)]),
        ("SOUND_SPIDER_LEAP", [nameof(Sounds.SpiderAttack)]),
        ("SOUND_SPIDER_SPIT", ["SpiderRear"]),
        ("SOUND_RAT", ["RatAim"]),
        ("SOUND_TENTACLE", ["TentacleAim"]),
        ("SOUND_BOMB", ["BombFuse"]),
        ("SOUND_DARKNESS", ["DarkWave"]),
        ("SOUND_TOOTH", [nameof(Sounds.ToothFall)]),
        ("SOUND_TOAD", ["BossLoom"]),
        ("SOUND_HEART", ["HeartBeat"]),
        ("SOUND_KNOCK", ["Knock"]),
        ("SOUND_WIND", ["MillTurn"]),
        ("SOUND_WRONG", ["TileWrong"]),
        ("SOUND_TOCK", ["TownMinute"]),
        ("SOUND_TOAD_HUMS", [nameof(Sounds.ToadHums)]),
        ("SOUND_INTRO_01", ["LampOn", "CoilOn"]),
        ("SOUND_INTRO_02", ["StepsPass"]),
        ("SOUND_OUTRO_01", ["Applause"]),
        ("SOUND_OUTRO_02", ["DoorCreak"]),
        ("SOUND_OUTRO_03", ["DragonRoar"]),
        ("SOUND_OUTRO_04", ["ChildLaugh"]),
    ];

    /// <summary>Writes a resource that maps clips to texts, with one clip per line.</summary>
    internal static void Add(Workshop workshop)
    {
        var lines = All
            .SelectMany(static caption => caption.Sounds.SelectMany(Sounds.Of), static (caption, clip) => Line(clip, caption.Text))
            .Concat(Album.HumAll().Select(static hum => Line(hum, "SOUND_PICTURE")));
        workshop.Resources.Add("Dialogue/Captions", new TextAsset(string.Join('\n', lines)) { Name = nameof(Captions) });
    }

    private static string Line(AudioClip clip, string text) => $"{clip.Name} {text}";
}
