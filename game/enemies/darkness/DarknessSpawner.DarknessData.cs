using System;
using Engine;

public sealed partial class DarknessSpawner
{
    [Serializable]
    public struct DarknessPoints
    {
        public Transform? start;
        public Transform? end;
    }

    /// <summary>Properties of a spawner's waves. Changes also affect moving waves.</summary>
    [Serializable]
    public sealed class DarknessData
    {
        public int damage = 1;

        /// <summary>Objects behind which the hero is safe. The wave's image shows only the first two of them.</summary>
        public Transform?[] blockers = [];
        public float[] blockerScales = [];

        public DarknessPoints points;

        /// <summary>Width and depth of a wave.</summary>
        public Vector2 size;

        /// <summary>Number of waves that are moving at the same time.</summary>
        public int amount;

        public float durationForward;
        public float delayForward;
        public ExtendedCurve interpolationForward = new();

        /// <summary>Visibility of a wave, depending on its progress.</summary>
        public ExtendedCurve? fadeCurve;

        /// <summary>Number of waves after which the spawner deactivates itself. 0 or less for never.</summary>
        public int deactivateAfterSpawns = -1;

        /// <summary>Distance between a wave and its shadow below.</summary>
        public float shadowOffset = 0.25f;

        public float ScaleOf(int blocker) => blocker < blockerScales.Length ? blockerScales[blocker] : 1f;
    }
}
