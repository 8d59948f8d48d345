using System.Collections.Generic;
using Engine;

/// <summary>An alternative way to play the sound of gas: at the visible cloud nearest to the audio listener.</summary>
public sealed class GasSFXHandler : Component
{
    public SceneObject? gasAudioSourceTemplate;

    private readonly List<PoisonGasCloud> gasClouds = [];
    private Transform? source;

    protected override void OnCreated()
    {
        SceneObject.FindAll(gasClouds);
        if (gasAudioSourceTemplate.Exists()) source = gasAudioSourceTemplate.Copy().Transform;
    }

    protected override void OnFrame()
    {
        var ear = AudioListenerManager.Position;
        PoisonGasCloud? nearest = null;
        foreach (var cloud in gasClouds)
        {
            if (!cloud.Exists() || !cloud.AppearEnabled) continue;
            if (nearest is null || (cloud.Position - ear).SqrLength < (nearest.Position - ear).SqrLength) nearest = cloud;
        }

        if (source.Exists() && nearest is not null) source.Position = nearest.Position;
    }
}
