using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>An effect in a camera's post-processing chain, with its renderer and its settings from all volumes.</summary>
internal sealed class PostStep
{
    private readonly PostEffect defaults;
    private readonly PostEffect mixed;
    private readonly FieldInfo[] fields;
    private readonly PostParameter[] defaultParameters;
    private readonly PostParameter[] mixedParameters;
    private readonly PostParameter[] decisive;
    private readonly Dictionary<PostEffect, PostParameter[]> sources = [];

    public PostStep(Type type, PostEffectAttribute attribute)
    {
        Type = type;
        Place = attribute.Place;
        Renderer = (PostRenderer)Activator.CreateInstance(attribute.Renderer)!;
        fields = Array.FindAll(type.GetFields(BindingFlags.Instance | BindingFlags.Public),
            static field => typeof(PostParameter).IsAssignableFrom(field.FieldType));
        defaults = (PostEffect)DataAsset.Create(type);
        mixed = (PostEffect)DataAsset.Create(type);
        defaultParameters = ParametersOf(defaults);
        mixedParameters = ParametersOf(mixed);
        decisive = new PostParameter[fields.Length];
        Renderer.Take(mixed);
        Renderer.OnInitialize();
    }

    public Type Type { get; }
    public PostPlace Place { get; }
    public PostRenderer Renderer { get; }

    /// <summary>Whether a volume contains the effect and the effect would change the image.</summary>
    public bool IsOn { get; private set; }

    public bool HasRun { get; set; }

    /// <summary>Combines the settings of all volumes. Each value comes from the volume with the highest priority that sets it.</summary>
    public void Mix(List<PostVolume> volumes)
    {
        IsOn = false;
        defaultParameters.CopyTo(decisive, 0);
        foreach (var volume in volumes)
        {
            foreach (var effect in volume.Profile!.EffectList)
            {
                if (effect.GetType() != Type || effect.IsDestroyed || !effect.active) continue;
                IsOn = true;
                if (!sources.TryGetValue(effect, out var parameters)) sources[effect] = parameters = ParametersOf(effect);
                for (var i = 0; i < parameters.Length; i++)
                    if (parameters[i].overridden) decisive[i] = parameters[i];
            }
        }

        if (!IsOn) return;
        for (var i = 0; i < decisive.Length; i++) mixedParameters[i].Follow(decisive[i]);
        IsOn = mixed.IsEnabled;
    }

    private PostParameter[] ParametersOf(PostEffect effect) => Array.ConvertAll(fields, field => (PostParameter)field.GetValue(effect)!);
}
