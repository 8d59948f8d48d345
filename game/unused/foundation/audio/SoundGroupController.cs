/// <summary>Volume settings of the player. Each applies to one or more sound groups.</summary>
public enum SoundGroupController
{
    OptionsMaster = 0,
    OptionsEffects = 1,
    OptionsDialogue = 2,
    OptionsMusic = 3,
}
