namespace QuenbyCore.Platforms;

/// <summary>Input and output data for starting the store's client.</summary>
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
