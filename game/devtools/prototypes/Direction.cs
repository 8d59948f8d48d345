using System;
using Engine;

/// <summary>Where a windmill can turn, and the gas that it blows away there.</summary>
[Serializable]
public sealed class Direction
{
    public Transform? target;
    public Transform[] gasClouds = [];
}
