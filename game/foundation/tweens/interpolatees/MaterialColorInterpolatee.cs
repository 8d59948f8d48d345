using Engine;

/// <summary>Blends a colour in a renderer's own material.</summary>
public sealed class MaterialColorInterpolatee : SetAtStartInterpolatee
{
    [Serialized] internal Renderer? renderer;
    [Serialized] internal string toModify = "_Color";
    [Serialized] internal Color originColor;
    [Serialized] internal Color destinationColor;

    protected override void OnReset() => renderer ??= Get<Renderer>();
    protected override void Apply(float value) => renderer!.Material?.SetColor(toModify, Color.Lerp(originColor, destinationColor, value));
}
