/*
 * Lets callers read and change shader values without depending on the class behind them, while
 * IState adds saving and loading of the changes.
 */
using Engine;
using QuenbyCore.State;

namespace QuenbyCore.Rendering;

/// <summary>A material whose changes are saved. Properties are identified by a stable hash of their name.</summary>
public interface IMaterial : IState
{
    Color Color { get; set; }
    Texture? MainTexture { get; set; }
    Vector2 MainTextureOffset { get; set; }
    Vector2 MainTextureScale { get; set; }

    int PassCount { get; }
    int RenderQueue { get; }

    /// <summary>The underlying material, for drawing.</summary>
    Material EngineMaterial { get; }

    Color GetColor(int nameID);
    float GetFloat(int nameID);
    int GetInt(int nameID);
    Matrix4x4 GetMatrix(int nameID);
    Texture? GetTexture(int nameID);
    /// <summary>
    /// Takes the name of the texture property itself. BaseMaterial appends the suffix and hashes
    /// the result, so "_MainTex" reads the offset from "_MainTex_ST".
    /// </summary>
    Vector2 GetTextureOffset(string propertyName);
    Vector2 GetTextureScale(string propertyName);
    Vector4 GetVector(int nameID);
    bool HasProperty(int nameID);

    void SetColor(int nameID, Color color);
    void SetFloat(int nameID, float value);
    void SetInt(int nameID, int value);
    void SetMatrix(int nameID, Matrix4x4 matrix);
    void SetTexture(int nameID, Texture? texture);
    /// <summary>
    /// In BaseMaterial, this rewrites the vector shared with the scale, so the save contains both
    /// even if only one was changed.
    /// </summary>
    void SetTextureOffset(string propertyName, Vector2 offset);
    void SetTextureScale(string propertyName, Vector2 scale);
    void SetVector(int nameID, Vector4 vector);
}
