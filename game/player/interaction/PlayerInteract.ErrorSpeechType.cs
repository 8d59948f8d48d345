public sealed partial class PlayerInteract
{
    public enum ErrorSpeechType
    {
        Default = 0,
        Scrapbook = 1,
    }
}
