/*
 * Loads the description of the running build from a resource and offers its values through static
 * properties. These all reach the asset through GetVersion, which caches it in a static field, and
 * they replace missing values with defaults. A callback registered in the static constructor
 * clears the cache, after which the next access loads the asset again. The instance fields hold
 * the raw values, which can be null or blank.
 */
using System;
using Engine;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

namespace QuenbyCore.Versioning;

/// <summary>
/// Describes a build. The static properties describe the running build, or return defaults if its description is missing.
/// </summary>
public sealed partial class Version : DataAsset, IEquatable<Version>
{
    /// <summary>
    /// GetVersion loads the asset from this path, so an asset saved elsewhere is not found and the
    /// static properties return their defaults.
    /// </summary>
    public const string VERSION_RESOURCE_PATH = "Version/Version";
    public const string DEFAULT_PRODUCT_NAME = "Unknown Product";
    public const string DEFAULT_COMPANY_NAME = "Unknown Company";
    public const string DEFAULT_BUILD_TARGET = "Unknown Build Target";
    /// <summary>
    /// Used only if the whole description is missing. A description without symbols gives an empty
    /// string instead.
    /// </summary>
    public const string DEFAULT_SCRIPTING_DEFINE_SYMBOLS = "Unknown Scripting Define Symbols";
    public const string DEFAULT_ENGINE_VERSION_NAME = "Unknown Engine Version";
    public const string DEFAULT_VERSION_NAME = "Unknown Version";
    public const string DEFAULT_PERSISTENCE_VERSION_NAME = "Unknown Persistence Version";
    /// <summary>
    /// Only BuildTimeString returns this text; BuildTime itself returns the default DateTime.
    /// </summary>
    public const string DEFAULT_BUILD_TIME = "Unknown Build Time";
    public const string DEFAULT_BUILD_HOST = "Unknown Host";

    /// <summary>Maximum difference between two build times, in hours, at which both count as the same build.</summary>
    public const double MAX_WAIT_HOURS = 2.0;

    /// <summary>
    /// While this is null, each access tries to load the asset, so a failed load is repeated and
    /// not remembered.
    /// </summary>
    private static Version? instance;

    [Serialized] private string? productName;
    [Serialized] private string? companyName;
    [Serialized] private string? buildTarget;
    [Serialized] private string? scriptingDefineSymbols;
    [Serialized] private string? engineVersionName;
    [Serialized] private string? versionName;
    [Serialized] private string? persistenceVersionName;
    [Serialized] private RepositoryRevision? primaryRevision;
    [Serialized] private RepositoryRevision[]? packageRevisions;
    [Serialized] private EngineDateTime buildTime;
    [Serialized] private string? buildHost;
    /// <summary>
    /// The static property returns this only if buildHost is not blank.
    /// </summary>
    [Serialized] private Metadata? metadata;

    /// <summary>
    /// A static constructor runs before the first access to a static field or method, so the reset
    /// is registered before anything can be cached.
    /// </summary>
    static Version() => CleanStart.Register(static () => instance = null);

    public static string ProductName => Known(GetVersion()?.productName, DEFAULT_PRODUCT_NAME);
    public static string CompanyName => Known(GetVersion()?.companyName, DEFAULT_COMPANY_NAME);
    public static string BuildTarget => Known(GetVersion()?.buildTarget, DEFAULT_BUILD_TARGET);

    /// <summary>The build's scripting symbols, which can be empty.</summary>
    public static string ScriptingDefineSymbols =>
        GetVersion() is { } version ? version.scriptingDefineSymbols ?? "" : DEFAULT_SCRIPTING_DEFINE_SYMBOLS;

    public static string EngineVersionName => Known(GetVersion()?.engineVersionName, DEFAULT_ENGINE_VERSION_NAME);
    public static string VersionName => Known(GetVersion()?.versionName, DEFAULT_VERSION_NAME);
    public static string PersistenceVersionName => Known(GetVersion()?.persistenceVersionName, DEFAULT_PERSISTENCE_VERSION_NAME);
    public static string BuildHost => Known(GetVersion()?.buildHost, DEFAULT_BUILD_HOST);
    public static RepositoryRevision? RepositoryRevision => GetVersion()?.primaryRevision;
    /// <summary>
    /// Returns the cached asset's own array, so callers must treat it as read-only.
    /// </summary>
    public static RepositoryRevision[]? PackageRevisions => GetVersion()?.packageRevisions;
    /// <summary>
    /// The namespace prefix selects the type, because this class also has a property called
    /// RepositoryRevision.
    /// </summary>
    public static string Revision => RepositoryRevision?.DecoratedRevision ?? Versioning.RepositoryRevision.UNKNOWN_REVISION;
    /// <summary>
    /// The default DateTime stands for an unknown time, and BuildTimeString tests for exactly this
    /// value.
    /// </summary>
    public static DateTime BuildTime => GetVersion()?.buildTime ?? default(DateTime);
    public static string BuildTimeString =>
        BuildTime == default ? DEFAULT_BUILD_TIME : new EngineDateTime(BuildTime).ToString(EngineDateTime.TIME_FORMAT);

    /// <summary>The build's metadata; empty unless a build server made the build.</summary>
    public static Metadata Metadata =>
        GetVersion() is { metadata: { } metadata } version && !version.buildHost.IsNullOrWhiteSpace() ? metadata : new Metadata();

    /// <summary>Returns the description of the running build, or null if it is missing.</summary>
    public static Version? GetVersion() => instance.OrNull() ?? (instance = Resources.Get<Version>(VERSION_RESOURCE_PATH));

    /// <summary>
    /// White space counts as missing, but other values are returned untrimmed: " " gives the
    /// default, while " 1.2" keeps its space.
    /// </summary>
    private static string Known(string? value, string otherwise) => value.IsNullOrWhiteSpace() ? otherwise : value;
}
