using System;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// The sixteen collectible pictures of the hero's album, with their texts and the note that each one hums until the hero finds it.
/// </summary>
public static class Album
{
    // In the order of the story. The notes are the first sixteen of the game's tune.
    private static readonly (CollectibleType Type, string Words, string Note)[] Pictures =
    [
        (CollectibleType.RuziPlay, "COLLECTIBLE_PLAY_WITH_RUZI", "A4"), (CollectibleType.Crayons, "COLLECTIBLE_CRAYON", "F4"),
        (CollectibleType.Kettle, "COLLECTABLE_KETTLE", "G4"), (CollectibleType.Teddy, "COLLECTABLE_TEDDY", "D5"),
        (CollectibleType.School, "COLLECTABLE_SCHOOL", "C5"), (CollectibleType.Ukulele, "COLLECTABLE_UKULELE", "A4"),
        (CollectibleType.Spiders, "COLLECTABLE_SPIDERS", "C5"), (CollectibleType.Degree, "COLLECTABLE_DEGREE", "Bb4"),
        (CollectibleType.Job, "COLLECTABLE_JOB", "E4"), (CollectibleType.SoldUkulele, "COLLECTABLE_SOLD_UKULELE", "F4"),
        (CollectibleType.ToMum, "COLLECTABLE_TO_MOM", "C5"), (CollectibleType.ByeRuzi, "COLLECTABLE_BYE_RUZI", "A4"),
        (CollectibleType.Funeral, "COLLECTABLE_FUNERAL", "Bb4"), (CollectibleType.Love, "COLLECTABLE_LOVE", "F5"),
        (CollectibleType.Marriage, "COLLECTABLE_MARRIAGE", "E5"), (CollectibleType.Babby, "COLLECTABLE_BABY", "A4"),
    ];

    /// <summary>Number of pictures whose notes Mum hums. The maker of the theatre hums the others.</summary>
    private const int HummedByMum = 12;

    public static Sprite Drawing(CollectibleType type) => InterfacePictures.Get($"Memories/{type}");

    public static string Title(CollectibleType type) => Pictures[PlaceOf(type)].Words + "_TITLE";

    public static AudioClip[] Hum(CollectibleType type) => Sounds.Hum(Pictures[PlaceOf(type)].Note, isMum: PlaceOf(type) < HummedByMum);

    /// <summary>Returns the note that a picture hums, in semitones above C.</summary>
    internal static int Note(CollectibleType type) => Tune.Step(Pictures[PlaceOf(type)].Note, out _);

    /// <summary>Synthesizes the hummed notes of all pictures for the bundle that all levels share.</summary>
    internal static AudioClip[] HumAll() => [.. Pictures.SelectMany(static picture => Hum(picture.Type)).Distinct()];

    internal static CollectibleManager Make()
    {
        var album = new SceneObject(nameof(CollectibleManager)).Add<CollectibleManager>();
        album.collectibles = [.. Pictures.Select(static picture => new Collectible
        {
            linkedType = picture.Type,
            LOCALIZATION_title = picture.Words + "_TITLE",
            LOCALIZATION_description = picture.Words + "_DESCRIPTION",
            sprite = Drawing(picture.Type),
        })];
        return album;
    }

    private static int PlaceOf(CollectibleType type) => Array.FindIndex(Pictures, picture => picture.Type == type);
}
