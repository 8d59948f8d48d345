using System;
using Engine;

/// <summary>How one world looks: its backdrop, its fog, the colours of what glows, and the shadows of its clouds.</summary>
[Serializable]
public sealed class GlobalShaderVariables
{
    public string name = "Name";
    public Texture2D? bgTexture;
    public bool useFog = true;
    public Texture2D? fogTexture;
    public float fogStart;
    public float fogEnd = 1f;

    /// <summary>How much of the fog there is at its start, and at its end.</summary>
    public float fogStartAmount;
    public float fogAmount = 0.8f;

    /// <summary>Scale, then offset.</summary>
    public Vector4 bgScaleOffset = new(1f, 1f, 0f, 0f);
    public float bgScrollSpeed;

    public Color glowStartColor = Color.White;
    public Color glowMiddleColor = new(1f, 0.6f, 0f);
    public Color glowEndColor = new(1f, 0f, 0f);

    public bool cloudShadows;
    public Color cloudShadowColor = Color.Black;
    public Texture2D? cloudShadowTexture;

    /// <summary>Their way in a second, along x and z.</summary>
    public Vector4 cloudDirection;
}
