/*
 * Declares the operations that OriginManager and OriginAchievements reach through
 * OriginManager.OriginSDK. The methods are virtual and throw here, so a derived class has to
 * override those that are to be used, while the properties merely hold what is assigned to them.
 * Requests take a timeout and a callback, and the requested data comes through the callback rather
 * than the return value.
 */
using System;
using System.Collections.Generic;

namespace QuenbyCore.Platforms;

/// <summary>Interface to the store's client, which this build doesn't include. No method is implemented or called.</summary>
public partial class SDK
{
    /// <summary>
    /// False until assigned, so OriginManager.Initialized can be false even when an SDK object
    /// exists.
    /// </summary>
    public bool IsConnected { get; set; }
    public ulong DefaultPersona { get; set; }
    public ulong DefaultUser { get; set; }
    public string ContentId { get; set; } = "";
    public string OriginVersion { get; set; } = "";
    public Action? Disconnected { get; set; }

    public virtual OriginErrorT Startup(int flags, string name, StartupInputT input, ref StartupOutputT output) =>
        throw new NotImplementedException();
    public virtual void Update() => throw new NotImplementedException();
    public virtual void Shutdown() => throw new NotImplementedException();
    public virtual void RegisterIGOEventHandler(Action<IGOEventT> handler) => throw new NotImplementedException();

    public virtual void GetProfile(int user, int timeout, Action<GetProfileResponseT, OriginErrorT> callback) =>
        throw new NotImplementedException();

    public virtual void GetAllGameInfo(int timeout, Action<GetAllGameInfoResponseT, OriginErrorT> callback) =>
        throw new NotImplementedException();

    public virtual void SetPresence(
        ulong userId, object presence, string description, string productName, object? session, int timeout,
        ResponseCallbackT<ErrorSuccessT> callback) =>
        throw new NotImplementedException();

    public virtual OriginErrorT QueryAchievements(
        ulong userId, ulong personaId, bool all, List<string> gameIds, int timeout, ResponseCallbackT<AchievementSetsT> callback) =>
        throw new NotImplementedException();

    /// <summary>
    /// OriginAchievements passes the amount to add as progress, not the new total.
    /// </summary>
    public virtual OriginErrorT GrantAchievement(
        ulong userId, ulong personaId, string achievementId, string achievementCode, int progress, int timeout,
        ResponseCallbackT<AchievementT> callback) =>
        throw new NotImplementedException();
}
