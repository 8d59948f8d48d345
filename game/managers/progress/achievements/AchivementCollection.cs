using System;
using System.Collections.Generic;

/// <summary>The achievements in their resource file. The misspelled name is historical.</summary>
[Serializable]
public sealed class AchivementCollection : JSONResource
{
    public List<Achievement> allAchievements = [];
}
