using System;
using System.Collections.Generic;

/// <summary>The achievements as their resource lists them. It has always been spelled so.</summary>
[Serializable]
public sealed class AchivementCollection : JSONResource
{
    public List<Achievement> allAchievements = [];
}
