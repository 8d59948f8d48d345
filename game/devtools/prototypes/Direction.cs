using System;
using Engine;

/// <summary>A direction that the windmill can face, and the gas clouds that it blows away there.</summary>
[Serializable]
public sealed class Direction
{
    public Transform? target;
    public Transform[] gasClouds = [];
}
