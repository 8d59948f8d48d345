using Engine;

public partial class HitIndicator
{
    /// <summary>A renderer of the hit mark and its own materials.</summary>
    private readonly struct RendererMaterials(Renderer renderer)
    {
        private readonly Material?[] materials = renderer.Materials;

        public void SetOpacity(int property, float opacity)
        {
            if (!renderer.Exists()) return;
            if (renderer.Enabled != opacity > 0f) renderer.Enabled = opacity > 0f;
            if (opacity <= 0f) return;
            foreach (var material in materials) material.OrNull()?.SetFloat(property, opacity);
        }
    }
}
