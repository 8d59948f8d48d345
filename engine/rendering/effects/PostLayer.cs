using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Applies post-processing effects to the camera on the same object.</summary>
public sealed class PostLayer : Component
{
    private readonly List<PostVolume> volumes = [];
    private readonly List<PostStep> steps = [];
    private readonly HashSet<Type> known = [];
    private readonly PostContext context = new();

    /// <summary>The layers whose volumes affect this camera, with one bit per layer.</summary>
    [field: Serialized] public int VolumeLayers { get; set; } = -1;

    [field: Serialized] public AntiAliasing AntiAliasing { get; set; }

    /// <summary>Whether objects made of card get light edges where they are cut or folded, and soft shadows between their layers.</summary>
    [field: Serialized] public bool CutEdges { get; set; } = true;

    protected internal override void OnDestroyed()
    {
        foreach (var step in steps) step.Renderer.OnRelease();
        context.Release();
    }

    /// <summary>Runs all effects on the camera's image. Cached static scenery in it is already anti-aliased.</summary>
    internal void Run(Camera camera, RenderTexture picture, StillScenery? still)
    {
        volumes.Clear();
        PostVolume.Collect(VolumeLayers, volumes);
        foreach (var volume in volumes)
            foreach (var effect in volume.Profile!.EffectList)
                if (known.Add(effect.GetType())) AddStep(effect.GetType());

        context.Begin(camera, picture);
        foreach (var step in steps) step.Mix(volumes);
        PostStep? left = null;
        for (var i = 0; i < steps.Count; i++)
        {
            var step = steps[i];
            // Each effect runs once while the screen is still covered after loading a level, even if the effect is disabled. Its shader is
            // then ready when the effect is needed, for example when the inventory opens or night falls.
            if (step.HasRun && (!step.IsOn || step == left)) continue;
            context.NextTakesGlow = step.IsOn && i + 1 < steps.Count && steps[i + 1] is { IsOn: true, Place: PostPlace.Lookup };
            if (step is { IsOn: true, Place: PostPlace.Lookup }
                && steps.Find(static next => next is { IsOn: true, Place: > PostPlace.Lookup }) is { HasRun: true } next
                && next.Renderer.LeavesToLookup(context))
                left = next;
            context.Run(step.Renderer, changes: step.IsOn);
            step.HasRun = true;
        }

        if (AntiAliasing == AntiAliasing.Smaa) context.Smooth(still);
        context.End();
    }

    private void AddStep(Type type)
    {
        if (type.GetCustomAttribute<PostEffectAttribute>() is not { } attribute)
        {
            EngineLog.Error($"The post effect {type.Name} isn't rendered, because its class has no {nameof(PostEffectAttribute)}.", this);
            return;
        }

        var step = new PostStep(type, attribute);
        var at = steps.Count;
        while (at > 0 && steps[at - 1].Place > step.Place) at--;
        steps.Insert(at, step);
    }
}
