using Engine;

/// <summary>Sets a shader value for a single renderer, without changing its material.</summary>
public sealed class SetMaterialPropertyBlock : Component
{
    public MaterialDataType matData;
    public string propertyName = "";

    /// <summary>Defaults to the renderer on the same object.</summary>
    public Renderer? rendererToAffect;

    public Color _color;

    /// <summary>The value to set if the shader property is a float or an integer.</summary>
    public float _float;

    public Matrix4x4 _matrix;
    public Texture? _texture;
    public Vector4 _vector;

    protected override void OnCreated()
    {
        if (!rendererToAffect.Exists()) rendererToAffect = Get<Renderer>();
        if (rendererToAffect is null)
        {
            this.Warning("There is no renderer to change. Set rendererToAffect, or add a renderer to this object.");
            return;
        }

        var block = new PropertyBlock();
        rendererToAffect.GetPropertyBlock(block);
        switch (matData)
        {
            case MaterialDataType.Color: block.SetColor(propertyName, _color); break;
            case MaterialDataType.Float or MaterialDataType.Int: block.SetFloat(propertyName, _float); break;
            case MaterialDataType.Matrix: block.SetMatrix(propertyName, _matrix); break;
            case MaterialDataType.Texture: block.SetTexture(propertyName, _texture); break;
            case MaterialDataType.Vector: block.SetVector(propertyName, _vector); break;
        }

        rendererToAffect.SetPropertyBlock(block);
    }
}
