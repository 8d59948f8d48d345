using System;
using System.Collections.Generic;
using Engine;

namespace Quenby.Launcher;

/// <summary>Finds the next entry of the launcher in a direction, and scrolls to entries.</summary>
public static partial class Navigation
{
    /// <summary>Additional scroll distance, so that a part of the next card is visible.</summary>
    private const float Foresight = 130f;

    /// <summary>Returns the next visible entry in the same row; the first one follows the last.</summary>
    public static SceneObject? FindHorizontal(SceneObject? from, int stepsToTraverse)
    {
        if (from is null) return null;
        var (row, index) = GetInfo(from);
        var entries = _uiRows[row];
        for (var tries = 0; tries < entries.Count; tries++)
        {
            index += stepsToTraverse;
            if (index >= entries.Count) index = 0;
            else if (index < 0) index = entries.Count - 1;
            if (entries[index].ActiveSelf) return entries[index];
        }

        return null;
    }

    /// <summary>
    /// Returns the nearest entry in the given direction, at most one row away. If the previously highlighted entry is in this direction,
    /// returns that one.
    /// </summary>
    public static SceneObject? FindByDirection(SceneObject? from, Vector3 dir)
    {
        if (from is null) return null;
        var direction = dir.Normalized;
        var start = EdgeToward(from, direction);
        var row = sceneObjectToRow[from];
        SceneObject? best = null;
        var bestScore = float.NegativeInfinity;
        foreach (var (entry, entryRow) in sceneObjectToRow)
        {
            if (ReferenceEquals(entry, from) || !entry.ActiveSelf || Math.Abs(entryRow - row) > 1) continue;
            var way = CenterOf(entry) - start;
            var ahead = Vector3.Dot(direction, way);
            if (ahead <= 0f) continue;
            if (ReferenceEquals(entry, _lastHighlight)) return entry;
            // Highest for near entries in the given direction: the cosine of the angle divided by the distance.
            var score = ahead / way.SqrLength;
            if (score > bestScore) (best, bestScore) = (entry, score);
        }

        return best;
    }

    /// <summary>Returns the row that contains an entry, and the entry's index in this row.</summary>
    public static (int Row, int Index) GetInfo(SceneObject item)
    {
        var row = sceneObjectToRow[item];
        return (row, _uiRows[row].IndexOf(item));
    }

    /// <summary>Scrolls just as far as necessary to show the whole card.</summary>
    public static void UpdateScrollRectVisibility(SceneObject? item)
    {
        if (!IsInScrollRect(item, out var scroll, out var content, out var card)) return;
        var left = card.OffsetMin.x + content.OffsetMin.x;
        var right = left + card.Rect.width - Utils.GetRectTransform(scroll)!.Rect.width;
        var distance = left < 0f ? left : right > 0f ? right + Foresight : 0f;
        if (distance != 0f) scroll.TargetPosition = Math.Clamp(scroll.CurrentPosition + distance / HiddenWidth(scroll, content), 0f, 1f);
    }

    /// <summary>Scrolls until the card is the first visible one.</summary>
    public static void MoveToFront(SceneObject? item)
    {
        if (!IsInScrollRect(item, out var scroll, out var content, out var card)) return;
        scroll.TargetPosition = card.SiblingIndex == 0 ? 0f
            : Math.Clamp(card.OffsetMin.x / HiddenWidth(scroll, content), 0f, 1f);
    }

    private static bool IsInScrollRect(SceneObject? item, out SnapScrollRect scroll, out RectTransform content, out RectTransform card)
    {
        (scroll, content, card) = (_scrollRect.OrNull()!, _scrollRect.OrNull()?.Content!, (item?.Transform as RectTransform)!);
        return item?.Get<SelectableItem>() is not null && content is not null && card is not null;
    }

    /// <summary>
    /// Returns the distance by which the content can be scrolled. Scroll positions from 0 to 1 are fractions of this distance.
    /// </summary>
    private static float HiddenWidth(SnapScrollRect scroll, RectTransform content) =>
        Math.Max(content.Rect.width - Utils.GetRectTransform(scroll)!.Rect.width, 1f);

    private static Vector3 EdgeToward(SceneObject from, Vector3 direction)
    {
        if (from.Transform is not RectTransform area) return from.Transform.Position;
        var local = Quaternion.Inverse(area.Rotation) * direction;
        var edge = new Vector2(local.x, local.y);
        if (edge.SqrLength >= 1e-10f) edge /= Math.Max(Math.Abs(edge.x), Math.Abs(edge.y));
        return area.TransformPoint(area.Rect.Center + Vector2.Scale(edge, area.Rect.Size) * 0.5f);
    }

    private static Vector3 CenterOf(SceneObject entry) =>
        entry.Transform is RectTransform area ? area.TransformPoint(area.Rect.Center) : entry.Transform.Position;
}
