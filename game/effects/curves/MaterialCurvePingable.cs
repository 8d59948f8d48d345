/*
 * Gathers its target materials once at creation, then writes every configured interpolation to
 * each of them whenever the base class calls Apply. The base class moves t and picks the curve;
 * this class only turns them into shader values.
 */
using System;
using System.Collections.Generic;
using Engine;

/// <summary>Blends material properties between two values when the level switches this component on or off.</summary>
public sealed class MaterialCurvePingable : CurvePingable
{
    public MaterialInterpolation[] interpolations = [];
    public Material[] materials = [];

    /// <summary>Renderers whose materials are changed in addition to <see cref="materials"/>.</summary>
    public Renderer[] renderers = [];

    protected override void OnCreated()
    {
        var all = new List<Material>(materials);
        foreach (var renderer in renderers)
        {
            if (!renderer.Exists()) continue;
            foreach (var material in renderer.Materials)
                if (material is not null) all.Add(material);
        }

        // Must be complete before the base call, which may already run Apply and would otherwise
        // miss the renderers' materials.
        materials = [.. all];
        base.OnCreated();
    }

    protected override void Apply()
    {
        var share = Curve.Get(t);
        foreach (var material in materials)
        {
            if (!material.Exists()) continue;
            foreach (var interpolation in interpolations) interpolation.Apply(material, share, t);
        }
    }

    [Serializable]
    public sealed class MaterialInterpolation
    {
        public MaterialDataType dataType;
        public string variable = "";
        public Color fromColor;
        public Color toColor;
        public float fromFloat;
        public float toFloat;
        public int fromInt;
        public int toInt;
        public Matrix4x4 fromMatrix;
        public Matrix4x4 toMatrix;
        public Texture? fromTexture;
        public Texture? toTexture;
        public Vector4 fromVector;
        public Vector4 toVector;

        /// <summary>
        /// Filled from the variable name on the first Apply, so a name changed after that has no
        /// effect.
        /// </summary>
        private ShaderProperty? variableHash;

        public void Apply(Material material, float share, float t)
        {
            var property = variableHash ??= variable;
            switch (dataType)
            {
                case MaterialDataType.Color: material.SetVector(property, Blend((Vector4)fromColor, toColor, share)); break;
                case MaterialDataType.Vector: material.SetVector(property, Blend(fromVector, toVector, share)); break;
                case MaterialDataType.Float: material.SetFloat(property, fromFloat * (1f - share) + toFloat * share); break;
                // Rounds to the nearest integer, with halves going to the even one: from 0 to 5 at
                // share 0.5 is 2.5, which gives 2.
                case MaterialDataType.Int: material.SetInt(property, (int)MathF.Round(fromInt + (toInt - fromInt) * share)); break;
                // Textures can't be blended, so they swap once t reaches 0.5, whatever the curve
                // returns there.
                case MaterialDataType.Texture: material.SetTexture(property, t >= 0.5f ? toTexture : fromTexture); break;
                case MaterialDataType.Matrix:
                    var matrix = fromMatrix;
                    // Blends the 16 elements one by one, so a step between two rotations needn't
                    // be a rotation itself.
                    for (var i = 0; i < 16; i++) matrix[i] = fromMatrix[i] * (1f - share) + toMatrix[i] * share;
                    material.SetMatrix(property, in matrix);
                    break;
            }
        }

        private static Vector4 Blend(Vector4 from, Vector4 to, float share) => from + (to - from) * share;
    }
}
