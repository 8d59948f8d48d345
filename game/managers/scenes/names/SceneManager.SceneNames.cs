using System;
using System.Collections.Generic;
using System.Linq;

public sealed partial class SceneManager
{
    /// <summary>The ids of the levels' names. Each field is found by its level's name.</summary>
    [Serializable]
    public sealed class SceneNames
    {
        public Localization LOCALIZATION_W00_L00, LOCALIZATION_W00_L01;
        public Localization LOCALIZATION_W01_L01, LOCALIZATION_W01_L02, LOCALIZATION_W01_L03, LOCALIZATION_W01_L04, LOCALIZATION_W01_L05,
            LOCALIZATION_W01_L06;
        public Localization LOCALIZATION_W02_L01, LOCALIZATION_W02_L02, LOCALIZATION_W02_L03, LOCALIZATION_W02_L04, LOCALIZATION_W02_L05,
            LOCALIZATION_W02_L06;
        public Localization LOCALIZATION_W03_L01, LOCALIZATION_W03_L02, LOCALIZATION_W03_L03, LOCALIZATION_W03_L04, LOCALIZATION_W03_L05,
            LOCALIZATION_W03_L06;

        // The older form of the same names.
        public LocalizationID W00_L00, W00_L01;
        public LocalizationID W01_L01, W01_L02, W01_L03, W01_L04, W01_L05, W01_L06;
        public LocalizationID W02_L01, W02_L02, W02_L03, W02_L04, W02_L05, W02_L06;
        public LocalizationID W03_L01, W03_L02, W03_L03, W03_L04, W03_L05, W03_L06;

        public readonly Dictionary<int, string> IDs = [];

        /// <summary>The demo shows another level's name.</summary>
        private static IEnumerable<SceneIdentifier> Levels => Enum.GetValues<SceneIdentifier>()
            .Where(static scene => scene != SceneIdentifier.W01_L01_Demo && IsLevelInGameWorld(scene));

        public void Initialize()
        {
            foreach (var level in Levels) IDs[(int)level] = (Localization)GetType().GetField($"LOCALIZATION_{level}")!.GetValue(this)!;
        }

        /// <summary>Empty for a scene without a name.</summary>
        public string GetID(SceneIdentifier scene) => IDs.GetValueOrDefault((int)scene) ?? "";

        public string GetID(SceneEntryPoint entryPoint) => GetID(GetScene(entryPoint));

        /// <summary>Takes over names that were stored in the older form.</summary>
        internal void Migrate()
        {
            foreach (var level in Levels)
                GetType().GetField($"LOCALIZATION_{level}")!.SetValue(this,
                    new Localization((LocalizationID)GetType().GetField($"{level}")!.GetValue(this)!));
        }
    }
}
