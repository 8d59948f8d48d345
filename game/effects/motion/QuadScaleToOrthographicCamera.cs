/*
 * Subscribes to the camera controller's event after a move, recalculates the local scale whenever
 * it is raised, and unsubscribes on destruction.
 */
using System;
using Engine;

/// <summary>Scales a quad to the size of the camera's image.</summary>
public sealed class QuadScaleToOrthographicCamera : Component
{
    public Mode mode;
    public float scaleFactor = 1f;

    private CameraController? controller;

    public enum Mode
    {
        /// <summary>Covers the whole image.</summary>
        Fill = 0,

        /// <summary>The largest square inside the image.</summary>
        Fit = 1,

        Stretch = 2,
    }

    protected override void OnStart()
    {
        controller = CameraManager.CameraController;
        if (controller is not null) controller.OnPostMove += Apply;
    }

    protected override void OnDestroyed()
    {
        if (controller.Exists()) controller.OnPostMove -= Apply;
    }

    private void Apply(Camera camera)
    {
        // The orthographic size is half the image's height. Size 5, aspect 2 and factor 1 give a
        // height of 10 and a width of 20: Fill then uses 20 by 20, Fit 10 by 10, Stretch 20 by 10.
        var height = 2f * camera.OrthographicSize * scaleFactor;
        var width = height * camera.Aspect;
        var side = mode == Mode.Fill ? MathF.Max(width, height) : MathF.Min(width, height);
        Transform.LocalScale = mode == Mode.Stretch ? new Vector3(width, height, 1f) : new Vector3(side, side, 1f);
    }
}
