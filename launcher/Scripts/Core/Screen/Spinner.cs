/*
 * Fades an icon in or out and turns it while it can be seen. SetActive only chooses the target
 * opacity; OnFrame then moves the alpha towards it. The image's own colour holds the current
 * alpha, and unscaled time drives both fade and rotation.
 */
using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>A rotating icon that indicates a download.</summary>
public sealed class Spinner : Component
{
    [Serialized] internal Graphic? _image;
    [Serialized] internal Vector3 _axis = new(0f, 0f, 1f);

    /// <summary>In degrees per second.</summary>
    [Serialized] internal float _speed;

    [Serialized] internal float _fadeSpeed = 5f;
    private float _targetT;

    public void SetActive(bool active)
    {
        _targetT = active ? 1f : 0f;
        if (active) SetAlpha(0f);
    }

    protected override void OnFrame()
    {
        if (!_image.Exists()) return;
        var alpha = _image.Color.a;
        // The icon is invisible.
        if (alpha == 0f && _targetT == 0f) return;
        _image.Transform.LocalRotation *= Quaternion.Euler(_axis * (_speed * Time.UnscaledDelta));
        var step = _fadeSpeed * Time.UnscaledDelta;
        // Landing exactly on the target matters, because the early return above tests for 0. With
        // a speed of 5 and a frame of 0.02 s, a step is 0.1.
        SetAlpha(MathF.Abs(_targetT - alpha) <= step ? _targetT : alpha + MathF.Sign(_targetT - alpha) * step);
    }

    private void SetAlpha(float alpha)
    {
        if (_image.Exists()) _image.Color = Color.White.WithAlpha(alpha);
    }
}
