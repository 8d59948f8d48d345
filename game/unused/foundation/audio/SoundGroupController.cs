/// <summary>The volumes that the player sets; each covers one or more groups.</summary>
public enum SoundGroupController
{
    OptionsMaster = 0,
    OptionsEffects = 1,
    OptionsDialogue = 2,
    OptionsMusic = 3,
}
