/*
 * Combines polling through IsCompleted with blocking through WaitOne, both implemented by the
 * derived class.
 */
using System;
using System.Threading;

namespace QuenbyCore.Async;

/// <summary>An asynchronous operation that can be polled and waited for.</summary>
public abstract class AsyncResult : WaitHandle, ICompletable
{
    /// <summary>
    /// Each overload is abstract, since the inherited ones would wait on WaitHandle's own handle,
    /// which isn't assigned here.
    /// </summary>
    public abstract override bool WaitOne(int millisecondsTimeout, bool exitContext);
    public abstract override bool WaitOne(TimeSpan timeout, bool exitContext);
    public abstract override bool WaitOne();
    public abstract override bool WaitOne(int millisecondsTimeout);
    public abstract override bool WaitOne(TimeSpan timeout);
    public abstract bool IsCompleted { get; }
}
