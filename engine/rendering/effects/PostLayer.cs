using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine;

/// <summary>Gives the camera on the same object the post chain.</summary>
public sealed class PostLayer : Component
{
    private readonly List<PostVolume> volumes = [];
    private readonly List<PostStep> steps = [];
    private readonly HashSet<Type> known = [];
    private readonly PostContext context = new();

    /// <summary>A bit for each layer whose volumes count for this camera.</summary>
    [field: Serialized] public int VolumeLayers { get; set; } = -1;

    [field: Serialized] public AntiAliasing AntiAliasing { get; set; }

    /// <summary>Shows the light edges where card is cut or folded, and the soft shadow of one layer on the next.</summary>
    [field: Serialized] public bool CutEdges { get; set; } = true;

    protected internal override void OnDestroyed()
    {
        foreach (var step in steps) step.Renderer.OnRelease();
        context.Release();
    }

    /// <summary>Runs all effects on the camera's picture; the kept picture of still scenery is smooth already.</summary>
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
            // Each runs once unseen, behind the curtain, so that its shader is ready when the bag opens or the night falls.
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
            EngineLog.Error($"{type.Name} does not say who draws it: it needs {nameof(PostEffectAttribute)}.", this);
            return;
        }

        var step = new PostStep(type, attribute);
        var at = steps.Count;
        while (at > 0 && steps[at - 1].Place > step.Place) at--;
        steps.Insert(at, step);
    }
}
