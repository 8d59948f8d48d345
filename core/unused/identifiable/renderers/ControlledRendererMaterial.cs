/*
 * Selects one material by renderer and index, and acts as that material for code that expects an
 * IMaterial. Forwarded members go through the Material property, which looks the material up again
 * at each access, so a changed renderer or index takes effect at once. That lookup needs a valid
 * selection, while MaterialName, ToString and ErrorCheck test HasMaterial first and also work
 * without one.
 */
using System;
using System.Text;
using Engine;
using QuenbyCore.Rendering;
using QuenbyCore.State;
using QuenbyCore.Utility;

namespace QuenbyCore.Identifiable;

/// <summary>Refers to one material of a renderer and forwards all members to it.</summary>
[Serializable]
public sealed class ControlledRendererMaterial : IMaterial, IErrorCheck
{
    public ControlledRenderer? controlledRenderer;
    public int index;

    /// <summary>
    /// Throws if the renderer or its collection is null, since the ! operators only silence
    /// compiler warnings.
    /// </summary>
    public IMaterial Material => controlledRenderer!.Materials![index];
    /// <summary>
    /// Null for an invalid selection, which ToString turns into an empty text.
    /// </summary>
    public string? MaterialName => HasMaterial ? controlledRenderer!.Materials!.GetName(index) : null;

    public Color Color
    {
        get => Material.Color;
        set => Material.Color = value;
    }

    public Texture? MainTexture
    {
        get => Material.MainTexture;
        set => Material.MainTexture = value;
    }

    public Vector2 MainTextureOffset
    {
        get => Material.MainTextureOffset;
        set => Material.MainTextureOffset = value;
    }

    public Vector2 MainTextureScale
    {
        get => Material.MainTextureScale;
        set => Material.MainTextureScale = value;
    }

    public int PassCount => Material.PassCount;
    public int RenderQueue => Material.RenderQueue;
    public Material EngineMaterial => Material.EngineMaterial;

    /// <summary>
    /// A null Materials counts as zero materials, so the index is checked against an empty range.
    /// </summary>
    private bool HasMaterial =>
        controlledRenderer.Exists() && ErrorCheckUtility.InIndexRange(index, controlledRenderer.Materials?.Count ?? 0);

    public Color GetColor(int nameID) => Material.GetColor(nameID);
    public float GetFloat(int nameID) => Material.GetFloat(nameID);
    public int GetInt(int nameID) => Material.GetInt(nameID);
    public Matrix4x4 GetMatrix(int nameID) => Material.GetMatrix(nameID);
    public Texture? GetTexture(int nameID) => Material.GetTexture(nameID);
    public Vector2 GetTextureOffset(string propertyName) => Material.GetTextureOffset(propertyName);
    public Vector2 GetTextureScale(string propertyName) => Material.GetTextureScale(propertyName);
    public Vector4 GetVector(int nameID) => Material.GetVector(nameID);
    public bool HasProperty(int nameID) => Material.HasProperty(nameID);

    public void SetColor(int nameID, Color color) => Material.SetColor(nameID, color);
    public void SetFloat(int nameID, float value) => Material.SetFloat(nameID, value);
    public void SetInt(int nameID, int value) => Material.SetInt(nameID, value);
    public void SetMatrix(int nameID, Matrix4x4 matrix) => Material.SetMatrix(nameID, matrix);
    public void SetTexture(int nameID, Texture? texture) => Material.SetTexture(nameID, texture);
    public void SetTextureOffset(string propertyName, Vector2 offset) => Material.SetTextureOffset(propertyName, offset);
    public void SetTextureScale(string propertyName, Vector2 scale) => Material.SetTextureScale(propertyName, scale);
    public void SetVector(int nameID, Vector4 vector) => Material.SetVector(nameID, vector);

    /// <summary>
    /// Neither the renderer nor the index is part of the state, so a loaded state applies to
    /// whichever material is selected at that moment.
    /// </summary>
    public void SetState(IReader reader) => Material.SetState(reader);
    public void GetState(IWriter writer) => Material.GetState(writer);

    public StringBuilder? ErrorCheck(StringBuilder? builder)
    {
        // HasMaterial is also false without a renderer, so a missing renderer gives the message
        // about an invalid material too.
        builder = builder.AddToBuilder(controlledRenderer);
        return HasMaterial ? builder : builder.AddToBuilderFormat("Invalid material is selected");
    }

    public override string ToString() => MaterialName ?? "";
}
