using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>A row that glides to where the selected card is in sight. The wheel does not move it.</summary>
public sealed class SnapScrollRect : ScrollView
{
    [Serialized] internal Interpolation _interpolation = Interpolation.ExpoEaseOut;

    /// <summary>How far the present move is; 1 rests.</summary>
    [Serialized] internal float _moveT = 1f;

    /// <summary>Moves in a second.</summary>
    [Serialized] internal float _speed = 1f;

    private float _targetPosition;

    public float CurrentPosition => HorizontalPosition;

    public float TargetPosition
    {
        get => _targetPosition;
        set => (_targetPosition, _moveT) = (value, 0f);
    }

    public override void OnScroll(PointerEvent data)
    {
    }

    protected override void OnFrame()
    {
        if (_moveT >= 1f) return;
        _moveT = MathF.Min(_moveT + _speed * Time.UnscaledDelta, 1f);
        HorizontalPosition = Interpolate.Get(CurrentPosition, _targetPosition, _moveT, _interpolation);
    }
}
