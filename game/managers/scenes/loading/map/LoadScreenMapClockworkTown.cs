/*
 * Adds a second route with its own marker, chosen by two story variables instead of the hero's
 * transition. Initialize lets the base class add the hero's route, then turns the previous and
 * current position values into scenes and picks the route between them. Both routes are in
 * transitionList, so the base class grows, walks and fades them together, and the next level waits
 * for both paths.
 */
using System.Collections.Generic;

/// <summary>The map of the clockwork town, on which the wind-up man also travels.</summary>
public sealed class LoadScreenMapClockworkTown : LoadScreenMap
{
    public bool hideTrainPath = true;
    public LoadScreenPlayerIndicator? trainManIndicator;
    public List<Transition> trainManMapTransitions = [];

    /// <summary>The level in which the wind-up man is, by the value of the story variable for his position.</summary>
    private static readonly Dictionary<int, SceneIdentifier> trainVariableToSceneIdentifier = new()
    {
        [0] = SceneIdentifier.W02_L01,
        [1] = SceneIdentifier.W02_L02,
        [2] = SceneIdentifier.W02_L04,
        [3] = SceneIdentifier.W02_L01,
        [4] = SceneIdentifier.W02_L03,
        [5] = SceneIdentifier.W02_L02,
        [6] = SceneIdentifier.W02_L01,
        [7] = SceneIdentifier.W02_L05,
        [8] = SceneIdentifier.W02_L05,
    };

    public override void Initialize(SceneInformation origin, SceneInformation destination)
    {
        base.Initialize(origin, destination);
        if (trainManMapTransitions.Count == 0) return;
        var route = GetTrainTransition((sbyte)VariableManager.Get(Variable.W02_TrainManPositionIDPrevious),
            (sbyte)VariableManager.Get(Variable.W02_TrainManPositionID));
        route.SetUp(trainManIndicator, hideTrainPath);
        transitionList.Add(route);
    }

    private Transition GetTrainTransition(int last, int next)
    {
        var a = new SceneInformation(trainVariableToSceneIdentifier.GetValueOrDefault(last));
        var b = new SceneInformation(trainVariableToSceneIdentifier.GetValueOrDefault(next));
        // Different values can mean the same scene, such as 7 and 8, which both give W02_L05.
        // Comparing the numbers alone would miss that the man stays there.
        if (last != next && !a.Equals(b) && BestMatch(trainManMapTransitions, a, b) is { } best)
        {
            best.SetDirection(a, b);
            return best;
        }

        // A value missing from the table gives an unset scene, which no route contains, so the
        // first route is used.
        var there = trainManMapTransitions.Find(route => route.Contains(b)) ?? FindFirst(trainManMapTransitions);
        there.standingStill = there.freezeEverything = true;
        there.SetDirection(default, b);
        return there;
    }
}
