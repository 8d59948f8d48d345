using System;
using Engine;

public sealed partial class DarknessSpawner
{
    /// <summary>From where to where a wave rolls.</summary>
    [Serializable]
    public struct DarknessPoints
    {
        public Transform? start;
        public Transform? end;
    }

    /// <summary>What a spawner's waves are like. They read it as long as they roll.</summary>
    [Serializable]
    public sealed class DarknessData
    {
        public int damage = 1;

        /// <summary>Whoever stands behind one of them is safe; the picture shows the first two.</summary>
        public Transform?[] blockers = [];
        public float[] blockerScales = [];

        public DarknessPoints points;

        /// <summary>How wide and how deep.</summary>
        public Vector2 size;

        /// <summary>How many are on their way at a time.</summary>
        public int amount;

        public float durationForward;
        public float delayForward;
        public ExtendedCurve interpolationForward = new();

        /// <summary>How visible a wave is, over its way.</summary>
        public ExtendedCurve? fadeCurve;

        /// <summary>The spawner switches itself off after so many; 0 or less: never.</summary>
        public int deactivateAfterSpawns = -1;

        /// <summary>How far below the wave its shadow lies.</summary>
        public float shadowOffset = 0.25f;

        public float ScaleOf(int blocker) => blocker < blockerScales.Length ? blockerScales[blocker] : 1f;
    }
}
