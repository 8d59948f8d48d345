using System;
using System.Collections.Generic;
using System.Linq;

public sealed partial class SceneManager
{
    /// <summary>
    /// The text ids of the levels' names. The fields are found by reflection: their names contain the levels' identifiers.
    /// </summary>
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

        // The names of the levels in an older format.
        public LocalizationID W00_L00, W00_L01;
        public LocalizationID W01_L01, W01_L02, W01_L03, W01_L04, W01_L05, W01_L06;
        public LocalizationID W02_L01, W02_L02, W02_L03, W02_L04, W02_L05, W02_L06;
        public LocalizationID W03_L01, W03_L02, W03_L03, W03_L04, W03_L05, W03_L06;

        public readonly Dictionary<int, string> IDs = [];

        /// <summary>All levels with a name of their own. The demo is excluded, because it uses the name of another level.</summary>
        private static IEnumerable<SceneIdentifier> Levels => Enum.GetValues<SceneIdentifier>()
            .Where(static scene => scene != SceneIdentifier.W01_L01_Demo && IsLevelInGameWorld(scene));

        public void Initialize()
        {
            foreach (var level in Levels) IDs[(int)level] = (Localization)GetType().GetField($"LOCALIZATION_{level}")!.GetValue(this)!;
        }

        /// <summary>Returns the text id of a scene's name, or an empty string if it has none.</summary>
        public string GetID(SceneIdentifier scene) => IDs.GetValueOrDefault((int)scene) ?? "";

        public string GetID(SceneEntryPoint entryPoint) => GetID(GetScene(entryPoint));

        /// <summary>Converts the names that were stored in the older format.</summary>
        internal void Migrate()
        {
            foreach (var level in Levels)
                GetType().GetField($"LOCALIZATION_{level}")!.SetValue(this,
                    new Localization((LocalizationID)GetType().GetField($"{level}")!.GetValue(this)!));
        }
    }
}
