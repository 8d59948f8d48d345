namespace QuenbyCore.Platforms;

/// <summary>Hears a client's answer, perhaps on another thread.</summary>
public delegate void ResponseCallbackT<in T>(T response, OriginErrorT err);
