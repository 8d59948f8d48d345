using System;
using Engine;

/// <summary>The visual style of a world: its backdrop, fog, glow colours and cloud shadows.</summary>
[Serializable]
public sealed class GlobalShaderVariables
{
    public string name = "Name";
    public Texture2D? bgTexture;
    public bool useFog = true;
    public Texture2D? fogTexture;
    public float fogStart;
    public float fogEnd = 1f;

    /// <summary>Density of the fog where it starts. <see cref="fogAmount"/> is its density where it ends.</summary>
    public float fogStartAmount;
    public float fogAmount = 0.8f;

    /// <summary>Scale (x and y) and offset (z and w) of the background texture.</summary>
    public Vector4 bgScaleOffset = new(1f, 1f, 0f, 0f);
    public float bgScrollSpeed;

    public Color glowStartColor = Color.White;
    public Color glowMiddleColor = new(1f, 0.6f, 0f);
    public Color glowEndColor = new(1f, 0f, 0f);

    public bool cloudShadows;
    public Color cloudShadowColor = Color.Black;
    public Texture2D? cloudShadowTexture;

    /// <summary>Movement of the cloud shadows per second, along x and z.</summary>
    public Vector4 cloudDirection;
}
