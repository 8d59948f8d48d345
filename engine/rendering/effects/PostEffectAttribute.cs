using System;

namespace Engine;

/// <summary>
/// Specifies the renderer of an effect and its position in the post-processing chain. Effects with lower positions run first.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PostEffectAttribute(Type renderer, PostPlace place) : Attribute
{
    public Type Renderer => renderer;
    public PostPlace Place => place;
}
