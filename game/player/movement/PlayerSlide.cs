using System;
using Engine;

/// <summary>Lets the hero slide along a way that somebody else knows.</summary>
public sealed class PlayerSlide : Component
{
    public void Slide(Func<float, Vector3> positionEvaluator, float speed, Action? callback)
    {
    }
}
