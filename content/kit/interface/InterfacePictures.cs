using System.Collections.Generic;
using Engine;

namespace Vimbrel.Content;

/// <summary>
/// All images of the interface. Templates access them with <c>InterfacePictures.Get("Heart/Full")</c>; the game loads them from the shared
/// bundle by the same name with the prefix "Interface/".
/// </summary>
public static class InterfacePictures
{
    private static Dictionary<string, Sprite>? pictures;

    static InterfacePictures() => CleanStart.Register(static () => pictures = null);

    public static IReadOnlyDictionary<string, Sprite> All => pictures ??= Draw();

    public static Sprite Get(string name) =>
        All.TryGetValue(name, out var picture) ? picture
            : throw new KeyNotFoundException($"Unknown picture: \"{name}\". Pictures are defined in content/kit/interface.");

    internal static void Add(Workshop workshop)
    {
        workshop.Shared.Add("Interface/Sheet", Get("Cursor").Texture!);
        foreach (var (name, picture) in All) workshop.Shared.Add("Interface/" + name, picture);
    }

    internal static void MakersCard(PaperPicture p) =>
        p.Layer(p.Part(0f, 0f, 1f, -3f).Bar(-0.86f, -0.34f, 0.86f, 0.34f, 0.05f), PaperPicture.Cream, 0.02f, isFolded: false)
            .Word("QUENBY", 0f, 0.03f, 0.36f, PaperPicture.Ink);

    private static Dictionary<string, Sprite> Draw()
    {
        var sheet = new PictureSheet(128);
        ButtonPictures.Add(sheet);
        TouchPictures.Add(sheet);
        HudPictures.Add(sheet);
        ItemPictures.Add(sheet);
        LanguageStickers.Add(sheet);
        // The album pictures are large, because each of them is shown alone and enlarged.
        var album = new PictureSheet(512);
        MemoryPictures.Add(album);
        album.Add("Menu/Maker", MakersCard);
        album.Add("Menu/Spot", static p => p.Darkness(0.13f, 0.30f));
        return new Dictionary<string, Sprite>([.. sheet.Cut(), .. album.CutApart()]);
    }
}
