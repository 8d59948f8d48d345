using System;
using Engine;

namespace Quenby.Launcher;

/// <summary>A row of cards that scrolls smoothly to the selected one. The mouse wheel has no effect.</summary>
public sealed class SnapScrollRect : ScrollView
{
    [Serialized] internal Interpolation _interpolation = Interpolation.ExpoEaseOut;

    /// <summary>Progress of the current movement; 1 when it is complete.</summary>
    [Serialized] internal float _moveT = 1f;

    /// <summary>Speed of a scroll movement: 1 divided by the duration of the movement in seconds.</summary>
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
