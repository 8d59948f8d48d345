using System;
using System.Collections.Generic;
using System.Linq;
using Engine;

namespace Vimbrel.Content.Tests;

/// <summary>Finds texts that exceed their area or the screen, or overlap others.</summary>
internal static class TextPlaces
{
    /// <summary>How far a letter may extend beyond its area before this counts as a fault, as a fraction of the letter's size.</summary>
    private const float Tolerance = 0.12f;

    public static IEnumerable<string> FindFaults()
    {
        var texts = new List<TextElement>();
        SceneObject.FindAll(texts);
        // An open question blurs everything behind it, so only its own texts are checked.
        var questions = new List<PopupMenuComponent>();
        SceneObject.FindAll(questions);
        var question = questions.Find(static popup => popup.IsActiveAndEnabled)?.Transform;
        var shown = texts.Where(text => text.IsActiveAndEnabled && text.Text.Length > 0 && text.CharacterCount > 0
            && text.ShownColor.a > 0.02f && (question is null || text.Transform.IsDescendantOf(question)))
            .Select(static text => (text, Box: BoxOf(text))).Where(static shown => !IsMaskedOut(shown.text, shown.Box)).ToArray();
        for (var i = 0; i < shown.Length; i++)
        {
            var (text, box) = shown[i];
            var room = text.FontSize * text.Transform.WorldScale.x * Tolerance;
            var place = PlaceOf(text.Area);
            if (box.x < place.x - room || box.XMax > place.XMax + room || box.y < place.y - room || box.YMax > place.YMax + room)
                yield return $"\"{text.Text}\" leaves its place: {box.width:0} x {box.height:0} in {place.width:0} x {place.height:0}";
            if (box.x < -room || box.XMax > Display.Width + room || box.y < -room || box.YMax > Display.Height + room)
                yield return $"\"{text.Text}\" leaves the screen at {box.x:0}, {box.y:0}";
            for (var j = i + 1; j < shown.Length; j++)
            {
                var other = shown[j].Box;
                var across = MathF.Min(box.XMax, other.XMax) - MathF.Max(box.x, other.x);
                var up = MathF.Min(box.YMax, other.YMax) - MathF.Max(box.y, other.y);
                if (across > room && up > room) yield return $"\"{text.Text}\" lies on \"{shown[j].text.Text}\"";
            }
        }
    }

    /// <summary>Whether at least half of a text is scrolled out of its visible area.</summary>
    private static bool IsMaskedOut(TextElement text, Rect box)
    {
        for (var at = text.Transform.Parent; at is not null; at = at.Parent)
        {
            if (at.Get<Mask>() is null) continue;
            var window = PlaceOf((RectTransform)at);
            return box.y + box.height * 0.5f < window.y || box.YMax - box.height * 0.5f > window.YMax;
        }

        return false;
    }

    /// <summary>Returns the screen area that a text's letters cover.</summary>
    private static Rect BoxOf(TextElement text)
    {
        Vector2 low = new(float.MaxValue, float.MaxValue), high = -low;
        for (var i = 0; i < text.CharacterCount; i++)
        {
            var character = text.GetCharacter(i);
            // Spaces are invisible, so they may exceed the area at the end of a line.
            if (character.TopRight.x <= character.BottomLeft.x || (i < text.Text.Length && char.IsWhiteSpace(text.Text[i]))) continue;
            // A character's box can be higher than the letter, because some writing systems reserve space for accents. The height is
            // therefore derived from the font size.
            var middle = (character.BottomLeft.y + character.TopRight.y) * 0.5f;
            Vector2 a = text.Transform.TransformPoint(character.BottomLeft with { y = middle - text.FontSize * 0.45f });
            Vector2 b = text.Transform.TransformPoint(character.TopRight with { y = middle + text.FontSize * 0.45f });
            (low, high) = (Vector2.Min(low, a), Vector2.Max(high, b));
        }

        return new Rect(low.x, low.y, high.x - low.x, high.y - low.y);
    }

    private static Rect PlaceOf(RectTransform area)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        area.GetWorldCorners(corners);
        return new Rect(corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y);
    }
}
