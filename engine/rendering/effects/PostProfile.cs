using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>A set of full-screen effects with their settings. Changes made during the game remain until the game quits.</summary>
public sealed class PostProfile : DataAsset
{
    [Serialized] private List<PostEffect> effects = [];

    public IReadOnlyList<PostEffect> Effects => effects;

    /// <summary>The same list as <see cref="Effects"/>, for loops without allocations.</summary>
    internal List<PostEffect> EffectList => effects;

    /// <summary>Adds an effect, or returns the existing one.</summary>
    public T Add<T>() where T : PostEffect, new()
    {
        if (TryGet<T>(out var present)) return present;
        var effect = Create<T>();
        effects.Add(effect);
        return effect;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? effect) where T : PostEffect
    {
        foreach (var candidate in effects)
        {
            if (candidate is not T found || found.IsDestroyed) continue;
            effect = found;
            return true;
        }

        effect = null;
        return false;
    }
}
