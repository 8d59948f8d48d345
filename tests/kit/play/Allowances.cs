using System;

namespace Vimbrel.Tests.Kit;

/// <summary>
/// Lists the differences between a saved and a loaded level that tests accept, with a reason for each. The objects are identified by parts
/// of their paths.
/// </summary>
internal static class Allowances
{
    /// <summary>Objects that may be elsewhere after a save has been loaded, but must exist.</summary>
    private static readonly (string Path, string Reason)[] Elsewhere =
    [
        ("/Companion", "it flies about as it likes"),
        ("/Cygnet at ", "they swim round and round"),
        ("/Swan", "they swim round and round"),
        ("/Young swan", "they swim round and round"),
        ("/Hat that sails", "the wind blows it about"),
        ("/Ripples ", "water is never still"),
        ("/Waves", "water is never still"),
        ("/Ink wave", "water is never still"),
        ("/Lily pad", "water is never still"),
        ("/Drifting umbrella", "water is never still"),
        ("/Cloud", "clouds pass by"),
        ("/Dragonfly", "it flies about as it likes"),
        ("/Bubbling", "it is heard where there was gas last"),
        ("/Boat", "water is never still"),
        ("/Shine on the ink", "light plays on the water"),
        ("/Moonshine", "light plays on the water"),
        ("/Mist", "mist drifts"),
        ("/Back ", "sleepers breathe"),
        ("/Old head", "sleepers breathe"),
        ("/Lamplighter", "he goes his round"),
        ("/Kite's round", "they fly round and round"),
        ("/Moon", "it goes its way"),
        ("/Moth", "it flies round its lamp"),
        ("/Spool", "whoever has pushed it has saved while it still rolled"),
        ("/Toy train", "it goes round and round"),
        ("/Fringe", "a curtain swings"),
        ("/Eyes", "they look about"),
        ("/Rays/Light", "light turns to whoever looks at it"),
        ("/Camera/Wing", "what hangs before the picture swings with it"),
        ("flowers flower", "they duck in time"),
        ("/Paper horse", "it nods in time"),
        ("/Tentacle ", "foes go where they like"),
        ("/Stoker on the floor", "foes go where they like"),
        ("/PoolManager/Spider", "foes go where they like"),
        ("/PoolManager/FoeShadow", "foes go where they like"),
        ("/Travelling umbrella", "it makes for its next stop again and again, to call whoever is near"),
        ("/Experience orb", "a fallen foe's stars are strewn anew where it fell"),
        // The toys in the corner of the attic, which keep moving.
        ("/Camera on wheels", "they play"),
        ("/Wire worm", "they play"),
        ("/Leaping worm", "they play"),
        ("/Tin mouse", "they play"),
        ("/Cabin", "they play"),
    ];

    /// <summary>Objects that may appear or disappear between saving and loading.</summary>
    private static readonly (string Path, string Reason)[] Passing =
    [
        ("/Camera/Sheets", "clouds, seeds and fireflies pass by"),
        ("/Music/", "players of the band rest in turn, and moods fade in the mixer"),
        ("/Toad/Boss", "he leaps on the next beat"),
        ("/Toad/Rim", "where he will land is seen as soon as he is about to leap"),
        ("/Toad/Shadow", "where he will land is seen as soon as he is about to leap"),
        ("/Path Reserver", "nobody sees what keeps a way free for a block that rolls"),
        ("/Running cloud", "clouds pass by"),
        ("/Name/Letter ", "a room's name goes by"),
        ("/Window in the front ", "people come home, and go to bed"),
        ("/Paper tooth", "the toys in the attic play"),
        ("/Petal ", "they open where light falls"),
        ("/Parasol", "they open where light falls"),
        ("/Sword", "he puts it on his back after a while"),
        ("/Cracks", "the ground heals soon"),
        ("/ToothCrack", "the ground heals soon"),
        ("/ToothPieces", "splinters melt"),
        ("/Puddle", "slime dries"),
        ("/Sneeze", "slime dries"),
        ("/PoolManager/Gust", "a sneeze blows over"),
        ("/Steam", "steam clears"),
        (", near side", "whoever has saved on a swan's back may take hold of it again"),
        (", far side", "whoever has saved on a swan's back may take hold of it again"),
        ("/What lives in the dark", "it comes up somewhere else"),
        ("/Health blossom", "each load fills the ring of a flower again"),
        ("/Health orb", "hearts of a health flower are blossoms again"),
        ("/Swish", "the trace of a blow fades"),
        ("/Tentacle/Stem", "a foe that lies there may get up again"),
        ("/TentacleIdle", "a foe that was about to strike grumbles again"),
        ("Gear 2: GearTurn", "it was about to end"),
        (": KettleBoil", "it was about to end"),
        (": KeyWind", "it was about to end"),
        ("/PushBack", "a beaten foe soon pushes nobody away"),
        ("/Dust ring", "dust settles"),
        ("/PoolManager/Bomb", "whatever was thrown has landed"),
        ("/PoolManager/Tooth", "whatever was thrown has landed"),
        ("/PoolManager/Molar", "whatever was thrown has landed"),
        ("/PoolManager/ToadButton", "whatever was thrown has landed"),
        ("/PoolManager/Sprout", "whatever was thrown has landed"),
        ("/PoolManager/DarkWave", "the next wave comes soon"),
    ];

    public static bool MayBeElsewhere(string path) => Names(Elsewhere, path);
    public static bool MayPass(string path) => Names(Passing, path);

    private static bool Names((string Path, string Reason)[] allowances, string path) =>
        Array.Exists(allowances, one => path.Contains(one.Path, StringComparison.Ordinal));
}
