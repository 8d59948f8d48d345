using System;

namespace Engine;

/// <summary>Tells the post chain who draws an effect, and when: lower places come first.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PostEffectAttribute(Type renderer, PostPlace place) : Attribute
{
    public Type Renderer => renderer;
    public PostPlace Place => place;
}
