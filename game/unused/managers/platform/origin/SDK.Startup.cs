namespace QuenbyCore.Platforms;

/// <summary>What the client is told at the start, and what it answers.</summary>
public partial class SDK
{
    public sealed class StartupInputT
    {
        public string ContentId = "";
        public string Title = "";
    }

    public sealed class StartupOutputT
    {
        public string ProductId = "";
    }
}
