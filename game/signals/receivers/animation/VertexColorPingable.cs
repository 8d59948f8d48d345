using System;
using Engine;
using QuenbyCore.Identifiable;
using QuenbyCore.State;
using QuenbyCore.Utility;

/// <summary>Fades the vertex colours of a mesh to another colour and back, for example to make it glow.</summary>
public class VertexColorPingable : PingableStateBehaviour
{
    /// <summary>Metadata key of builds in which this component doesn't change any meshes.</summary>
    private const string DISABLE_VERTEX_COLOR_PINGABLE = "DISABLE_VERTEX_COLOR_PINGABLE";

    /// <summary>The colour channels to change.</summary>
    public ColorChannel colorMask = (ColorChannel)(-1);

    public bool useMeshColorsAsOriginColor = true;

    /// <summary>The original colour, if it isn't taken from the mesh.</summary>
    public Color32 originColor;

    public Color32 targetColor = new(255, 0, 0, 255);

    /// <summary>Seconds for a complete fade.</summary>
    public float fadeTime = 1f;

    public TDestination startState;

    private float t;
    private float targetT;
    private Color32[] originColors = [];
    private Color32[] colors = [];
    private Mesh? cachedMesh;

    [Flags]
    public enum ColorChannel
    {
        Red = 1,
        Green = 2,
        Blue = 4,
        Alpha = 8,
    }

    public enum TDestination
    {
        Origin = 0,
        Destination = 1,
    }

    public float Speed => 1f / fadeTime;

    /// <summary>Combines two colours. Channels in the mask come from the second, all others from the first.</summary>
    public static Color32 GetMaskedColor(Color32 original, Color32 overwrite, ColorChannel mask) => new(
        GetMaskedChannel(original.r, overwrite.r, ColorChannel.Red, mask),
        GetMaskedChannel(original.g, overwrite.g, ColorChannel.Green, mask),
        GetMaskedChannel(original.b, overwrite.b, ColorChannel.Blue, mask),
        GetMaskedChannel(original.a, overwrite.a, ColorChannel.Alpha, mask));

    public static byte GetMaskedChannel(byte original, byte overwrite, ColorChannel channel, ColorChannel mask) =>
        (channel & mask) != 0 ? overwrite : original;

    protected override void OnCreated()
    {
        base.OnCreated();
        t = targetT = startState == TDestination.Destination ? 1f : 0f;
        if (QuenbyCore.Versioning.Version.Metadata.HasKey(DISABLE_VERTEX_COLOR_PINGABLE) || TakeMesh() is not { } mesh) return;
        cachedMesh = mesh;
        var meshColors = mesh.Colors;
        originColors = new Color32[mesh.Vertices.Length];
        if (!useMeshColorsAsOriginColor) Array.Fill(originColors, originColor);
        else if (meshColors.Length == originColors.Length) meshColors.CopyTo(originColors, 0);
        else Array.Fill(originColors, new Color32(255, 255, 255, 255));

        // If the mesh has no vertex colours, the array is empty, so that no colours are added.
        colors = new Color32[meshColors.Length];
        SetColors();
    }

    protected override void OnFrame()
    {
        if (t == targetT) return;
        t = MathUtility.MoveTowards(t, targetT, Speed, Time.Delta);
        SetColors();
    }

    protected override bool Accepts(PingParameterType type) => type == PingParameterType.Bool;

    public override void AppearPinged(ErrorLessStateBehaviour? sender, PingParameter parameter)
    {
        if (parameter.parameterType == PingParameterType.Bool) targetT = parameter.boolParameter ? 1f : 0f;
        else LogWrongTypeError(parameter);
    }

    public override void SetState(IReader reader)
    {
        var (isOn, isAtEnd, isNotZero) = reader.ReadFlags();
        targetT = isOn ? 1f : 0f;
        t = reader.ReadUnlessEnd(isAtEnd, isNotZero);
        SetColors();
    }

    public override void GetState(IWriter writer)
    {
        writer.WriteFlags(targetT != 0f, t.IsEnd(), t != 0f);
        writer.WriteUnlessEnd(t);
    }

    /// <summary>Copies the mesh, so that other objects with the same one don't change.</summary>
    private Mesh? TakeMesh()
    {
        if (Get<MeshFilter>() is { } filter) return filter.Mesh;
        if (Get<SkinnedRenderer>() is not { SharedMesh: { } shared } skinned) return null;
        return skinned.SharedMesh = new Mesh(shared);
    }

    private void SetColors()
    {
        if (!cachedMesh.Exists()) return;
        var share = MathUtility.Clamp01(t);
        for (var i = 0; i < colors.Length; i++)
        {
            var from = originColors[i];
            var to = GetMaskedColor(from, targetColor, colorMask);
            colors[i] = new Color32(Blend(from.r, to.r), Blend(from.g, to.g), Blend(from.b, to.b), Blend(from.a, to.a));
        }

        cachedMesh.SetColors(colors);

        byte Blend(byte from, byte to) => (byte)(from + (to - from) * share);
    }
}
