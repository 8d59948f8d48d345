using System;
using System.Collections;
using Engine;
using QuenbyCore.Utility;

/// <summary>Lets level designers zoom with the mouse wheel, and zoom out slowly with Enter on the number pad.</summary>
public sealed class CamZoom : Component
{
    public float size = 2f;
    public float sensitivityDistance = 1f;
    public float damping = 10f;
    public float minSize = 1f;
    public float maxSize = 5f;

    /// <summary>Duration of the slow zoom in seconds.</summary>
    public float buttonZoomTime = 10f;

    private Camera? own;

    public IEnumerator ZoomTime(float seconds)
    {
        var from = own?.OrthographicSize ?? size;
        for (var passed = 0f; passed < seconds;)
        {
            passed += Time.Delta;
            yield return Wait.FrameEnd;
            size = from + (maxSize - from) * MathUtility.Clamp01(passed / seconds);
        }
    }

    protected override void OnStart() => own = Get<Camera>();

    protected override void OnFrame()
    {
        size = Math.Clamp(size - InputAxes.Get("Mouse ScrollWheel") * sensitivityDistance, minSize, maxSize);
        if (!Keyboard.WentDown(Key.PadEnter)) return;
        StopAllRoutines();
        StartRoutine(ZoomTime(buttonZoomTime));
    }

    protected override void OnPhysicsStep() =>
        own?.OrthographicSize += (size - own.OrthographicSize) * MathUtility.Clamp01(Time.Delta * damping);
}
