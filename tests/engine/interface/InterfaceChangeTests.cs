/*
 * Compares gradual updates of a canvas with a full rebuild after random edits. A run seeds random
 * and starts with just the canvas in the list; each of its 50 rounds applies one to four edits
 * through Change, steps frames and copies the vertices. It then marks layouts, texts and the
 * canvas as changed, steps again and lets IsSame compare both results. The helpers share the
 * fields all and random, which must be reset before a run.
 */
using System;
using System.Collections.Generic;
using Vimbrel.Tests.Kit;
using Xunit;

namespace Engine.Tests;

/// <summary>The interface only updates elements marked as changed. The result must be the same as after a complete rebuild.</summary>
public sealed class InterfaceChangeTests
{
    /// <summary>
    /// Holds the canvas at index 0 and the elements made by Grow. Nothing is removed during a run,
    /// so hidden elements are edited too.
    /// </summary>
    private readonly List<RectTransform> all = [];
    private System.Random random = null!;

    [Fact]
    public void Every_change_to_an_interface_element_becomes_visible()
    {
        for (var seed = 0; seed < 100; seed++)
        {
            using var game = new SteppedGame();
            // A fixed seed for each run makes a failure repeatable from the run number in its
            // message.
            random = new System.Random(seed);
            all.Clear();
            var canvas = Page.Canvas();
            all.Add((RectTransform)canvas.Transform);
            for (var frame = 0; frame < 50; frame++)
            {
                for (var change = random.Next(1, 5); change > 0; change--) Change(all[random.Next(all.Count)]);
                // Waits until the letters no longer move, because only then are they aligned to whole pixels.
                game.StepFrames(2);
                // A copy keeps this result for the comparison while the canvas builds its batch
                // anew.
                var shown = canvas.Batch.Vertices.ToArray();
                foreach (var item in all)
                {
                    if (item.Get<LayoutGroup>() is { } group) Layout.Mark(group);
                    item.Get<TextElement>()?.RebuildNow();
                }

                canvas.IsChanged = true;
                game.StepFrames(1);
                Assert.True(IsSame(shown, canvas.Batch.Vertices), $"Something was forgotten in frame {frame} of run {seed}.");
            }

            Assert.Empty(game.Log);
        }
    }

    private void Change(RectTransform item)
    {
        // False for the canvas, which has no parent, and for children of a layout group, since the
        // group decides their placement. If a guarded case below is drawn while this is false,
        // that edit is skipped.
        var isPlaced = item.Parent?.Get<LayoutGroup>() is null && item.Parent is not null;
        switch (random.Next(16))
        {
            case 0 or 1 or 2: Grow(item); break;
            // The canvas has no parent and therefore stays switched on; hiding it would leave
            // nothing to compare.
            case 3: item.Object.SetActive(!item.Object.ActiveSelf || item.Parent is null); break;
            case 4: Toggle<CanvasGroup>(item, group => group.Alpha = random.Next(1, 5) * 0.25f); break;
            case 5: Toggle<Mask>(item, mask => mask.ShowImage = !mask.ShowImage); break;
            case 6: Toggle<VerticalLayoutGroup>(item, group => group.Spacing = random.Next(10)); break;
            case 7: Toggle<LayoutElement>(item, element => element.MinHeight = random.Next(10, 50)); break;
            case 8: item.SiblingIndex = random.Next(4); break;
            case 9 when isPlaced: item.SizeDelta = new Vector2(random.Next(10, 200), random.Next(10, 200)); break;
            case 10 when isPlaced: item.Pivot = new Vector2(random.Next(3), random.Next(3)) * 0.5f; break;
            case 11 when isPlaced: item.Fill(random.Next(5)); break;
            case 12: if (item.Get<Graphic>() is { } graphic) graphic.Tint = new Color(1f, 1f, random.Next(4) * 0.25f); break;
            case 13: if (item.Get<TextElement>() is { } text) text.Text = new string('m', random.Next(1, 9)) + " end"; break;
            case 14: if (item.Get<Image>() is { } image) image.FillAmount = random.Next(5) * 0.25f; break;
            // The pattern just names a random candidate. An element may go neither into itself nor
            // into its own descendant, as that would close a loop.
            case 15 when isPlaced && all[random.Next(all.Count)] is var parent && parent != item
                && !parent.IsDescendantOf(item): item.SetParent(parent, keepWorldPlacement: false);
            break;
        }
    }

    private void Grow(RectTransform parent)
    {
        // The canvas counts too, so a run creates at most 24 elements.
        if (all.Count >= 25) return;
        var item = Page.Rect(parent, random.Next(-100, 100), random.Next(-100, 100), random.Next(10, 200), random.Next(10, 100));
        all.Add(item);
        if (random.Next(2) == 0)
        {
            item.Object.Add<Image>();
            return;
        }

        var text = item.Object.Add<TextElement>();
        text.Font = FontAsset.Body(FontScript.Latin);
        text.Text = "Some words";
    }

    private void Toggle<T>(RectTransform item, Action<T> change) where T : Component
    {
        var part = item.Get<T>() ?? item.Object.Add<T>();
        // One time in three this flips Enabled instead of the setting, so a part added above can
        // be disabled straight away.
        if (random.Next(3) == 0) part.Enabled = !part.Enabled;
        else change(part);
    }

    private static bool IsSame(ReadOnlySpan<CanvasVertex> before, ReadOnlySpan<CanvasVertex> after)
    {
        if (before.Length != after.Length) return false;
        // Positions may differ by up to 0.1, colours not at all.
        for (var i = 0; i < before.Length; i++)
            if ((before[i].Position - after[i].Position).Length > 0.1f || !before[i].Color.Equals(after[i].Color)) return false;
        return true;
    }
}
