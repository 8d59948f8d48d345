using System;

namespace Vimbrel.Tests.Kit;

/// <summary>What may look otherwise after a load, by parts of its path, each with its reason.</summary>
internal static class Allowances
{
    /// <summary>Faults that somebody still has to mend. Whoever does takes the line away.</summary>
    private static readonly (string Path, string Fault)[] ToMend =
    [
        ("/Music/", "a room's band does not always begin again"),
        ("/Handle", "a crank that was held turns for ever"),
        (" plank", "a crank that was held turns for ever"),
        ("/Lid", "a crank that was held turns for ever"),
        ("/Blanket", "a crank that was held turns for ever"),
        ("/Rat/Skin", "sleeping rats lie elsewhere"),
        ("RatSnore", "sleeping rats lie elsewhere"),
        ("/Clerk", "the clerk sits under the water again"),
        ("/FoeShadow", "the clerk sits under the water again"),
        ("/New lantern", "the new lantern is gone from the hat"),
        ("/Light bulb ", "the night shift comes in once more"),
        ("/Petal ", "petals that have sunk can be felt"),
        ("/Parasol", "petals that have sunk can be felt"),
        ("flowers flower", "flowers open at once"),
        ("/Experience orb", "stars that he has not picked up are gone"),
        ("/TentacleIdle", "whoever has been beaten is still heard"),
        ("/Dust ring", "the toad's dust lies elsewhere"),
        ("/Toad/Boss", "the toad's dust lies elsewhere"),
        ("/Paper horse", "the horse runs on"),
    ];

    /// <summary>It may be elsewhere, but it has to be there.</summary>
    private static readonly (string Path, string Reason)[] Elsewhere =
    [
        ("/Companion", "it flies about as it likes"),
        ("/Cygnet at ", "they swim round and round"),
        ("/Swan", "they swim round and round"),
        ("/Hat that sails", "the wind blows it about"),
        ("/Ripples ", "water is never still"),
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
        ("/Toy train", "it goes round and round"),
        ("/Fringe", "a curtain swings"),
        ("/Eyes", "they look about"),
        ("/Health blossom", "petals turn round what they heal"),
        ("/Rays/Light", "light turns to whoever looks at it"),
        ("/Camera/Wing", "what hangs before the picture swings with it"),
        ("/PoolManager/Spider", "foes go where they like"),
        ("/What lives in the dark", "foes go where they like"),
        // The toys in the attic's corner.
        ("/Camera on wheels", "they play"),
        ("/Wire worm", "they play"),
        ("/Leaping worm", "they play"),
        ("/Tin mouse", "they play"),
        ("/Cabin", "they play"),
    ];

    /// <summary>It comes and goes by itself.</summary>
    private static readonly (string Path, string Reason)[] Passing =
    [
        ("/Camera/Sheets", "clouds, seeds and fireflies pass by"),
        ("/Running cloud", "clouds pass by"),
        ("/Name/Letter ", "a room's name goes by"),
        ("/Window in the front ", "people come home, and go to bed"),
        ("/Paper tooth", "the toys in the attic play"),
        ("/Sword", "he puts it on his back after a while"),
        ("/Cracks", "the ground heals soon"),
        ("/ToothCrack", "the ground heals soon"),
        ("/ToothPieces", "splinters melt"),
        ("/Puddle", "slime dries"),
        ("/Sneeze", "slime dries"),
        ("/Steam", "steam clears"),
        ("/PushBack", "a beaten foe soon pushes nobody away"),
        ("/PoolManager/Bomb", "whatever was thrown has landed"),
        ("/PoolManager/Tooth", "whatever was thrown has landed"),
        ("/PoolManager/Molar", "whatever was thrown has landed"),
        ("/PoolManager/ToadButton", "whatever was thrown has landed"),
        ("/PoolManager/Sprout", "whatever was thrown has landed"),
        ("/PoolManager/DarkWave", "the next wave comes soon"),
    ];

    public static bool MayBeElsewhere(string path) => Names(Elsewhere, path);
    public static bool MayPass(string path) => Names(Passing, path) || Names(ToMend, path);

    private static bool Names((string Path, string Reason)[] allowances, string path) =>
        Array.Exists(allowances, one => path.Contains(one.Path, StringComparison.Ordinal));
}
