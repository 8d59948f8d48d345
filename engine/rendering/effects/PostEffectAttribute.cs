using System;

namespace Engine;

/// <summary>Specifies an effect's renderer and position in the post-processing chain. Lower positions run first.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PostEffectAttribute(Type renderer, PostPlace place) : Attribute
{
    public Type Renderer => renderer;
    public PostPlace Place => place;
}
