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
        ("/Companion", "it flies around freely"),
        ("/Cygnet at ", "they swim in circles"),
        ("/Swan", "they swim in circles"),
        ("/Young swan", "they swim in circles"),
        ("/Hat that sails", "the wind blows it about"),
        ("/Ripples ", "water is never still"),
        ("/Waves", "water is never still"),
        ("/Ink wave", "water is never still"),
        ("/Lily pad", "water is never still"),
        ("/Drifting umbrella", "water is never still"),
        ("/Cloud", "clouds pass by"),
        ("/Dragonfly", "it flies around freely"),
        ("/Bubbling", "its sound moves to the gas that appeared last"),
        ("/Boat", "water is never still"),
        ("/Shine on the ink", "light plays on the water"),
        ("/Moonshine", "light plays on the water"),
        ("/Mist", "mist drifts"),
        ("/Back ", "sleepers breathe"),
        ("/Old head", "sleepers breathe"),
        ("/Lamplighter", "he walks in circles"),
        ("/Kite's round", "they fly in circles"),
        ("/Moon", "it moves across the sky"),
        ("/Moth", "it flies around its lamp"),
        ("/Spool", "it still rolled when the game was saved"),
        ("/Toy train", "it drives in circles"),
        ("/Fringe", "a curtain swings"),
        ("/Eyes", "they look about"),
        ("/Rays/Light", "it always faces the camera"),
        ("/Camera/Wing", "it moves with the camera"),
        ("flowers flower", "they move to the music"),
        ("/Paper horse", "it moves to the music"),
        ("/Tentacle ", "enemies move freely"),
        ("/Stoker on the floor", "enemies move freely"),
        ("/PoolManager/Spider", "enemies move freely"),
        ("/PoolManager/FoeShadow", "enemies move freely"),
        ("/Travelling umbrella", "it repeats its way to the next stop"),
        ("/Experience orb", "stars of a beaten enemy are scattered at random"),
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
        ("/Music/", "stems of the music pause in turn, and mixer settings fade"),
        ("/Toad/Boss", "he jumps on the next beat"),
        ("/Toad/Rim", "his landing place is shown before each jump"),
        ("/Toad/Shadow", "his landing place is shown before each jump"),
        ("/Path Reserver", "it is invisible and only exists while a block moves"),
        ("/Running cloud", "clouds pass by"),
        ("/Name/Letter ", "the room's name is shown for a moment"),
        ("/Window in the front ", "windows light up and go dark"),
        ("/Paper tooth", "the toys in the attic play"),
        ("/Petal ", "they open where light falls"),
        ("/Parasol", "they open where light falls"),
        ("/Sword", "he puts it away after a while"),
        ("/Cracks", "it disappears soon"),
        ("/ToothCrack", "it disappears soon"),
        ("/ToothPieces", "it disappears soon"),
        ("/Puddle", "slime dries"),
        ("/Sneeze", "slime dries"),
        ("/PoolManager/Gust", "it disappears soon"),
        ("/Steam", "steam clears"),
        (", near side", "a hero who was saved on a swan can use it again"),
        (", far side", "a hero who was saved on a swan can use it again"),
        ("/What lives in the dark", "it appears at random places"),
        ("/Health blossom", "loading refills the flower"),
        ("/Health orb", "loading puts hearts back on their flower"),
        ("/Swish", "it disappears soon"),
        ("/Trail", "it disappears soon"),
        ("/Tentacle/Stem", "a stunned enemy may get up"),
        ("/TentacleIdle", "an enemy that prepares its attack repeats the sound"),
        ("Gear 2: GearTurn", "the sound was almost over"),
        (": KettleBoil", "the sound was almost over"),
        (": KeyWind", "the sound was almost over"),
        ("/PushBack", "it disappears soon after the enemy"),
        ("/Dust ring", "dust settles"),
        ("/PoolManager/Bomb", "the projectile has landed"),
        ("/PoolManager/Tooth", "the projectile has landed"),
        ("/PoolManager/Molar", "the projectile has landed"),
        ("/PoolManager/ToadButton", "the projectile has landed"),
        ("/PoolManager/Sprout", "tentacles from bombs aren't saved"),
        ("/PoolManager/DarkWave", "the next wave comes soon"),
    ];

    public static bool MayBeElsewhere(string path) => Names(Elsewhere, path);
    public static bool MayPass(string path) => Names(Passing, path);

    private static bool Names((string Path, string Reason)[] allowances, string path) =>
        Array.Exists(allowances, one => path.Contains(one.Path, StringComparison.Ordinal));
}
