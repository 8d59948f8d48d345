/// <summary>The tags by which the game finds objects. Their names are the same as in the engine.</summary>
public enum Tag
{
    Untagged = 0,
    Respawn = 1,
    Finish = 2,
    EditorOnly = 3,
    MainCamera = 4,
    Player = 5,
    GameController = 6,
    JumpTarget = 7,
    PullableObject = 8,
    TrainMan = 9,
}
