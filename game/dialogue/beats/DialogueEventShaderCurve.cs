using System;
using Engine;

/// <summary>
/// Animates a global shader value to the beat of the music. Up to four curves define its components from one beat to the next.
/// </summary>
public sealed class DialogueEventShaderCurve : Component
{
    private const int MostCurves = 4;

    private static DialogueEventShaderCurve? instance;

    public string shaderProperty = "";

    public DialogueEvent[] triggerEvents = [];
    public ExtendedCurve[] curves = [];

    /// <summary>Whether <see cref="InstanceVector"/> returns the value of this component.</summary>
    public bool setGlobalVector;

    private ShaderProperty property;

    // Time of the last beat on the audio clock, in seconds; "end" is that of the next beat.
    private double begin;
    private double end;

    static DialogueEventShaderCurve() => CleanStart.Register(static () => instance = null);

    /// <summary>The curves' current values, for objects that move to the beat without a shader.</summary>
    public static Vector4 InstanceVector => instance.OrNull()?.Vector ?? default;

    /// <summary>Progress from the last beat to the next one, 0 to 1.</summary>
    public float T => begin == end ? 0f : (float)Math.Clamp((DeprecatedAudioManager.DspTime - begin) / (end - begin), 0.0, 1.0);

    public Vector4 Vector
    {
        get
        {
            var vector = default(Vector4);
            var t = T;
            for (var i = 0; i < Math.Min(curves.Length, MostCurves); i++) vector[i] = curves[i].Get(t);
            return vector;
        }
    }

    protected override void OnCreated()
    {
        property = shaderProperty;
        if (!setGlobalVector) return;
        if (instance.Exists()) this.Error("Global DialogueEventShaderCurve is already set.");
        else instance = this;
    }

    protected override void OnStart()
    {
        foreach (var beat in triggerEvents) DialogueManager.Instance.AddSubscriber(HandleEvent, beat);
    }

    protected override void OnFrame() => ShaderGlobals.SetVector(property, Vector);

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(instance, this)) instance = null;
        foreach (var beat in triggerEvents) DialogueManager.RemoveSubscriber(HandleEvent, beat);
    }

    private void HandleEvent()
    {
        begin = DeprecatedAudioManager.DspTime;
        end = double.PositiveInfinity;
        foreach (var beat in triggerEvents)
            if (DialogueManager.Instance.GetNextEventTime(beat, double.NegativeInfinity) is { } next) end = Math.Min(end, next);
    }
}
