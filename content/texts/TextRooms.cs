using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using Engine;

namespace Vimbrel.Content;

/// <summary>Checks that every text fits into the space that english.tsv defines for it, in the font of each language.</summary>
internal static class TextRooms
{
    private const int RoomColumn = 2;

    /// <summary>Font size from which texts use the bold font for headers.</summary>
    private const float TitleSize = 56f;

    /// <summary>Font size and maximum width of the texts in menu rows. These texts can shrink and use a second line.</summary>
    private const float RowSize = 40f, WidestRow = 400f;

    public static void Check()
    {
        var holder = new SceneObject("Measured words", typeof(RectTransform));
        var text = holder.Add<TextElement>();
        var faults = Enum.GetValues<Language>().SelectMany(language => FindFaults(language, text)).ToArray();
        holder.Destroy();
        if (faults.Length > 0) throw new InvalidDataException(string.Join('\n', faults));
    }

    private static IEnumerable<string> FindFaults(Language language, TextElement text)
    {
        var script = Fonts.ScriptOf(language);
        foreach (var id in Texts.Ids)
            foreach (var room in Texts.English.Cell(id, RoomColumn).Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var (width, size, lines) = Parse(room);
                text.Font = size >= TitleSize ? FontAsset.Header(script) : FontAsset.Body(script);
                text.Area.SetWidth(width);
                // "{}" stands for the icon of a button, which is as wide as two letters.
                text.Text = Texts.In(language, id).Replace("{}", "MM", StringComparison.Ordinal)
                    .Replace("\\n", "\n", StringComparison.Ordinal);
                if (!Fits(text, width, size, lines))
                    yield return $"The text {id} doesn't fit into its space {room} (width@font size) in {language}: \"{text.Text}\". "
                        + "Shorten it in content/texts.";
            }
    }

    private static (float Width, float Size, int Lines) Parse(string room)
    {
        var at = room.IndexOf('@', StringComparison.Ordinal);
        var times = room.IndexOf('x', StringComparison.Ordinal);
        return (Number(room[..at]), Number(times < 0 ? room[(at + 1)..] : room[(at + 1)..times]), times < 0
            ? 1 : (int)Number(room[(times + 1)..]));

        static float Number(string digits) => float.Parse(digits, CultureInfo.InvariantCulture);
    }

    private static bool Fits(TextElement text, float width, float size, int lines)
    {
        if (lines > 1) return TextFit.Fit(text, width, [size], lines);
        if (size == TitleSize) return TextFit.Fit(text, width, TextFit.TitleSizes, 1);
        return size == RowSize && width <= WidestRow ? TextFit.Fit(text, width, TextFit.RowSizes, 2) : TextFit.Fit(text, width, [size], 1);
    }
}
