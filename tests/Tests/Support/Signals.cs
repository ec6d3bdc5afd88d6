/*
 * Sends signals to processes through libc's kill, which gets the enum's values as they are, so
 * they must match the system's numbers.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tests;

public enum Signal { HangUp = 1, Interrupt = 2, Terminate = 15, Stop = 19 }

public static class Signals
{
    public static void Send(this Process process, Signal signal)
    {
        if (!process.HasExited)
            Kill(process.Id, signal);
    }

    [DllImport("libc", EntryPoint = "kill")]
    static extern int Kill(int process, Signal signal);
}
