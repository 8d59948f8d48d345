using System;
using Engine;

/// <summary>Shows one cell of a texture that contains many images.</summary>
public sealed class SpriteSheetTextureSetter : Component
{
    public Renderer? renderer;
    public string textureProperty = "_MainTex";
    public bool random;

    /// <summary>Whether the cell is chosen each time a save is loaded, instead of at the start.</summary>
    public bool setOnEveryLoad;

    /// <summary>Column and row of the cell, counted from the bottom left.</summary>
    public Vector2 selected;

    public int xAmount = 1;
    public int yAmount = 1;

    protected override void OnStart()
    {
        if (setOnEveryLoad) SaveManager.OnPostLoad += Apply;
        else Apply();
    }

    protected override void OnDestroyed() => SaveManager.OnPostLoad -= Apply;

    private void Apply()
    {
        if (renderer.OrNull()?.Material is not { } material) return;
        int columns = Math.Max(xAmount, 1), rows = Math.Max(yAmount, 1);
        if (random) selected = new Vector2(SharedRandom.Range(0, columns), SharedRandom.Range(0, rows));
        material.SetTextureScale(textureProperty, new Vector2(1f / columns, 1f / rows));
        material.SetTextureOffset(textureProperty, new Vector2(selected.x / columns, selected.y / rows));
    }
}
