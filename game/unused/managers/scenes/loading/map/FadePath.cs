/*
 * Fades a chain of child images in or out one at a time, so that the visible part of the path
 * follows a progress value. OnCreated collects the images in child order, and the Progress setter
 * and MarkDone only choose a target index and start the fade. OnFrame then does the work: it
 * finishes the image at the current index, moves one index towards the target and repeats until
 * both are equal. MarkDone's callback runs at that point.
 */
using System;
using System.Collections.Generic;
using Engine;
using QuenbyCore.Utility;

/// <summary>A path of images that appear one after another with the progress.</summary>
public sealed class FadePath : Component
{
    public float duration = 1f;

    private readonly List<Image> path = [];
    /// <summary>
    /// Image being faded. Values below 0 mean that the walk is before the first image.
    /// </summary>
    private int index = -1;
    private int targetIndex = -1;
    private bool isFading;
    private float progress;
    private Action? callback;

    public float Progress
    {
        get => progress;
        set
        {
            if (progress == value) return;
            progress = value;
            // Stays behind the real progress, so that the last image is left to MarkDone. With 10
            // images, 0.5 gives index 3 and 1 gives index 8, while 0 gives -2, which fades out the
            // whole path.
            targetIndex = (int)MathF.Floor(path.Count * value) - 2;
            isFading = true;
        }
    }

    public void MarkDone(Action? callback)
    {
        this.callback = callback;
        targetIndex = path.Count - 1;
        isFading = true;
    }

    protected override void OnCreated()
    {
        if (Transform.ChildCount <= 1) this.Error("Path is too short!");
        for (var i = 0; i < Transform.ChildCount; i++)
        {
            if (Transform.GetChild(i).Get<Image>() is { } image) path.Add(image);
            else this.Error("{0} does not contain image!", Transform.GetChild(i));
        }
    }

    protected override void OnFrame()
    {
        if (!isFading) return;
        // When the walk goes backwards, images after the target fade out. The target image itself
        // stays opaque.
        var goal = targetIndex < index ? 0f : 1f;
        if (index >= 0 && index < path.Count && path[index].Color.a != goal)
        {
            var color = path[index].Color;
            // Each image takes duration / (count - 1) seconds. With 11 images and a duration of 1,
            // alpha changes by 10 per second, so one image needs 0.1 seconds. Unscaled time keeps
            // the fade independent of the game's time scale.
            color.a = MathUtility.MoveTowards(color.a, goal, (path.Count - 1) / duration, Time.UnscaledDelta);
            path[index].Color = color;
        }
        else if (index != targetIndex)
        {
            index += Math.Sign(targetIndex - index);
        }
        else
        {
            isFading = false;
            var ended = callback;
            // Cleared before the call, so that the callback can itself call MarkDone with another
            // callback without losing it.
            callback = null;
            ended?.Invoke();
        }
    }
}
