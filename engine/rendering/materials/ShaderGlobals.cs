using System.Collections.Generic;

namespace Engine;

/// <summary>Shader values that apply everywhere, unless a material or renderer overrides them. They can be read back exactly.</summary>
public static class ShaderGlobals
{
    private const string FogKeyword = "FOG";

    private static readonly HashSet<string> Keywords = [];

    static ShaderGlobals() => CleanStart.Register(Reset);

    internal static ShaderValues Values { get; } = new();

    /// <summary>
    /// Whether linear fog is on. Objects are clear up to the start distance and completely covered from the end distance on, both measured
    /// from the camera.
    /// </summary>
    public static bool Fog
    {
        get => HasKeyword(FogKeyword);
        set => SetKeyword(FogKeyword, value);
    }

    public static float FogStart { get; set; }
    public static float FogEnd { get; set; } = 300f;

    public static float GetFloat(ShaderProperty property) => (float)Values.GetNumber(property.Id);
    public static int GetInt(ShaderProperty property) => Values.GetInt(property.Id);
    public static Vector4 GetVector(ShaderProperty property) => Values.GetVector(property.Id);
    public static Color GetColor(ShaderProperty property) => Values.GetVector(property.Id);
    public static Matrix4x4 GetMatrix(ShaderProperty property) => Values.GetMatrix(property.Id);
    public static Texture? GetTexture(ShaderProperty property) => Values.GetTexture(property.Id);

    public static void SetFloat(ShaderProperty property, float value) => Values.SetNumber(property.Id, value);
    public static void SetInt(ShaderProperty property, int value) => Values.SetNumber(property.Id, value);
    public static void SetVector(ShaderProperty property, Vector4 value) => Values.SetVector(property.Id, value);
    public static void SetColor(ShaderProperty property, Color value) => Values.SetVector(property.Id, value);
    public static void SetMatrix(ShaderProperty property, in Matrix4x4 value) => Values.SetMatrix(property.Id, value);
    public static void SetTexture(ShaderProperty property, Texture? value) => Values.SetTexture(property.Id, value);

    public static bool HasKeyword(string keyword) => Keywords.Contains(keyword);

    public static void SetKeyword(string keyword, bool on)
    {
        if (on) Keywords.Add(keyword);
        else Keywords.Remove(keyword);
    }

    private static void Reset()
    {
        Values.Clear();
        Keywords.Clear();
        FogStart = 0f;
        FogEnd = 300f;
    }
}
