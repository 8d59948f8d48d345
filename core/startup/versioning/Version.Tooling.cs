/*
 * Fills a build description, turns it into text and decides whether two descriptions mean the same
 * build. SetVersion must run, or the asset must be deserialized, before the text or a comparison
 * is meaningful. All equality methods end in the static comparison, and the hash code has to stay
 * consistent with it.
 */
using System;
using System.Text;
using QuenbyCore.Persistence;
using QuenbyCore.Utility;

namespace QuenbyCore.Versioning;

/// <summary>Creates and compares descriptions of builds.</summary>
public sealed partial class Version
{
    /// <summary>
    /// Overwrites all serialized fields without checking them; blank texts are replaced only when
    /// they are read through the static properties. The package array is kept by reference, not
    /// copied.
    /// </summary>
    public void SetVersion(
        string? productName, string? companyName, string? buildTarget, string? scriptingDefineSymbols, string? engineVersionName,
        string? versionName,
        string? persistenceVersionName, RepositoryRevision? primaryRevision, RepositoryRevision[]? packageRevisions, DateTime buildTime,
            string? buildHost, Metadata? metadata)
    {
        this.productName = productName;
        this.companyName = companyName;
        this.buildTarget = buildTarget;
        this.scriptingDefineSymbols = scriptingDefineSymbols;
        this.engineVersionName = engineVersionName;
        this.versionName = versionName;
        this.persistenceVersionName = persistenceVersionName;
        this.primaryRevision = primaryRevision;
        this.packageRevisions = packageRevisions;
        this.buildTime = buildTime;
        this.buildHost = buildHost;
        this.metadata = metadata;
    }

    /// <summary>Returns the packages of the running build, one per line.</summary>
    public static string GetPrefixedPackageRevisions(string prefix)
    {
        // A missing build description gives an empty string, and null entries are skipped. The
        // last line also ends with a line break, so ToVersionString can append the build time
        // directly.
        var text = new StringBuilder();
        foreach (var revision in PackageRevisions ?? [])
            if (revision is not null) text.Append(prefix).Append(revision.NamedDecoratedRevision).Append("\r\n");
        return text.ToString();
    }

    public string ToVersionString() => string.Join(
        '\n',
        productName,
        companyName,
        $"Platform: {buildTarget}",
        $"Build Host: {buildHost}",
        $"Engine: {engineVersionName}",
        $"Version: {versionName}",
        $"Persistence-Version: {persistenceVersionName}",
        $"Revision: {primaryRevision?.DecoratedRevision ?? Versioning.RepositoryRevision.UNKNOWN_REVISION}",
        GetPrefixedPackageRevisions("  ") + buildTime.ToString(EngineDateTime.TIME_FORMAT),
        $"Metadata:{Metadata}");

    /// <summary>
    /// Returns whether two objects describe the same build: equal names, the same revision object, and similar build times.
    /// </summary>
    public static bool Equals(Version? a, Version? b) =>
        a is not null && b is not null && a.productName == b.productName && a.buildTarget == b.buildTarget && a.versionName == b.versionName
            && a.buildHost == b.buildHost
        && ReferenceEquals(a.primaryRevision, b.primaryRevision) && DateTimesWithinLimit(a.buildTime, b.buildTime, MAX_WAIT_HOURS);

    /// <summary>
    /// The order of the times does not matter and the limit is exclusive: with a limit of 2, 10:00
    /// and 11:59 match, but 10:00 and 12:00 do not. Subtraction ignores time zones, so both times
    /// must use the same one.
    /// </summary>
    public static bool DateTimesWithinLimit(DateTime a, DateTime b, double limit) => Math.Abs((b - a).TotalHours) < limit;

    public bool Equals(Version? other) => Equals(this, other);
    /// <summary>
    /// An object of another type becomes null in the cast and is therefore unequal.
    /// </summary>
    public override bool Equals(object? other) => Equals(other as Version);
    /// <summary>
    /// Leaves out the build time because equal objects can differ in it: builds from 10:00 and
    /// 11:30 can be equal and must then have the same hash code.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(productName, buildTarget, versionName, buildHost);
}
